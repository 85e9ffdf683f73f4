import { Component, computed, input, output, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { eye, eyeOff } from '../../navigation/first-icons';
import { Mask, MASKS } from '../../text/masks';
import { FieldBox } from './field-box';
import { typedText, Typing } from './typed-text';

interface Kind {
  readonly type: 'text' | 'email' | 'password' | 'tel' | 'url';
  readonly inputmode?: 'numeric' | 'decimal' | 'tel' | 'email';
  readonly maxlength?: number;
  readonly mask?: Mask;
}

const KINDS = {
  text: { type: 'text' },
  email: { type: 'email' },
  password: { type: 'password' },
  url: { type: 'url' },
  tel: { type: 'tel', maxlength: 15, mask: MASKS.phone },
  cpf: { type: 'text', inputmode: 'numeric', maxlength: 14, mask: MASKS.cpf },
  cnpj: { type: 'text', inputmode: 'numeric', maxlength: 18, mask: MASKS.cnpj },
  cep: { type: 'text', inputmode: 'numeric', maxlength: 9, mask: MASKS.cep },
  digits: { type: 'text', inputmode: 'numeric', mask: MASKS.digits },
} satisfies Record<string, Kind>;

/**
 * One line of text in a form, with its mask, its message and, for passwords, the eye that shows them. A mask lays out
 * what is typed, never what the page puts in. A button with `slot="end"` stands inside the box.
 */
@Component({
  selector: 'text-field',
  imports: [FieldBox, IonButton, IonIcon, IonInput],
  template: `
    <ion-input
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [type]="shown() ? 'text' : kind().type"
      [inputmode]="inputmode() ?? kind().inputmode"
      [autocomplete]="autocomplete()"
      [autocapitalize]="type() === 'text' ? 'sentences' : 'off'"
      [maxlength]="maxlength() ?? kind().maxlength"
      [readonly]="field()().readonly()"
      [clearOnEdit]="false"
      [value]="field()().value()"
      (ionInput)="write($event)"
    >
      @if (icon(); as icon) {
        <ion-icon slot="start" [icon]="icon" aria-hidden="true" />
      }
      @if (type() === 'password') {
        <ion-button
          slot="end"
          fill="clear"
          tabindex="-1"
          [attr.aria-label]="shown() ? 'Ocultar senha' : 'Mostrar senha'"
          (click)="flip()"
        >
          <ion-icon slot="icon-only" [icon]="shown() ? icons.eyeOff : icons.eye" aria-hidden="true" />
        </ion-button>
      }

      <ng-content />
    </ion-input>
  `,
  styleUrl: './box.css',
})
export class TextField {
  readonly field = input.required<FieldTree<string>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('');
  /** Some kinds bring their keyboard, length and mask along. */
  readonly type = input<keyof typeof KINDS>('text');
  readonly inputmode = input<Kind['inputmode']>();
  readonly autocomplete = input<AutoFill>('off');
  readonly maxlength = input<number>();
  /** Drawing from ionicons/icons. */
  readonly icon = input<string>();
  readonly mask = input<Mask>();

  /** The person has changed the text. */
  readonly typed = output<string>();

  protected readonly kind = computed<Kind>(() => KINDS[this.type()]);
  protected readonly icons = { eye, eyeOff };
  protected readonly shown = signal(false);
  private readonly box = viewChild.required(IonInput);

  focus() {
    return this.box().setFocus();
  }

  protected write(typing: Typing) {
    const { value, controlValue } = this.field()();
    const before = value();
    const text = typedText(typing, before, this.mask() ?? this.kind().mask);
    controlValue.set(text);
    if (text !== before) this.typed.emit(text);
  }

  protected async flip() {
    this.shown.update(shown => !shown);
    await this.focus();
  }
}
