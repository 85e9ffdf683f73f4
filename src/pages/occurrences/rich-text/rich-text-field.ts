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
import { INITIAL_STATE, RichText } from './rich-text';
import { Tool, ToolMenu, TOOLS } from './tools';

/**
 * A field for formatted text, with a toolbar: `<rich-text-field [field]="form.description" (attach)="pickFile()" />`.
 * `attach` emits when the user taps the paperclip: the page then asks for a file.
 */
@Component({
  selector: 'rich-text-field',
  imports: [IonIcon, NgTemplateOutlet],
  templateUrl: './rich-text-field.html',
  styleUrls: ['../../../components/text/written.css', './rich-text-field.css'],
  host: {
    '[class.full-screen]': 'isFullScreen()',
    '[class.invalid]': 'problem()',
    '(focusout)': 'isFullScreen() && keepFocus($event)',
  },
})
export class RichTextField {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly attach = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly dialogs = inject(Dialogs);
  private readonly textBox = viewChild.required<ElementRef<HTMLElement>>('textBox');
  private text?: RichText;
  /** The field's value that the editor shows. */
  private shownValue?: string;

  protected readonly groups = TOOLS;
  private readonly selection = signal(INITIAL_STATE);
  protected readonly openMenu = signal<ToolMenu | undefined>(undefined);
  protected readonly isFullScreen = signal(false);
  protected readonly state = computed(() => ({ ...this.selection(), isFullScreen: this.isFullScreen() }));
  protected readonly problem = computed(() => problemOf(this.field()));

  constructor() {
    // The phone's back button calls `dismiss` on the element with the class `full-screen` before it leaves the page.
    Object.assign(this.element, { dismiss: async () => this.isFullScreen.set(false) });
    afterRenderEffect(() => {
      const value = this.field()().value();
      untracked(() => this.show(value));
    });
    inject(DestroyRef).onDestroy(() => this.text?.destroy());
  }

  plainText(): string {
    return this.text?.plainText ?? '';
  }

  /** Shows an attached file, given as HTML, at the end of the text. */
  appendFile(html: string) {
    this.text?.appendFile(html);
  }

  removeFile(file: { readonly _id: string; readonly url: string }) {
    this.text?.removeFile(file);
  }

  /**
   * In full screen, the rest of the page is covered, and the Tab key must not reach it. The focus goes from the text back to
   * the first tool, and from the first tool back to the text.
   */
  protected keepFocus({ target, relatedTarget }: FocusEvent) {
    const next = relatedTarget as Node;
    const isCovered = this.element.closest('.ion-page')?.contains(next) && !this.element.contains(next);
    if (!isCovered) return;
    const textBox = this.textBox().nativeElement;
    if (target === textBox) this.element.querySelector('button')?.focus();
    else textBox.focus();
  }

  protected use(tool: Tool) {
    const { text } = this;
    if (!text || tool.isDisabled?.(this.state())) return;
    if (tool.menu) this.openMenu.update(open => (open === tool.menu ? undefined : tool.menu));
    tool.run?.({
      text,
      attachFile: () => this.attach.emit(),
      editLink: () => void this.editLink(text),
      toggleFullScreen: () => this.isFullScreen.update(isFullScreen => !isFullScreen),
    });
  }

  /** Gives the editor a new value of the field, unless the value comes from the editor itself. */
  private show(value: string) {
    if (value === this.shownValue) return;
    this.shownValue = value;
    this.text ??= new RichText(this.textBox().nativeElement, {
      textChanged: html => {
        this.shownValue = html;
        this.field()().controlValue.set(html);
      },
      selectionChanged: state => this.selection.set(state),
    });
    this.text.html = value;
  }

  private async editLink(text: RichText) {
    const typed = await this.dialogs.prompt({
      title: 'Link',
      placeholder: 'Endereço do site ou e-mail',
      value: this.selection().link?.getAttribute('href') ?? '',
      check: typed => (!typed.trim() || safeLink(toAddress(typed)) ? undefined : 'Endereço inválido.'),
    });
    if (typed !== undefined) text.setLink(toAddress(typed));
  }
}

/** "lotmira.com" becomes "https://lotmira.com", and "ana@lotmira.com" becomes "mailto:ana@lotmira.com". */
function toAddress(typed: string) {
  const text = typed.trim();
  const hasScheme = /^[a-z]+:/i.test(text);
  if (!text || hasScheme) return text;
  const isEmail = /^[^\s@/]+@[^\s@/]+$/.test(text);
  return isEmail ? `mailto:${text}` : `https://${text}`;
}
