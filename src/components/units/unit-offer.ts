import { inject } from '@angular/core';
import { Dialogs, Notice } from '../../navigation/dialogs';
import { Navigator } from '../../navigation/navigator';

/** For whoever wants something that only people with a unit can do: says so, and leads to the choice of a unit. Create it as a field of the page. */
export class UnitOffer {
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(Navigator);

  /** Answers whether the person has taken it. */
  async make(words: Notice): Promise<boolean> {
    const taken = await this.dialogs.ask({ ...words, yes: 'Selecionar', no: 'Ok' });
    if (taken) await this.pages.push('ResidencePage');
    return !!taken;
  }
}
