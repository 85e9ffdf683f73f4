import { File } from './file';
import { nested, nestedList, reply, text } from './read';
import { User } from './user';

export class Comment {
  readonly _id: string;
  readonly description: string;
  readonly pictures: File[];
  readonly createdBy: User | null;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.description = text(sent.description);
    this.pictures = nestedList(File, sent.pictures);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
  }
}
