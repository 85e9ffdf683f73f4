import { fullName, notify } from '../notify.ts';
import { include, livesIn, membersOf, isInChat } from '../people.ts';
import type { ChatRoom } from '../records.ts';
import { badRequest, forbidden, notFound } from '../http-error.ts';
import { createPresenter } from '../reply.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, listReply, findOrThrow, recordReply } from './common.ts';

const named = (path: string) => ({ path, select: 'firstName lastName picture', populate: 'picture' });

function roomOf(call: SignedInCall): ChatRoom {
  const room = findOrThrow(call, 'chatRooms', call.params['room']);
  if (!isInChat(call.me, room)) throw notFound('room');
  return room;
}

const messagesOf = ({ store }: SignedInCall, room: ChatRoom) =>
  store.data.chatMessages.filter(({ chatRoom }) => chatRoom === room._id);

/** The key names condominium, unit and resident. */
function getOrCreate(call: SignedInCall) {
  const { condo = '', key: identification = '' } = call.params;
  const [, residence = '', user = ''] = identification.split('-');
  findOrThrow(call, 'residences', residence);
  const resident = findOrThrow(call, 'users', user);
  if (!livesIn(resident, residence) || !isInChat(call.me, { condo, user })) throw forbidden();
  const room =
    call.store.data.chatRooms.find(known => known.residence === residence && known.user === user) ??
    call.store.add('chatRooms', { condo, residence, user, type: 'GATE', identification });
  const $populate = [{ path: 'residence', select: 'identification' }, named('user')];
  return createPresenter(call)('chatRooms', room, { $populate });
}

function write(call: SignedInCall) {
  const { store, me } = call;
  const room = roomOf(call);
  const { messageBody, replyTo } = bodyOf(call);
  if (typeof messageBody !== 'string' || !messageBody) throw badRequest('a message is due');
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
  const answer = { path: 'replyTo', select: 'createdBy messageBody createdAt', populate: named('createdBy') };
  const $populate = ['chatRoom', named('createdBy'), answer];
  const shown = createPresenter(call)('chatMessages', message, { $populate });
  store.live.emit('chat', room, 'newMessage', shown);
  const otherSide = membersOf(store, room.condo).filter(person =>
    me._id === room.user ? person.condosGatekeeper.includes(room.condo) : person._id === room.user,
  );
  const news = { heading: fullName(me), message: messageBody, condo: room.condo, chatRoom: room._id };
  notify(call, otherSide, { type: 'CHAT-NEW-MESSAGE', ...news });
  return shown;
}

function readAll(call: SignedInCall) {
  const room = roomOf(call);
  const { _id } = call.me;
  for (const { createdBy, readBy } of messagesOf(call, room)) if (createdBy !== _id) include(readBy, _id);
  const event = _id === room.user ? 'readAllUserMessages' : 'readAllAgentMessages';
  call.store.live.emit('chat', room, event, { chatRoom: { _id: room._id }, readBy: { _id } });
}

const path = 'condos/:condo/chats';

export const chatRoutes: Routes = {
  [`GET ${path}/get-or-create/:key`]: getOrCreate,
  [`GET ${path}/:room`]: call => recordReply(call, 'chatRooms', roomOf(call)),
  [`GET ${path}/:room/messages`]: call => listReply(call, 'chatMessages', messagesOf(call, roomOf(call))),
  [`POST ${path}/:room/new-message`]: write,
  [`PUT ${path}/:room/read-all-messages`]: readAll,
};
