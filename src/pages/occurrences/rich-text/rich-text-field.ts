import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonIcon } from '@ionic/angular/ion-icon';
import { problemOf } from '../../../components/forms/problem-of';
import { Dialogs } from '../../../navigation/dialogs';
import { safeLink } from '../../../util/links';
import { NOTHING_WRITTEN, RichText } from './rich-text';
import { Drawer, Tool, TOOLS } from './tools';

/**
 * A formatted text in a form, with its tools above it; they leave the selection and the phone's keyboard as they are.
 * A tap on the paperclip asks the page for a file: `<rich-text-field [field]="texts.description" (attach)="pick()" />`
 */
@Component({
  selector: 'rich-text-field',
  imports: [IonIcon, NgTemplateOutlet],
  templateUrl: './rich-text-field.html',
  styleUrls: ['../../../components/text/written.css', './rich-text-field.css'],
  host: {
    '[class.full-screen]': 'isFull()',
    '[class.invalid]': 'problem()',
    '(focusout)': 'isFull() && keepFocus($event)',
  },
})
export class RichTextField {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly attach = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly dialogs = inject(Dialogs);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private text?: RichText;
  /** The value that the editor holds. */
  private held?: string;

  protected readonly groups = TOOLS;
  private readonly look = signal(NOTHING_WRITTEN);
  protected readonly drawer = signal<Drawer | undefined>(undefined);
  protected readonly isFull = signal(false);
  protected readonly state = computed(() => ({ ...this.look(), isFull: this.isFull() }));
  protected readonly problem = computed(() => problemOf(this.field()));

  constructor() {
    // The phone's back button ends the full screen first.
    Object.assign(this.element, { dismiss: async () => this.isFull.set(false) });
    afterRenderEffect(() => {
      const value = this.field()().value();
      untracked(() => this.hold(value));
    });
    inject(DestroyRef).onDestroy(() => this.text?.destroy());
  }

  /** The text without its formatting. */
  plainText(): string {
    return this.text?.plain ?? '';
  }

  /** Shows a stored file at the end of the text. */
  append(markup: string) {
    this.text?.append(markup);
  }

  removeFile(file: { readonly _id: string; readonly url: string }) {
    this.text?.removeFile(file);
  }

  /** Over the whole screen it hides the rest of its page, from the keyboard too: that goes round from text to tools. */
  protected keepFocus({ target, relatedTarget: next }: FocusEvent) {
    if (!this.element.closest('.ion-page')?.contains(next as Node) || this.element.contains(next as Node))
      return;
    const box = this.box().nativeElement;
    (target === box ? this.element.querySelector('button') : box)?.focus();
  }

  protected use(tool: Tool) {
    const { text } = this;
    if (!text || tool.isOff?.(this.state())) return;
    if (tool.opens) this.drawer.update(open => (open === tool.opens ? undefined : tool.opens));
    tool.run?.({
      text,
      attachFile: () => this.attach.emit(),
      editLink: () => void this.editLink(text),
      fillScreen: () => this.isFull.update(isFull => !isFull),
    });
  }

  private hold(value: string) {
    if (value === this.held) return;
    this.held = value;
    this.text ??= new RichText(this.box().nativeElement, {
      changed: markup => {
        this.held = markup;
        this.field()().controlValue.set(markup);
      },
      moved: look => this.look.set(look),
    });
    this.text.markup = value;
  }

  private async editLink(text: RichText) {
    const typed = await this.dialogs.prompt({
      title: 'Link',
      placeholder: 'Endereço do site ou e-mail',
      value: this.look().link?.getAttribute('href') ?? '',
      check: typed => (!typed.trim() || safeLink(address(typed)) ? undefined : 'Endereço inválido.'),
    });
    if (typed !== undefined) text.link(address(typed));
  }
}

/** "lotmira.com" is a page on the web, "ana@lotmira.com" a mailbox. */
function address(typed: string) {
  const text = typed.trim();
  if (!text || /^[a-z]+:/i.test(text)) return text;
  return /^[^\s@/]+@[^\s@/]+$/.test(text) ? `mailto:${text}` : `https://${text}`;
}
