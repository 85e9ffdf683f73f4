import type { Server as HttpServer } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { Server, type Socket } from 'socket.io';
import * as parser from '../src/pages/chat/json-packets.ts';
import { isInChat } from './people.ts';
import { isObject } from './query.ts';
import type { User } from './records.ts';
import type { Store } from './store.ts';

/** Milliseconds until a token is accepted or rejected: the app has to wait for it, as with the service. */
const TOKEN_CHECK = 500;

/** The chat's socket. Whoever has sent the token of a session receives the events of the chat rooms he or she belongs to. */
export function attachChatSocket(http: HttpServer, store: Store) {
  /** The connections that have sent a valid token. */
  const listeners = new Map<Socket, User>();
  let state: 'open' | 'cut' | 'refusing' | 'silent' = 'open';
  const io = new Server(http, {
    parser,
    transports: ['websocket'],
    serveClient: false,
    // The app uses version 3 of the protocol.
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
      if (!socket.connected || state === 'silent') return;
      const user = store.find('users', store.sessions.get(String(isObject(sent) && sent['accessToken'])));
      if (user && state === 'open') listeners.set(socket, user);
      else refuse(socket);
    });
  });

  store.events.on('chat', (room, event, data) => {
    for (const [socket, user] of listeners) if (isInChat(user, room)) socket.emit('chat', { event, data });
  });

  const dropAll = () => io.sockets.sockets.forEach(socket => socket.conn.close());

  return {
    /** The identifiers of the users who are connected with a valid token. */
    listeners: () => [...listeners.values()].map(({ _id }) => _id),
    /** Sends everybody a "chat" event with exactly this payload, which may be malformed. */
    send: (payload: unknown) => io.emit('chat', payload),
    /** Closes all connections and accepts none until `restore`, as when the network is gone. */
    cut() {
      state = 'cut';
      dropAll();
    },
    /** Keeps all connections open but sends no events, as when a line has died unnoticed or the token check takes long. */
    silence() {
      state = 'silent';
      listeners.clear();
    },
    /** Rejects everybody's token until `restore`. */
    refuse() {
      state = 'refusing';
      io.sockets.sockets.forEach(refuse);
    },
    /** Serves new connections again. */
    restore() {
      state = 'open';
    },
    close: () => io.engine.close(),
  };
}
