import { inject } from '@angular/core';
import { Residence } from '../../models/residence';
import { PageNavigator } from '../../navigation/page-navigator';
import type { ParamsOf } from '../../navigation/page-table';

type Params = Omit<ParamsOf<'ResidencePickerModal'>, 'isMultipleSelection'>;

/** Lets the person choose among the units of the page's condominium: `units = new UnitPicker()`, then `await this.units.one()`. */
export class UnitPicker {
  private readonly pages = inject(PageNavigator);

  /** Nothing when the picker was closed without a choice. */
  async one(params: Params = {}): Promise<Residence | undefined> {
    return (await this.pick(false, params))[0];
  }

  /** Empty when the picker was closed without a choice. */
  several(params: Params = {}): Promise<Residence[]> {
    return this.pick(true, params);
  }

  private async pick(isMultipleSelection: boolean, params: Params) {
    const picked = await this.pages.openModal('ResidencePickerModal', { ...params, isMultipleSelection });
    return picked ? [picked].flat() : [];
  }
}
