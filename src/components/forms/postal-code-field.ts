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
 * A field for a CEP such as "01310-100". When it is complete, the address is looked up and written to other fields of the
 * form: `<postal-code-field [field]="unit.zipCode" [fills]="{ logradouro: unit.address }" />`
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
      <ion-spinner
        slot="end"
        aria-label="Buscando endereço"
        [style.display]="isSearching() ? null : 'none'"
      />
    </text-field>
  `,
})
export class PostalCodeField {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input('CEP');
  readonly placeholder = input('');
  /**
   * The form field for each part of the address. If the address lacks a part, its field stays as it is, unless its text came
   * from the previous CEP: then it is emptied.
   */
  readonly fills = input.required<Partial<Record<Part, FieldTree<string>>>>();
  /** How many times a lookup is tried, for 10 seconds each. */
  readonly rounds = input(1);
  /** An address was found, and written to the fields. */
  readonly found = output();

  private readonly http = inject(HttpService);
  private readonly lookups = new LatestLoad({ timeoutMs: Infinity });
  private lastCode = '';
  /** What the last lookup has written to the fields. */
  private lastAddress: Partial<Record<Part, string>> = {};

  protected readonly isSearching = signal(false);

  protected async lookUp(typed: string) {
    const code = onlyDigits(typed);
    this.isSearching.set(code.length === 8 && code !== this.lastCode);
    if (!this.isSearching()) return this.lookups.stop();
    const reply = await this.lookups
      .run(() =>
        withTimeout(() => this.http.consultarCEP(code, AbortSignal.timeout(10_000)), {
          retries: this.rounds() - 1,
        }),
      )
      .catch(() => ({ value: undefined }));
    // Another CEP was typed meanwhile.
    if (!reply) return;
    this.isSearching.set(false);
    const address = reply.value;
    // After a failure, typing the same CEP again looks it up again.
    this.lastCode = address ? code : '';
    this.fill(address ?? new CepAddress());
  }

  private fill(address: CepAddress) {
    for (const [part, field] of Object.entries(this.fills()) as [Part, FieldTree<string>][]) {
      const { value } = field();
      if (address[part] || value() === this.lastAddress[part]) value.set(address[part]);
      this.lastAddress[part] = address[part];
    }
    if (address.hasData()) this.found.emit();
  }
}
