import { Component, computed, input, output, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { eye, eyeOff } from '../../navigation/first-icons';
import { Mask, MASKS } from '../../util/masks';
import { FieldBox } from './field-box';
import { TypedBox } from './typed-box';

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
      [autocapitalize]="kind().autocapitalize ?? 'off'"
      [maxlength]="layout() ? undefined : maxlength()"
      [readonly]="field()().readonly()"
      [clearOnEdit]="false"
      [value]="box.text()"
      (ionInput)="write($event)"
      (compositionend)="write($event)"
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
  /** Some kinds bring their keyboard and mask along. */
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
  /** The browser's own limit would cut a pasted text before the mask has dropped what it has no place for. */
  protected readonly layout = computed(() => this.mask() ?? this.kind().mask);
  protected readonly box = new TypedBox<string>({
    field: this.field,
    mask: this.layout,
    longest: this.maxlength,
    read: text => text,
    write: text => text,
  });
  protected readonly icons = { eye, eyeOff };
  protected readonly shown = signal(false);
  private readonly input = viewChild.required(IonInput);

  focus() {
    return this.input().setFocus();
  }

  protected write(typing: Parameters<typeof this.box.take>[0]) {
    const { value } = this.field()();
    const before = value();
    this.box.take(typing);
    if (value() !== before) this.typed.emit(value());
  }

  protected async flip() {
    this.shown.update(shown => !shown);
    await this.focus();
  }
}
