import { Component, inject, input, output, signal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { CepAddress } from '../../models/cep-address';
import { HttpService } from '../../services/http/http.service';
import { withTimeout } from '../../services/http/timeout';
import { onlyDigits } from '../../util/digits';
import { LatestLoad } from '../lists/latest-load';
import { TextField } from './text-field';

type Part = 'logradouro' | 'streetAndDistrict' | 'localidade' | 'uf';

/**
 * A CEP, "01310-100", which looks its address up as soon as it has been typed in full, and fills the form's fields with
 * it: `<postal-code-field [field]="unit.zipCode" [fills]="{ logradouro: unit.address }" />`
 */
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
  /**
   * The field for each part of the address. What the code has no text for stays as it is, unless it came with an earlier
   * code: that would be wrong now.
   */
  readonly fills = input.required<Partial<Record<Part, FieldTree<string>>>>();
  /** How often ten seconds are spent on a lookup that fails. */
  readonly rounds = input(1);
  /** The fields have been filled. An unknown code and a failed lookup fill none. */
  readonly found = output();

  private readonly http = inject(HttpService);
  private readonly lookups = new LatestLoad({ timeoutMs: Infinity });
  /** The code that was answered last, and what it has filled in. */
  private answered = '';
  private filled: Partial<Record<Part, string>> = {};

  protected readonly searching = signal(false);

  protected async lookUp(typed: string) {
    const code = onlyDigits(typed);
    this.searching.set(code.length === 8 && code !== this.answered);
    if (!this.searching()) return this.lookups.stop();
    const answer = await this.lookups
      .run(() => withTimeout(() => this.http.consultarCEP(code), { retries: this.rounds() - 1 }))
      .catch(() => ({ value: undefined }));
    if (!answer) return;
    this.searching.set(false);
    this.answered = answer.value ? code : '';
    this.fill(answer.value ?? new CepAddress());
  }

  private fill(address: CepAddress) {
    for (const [part, field] of Object.entries(this.fills()) as [Part, FieldTree<string>][]) {
      const { value } = field();
      if (address[part] || value() === this.filled[part]) value.set(address[part]);
      this.filled[part] = address[part];
    }
    if (address.hasData()) this.found.emit();
  }
}
