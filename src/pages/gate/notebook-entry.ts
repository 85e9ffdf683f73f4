import { Component, computed, inject, input } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { FormattedText } from '../../components/text/formatted-text';
import { Tone } from '../../components/ui/status-chip';
import type { LabelKey } from '../../models/condo-settings';
import { labelOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';
import { dashed } from '../../util/words';
import { GateNotebookEvent } from './notebook.service';

const PRIORITIES: Partial<Record<string, { readonly text: string; readonly tone: Tone }>> = {
  URGENT: { text: 'Urgente', tone: 'neutral' },
  HIGH: { text: 'Alta prioridade', tone: 'danger' },
  MODERATE: { text: 'Prioridade moderada', tone: 'warning' },
  LOW: { text: 'Baixa prioridade', tone: 'neutral' },
  ROUTINE: { text: 'Rotina', tone: 'neutral' },
};

/** The roles that each condominium has its own word for, and the others. */
const OWN_WORDS = new Map<string, LabelKey>([
  ['OWNER', 'owner'],
  ['GATEKEEPER', 'gatekeeper'],
  ['USER', 'resident'],
  ['ADMIN', 'admin'],
  ['JANITOR', 'janitor'],
]);
const FIXED_WORDS = { REQUESTER: 'Solicitante', SYSTEM_ADMIN: 'Administrador Lotmira' };

/** One entry of the gate's book. */
@Component({
  selector: 'notebook-entry',
  imports: [uiComponents, FormattedText],
  template: `
    @let shown = entry();
    <item-card [person]="shown.createdBy" [detail]="signed()">
      @if (priority(); as priority) {
        <status-chip [tone]="priority.tone">{{ priority.text }}</status-chip>
      }
      @if (shown.type === 'POST_SHIFT_ENTRANCE') {
        <div line class="small strong toned" data-tone="success">Entrada no posto</div>
      } @else if (shown.type !== 'MESSAGE') {
        <div line class="small strong toned" data-tone="danger">Saída do posto</div>
      }
      @if (shown.description) {
        <formatted-text [html]="shown.description" />
      }
    </item-card>
  `,
})
export class NotebookEntry {
  readonly entry = input.required<GateNotebookEvent>();

  private readonly here = inject(Here);
  protected readonly priority = computed(() => PRIORITIES[this.entry().priority]);
  /** "Porteiro - 05/03/26 14:07" */
  protected readonly signed = computed(() => {
    const { role, createdAt } = this.entry();
    const own = OWN_WORDS.get(role);
    const label = own ? this.here.label(own, { capital: true }) : labelOf(FIXED_WORDS, role);
    return dashed(label, formatDate(createdAt, 'DD/MM/YY HH:mm'));
  });
}
