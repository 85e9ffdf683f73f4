import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closeCircle, search } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';

/**
 * A search field. `text` is updated when the user stops typing, and at once when the field is cleared or Enter is pressed.
 * When the page sets `text`, it replaces what was typed.
 *
 *     <search-field bar placeholder="Nome" [(text)]="text" (searched)="list.load()" />
 *     <search-field end folded placeholder="Nome" [(text)]="text" />
 */
@Component({
  selector: 'search-field',
  imports: [IconButton, IonButton, IonIcon],
  template: `
    @if (folded()) {
      <icon-button label="Buscar" [icon]="icons.search" [inert]="isOpen()" (click)="open()" />
    }
    @if (!folded() || isOpen()) {
      <div [class.over]="folded()">
        <label>
          <ion-icon [icon]="icons.search" aria-hidden="true" />
          <input
            #box
            type="search"
            enterkeyhint="search"
            autocomplete="off"
            [attr.inputmode]="inputmode()"
            [attr.aria-label]="placeholder()"
            [placeholder]="placeholder()"
            [value]="typed()"
            (input)="type(box.value)"
            (keydown.enter)="$event.preventDefault(); apply(); box.blur()"
          />
          @if (waiting() && isWaiting()) {
            <small role="status">{{ waiting() }}</small>
          }
          @if (typed()) {
            <button type="button" class="bare" aria-label="Limpar busca" (click)="type(''); box.focus()">
              <ion-icon [icon]="icons.closeCircle" aria-hidden="true" />
            </button>
          }
        </label>
        @if (folded()) {
          <ion-button fill="clear" (click)="cancel()">Cancelar</ion-button>
        }
      </div>
    }
  `,
  styleUrl: './search-field.css',
})
export class SearchField {
  readonly placeholder = input('Buscar');
  readonly text = model('');
  readonly debounceMs = input(400);
  /** A text that is shown in the field until the search starts. */
  readonly waiting = input('');
  readonly inputmode = input<'numeric' | 'text'>();
  /** Shows only a search button, which opens the field over the heading of the page. */
  readonly folded = input(false, { transform: booleanAttribute });
  /** False if a `folded` field opens without focus, and so without the keyboard. */
  readonly takesFocus = input(true);
  /** The user has changed `text`. */
  readonly searched = output<string>();

  private readonly injector = inject(Injector);
  private readonly box = viewChild<ElementRef<HTMLInputElement>>('box');
  protected readonly icons = { closeCircle, search };
  /** The text in the field, updated with every key. */
  readonly typed = linkedSignal(() => this.text());
  readonly isOpen = signal(false);
  /** `text` has yet to be updated with what was typed. */
  readonly isWaiting = computed(() => this.typed() !== this.text());
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  focus() {
    this.box()?.nativeElement.focus();
  }

  /** Empties the field without a search. */
  clear() {
    this.typed.set('');
    this.text.set('');
  }

  /** Shows `text` in the field again, in place of what was typed since. */
  dropTyping() {
    this.typed.set(this.text());
  }

  protected open() {
    this.isOpen.set(true);
    if (this.takesFocus()) afterNextRender(() => this.focus(), { injector: this.injector });
  }

  protected cancel() {
    this.type('');
    this.isOpen.set(false);
  }

  protected type(text: string) {
    this.typed.set(text);
    clearTimeout(this.timer);
    if (text) this.timer = setTimeout(() => this.apply(), this.debounceMs());
    else this.apply();
  }

  protected apply() {
    if (!this.isWaiting()) return;
    this.text.set(this.typed());
    this.searched.emit(this.text());
  }
}
