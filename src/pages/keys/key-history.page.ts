/*
 * Lists the loans and returns of one key in a chosen month. The month field and the list work
 * together: picking a month calls `restart`, and the loader then reads the field's current value
 * for its query. Each entry becomes a row whose label, icon and tone follow its type, with the
 * details drawn by `KeyHolder`.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { key, logInOutline, logOutOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { monthRange, thisMonth } from '../../util/months';
import type { Key } from './key';
import { KeyHolder } from './key-holder';
import { KeyService } from './key.service';

/** Who borrowed and returned a key in one month, newest first. */
@Component({
  selector: 'page-key-history',
  imports: [KeyHolder, listPage],
  template: `
    <list-frame
      heading="Histórico de chave"
      loading="Carregando dados..."
      empty="Não existe dados de histórico para o mês selecionado"
      error="Não foi possível buscar o histórico..."
      [icon]="icons.key"
    >
      <h2 class="typed">Chave: {{ key().title }}</h2>
      <date-field label="Mês:" kind="month" [field]="month" (picked)="keyHistory.restart()" />
      <item-row
        *row="let entry of keyHistory"
        [heading]="typeLabels[entry.type]"
        [icon]="entry.type === 'IN' ? icons.logInOutline : icons.logOutOutline"
        [tone]="entry.type === 'IN' ? 'success' : 'danger'"
      >
        <key-holder
          [unit]="entry.residence"
          [person]="entry.person"
          [date]="entry.createdAt"
          [obs]="entry.obs"
        />
      </item-row>
    </list-frame>
  `,
})
export class KeyHistoryPage {
  readonly key = input.required<Key>();

  private readonly here = inject(Here);
  private readonly keyService = inject(KeyService);

  protected readonly month = form(signal(thisMonth()));
  /**
   * The loader takes no page argument and fetches the whole month in one request, so the size has
   * no limit.
   */
  protected readonly keyHistory = new PagedList({
    size: Infinity,
    timeoutMs: Infinity,
    // The key and the month are read at the time of each load. The identifiers are positions ('0',
    // '1' and so on), so they hold within one load: after a change of month, '0' is another entry.
    load: async () => {
      const entries = await this.keyService.getKeyHistory(this.here.condoId, this.key()._id, {
        $and: [{ createdAt: monthRange(this.month().value()) }],
        $sort: '-createdAt',
      });
      // The list needs identifiers, which the service doesn't send for these entries.
      return entries.map((entry, index) => ({ ...entry, _id: String(index) }));
    },
  });
  /**
   * The empty type has an empty label, so an entry without a known type gets a blank heading and
   * not an undefined one.
   */
  protected readonly typeLabels = { IN: 'Devolveu', OUT: 'Retirou', '': '' };
  protected readonly icons = { key, logInOutline, logOutOutline };
}
