interface Item {
  readonly type: number;
  readonly text?: string;
  readonly url?: string;
  readonly alt?: string;
}

/** A paragraph, a picture or a video. */
export class TutorialContent {
  static readonly TYPE_TEXT = 0;
  static readonly TYPE_VIDEO = 1;
  static readonly TYPE_IMAGE = 2;
  /** An animated picture, shown at half the width. */
  static readonly TYPE_GIF = 3;

  readonly type: number;
  readonly text: string;
  readonly url: string;
  readonly alt: string;

  constructor({ type, text = '', url = '', alt = '' }: Item) {
    this.type = type;
    this.text = text;
    this.url = url;
    this.alt = alt;
  }

  isText() {
    return this.type === TutorialContent.TYPE_TEXT;
  }

  isVideo() {
    return this.type === TutorialContent.TYPE_VIDEO;
  }

  isImage() {
    return this.type === TutorialContent.TYPE_IMAGE;
  }

  isGif() {
    return this.type === TutorialContent.TYPE_GIF;
  }
}

/** One question of the manual, with its answer. */
export class Tutorial {
  readonly content: readonly TutorialContent[];

  constructor(
    readonly title: string,
    items: readonly Item[] = [],
    /** For whom the answer is meant, such as "Proprietários". Everybody can read it all the same. */
    readonly role = '',
  ) {
    this.content = items.map(item => new TutorialContent(item));
  }
}

export interface TutorialCategory {
  readonly title: string;
  readonly list: readonly Tutorial[];
}
