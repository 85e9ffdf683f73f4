import { inject } from '@angular/core';
import { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import type { ParamsOf } from '../../navigation/page-table';

type Params = Omit<ParamsOf<'ResidencePickerModal'>, 'isMultipleSelection'>;

/**
 * Opens the picker for the units of the page's condominium: `units = new UnitPicker()`, then `await this.units.one()`.
 */
export class UnitPicker {
  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);

  /** Resolves with nothing if the picker was closed without a choice. */
  async one(params: Params = {}): Promise<Residence | undefined> {
    return (await this.pick(false, params))[0];
  }

  /** Resolves with an empty array if the picker was closed without a choice. */
  several(params: Params = {}): Promise<Residence[]> {
    return this.pick(true, params);
  }

  private async pick(isMultipleSelection: boolean, params: Params) {
    const picked = await this.pages.openModal('ResidencePickerModal', {
      // Janitors may not see who lives in a unit.
      canGetResidencesWithoutCondoUser: this.here.user().isJanitor(),
      ...params,
      isMultipleSelection,
    });
    // The picker returns an array only for a multiple selection.
    return picked ? [picked].flat() : [];
  }
}
