import { DestroyRef, inject, signal } from '@angular/core';
import io from 'socket.io-client';
import { reply, text } from '../../models/read';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { Credentials } from '../../services/http/credentials';
import * as parser from './json-packets';

export type ChatConnectionStatus = 'CONNECTING' | 'CONNECTED' | 'RECONNECTING' | 'DISCONNECTED';

interface Listener {
  /** Whatever was said before this moment has not been heard. */
  connected(): void;
  heard(event: string, data: unknown): void;
}

/** A room's own connection to the chat server. Create it as a field of the page: it ends with the page. */
export class ChatSocket {
  private readonly address = inject(BUILD_SETTINGS).socketUrl;
  private readonly credentials = inject(Credentials);
  private readonly state = signal<ChatConnectionStatus>('DISCONNECTED');
  readonly status = this.state.asReadonly();
  private socket?: SocketIOClient.Socket;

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
    socket.on('unauthorized', () => {
      this.close();
      this.state.set('DISCONNECTED');
    });
    socket.on('connect', () => {
      socket.emit('authentication', { accessToken: this.credentials.token });
      this.state.set('CONNECTED');
      this.listener.connected();
    });
    socket.on('disconnect', () => this.state.set('DISCONNECTED'));
    socket.on('reconnecting', () => this.state.set('RECONNECTING'));
    socket.on('chat', (payload: unknown) => {
      const { event, data } = reply(payload);
      this.listener.heard(text(event), data);
    });
  }

  private close() {
    this.socket?.removeAllListeners();
    this.socket?.close();
    this.socket = undefined;
  }
}
