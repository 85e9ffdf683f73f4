import { Component, input, model, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { pencil } from 'ionicons/icons';
import { withTimeout } from '../../services/http/timeout';
import { IconButton } from '../ui/icon-button';

/**
 * The pencil in the field of a personal value that came masked. The form keeps that field `readonly` while it is locked,
 * which also lets its rules rest; a tap unlocks it and puts the real value in.
 *
 *     <text-field label="CPF" type="cpf" [field]="person.cpf">
 *       <unlock-button slot="end" name="CPF" [field]="person.cpf" [(locked)]="locked.cpf" [unmask]="realCpf" />
 *     </text-field>
 */
@Component({
  selector: 'unlock-button',
  imports: [IconButton, IonSpinner],
  template: `
    @if (fetching()) {
      <ion-spinner [attr.aria-label]="'Buscando ' + name()" />
    } @else if (locked()) {
      <icon-button [label]="'Editar ' + name()" [icon]="icons.pencil" (click)="unlock()" />
    }
  `,
  styles: `
    :host {
      display: flex;
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class UnlockButton {
  /** What the value is, for those who don't see it. */
  readonly name = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly locked = model.required<boolean>();
  /** Fetches the real value, written as the field holds it. For whoever may not see it, the field is emptied instead. */
  readonly unmask = input<() => Promise<string>>();

  protected readonly icons = { pencil };
  protected readonly fetching = signal(false);

  protected async unlock() {
    const { value } = this.field()();
    const unmask = this.unmask();
    const masked = value();
    this.locked.set(false);
    if (!unmask) return value.set('');
    this.fetching.set(true);
    // There is a value, so an empty answer is none: saving it would remove what is stored.
    const real = (await withTimeout(unmask).catch(() => '')) || masked;
    this.fetching.set(false);
    // What was typed meanwhile is newer.
    if (value() === masked) value.set(real);
  }
}
