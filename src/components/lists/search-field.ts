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
 * Searching while typing: `text` follows after a pause, at once when it is cleared or the keyboard's key is pressed.
 * Setting `text` drops what waits.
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
            (keydown.enter)="$event.preventDefault(); take(); box.blur()"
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
  /** Milliseconds. */
  readonly debounceMs = input(400);
  /** Said in the field during the pause. */
  readonly waiting = input('');
  readonly inputmode = input<'numeric' | 'text'>();
  /** A magnifying glass among the bar's buttons, which turns the heading into the field. */
  readonly folded = input(false, { transform: booleanAttribute });
  /** False where the keyboard is not to open with a folded field. */
  readonly takesFocus = input(true);
  /** The person has changed `text`. */
  readonly searched = output<string>();

  private readonly injector = inject(Injector);
  private readonly box = viewChild<ElementRef<HTMLInputElement>>('box');
  protected readonly icons = { closeCircle, search };
  /** What stands in the field, key by key. */
  readonly typed = linkedSignal(() => this.text());
  readonly isOpen = signal(false);
  /** Something is typed that `text` doesn't hold yet. */
  readonly isWaiting = computed(() => this.typed() !== this.text());
  private pausing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.pausing));
  }

  focus() {
    this.box()?.nativeElement.focus();
  }

  /** Empties the field and drops what waits, without a search. */
  clear() {
    this.typed.set('');
    this.text.set('');
  }

  /** Drops what waits: the field shows `text` again. */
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
    clearTimeout(this.pausing);
    if (text) this.pausing = setTimeout(() => this.take(), this.debounceMs());
    else this.take();
  }

  protected take() {
    if (!this.isWaiting()) return;
    this.text.set(this.typed());
    this.searched.emit(this.text());
  }
}
