import { Condo } from './condo';
import { File } from './file';
import { type Occurrence, OccurrenceBuilder } from './occurrence';
import { flag, nested, nestedList, reply, text } from './read';
import { User } from './user';

export class Comment {
  readonly _id: string;
  readonly condo: Condo | null;
  readonly description: string;
  readonly pictures: File[];
  readonly occurrence: Occurrence | null;
  readonly likers: User[];
  /** False once moderation has hidden it. */
  readonly visible: boolean;
  readonly createdBy: User | null;
  readonly updatedBy: User | null;
  readonly moderatedBy: User | null;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.condo = nested(Condo, sent.condo);
    this.description = text(sent.description);
    this.pictures = nestedList(File, sent.pictures);
    this.occurrence = OccurrenceBuilder.build(sent.occurrence);
    this.likers = nestedList(User, sent.likers);
    this.visible = flag(sent.visible, true);
    this.createdBy = nested(User, sent.createdBy);
    this.updatedBy = nested(User, sent.updatedBy);
    this.moderatedBy = nested(User, sent.moderatedBy);
    this.createdAt = text(sent.createdAt);
  }
}
