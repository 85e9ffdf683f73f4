/*
 * Creates a maintenance plan or edits the one passed in, through a form with a name and a
 * description. On saving, the draft becomes a new plan object, which is sent to the create call
 * or, as a request body, to the update call. A successful save closes the page.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { MaintenancePlan } from '../../models/maintenance';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { MaintenanceService } from '../../services/maintenance.service';
import { saveOptions } from './save-options';

@Component({
  selector: 'page-create-maintenance-plan',
  imports: [formPage],
  template: `
    <form-frame
      heading="{{ maintenancePlan() ? 'Alterar' : 'Criar' }} plano de manutenção"
      [action]="maintenancePlan() ? 'Salvar' : 'Criar'"
      [form]="draft"
      (send)="save()"
    >
      <text-field label="Nome*" placeholder="Escreva o nome" [field]="draft.name" />
      <textarea-field
        label="Descrição*"
        placeholder="Descreva o plano de manutenção..."
        [rows]="7"
        [field]="draft.description"
      />
    </form-frame>
  `,
})
export class CreateMaintenancePlanPage {
  /**
   * Whether a plan is bound decides the heading, the button, the error text and the request.
   */
  readonly maintenancePlan = input<MaintenancePlan>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * The draft starts over if another plan is bound, and otherwise keeps what the user typed.
   */
  protected readonly draft = form(
    linkedSignal(() => {
      // An empty plan supplies the starting values for a new one, so both cases give the form the
      // same two fields. The id stays out of the draft.
      const { name, description } = this.maintenancePlan() ?? new MaintenancePlan();
      return { name, description };
    }),
    path => {
      mustBeFilled(path.name, 'Nome é obrigatório');
      mustBeFilled(path.description, 'Descrição é obrigatória');
    },
  );

  protected async save() {
    const edited = this.maintenancePlan();
    // Built from the draft alone, so it doesn't carry the id of the edited plan. The update
    // therefore takes the id from "edited".
    const plan = new MaintenancePlan(this.draft().value());
    const body = plan.createBackObject();
    const { condoId } = this.here;
    const saved = await this.actions.run({
      ...saveOptions(
        `Não foi possível ${edited ? 'atualizar' : 'criar'} o plano de manutenção, verifique sua conexão e tente novamente`,
      ),
      // An edit goes through the change tracking, which gets the new body and the plan as it was
      // opened. The callback ignores its argument and sends the body whole.
      send: () =>
        edited
          ? this.changes.save(body, edited, () =>
              this.maintenance.updateMaintenancePlan(condoId, edited._id, body),
            )
          : this.maintenance.createMaintenancePlan(condoId, plan),
    });
    // After a failure the page stays open, so the entries aren't lost and the user can try again.
    if (saved) await this.page.close();
  }
}
