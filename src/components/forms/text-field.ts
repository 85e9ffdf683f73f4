import { Component, computed, input, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { eye, eyeOff } from 'ionicons/icons';
import { maskCnpj, maskCpf } from '../../text/documents';
import { formatPhone } from '../../text/phones';
import { FieldBox } from './field-box';

interface Kind {
  readonly type: 'text' | 'email' | 'password' | 'tel' | 'url';
  readonly inputmode?: 'numeric' | 'decimal' | 'tel' | 'email';
  readonly maxlength?: number;
  /** Lays out the text at each keystroke. */
  readonly mask?: (text: string) => string;
}

const KINDS = {
  text: { type: 'text' },
  email: { type: 'email' },
  password: { type: 'password' },
  url: { type: 'url' },
  tel: { type: 'tel', maxlength: 15, mask: formatPhone },
  cpf: { type: 'text', inputmode: 'numeric', maxlength: 14, mask: maskCpf },
  cnpj: { type: 'text', inputmode: 'numeric', maxlength: 18, mask: maskCnpj },
} satisfies Record<string, Kind>;

/** One line of text in a form, with its mask, its message and, for passwords, the eye that shows them. */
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
      [clearOnEdit]="false"
      [value]="field()().value()"
      (ionInput)="write($event.detail.value)"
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
    </ion-input>
  `,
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
  readonly mask = input<Kind['mask']>();

  protected readonly kind = computed<Kind>(() => KINDS[this.type()]);
  protected readonly icons = { eye, eyeOff };
  protected readonly shown = signal(false);
  private readonly box = viewChild.required(IonInput);

  protected async write(typed: string | null | undefined) {
    const mask = this.mask() ?? this.kind().mask;
    const text = mask ? mask(typed ?? '') : (typed ?? '');
    this.field()().controlValue.set(text);
    // A character that the mask refuses leaves the value as it was, so nothing would redraw the box.
    if (text !== typed) (await this.box().getInputElement()).value = text;
  }

  protected async flip() {
    this.shown.update(shown => !shown);
    await this.box().setFocus();
  }
}
