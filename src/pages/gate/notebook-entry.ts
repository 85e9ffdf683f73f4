/*
 * Turns one notebook entry into an item card: the author with role and date, a chip for the
 * priority, a line for a shift that starts or ends, and the description as formatted text. What is
 * shown derives from the `entry` input through signals, so a replaced entry redraws the card
 * without further calls. The raw codes for priority and role become words here, by table lookups
 * that tolerate unknown codes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { FormattedText } from '../../components/text/formatted-text';
import { Tone } from '../../components/ui/status-chip';
import type { LabelKey } from '../../models/condo-settings';
import { Here } from '../../navigation/here';
import { Translations } from '../../services/translations';
import { formatDate } from '../../util/dates';
import { joinWithDash } from '../../util/words';
import { GateNotebookEvent } from './notebook.service';

/**
 * Partial, because an entry's priority may be empty or a code that isn't listed. The lookup then
 * gives undefined, and the template draws no chip.
 */
const PRIORITIES: Partial<Record<string, { readonly text: string; readonly tone: Tone }>> = {
  URGENT: { text: 'Urgente', tone: 'neutral' },
  HIGH: { text: 'Alta prioridade', tone: 'danger' },
  MODERATE: { text: 'Prioridade moderada', tone: 'warning' },
  LOW: { text: 'Baixa prioridade', tone: 'neutral' },
  ROUTINE: { text: 'Rotina', tone: 'neutral' },
};

/** The roles whose labels each condominium can change. */
const CUSTOM_LABELS = new Map<string, LabelKey>([
  ['OWNER', 'owner'],
  ['GATEKEEPER', 'gatekeeper'],
  ['USER', 'resident'],
  ['ADMIN', 'admin'],
  ['JANITOR', 'janitor'],
]);

/** One entry of the gate's notebook. */
@Component({
  selector: 'notebook-entry',
  imports: [uiComponents, FormattedText],
  template: `
    <item-card [person]="entry().createdBy" [detail]="roleAndDate()">
      @if (priority(); as priority) {
        <status-chip [tone]="priority.tone">{{ priority.text }}</status-chip>
      }
      @if (entry().type === 'POST_SHIFT_ENTRANCE') {
        <div line class="small strong toned" data-tone="success">Entrada no posto</div>
      } @else if (entry().type !== 'MESSAGE') {
        <div line class="small strong toned" data-tone="danger">Saída do posto</div>
      }
      @if (entry().description) {
        <formatted-text [html]="entry().description" />
      }
    </item-card>
  `,
})
export class NotebookEntry {
  readonly entry = input.required<GateNotebookEvent>();

  private readonly here = inject(Here);
  private readonly text = inject(Translations).text;
  protected readonly priority = computed(() => PRIORITIES[this.entry().priority]);
  /** "Porteiro - 05/03/26 14:07" */
  protected readonly roleAndDate = computed(() => {
    const { role, createdAt } = this.entry();
    const key = CUSTOM_LABELS.get(role);
    // A role in the map gets the condominium's own word: 'USER' leads to the key 'resident', whose
    // label is then capitalised.
    const label = key ? this.here.label(key, { capital: true }) : this.fixedLabel(role);
    return joinWithDash(label, formatDate(createdAt, 'DD/MM/YY HH:mm'));
  });

  /**
   * Covers the roles that no condominium can rename. A role that is unknown here gives an empty
   * label instead of its raw code.
   */
  private fixedLabel(role: string) {
    if (role === 'SYSTEM_ADMIN') return 'Administrador Lotmira';
    return role === 'REQUESTER' ? this.text('roles.REQUESTER') : '';
  }
}
