import { inject } from '@angular/core';
import type { Condo } from '../../models/condo';
import { AlertOptions, Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';

/**
 * Tells a user without a unit that they need one, and offers to open the page where they can choose it. Create it as a
 * field of the page.
 */
export class UnitOffer {
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  /** Resolves with whether the user has accepted the offer. */
  async offerUnit(texts: AlertOptions): Promise<boolean> {
    const accepted = await this.dialogs.confirm({ ...texts, yes: 'Selecionar', no: 'Ok' });
    if (accepted) await this.pages.push('ResidencePage');
    return !!accepted;
  }
}

/** The texts for users who can't report an occurrence because they have no unit. `missing` ends the title. */
export function noUnitToReportFrom(condo: Condo, article: string, missing = 'não encontrada'): AlertOptions {
  const unit = condo.label('residence');
  return {
    title: `${condo.label('residence', { capital: true })} ${missing}`,
    message: `Somente usuários com ${unit} podem criar ocorrências.\nClique em Selecionar para escolher ${article}${unit}`,
  };
}
