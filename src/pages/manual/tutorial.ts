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
  /** Shown smaller. */
  static readonly TYPE_GIF = 3;

  readonly type: number;
  readonly text: string;
  readonly url: string;
  readonly alt: string;

  constructor({ type, text = '', url = '', alt = '' }: Item) {
    [this.type, this.text, this.url, this.alt] = [type, text, url, alt];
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
    /** Whom it is for. It hides nothing from the others. */
    readonly role = '',
  ) {
    this.content = items.map(item => new TutorialContent(item));
  }
}

export interface TutorialCategory {
  readonly title: string;
  readonly list: readonly Tutorial[];
}
