import { Component, inject, input, output, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { CepAddress } from '../../models/cep-address';
import { HttpService } from '../../services/http/http.service';
import { onlyDigits } from '../../text/digits';
import { latest } from '../lists/latest';
import { TextField } from './text-field';

/** A CEP, "01310-100", which looks its address up as soon as it has been typed in full. */
@Component({
  selector: 'postal-code-field',
  imports: [IonSpinner, TextField],
  template: `
    <text-field
      type="cep"
      autocomplete="postal-code"
      [field]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      (typed)="lookUp($event)"
    >
      <ion-spinner slot="end" aria-label="Buscando endereço" [style.display]="searching() ? null : 'none'" />
    </text-field>
  `,
})
export class PostalCodeField {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input('CEP');
  readonly placeholder = input('');
  /** The address of the code that stands in the box. An unknown code and a failed lookup bring none. */
  readonly found = output<CepAddress>();

  private readonly http = inject(HttpService);
  private readonly lookups = latest();

  protected readonly searching = signal(false);

  protected async lookUp(typed: string) {
    const code = onlyDigits(typed);
    this.searching.set(code.length === 8);
    if (!this.searching()) return this.lookups.stop();
    const answer = await this.lookups
      .run(() => this.http.consultarCEP(code))
      .catch(() => ({ value: new CepAddress() }));
    if (!answer) return;
    this.searching.set(false);
    if (answer.value.hasData()) this.found.emit(answer.value);
  }
}
