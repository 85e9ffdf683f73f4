import { inject, Injectable } from '@angular/core';
import { MaintenanceAction, MaintenancePlan, MaintenanceTask } from '../models/maintenance';
import { date, list } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { resource } from './http/resource';

/** Maintenance plans, their actions, and the tasks (executions) of each action. */
@Injectable({ providedIn: 'root' })
export class MaintenanceService {
  private readonly http = inject(HttpService);
  private readonly plans = (condo: string) =>
    resource(this.http, v1`condos/${condo}/maintenance-plan`, raw => new MaintenancePlan(raw));
  private readonly actions = (condo: string) =>
    resource(this.http, v1`condos/${condo}/maintenance-action`, raw => new MaintenanceAction(raw));
  private readonly tasks = (condo: string) =>
    resource(this.http, v1`condos/${condo}/maintenance-task`, raw => new MaintenanceTask(raw));

  readonly getMaintenancePlans = (condo: string) => this.plans(condo).list();
  readonly createMaintenancePlan = (condo: string, plan: MaintenancePlan) =>
    this.plans(condo).create(plan.createBackObject());
  readonly updateMaintenancePlan = (condo: string, id: string, body: object) =>
    this.plans(condo).update(id, body);
  readonly deleteMaintenancePlan = (condo: string, id: string) => this.plans(condo).remove(id);

  readonly getMaintenanceActions = (condo: string, query?: Query) => this.actions(condo).list(query);
  readonly getMaintenanceActionById = (condo: string, id: string) => this.actions(condo).get(id);
  readonly createMaintenanceAction = (condo: string, action: MaintenanceAction) =>
    this.actions(condo).create(action.createBackObject());
  readonly updateMaintenanceAction = (condo: string, id: string, body: object) =>
    this.actions(condo).update(id, body);
  readonly deleteMaintenanceAction = (condo: string, id: string) => this.actions(condo).remove(id);

  /** The planned dates that a new task can be recorded for, the likeliest first. */
  readonly getReferenceDatesOfActionId = async (condo: string, id: string) =>
    list(await this.http.get(v1`condos/${condo}/maintenance-action/${id}/referenceDates`), date);

  readonly getMaintenanceTasks = (condo: string, query: Query) => this.tasks(condo).list(query);
  readonly createMaintenanceTask = (condo: string, task: MaintenanceTask) =>
    this.tasks(condo).create(task.createBackObject());
  readonly deleteMaintenanceTask = (condo: string, task: MaintenanceTask) =>
    this.tasks(task.condo || condo).remove(task._id);

  // No page uses these yet.
  readonly getMaintenancePlanById = (condo: string, id: string) => this.plans(condo).get(id);
  readonly getMaintenanceTaskById = (condo: string, id: string) => this.tasks(condo).get(id);
  readonly updateMaintenanceTask = (condo: string, task: MaintenanceTask) =>
    this.tasks(condo).update(task._id, task.createBackObject());
}
