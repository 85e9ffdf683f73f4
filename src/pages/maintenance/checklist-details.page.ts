/*
 * Shows a recorded checklist without letting it be changed: the icon, the tone and the hidden text
 * of a row all follow from the item's status, so the result can be told without seeing colours.
 */
import { Component, input } from '@angular/core';
import { checkmarkCircle, closeCircle } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { MaintenanceTask } from '../../models/maintenance';

/** The checklist of one execution: whether each item was in order, and the notes. */
@Component({
  selector: 'page-maintenance-task-checklist-details',
  imports: [plainPage],
  template: `
    <page-frame heading="Detalhes do checklist">
      <div class="rows">
        @for (entry of task().checklist.items; track $index) {
          <item-row
            class="toned"
            [heading]="entry.item"
            [detail]="entry.obs && 'Observações: ' + entry.obs"
            [icon]="entry.status ? icons.checkmarkCircle : icons.closeCircle"
            [tone]="entry.status ? 'success' : 'danger'"
          >
            <span class="visually-hidden">{{ entry.status ? 'Em conformidade' : 'Não conformidade' }}</span>
          </item-row>
        }
      </div>
    </page-frame>
  `,
})
export class MaintenanceTaskChecklistDetailsPage {
  /**
   * The template reads the checklist's items without a guard, so the task must carry a checklist.
   * An empty note is passed on as it is, without the "Observações" prefix.
   */
  readonly task = input.required<MaintenanceTask>();

  protected readonly icons = { checkmarkCircle, closeCircle };
}
