import { DestroyRef, inject, signal } from '@angular/core';
import io from 'socket.io-client';
import { reply, text } from '../../models/read';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { Credentials } from '../../services/http/credentials';
import * as parser from './json-packets';

export type ChatConnectionStatus = 'CONNECTING' | 'CONNECTED' | 'RECONNECTING' | 'DISCONNECTED';

interface Listener {
  /** Messages may have been sent that this connection has not brought. */
  missed(): void;
  heard(event: string, data: unknown): void;
}

/** The server sends nothing before it has checked the token, and doesn't say when it has. */
const TOKEN_CHECK = 2000;

/** A room's own connection to the chat server. Create it as a field of the page: it ends with the page. */
export class ChatSocket {
  private readonly address = inject(BUILD_SETTINGS).socketUrl;
  private readonly credentials = inject(Credentials);
  private readonly state = signal<ChatConnectionStatus>('DISCONNECTED');
  readonly status = this.state.asReadonly();
  private socket?: SocketIOClient.Socket;
  private check?: ReturnType<typeof setTimeout>;

  constructor(private readonly listener: Listener) {
    inject(DestroyRef).onDestroy(() => this.close());
  }

  /** A lost connection comes back by itself; one that the server has ended only through this. */
  open() {
    this.close();
    this.state.set('CONNECTING');
    const settings = {
      transports: ['websocket'],
      forceNew: true,
      reconnectionDelay: 2000,
      timeout: 10_000,
      parser,
    };
    const socket = (this.socket = io(this.address, settings));
    let isLetIn = false;
    socket.on('unauthorized', () => {
      this.close();
      this.state.set('DISCONNECTED');
    });
    socket.on('connect', () => {
      socket.emit('authentication', { accessToken: this.credentials.token });
      this.state.set('CONNECTED');
      isLetIn = false;
      this.listener.missed();
      clearTimeout(this.check);
      this.check = setTimeout(() => isLetIn || this.listener.missed(), TOKEN_CHECK);
    });
    socket.on('disconnect', () => this.state.set('DISCONNECTED'));
    socket.on('reconnecting', () => this.state.set('RECONNECTING'));
    socket.on('chat', (payload: unknown) => {
      // The first event shows that the check is over, however long it took.
      if (!isLetIn) this.listener.missed();
      isLetIn = true;
      const { event, data } = reply(payload);
      this.listener.heard(text(event), data);
    });
  }

  private close() {
    clearTimeout(this.check);
    this.socket?.removeAllListeners();
    this.socket?.close();
    this.socket = undefined;
  }
}
