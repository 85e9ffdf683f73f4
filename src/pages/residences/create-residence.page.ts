/*
 * Validates the fields of a new unit, sends them as one body and returns the created unit to the
 * opener of the page. The condominium's type comes from the session and is used both by the rules
 * and by newUnitBody. A failed request leaves the page open for another try.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { idOf } from '../../models/read';
import { Residence, toResidence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { addToDay, dayOf } from '../../util/days';
import { validEmail } from '../../util/validators';
import { NEW_UNIT, newUnitBody } from './new-unit';

/** Creates one unit, and closes with it. The condominium's type decides which fields the form has. */
@Component({
  selector: 'create-residence-modal',
  templateUrl: './create-residence.page.html',
  imports: [formPage],
})
export class CreateResidenceModal {
  readonly page = thisPage<Residence>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  /**
   * A condominium without a type is treated as one of apartments.
   */
  protected readonly type = computed(() => this.here.condo().type || 'APARTMENT');
  protected readonly unit = form(signal(NEW_UNIT), path => {
    // A function, so that the rules read the type each time they run instead of once at set-up.
    const isHouse = () => this.type() === 'HOUSE';
    // Passes for types other than a house, which an empty CEP would otherwise block.
    must(path.zipCode, code => !isHouse() || code.length >= 9, '* CEP é obrigatório');
    must(path.address, address => !isHouse() || !!address, '* Rua é obrigatório');
    mustBeFilled(path.number, '* Número é obrigatório');
    mustBeFilled(path.identification, '* Identificação é obrigatória');
    for (const email of [path.email1, path.email2]) {
      must(email, typed => !typed || validEmail(typed.trim()), '* Email inválido');
    }
  });
  protected readonly maxDate = addToDay(dayOf(), 10, 'year');
  protected readonly sending = signal(false);

  protected async create() {
    // Built once, because it is used twice: as what is sent and, with the new identifier, as the
    // unit returned at the end.
    const body = newUnitBody(this.type(), this.unit().value());
    const unit = this.here.label('residence');
    this.sending.set(true);
    const created = await this.actions.run({
      ignoreServiceMessage: true,
      send: () => this.residences.createResidenceOnCondo(this.here.condoId, body),
      // The text of the original error tells a repeated identification from other failures.
      failure: ({ originalErrorMessage }) =>
        originalErrorMessage.includes('duplicate key error')
          ? { toast: `Já existe um(a) ${unit} com essa identificação no(a) ${this.here.label('condo')}.` }
          : `Não foi possível criar ${unit}. Tente novamente...`,
    });
    // The returned unit has only what was sent plus the identifier from the reply. After a
    // success, sending stays true; only a failure resets it.
    if (created) await this.page.close(toResidence({ ...body, _id: idOf(created.result) }));
    else this.sending.set(false);
  }
}
