import { fullName, notify } from '../notify.ts';
import { include, livesIn, membersOf, takesPart } from '../people.ts';
import type { ChatRoom } from '../records.ts';
import { badRequest, forbidden, notFound } from '../refusal.ts';
import { createPresenter } from '../reply.ts';
import type { Routes, SignedIn } from '../router.ts';
import { bodyOf, list, need, show } from './common.ts';

const named = (path: string) => ({ path, select: 'firstName lastName picture', populate: 'picture' });

function roomOf(call: SignedIn): ChatRoom {
  const room = need(call, 'chatRooms', call.params['room']);
  if (!takesPart(call.me, room)) throw notFound('room');
  return room;
}

const messagesOf = ({ store }: SignedIn, room: ChatRoom) =>
  store.data.chatMessages.filter(({ chatRoom }) => chatRoom === room._id);

/** The key names condominium, unit and resident. */
function getOrCreate(call: SignedIn) {
  const { condo = '', key: identification = '' } = call.params;
  const [, residence = '', user = ''] = identification.split('-');
  need(call, 'residences', residence);
  const resident = need(call, 'users', user);
  if (!livesIn(resident, residence) || !takesPart(call.me, { condo, user })) throw forbidden();
  const room =
    call.store.data.chatRooms.find(known => known.residence === residence && known.user === user) ??
    call.store.add('chatRooms', { condo, residence, user, type: 'GATE', identification });
  const $populate = [{ path: 'residence', select: 'identification' }, named('user')];
  return createPresenter(call)('chatRooms', room, { $populate });
}

function write(call: SignedIn) {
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

function readAll(call: SignedIn) {
  const room = roomOf(call);
  const { _id } = call.me;
  for (const { createdBy, readBy } of messagesOf(call, room)) if (createdBy !== _id) include(readBy, _id);
  const event = _id === room.user ? 'readAllUserMessages' : 'readAllAgentMessages';
  call.store.live.emit('chat', room, event, { chatRoom: { _id: room._id }, readBy: { _id } });
}

const path = 'condos/:condo/chats';

export const chatRoutes: Routes = {
  [`GET ${path}/get-or-create/:key`]: getOrCreate,
  [`GET ${path}/:room`]: call => show(call, 'chatRooms', roomOf(call)),
  [`GET ${path}/:room/messages`]: call => list(call, 'chatMessages', messagesOf(call, roomOf(call))),
  [`POST ${path}/:room/new-message`]: write,
  [`PUT ${path}/:room/read-all-messages`]: readAll,
};
