/*
 * Shows what was executed for the maintenance action given as input, and lets a record be deleted.
 * Entering the page starts the paged list, which asks the service for the tasks with that action's
 * id, together with their files and author. After a successful removal the task is taken out of
 * the list.
 */
import { Component, inject, input } from '@angular/core';
import { checkmarkDoneOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { MaintenanceAction, MaintenanceTask } from '../../models/maintenance';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { MaintenanceService } from '../../services/maintenance.service';
import { filesAt, nameAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { RowMenu } from './row-menu';

/** The executions of one action, the latest first. */
@Component({
  selector: 'page-maintenance-task',
  templateUrl: './tasks.page.html',
  imports: [listPage, LongPressDirective],
})
export class MaintenanceTaskPage {
  readonly maintenanceAction = input.required<MaintenanceAction>();

  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  protected readonly pages = inject(PageNavigator);
  private readonly menu = new RowMenu('task');

  protected readonly icons = { checkmarkDoneOutline };
  protected readonly formatDate = formatDate;
  protected readonly tasks = new PagedList<MaintenanceTask>({
    size: Infinity,
    // A required input throws when it is read before it is set, so the action is read inside this
    // function and not while the fields are initialised.
    load: () =>
      this.maintenance.getMaintenanceTasks(this.here.condoId, {
        maintenanceAction: this.maintenanceAction()._id,
        $populate: [filesAt('files'), nameAt('createdBy')],
        $sort: '-executedAt',
      }),
  });

  ionViewWillEnter() {
    this.tasks.enter();
  }

  protected showActionSheet(task: MaintenanceTask) {
    return this.menu.show({
      // No `edit` is passed, so the menu offers only the removal. No `name` is passed either, so
      // the question ends in "esta execução de manutenção?".
      remove: () => this.maintenance.deleteMaintenanceTask(this.here.condoId, task),
      onRemoved: () => this.tasks.remove(task),
    });
  }
}
