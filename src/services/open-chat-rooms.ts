import { Injectable } from '@angular/core';
import { sameId } from '../models/read';

/** Gives the room's identifier, or nothing while it is loading. */
type RoomId = () => string | undefined;

/** The chat rooms whose pages are open, so that a tapped push doesn't open the one on show again. */
@Injectable({ providedIn: 'root' })
export class OpenChatRooms {
  /** The topmost is the last. */
  private readonly rooms: RoomId[] = [];

  /** The returned function removes it. */
  add(room: RoomId): () => void {
    this.rooms.push(room);
    return () => void this.rooms.splice(this.rooms.indexOf(room), 1);
  }

  isTopmost(room: unknown): boolean {
    return sameId(this.rooms.at(-1)?.(), room);
  }
}
