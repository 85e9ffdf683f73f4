/*
 * Lists the maintenance plans of the current condominium and offers a menu to edit or delete one.
 * Entering the page starts the paged list, whose `load` asks the service for the plans. The menu
 * gets functions bound to the chosen plan, and a successful removal takes that plan out of the
 * list.
 */
import { Component, inject } from '@angular/core';
import { constructOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { MaintenancePlan } from '../../models/maintenance';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { MaintenanceService } from '../../services/maintenance.service';
import { RowMenu } from './row-menu';

@Component({
  selector: 'page-maintenance-plan',
  templateUrl: './plans.page.html',
  imports: [listPage, LongPressDirective],
})
export class MaintenancePlanPage {
  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  protected readonly pages = inject(PageNavigator);
  /**
   * `RowMenu` calls `inject` in its own fields, so it has to be created here, while the page is
   * being built.
   */
  private readonly menu = new RowMenu('plan');

  protected readonly icons = { constructOutline };
  protected readonly plans = new PagedList<MaintenancePlan>({
    size: Infinity,
    // The condominium's id is read anew at each load, not kept from when the page was built.
    load: () => this.maintenance.getMaintenancePlans(this.here.condoId),
  });

  ionViewWillEnter() {
    this.plans.enter();
  }

  protected showActionSheet(maintenancePlan: MaintenancePlan) {
    return this.menu.show({
      name: maintenancePlan.name,
      edit: () => this.pages.push('CreateMaintenancePlanPage', { maintenancePlan }),
      remove: () => this.maintenance.deleteMaintenancePlan(this.here.condoId, maintenancePlan._id),
      onRemoved: () => this.plans.remove(maintenancePlan),
    });
  }
}
