import { inject, Injectable } from '@angular/core';
import type { Condo } from '../../models/condo';
import { Dialogs, Notice } from '../../navigation/dialogs';
import { Navigator } from '../../navigation/navigator';
import type { PageName } from '../../navigation/page-table';

/** For whoever wants something that only people with a unit can do: says so, and leads to the choice of a unit. */
@Injectable({ providedIn: 'root' })
export class UnitOffer {
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(Navigator);

  async make(words: Notice): Promise<void> {
    if (await this.dialogs.ask({ ...words, yes: 'Selecionar', no: 'Ok' }))
      await this.pages.push('ResidencePage');
  }
}

const residentsOnly = (condo: Condo): Notice => ({
  title: 'Residência não encontrada',
  message: `Somente ${condo.label('resident', { plural: true }) || 'condôminos'} com residência podem executar esta ação.\nClique em selecionar para escolher sua residência`,
});

/** The pages that tiles open only for people with a unit, and what the others are told. */
export const UNIT_PAGES: Partial<Record<PageName, (condo: Condo) => Notice>> = {
  AccessLiberationPage: residentsOnly,
  MyReservationsPage: residentsOnly,
  PrivateOccurrencePage: condo => {
    const unit = condo.label('residence') || 'Unidade';
    return {
      title: `${condo.label('residence', { capital: true }) || 'Unidade'} não encontrada(o)`,
      message: `Somente usuários com ${unit} podem criar ocorrências.\nClique em Selecionar para escolher ${unit}`,
    };
  },
};
