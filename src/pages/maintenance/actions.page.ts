/*
 * Lists the actions of the plan passed in and leads to the form that creates or edits one. The
 * list is loaded through the maintenance service by the plan's id, and is entered again whenever
 * the page comes into view. A row's sheet leads either to the form or to a delete request, and the
 * list drops the row once the removal is reported.
 */
import { Component, inject, input } from '@angular/core';
import { repeatOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { MaintenanceAction, MaintenancePlan } from '../../models/maintenance';
import { FREQ_INTEGER_VALUES } from '../../models/recurrence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { MaintenanceService } from '../../services/maintenance.service';
import { formatDate } from '../../util/dates';
import { RowMenu } from './row-menu';
import { HOURS, MONTHS, WEEK_DAYS } from './rule-options';

/** The actions of one plan. */
@Component({
  selector: 'page-maintenance-action',
  templateUrl: './actions.page.html',
  imports: [listPage, LongPressDirective],
})
export class MaintenanceActionPage {
  readonly maintenancePlan = input.required<MaintenancePlan>();

  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  protected readonly pages = inject(PageNavigator);
  private readonly menu = new RowMenu('action');

  protected readonly icons = { repeatOutline };
  protected readonly ruleOptions = { HOURS, MONTHS, WEEK_DAYS };
  protected readonly HOURLY = FREQ_INTEGER_VALUES.hour;
  protected readonly formatDate = formatDate;
  /**
   * The load callback takes no paging arguments, so a single reply has to hold the whole list,
   * hence the infinite size.
   */
  protected readonly actions = new PagedList<MaintenanceAction>({
    size: Infinity,
    // A required input throws when it is read before it is bound, so the plan is read inside the
    // callback and not while the fields are initialised.
    load: () =>
      this.maintenance.getMaintenanceActions(this.here.condoId, {
        maintenancePlan: this.maintenancePlan()._id,
      }),
  });

  /**
   * Ionic calls this on every entry, also on the way back from the form. An ngOnInit would run
   * once for a page that stays in the stack.
   */
  ionViewWillEnter() {
    this.actions.enter();
  }

  /**
   * Without an argument the form opens empty and creates an action in this plan.
   */
  protected edit(maintenanceAction?: MaintenanceAction) {
    const maintenancePlan = this.maintenancePlan();
    return this.pages.push('CreateMaintenanceActionPage', { maintenancePlan, maintenanceAction });
  }

  protected showActionSheet(action: MaintenanceAction) {
    return this.menu.show({
      name: action.name,
      edit: () => this.edit(action),
      remove: () => this.maintenance.deleteMaintenanceAction(this.here.condoId, action._id),
      onRemoved: () => this.actions.remove(action),
    });
  }
}
