/*
 * Reads and writes chat rooms and messages over HTTP and turns the replies into models. Both ways
 * to read messages share the private `messages` method and differ only in their queries. The two
 * writing calls declare with `OUTDATES_NOTHING` that they outdate no earlier answers.
 */
import { inject, Injectable } from '@angular/core';
import { buildChatRoom } from '../../models/chat-room';
import { HttpService, OUTDATES_NOTHING } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { listed, one } from '../../services/http/replies';
import { nameAt, pictureAt, unitAt } from '../../services/queries';
import { buildChatMessage } from './chat-message';

/**
 * Nests the picture in the person's own entry, so that one request brings names and pictures along
 * with the messages or the room.
 */
const person = (path: string) => ({ ...nameAt(path), populate: pictureAt() });
const REPLY_TO = {
  path: 'replyTo',
  select: 'createdBy messageBody createdAt',
  populate: person('createdBy'),
};

const ROOM = {
  $select: 'type residence user identification',
  $populate: [unitAt(), person('user')],
};

/** The chat rooms between residents and the gate. A message that is sent here comes back over the socket. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  private readonly http = inject(HttpService);

  readonly getChatById = async (condo: string, room: string) =>
    one(await this.http.get(v1`condos/${condo}/chats/${room}`, ROOM), buildChatRoom);
  /**
   * The three identifiers are joined into a single path segment, in this order: 'c1', 'u2' and
   * 'p3' give 'c1-u2-p3'.
   */
  readonly getOrCreateChatRoom = async (condo: string, unit: string, user: string) =>
    one(
      await this.http.get(v1`condos/${condo}/chats/get-or-create/${`${condo}-${unit}-${user}`}`),
      buildChatRoom,
    );

  /** One page, newest first. The count is that of all messages older than `before`. */
  readonly getChatMessages = (condo: string, room: string, before?: string) =>
    this.messages(condo, room, {
      $select: 'condo chatRoom createdBy messageBody replyTo readBy createdAt',
      $populate: [person('createdBy'), REPLY_TO],
      $sort: '-createdAt',
      $limit: 15,
      createdAt: { $lt: before },
    });

  /** One message, with the names and pictures of its readers. */
  async getChatMessage(condo: string, room: string, _id: string) {
    // Unlike the query for a page, this one populates `readBy`. It goes to the same list route,
    // narrowed down to one identifier.
    const { items } = await this.messages(condo, room, {
      $select: 'chatRoom createdBy messageBody replyTo readBy createdAt',
      $populate: [person('readBy'), person('createdBy'), REPLY_TO],
      _id,
    });
    // Undefined if the room has no such message.
    return items.at(0);
  }

  readonly createChatMessage = (
    condo: string,
    room: string,
    body: { messageBody: string; replyTo?: string },
  ) => this.http.post(v1`condos/${condo}/chats/${room}/new-message`, body, OUTDATES_NOTHING);
  readonly readAllMessages = (condo: string, room: string) =>
    this.http.put(v1`condos/${condo}/chats/${room}/read-all-messages`, {}, OUTDATES_NOTHING);

  /**
   * The identifiers go into the query as well as into the path. They come after the spread, so a
   * caller's query can't replace them.
   */
  private async messages(condo: string, chatRoom: string, query: Query) {
    const path = v1`condos/${condo}/chats/${chatRoom}/messages`;
    return listed(await this.http.getWithFullResponse(path, { ...query, condo, chatRoom }), buildChatMessage);
  }
}
