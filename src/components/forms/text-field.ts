import { Component, computed, input, output, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { eye, eyeOff } from '../../navigation/first-icons';
import { Mask, MASKS } from '../../util/masks';
import { FieldBox } from './field-box';
import { FormattedInput } from './formatted-input';

interface Kind {
  readonly type: 'text' | 'email' | 'password' | 'tel' | 'url';
  readonly inputmode?: 'numeric' | 'decimal' | 'tel' | 'email';
  readonly autocapitalize?: 'sentences' | 'characters';
  readonly mask?: Mask;
}

const KINDS = {
  text: { type: 'text', autocapitalize: 'sentences' },
  email: { type: 'email' },
  password: { type: 'password' },
  url: { type: 'url' },
  tel: { type: 'tel', mask: MASKS.phone },
  cpf: { type: 'text', inputmode: 'numeric', mask: MASKS.cpf },
  cnpj: { type: 'text', inputmode: 'numeric', mask: MASKS.cnpj },
  cep: { type: 'text', inputmode: 'numeric', mask: MASKS.cep },
  capitals: { type: 'text', autocapitalize: 'characters', mask: MASKS.capitals },
  plate: { type: 'text', autocapitalize: 'characters', mask: MASKS.plate },
} satisfies Record<string, Kind>;

/**
 * A form field for one line of text. A mask formats what the user types, but not a value that the page sets. Content with
 * `slot="end"`, such as a button, is shown inside the field.
 */
@Component({
  selector: 'text-field',
  imports: [FieldBox, IonButton, IonIcon, IonInput],
  template: `
    <ion-input
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [type]="isPasswordVisible() ? 'text' : kind().type"
      [inputmode]="inputmode() ?? kind().inputmode"
      [autocomplete]="autocomplete()"
      [autocapitalize]="kind().autocapitalize ?? 'off'"
      [maxlength]="activeMask() ? undefined : maxlength()"
      [readonly]="field()().readonly()"
      [clearOnEdit]="false"
      [value]="formatted.text()"
      (ionInput)="update($event)"
      (compositionend)="update($event)"
    >
      @if (icon(); as icon) {
        <ion-icon slot="start" [icon]="icon" aria-hidden="true" />
      }
      @if (type() === 'password') {
        <ion-button
          slot="end"
          fill="clear"
          tabindex="-1"
          [attr.aria-label]="isPasswordVisible() ? 'Ocultar senha' : 'Mostrar senha'"
          (click)="togglePassword()"
        >
          <ion-icon
            slot="icon-only"
            [icon]="isPasswordVisible() ? icons.eyeOff : icons.eye"
            aria-hidden="true"
          />
        </ion-button>
      }
      <ng-content />
    </ion-input>
  `,
  styleUrl: './field-buttons.css',
})
export class TextField {
  readonly field = input.required<FieldTree<string>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('');
  /** Decides on the keyboard and the mask, if `inputmode` and `mask` don't. */
  readonly type = input<keyof typeof KINDS>('text');
  readonly inputmode = input<Kind['inputmode']>();
  readonly autocomplete = input<AutoFill>('off');
  readonly maxlength = input<number>();
  /** From ionicons/icons. */
  readonly icon = input<string>();
  readonly mask = input<Mask>();
  /** The user has changed the text. */
  readonly typed = output<string>();

  protected readonly kind = computed<Kind>(() => KINDS[this.type()]);
  /** With a mask, the `ion-input` has no `maxlength`: it would cut a pasted text before the mask can remove its punctuation. */
  protected readonly activeMask = computed(() => this.mask() ?? this.kind().mask);
  protected readonly formatted = new FormattedInput<string>({
    field: this.field,
    mask: this.activeMask,
    maxlength: this.maxlength,
    parse: text => text,
    format: text => text,
  });
  protected readonly icons = { eye, eyeOff };
  protected readonly isPasswordVisible = signal(false);
  private readonly input = viewChild.required(IonInput);

  focus() {
    return this.input().setFocus();
  }

  protected update(event: Parameters<typeof this.formatted.update>[0]) {
    const { value } = this.field()();
    const previous = value();
    this.formatted.update(event);
    if (value() !== previous) this.typed.emit(value());
  }

  protected async togglePassword() {
    this.isPasswordVisible.update(isVisible => !isVisible);
    await this.focus();
  }
}
