import { inject } from '@angular/core';
import type { Condo } from '../../models/condo';
import { Dialogs, AlertOptions } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';

/** For whoever wants something that only people with a unit can do: says so, and leads to the choice of a unit. Create it as a field of the page. */
export class UnitOffer {
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  /** Answers whether the person has taken it. */
  async make(words: AlertOptions): Promise<boolean> {
    const taken = await this.dialogs.confirm({ ...words, yes: 'Selecionar', no: 'Ok' });
    if (taken) await this.pages.push('ResidencePage');
    return !!taken;
  }
}

/** Reports come from a unit. Each screen that says so has its own words for the article and the end of the title. */
export function noUnitToReportFrom(condo: Condo, article: string, missing = 'não encontrada'): AlertOptions {
  const unit = condo.label('residence');
  return {
    title: `${condo.label('residence', { capital: true })} ${missing}`,
    message: `Somente usuários com ${unit} podem criar ocorrências.\nClique em Selecionar para escolher ${article}${unit}`,
  };
}
