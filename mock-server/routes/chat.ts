/*
 * Runs the chats between a resident and the gate of a condominium. A room belongs to one pair of
 * unit and resident and is created when somebody first asks for it. Requests that name a room go
 * through `roomOf`, which checks that the caller takes part in it, before they touch messages.
 * Sending and reading change the store first, then emit a `chat` event for the room; sending also
 * notifies the other side.
 */
import { badRequest, forbidden, notFound } from '../http-error.ts';
import { fullName, notify } from '../notify.ts';
import { include, isInChat, livesIn, membersOf } from '../people.ts';
import type { ChatRoom } from '../records.ts';
import { createPresenter } from '../reply.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, findOrThrow, listReply, recordReply } from './common.ts';

/** Populates a field with a person's name and picture. */
const person = (path: string) => ({ path, select: 'firstName lastName picture', populate: 'picture' });

/**
 * Somebody who isn't in the chat gets a 404 and not a 403.
 */
function roomOf(call: SignedInCall): ChatRoom {
  const room = findOrThrow(call, 'chatRooms', call.params['room']);
  if (!isInChat(call.me, room)) throw notFound('room');
  return room;
}

const messagesOf = ({ store }: SignedInCall, room: ChatRoom) =>
  store.data.chatMessages.filter(({ chatRoom }) => chatRoom === room._id);

/** The key consists of the identifiers of condominium, unit and resident, with "-" between them. */
function getOrCreate(call: SignedInCall) {
  const { condo = '', key: identification = '' } = call.params;
  // "c1-r7-u3" gives the unit "r7" and the resident "u3". The first part is skipped, since the
  // condominium is taken from the path. Identifiers therefore can't contain a "-" themselves.
  const [, residence = '', user = ''] = identification.split('-');
  findOrThrow(call, 'residences', residence);
  const resident = findOrThrow(call, 'users', user);
  // The room may not exist yet, so the check gets an object with just the condominium and the
  // resident in its place.
  if (!livesIn(resident, residence) || !isInChat(call.me, { condo, user })) throw forbidden();
  const room =
    call.store.data.chatRooms.find(existing => existing.residence === residence && existing.user === user) ??
    call.store.add('chatRooms', { condo, residence, user, type: 'GATE', identification });
  const $populate = [{ path: 'residence', select: 'identification' }, person('user')];
  return createPresenter(call)('chatRooms', room, { $populate });
}

function sendMessage(call: SignedInCall) {
  const { store, me } = call;
  const room = roomOf(call);
  const { messageBody, replyTo } = bodyOf(call, 'chatMessages');
  if (typeof messageBody !== 'string' || !messageBody) throw badRequest('a message is required');
  // Looks only in this room, so a message of another chat can't be quoted.
  const answered = messagesOf(call, room).find(({ _id }) => _id === replyTo);
  if (replyTo !== undefined && !answered) throw notFound('message');
  const message = store.add('chatMessages', {
    condo: room.condo,
    chatRoom: room._id,
    messageBody,
    replyTo: answered?._id,
    readBy: [],
    createdBy: me._id,
  });
  const quoted = {
    path: 'replyTo',
    select: 'createdBy messageBody createdAt',
    populate: person('createdBy'),
  };
  const $populate = ['chatRoom', person('createdBy'), quoted];
  const reply = createPresenter(call)('chatMessages', message, { $populate });
  store.events.emit('chat', room, 'newMessage', reply);
  // A resident's message goes to the gatekeepers of the condominium. A message from anybody else
  // goes to the resident alone, and the other gatekeepers aren't notified.
  const recipients = membersOf(store, room.condo).filter(user =>
    me._id === room.user ? user.condosGatekeeper.includes(room.condo) : user._id === room.user,
  );
  notify(call, recipients, {
    type: 'CHAT-NEW-MESSAGE',
    heading: fullName(me),
    message: messageBody,
    condo: room.condo,
    chatRoom: room._id,
  });
  return reply;
}

function readAll(call: SignedInCall) {
  const room = roomOf(call);
  const { _id } = call.me;
  for (const { createdBy, readBy } of messagesOf(call, room)) {
    // Nobody is listed as a reader of his or her own messages.
    if (createdBy !== _id) include(readBy, _id);
  }
  // The name of the event tells which side has read: the resident of the room, or somebody at the
  // gate.
  const event = _id === room.user ? 'readAllUserMessages' : 'readAllAgentMessages';
  call.store.events.emit('chat', room, event, { chatRoom: { _id: room._id }, readBy: { _id } });
}

const CHATS = 'condos/:condo/chats';

export const chatRoutes: Routes = {
  [`GET ${CHATS}/get-or-create/:key`]: getOrCreate,
  [`GET ${CHATS}/:room`]: call => recordReply(call, 'chatRooms', roomOf(call)),
  [`GET ${CHATS}/:room/messages`]: call => listReply(call, 'chatMessages', messagesOf(call, roomOf(call))),
  [`POST ${CHATS}/:room/new-message`]: sendMessage,
  [`PUT ${CHATS}/:room/read-all-messages`]: readAll,
};
