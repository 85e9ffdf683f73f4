import { Component, input, model, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { pencil } from 'ionicons/icons';
import { withTimeout } from '../../services/http/timeout';
import { IconButton } from '../ui/icon-button';

/**
 * A pencil button inside a field for personal data that the service has sent masked. The form makes the field `readonly`
 * while it is `locked`, which also turns off its validation. A tap unlocks the field and loads the real value.
 *
 *     <text-field label="CPF" type="cpf" [field]="person.cpf">
 *       <unlock-button slot="end" name="CPF" [field]="person.cpf" [(locked)]="locked.cpf" [unmask]="realCpf" />
 *     </text-field>
 */
@Component({
  selector: 'unlock-button',
  imports: [IconButton, IonSpinner],
  template: `
    @if (isLoading()) {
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
  /** What the value is, for screen readers: "Editar CPF". */
  readonly name = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly locked = model.required<boolean>();
  /** Loads the real value, in the format of the field. Without it (the user may not see the value), the field is emptied. */
  readonly unmask = input<() => Promise<string>>();

  protected readonly icons = { pencil };
  protected readonly isLoading = signal(false);

  protected async unlock() {
    const { value } = this.field()();
    const unmask = this.unmask();
    const masked = value();
    this.locked.set(false);
    if (!unmask) return value.set('');
    this.isLoading.set(true);
    // Keep the masked value if the real one can't be loaded: saving an empty field would delete the stored value.
    const real = (await withTimeout(unmask).catch(() => '')) || masked;
    this.isLoading.set(false);
    // Don't replace what the user has typed meanwhile.
    if (value() === masked) value.set(real);
  }
}
