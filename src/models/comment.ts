import { File } from './file';
import { type Body, flag, idOf, list, nested, nestedList, reply, text } from './read';
import { User } from './user';

export class Comment {
  readonly _id: string;
  readonly description: string;
  readonly pictures: File[];
  readonly condo: unknown;
  readonly likers: readonly unknown[];
  /** Whether the moderation has let it through. */
  readonly visible: boolean;
  readonly createdBy: User | null;
  readonly updatedBy: unknown;
  readonly moderatedBy: unknown;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.description = text(sent.description);
    this.pictures = nestedList(File, sent.pictures);
    this.condo = sent.condo;
    this.likers = list(sent.likers, liker => liker);
    this.visible = flag(sent.visible, true);
    this.createdBy = nested(User, sent.createdBy);
    this.updatedBy = sent.updatedBy;
    this.moderatedBy = sent.moderatedBy;
    this.createdAt = text(sent.createdAt);
  }

  createBackObject(): Body {
    return {
      condo: idOf(this.condo) || null,
      description: this.description,
      pictures: this.pictures.map(idOf),
      likers: this.likers.map(idOf),
      visible: this.visible,
      createdBy: idOf(this.createdBy) || null,
      updatedBy: idOf(this.updatedBy) || null,
      moderatedBy: idOf(this.moderatedBy) || null,
    };
  }
}
