import type { Server as HttpServer } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { Server, type Socket } from 'socket.io';
import * as parser from '../src/pages/chat/json-packets.ts';
import { isInChat } from './people.ts';
import { isObject } from './query.ts';
import type { User } from './records.ts';
import type { Store } from './store.ts';

/** A token is looked up elsewhere, which takes its time. */
const TOKEN_CHECK = 500;

/** The live side of the chat: whoever has shown a session's token hears what happens in the rooms that are theirs. */
export function attachChatSocket(http: HttpServer, store: Store) {
  const listeners = new Map<Socket, User>();
  let state: 'open' | 'cut' | 'refusing' = 'open';
  const io = new Server(http, {
    parser,
    transports: ['websocket'],
    serveClient: false,
    // The app speaks the protocol's older generation.
    allowEIO3: true,
    allowRequest: (_, answer) => answer(null, state !== 'cut'),
  });

  function refuse(socket: Socket) {
    socket.emit('unauthorized', { message: 'Authentication failure' });
    socket.disconnect(true);
  }

  io.on('connection', socket => {
    socket.on('disconnect', () => listeners.delete(socket));
    socket.on('authentication', async (sent: unknown) => {
      await wait(TOKEN_CHECK, undefined, { ref: false });
      if (!socket.connected) return;
      const user = store.find('users', store.sessions.get(String(isObject(sent) && sent['accessToken'])));
      if (user && state === 'open') listeners.set(socket, user);
      else refuse(socket);
    });
  });

  store.live.on('chat', (room, event, data) => {
    for (const [socket, user] of listeners) if (isInChat(user, room)) socket.emit('chat', { event, data });
  });

  const dropAll = () => io.sockets.sockets.forEach(socket => socket.conn.close());

  return {
    /** Who is connected and let in, by identifier. */
    listeners: () => [...listeners.values()].map(({ _id }) => _id),
    /** Sends everybody a "chat" event as it is, sound or not. */
    send: (payload: unknown) => io.emit('chat', payload),
    /** As a network that is gone, until `restore`. */
    cut() {
      state = 'cut';
      dropAll();
    },
    /** Sends everybody away, and takes no token until `restore`. */
    refuse() {
      state = 'refusing';
      io.sockets.sockets.forEach(refuse);
    },
    restore() {
      state = 'open';
    },
    close: () => io.engine.close(),
  };
}
