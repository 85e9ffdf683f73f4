/*
 * Edits the general data in a form that works with formatted text. On submit the form is compared
 * with the values it opened with, the changes are turned into an update against freshly read
 * phones and pictures, and the result is stored in the session before the page closes. A failure
 * keeps the page open and shows the reason.
 */
import { Component, inject, signal } from '@angular/core';
import { disabled, form } from '@angular/forms/signals';
import { peopleOutline, pricetagsOutline, settingsOutline } from 'ionicons/icons';
import { CONDO_TYPE_OPTIONS, STATE_OPTIONS } from '../../components/forms/condo-options';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { CondoService } from '../../services/condo.service';
import type { Step } from '../../services/http/timeout';
import { pictureAt } from '../../services/queries';
import { createUpdate, generalData } from './general-data';

/** Edits the condominium's general data, and opens its staff, custom labels and settings. */
@Component({
  selector: 'condo-admin-page',
  templateUrl: './edit-condo.page.html',
  imports: [formPage],
})
export class CondoAdminPage {
  readonly page = thisPage();
  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  protected readonly dialogs = inject(Dialogs);
  protected readonly brandIcon = inject(BUILD_SETTINGS).icon;
  private readonly condos = inject(CondoService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  private readonly opened = generalData(this.here.condo());
  protected readonly condoForm = form(signal(this.opened), path => {
    mustBeFilled(path.name, '* Nome é obrigatório', 3, '* Nome muito curto');
    // The lengths count the punctuation: "0800 123 4567" has 13 characters, "(19) 3214-5500" has
    // 14 and "(19) 99999-0000" has 15.
    must(path.phone, ({ length }) => length >= 13 && length <= 15, '* Telefone inválido');
    // A formatted CNPJ such as 01.222.333/0001-81 has 18 characters. Only the length is checked
    // here, not the check digits.
    must(path.cnpj, cnpj => cnpj.length === 18, '* CNPJ inválido');
    must(path.zipCode, zipCode => zipCode.length === 9, '* CEP inválido');
    mustBeFilled(path.address, '* Endereço é obrigatório', 5, '* Endereço muito curto');
    mustBeFilled(path.number, '* Número é obrigatório');
    mustBeFilled(path.city, '* Cidade é obrigatória', 3, '* Cidade inválida');
    must(path.state, state => state.length >= 2, '* Estado é obrigatório');
    // The type is shown but cannot be edited.
    disabled(path.type);
  });
  protected readonly ufList = STATE_OPTIONS;
  protected readonly tipos = CONDO_TYPE_OPTIONS;
  protected readonly icons = { peopleOutline, pricetagsOutline, settingsOutline };

  protected async onSubmit() {
    const saved = await this.actions.run({
      loading: `Atualizando ${this.here.label('condo')}...`,
      send: step => this.send(step),
      successToast: { message: 'Dados atualizados com suceesso', duration: 2500 },
      failure: error => {
        // Takes the first of these that is not empty, so the alert always has some reason to show.
        const reason = error.message || error.replyMessage || error.originalErrorMessage || 'desconhecido';
        const message = `Não foi possível atualizar os dados.\nErro: ${reason}`;
        return { alert: { title: 'Falha ao atualizar os dados', message, button: 'OK' } };
      },
    });
    if (!saved) return;
    // A run can succeed without a result, and then the session's copy stays as it is. Storing
    // comes before closing, so the page beneath finds the new data.
    if (saved.result) this.here.store(saved.result);
    await this.page.close();
  }

  private send(step: Step) {
    // The comparison uses formatted values on both sides. Comparing with the stored digits would
    // make an untouched phone look changed.
    return this.changes.save(this.condoForm().value(), this.opened, async changes => {
      const query = { $select: 'phones pictures', $populate: [pictureAt('pictures')] };
      // The form edits just the first phone and picture, but the update sends whole lists. Reading
      // them now keeps the others: with 1932145500 and 19999990000 stored, a new first number is
      // sent together with 19999990000. The session's copy could be older and bring back entries
      // removed since.
      const stored = await this.condos.getCondoById(this.here.condoId, query);
      const { body, saved } = createUpdate(stored, changes);
      await step(() => this.condos.updateCondo(this.here.condoId, body));
      // Reaches `onSubmit` as `saved.result`. The condominium to store comes from `createUpdate`
      // and not from the server's reply.
      return saved;
    });
  }
}
