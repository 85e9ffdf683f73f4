import { DestroyRef, inject, signal } from '@angular/core';
import io from 'socket.io-client';
import { reply, text } from '../../models/read';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { Credentials } from '../../services/http/credentials';
import * as parser from './json-packets';

export type ChatConnectionStatus = 'CONNECTING' | 'CONNECTED' | 'RECONNECTING' | 'DISCONNECTED';

interface Listener {
  /** Messages may have been sent that the socket didn't receive. */
  mayHaveMissed(): void;
  received(event: string, data: unknown): void;
}

/** Milliseconds that an event may take before messages may have been missed. The next checks follow after ever longer pauses. */
const FIRST_CHECK = 2000;
const LAST_CHECK = 16_000;

/** A connection to the chat server, for one page. Create it as a field of the page: it closes when the page is destroyed. */
export class ChatSocket {
  private readonly address = inject(BUILD_SETTINGS).socketUrl;
  private readonly credentials = inject(Credentials);
  private readonly state = signal<ChatConnectionStatus>('DISCONNECTED');
  readonly status = this.state.asReadonly();
  private socket?: SocketIOClient.Socket;
  private nextCheck?: ReturnType<typeof setTimeout>;

  constructor(private readonly listener: Listener) {
    inject(DestroyRef).onDestroy(() => this.close());
  }

  /** Connects. A lost connection is restored by itself. If the server has closed it, call this again. */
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
    let isAuthenticated = false;
    let lastCheck = FIRST_CHECK;
    socket.on('unauthorized', () => {
      this.close();
      this.state.set('DISCONNECTED');
    });
    socket.on('connect', () => {
      socket.emit('authentication', { accessToken: this.credentials.token });
      this.state.set('CONNECTED');
      isAuthenticated = false;
      this.listener.mayHaveMissed();
      // The server sends no events while it checks the token, and doesn't say when it is done. After a lost connection that may
      // take long.
      this.expectEvent(lastCheck);
      lastCheck = LAST_CHECK;
    });
    socket.on('disconnect', () => this.state.set('DISCONNECTED'));
    socket.on('reconnecting', () => this.state.set('RECONNECTING'));
    socket.on('chat', (payload: unknown) => {
      clearTimeout(this.nextCheck);
      // The first event shows that the token check is over.
      if (!isAuthenticated) this.listener.mayHaveMissed();
      isAuthenticated = true;
      const { event, data } = reply(payload);
      this.listener.received(text(event), data);
    });
  }

  /**
   * Call it when the server is about to send an event. Until one comes, messages may have been missed: a connection can be dead
   * for half a minute before that is noticed.
   */
  expectEvent(lastPause = LAST_CHECK, pause = FIRST_CHECK) {
    clearTimeout(this.nextCheck);
    this.nextCheck = setTimeout(() => {
      this.listener.mayHaveMissed();
      if (pause < lastPause) this.expectEvent(lastPause, pause * 2);
    }, pause);
  }

  private close() {
    clearTimeout(this.nextCheck);
    this.socket?.removeAllListeners();
    this.socket?.close();
    this.socket = undefined;
  }
}
