/*
 * Shows the gate's notebook page by page, filters it by priority and day, and sends new messages.
 * The form in `filter` holds what the user is choosing; `search` copies it to `appliedFilter`,
 * which is what the list loads with. A sent message is appended to the loaded list or, if a filter
 * is set or the list isn't loaded, brought in by a reset and a new search.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { bookOutline, refresh } from 'ionicons/icons';
import { ListFrame } from '../../components/frames/list-frame';
import { FilterPanel } from '../../components/lists/filter-panel';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { withoutSent, WritingBox } from '../../components/text/writing-box';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Day, dayRange } from '../../util/days';
import { NotebookEntry } from './notebook-entry';
import { GateNotebookEvent, GateNotebookService } from './notebook.service';

interface Filter {
  priority: string;
  day: Day;
}

/**
 * Lowest first. The filter shows them reversed below "Todas", so "Alta" comes second there, while
 * the dialog for a new entry gets them in this order.
 */
const PRIORITIES = [
  { value: 'ROUTINE', text: 'Rotina' },
  { value: 'LOW', text: 'Baixa' },
  { value: 'MODERATE', text: 'Moderada' },
  { value: 'HIGH', text: 'Alta' },
] as const;

/**
 * An empty member means no restriction: `load` leaves that condition undefined.
 */
const NO_FILTER: Filter = { priority: '', day: '' };

/** The gate's notebook: what happened during each shift, with the latest entry at the bottom. */
@Component({
  selector: 'gate-notebook',
  templateUrl: './notebook.page.html',
  imports: [listPage, NotebookEntry, WritingBox],
})
export class GateNotebookPage {
  private readonly here = inject(Here);
  private readonly notebook = inject(GateNotebookService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly frame = viewChild.required(ListFrame);
  private readonly panel = viewChild.required(FilterPanel);

  protected readonly icons = { bookOutline, refresh };
  protected readonly priorities = [{ value: '', text: 'Todas' }, ...PRIORITIES.toReversed()];
  protected readonly filter = form(signal(NO_FILTER));
  protected readonly description = signal('');
  protected readonly isSending = signal(false);
  /** The filter of the visible entries. `filter` may have been changed since. */
  private appliedFilter = NO_FILTER;

  protected readonly list = new PagedList<GateNotebookEvent, Filter>({
    size: 10,
    upwards: true,
    timeoutMs: Infinity,
    // The applied filter, not the form's value: otherwise a page loaded after the user has touched
    // the form could mix two filters in one list.
    filter: () => this.appliedFilter,
    // A single day is asked for as a range that starts and ends on that day.
    load: async (page, { priority, day }) => {
      const { items, count } = await this.notebook.getGateNotebookEvents(this.here.condoId, {
        ...page,
        $and: day ? [{ createdAt: dayRange({ startDate: day, endDate: day }) }] : undefined,
        priority: priority || undefined,
      });
      // The service sends the newest first, say 14:20, 14:07, 13:50. The list grows upwards, so
      // the page is handed over as 13:50, 14:07, 14:20.
      return { items: items.toReversed(), count };
    },
    failed: tellMissingPage({
      next: 'Não foi possível baixar mais dados, verifique sua conexão e tente novamente',
    }),
  });

  protected readonly emptyMessage = computed(() => {
    const [admins, gatekeepers] = (['admin', 'gatekeeper'] as const).map(key =>
      this.here.label(key, { plural: true }),
    );
    return (
      'Nenhum registro encontrado\nUtilize este espaço para registrar toda e qualquer evento que você julgue necessário ' +
      `ficar registrado, os ${admins} e ${gatekeepers} do(a) ${this.here.label('condo')} terão acesso a este livro de registros`
    );
  });

  /**
   * The order matters: the load reads `appliedFilter`, and the scroll needs the loaded entries to
   * be in place.
   */
  protected async search() {
    this.appliedFilter = this.filter().value();
    await this.list.load();
    await this.frame().scrollToBottom();
  }

  protected resetFilter() {
    // The form is emptied before the search, which copies its value. The other way round, the old
    // filter would be applied again.
    this.filter().reset(NO_FILTER);
    this.panel().open.set(false);
    void this.search();
  }

  protected async sendMessage() {
    // Kept apart from the signal, which may change while the dialog or the request is pending.
    // This text is what is sent and what is later taken out of the box.
    const text = this.description();
    const priority = await this.dialogs.pick(
      {
        title: 'Adicionar registro',
        message: 'Selecione a prioridade do registro',
        yes: 'Confirmar',
        missingMessage: 'Selecione a prioridade do ocorrido e tente novamente!',
      },
      PRIORITIES,
    );
    if (!priority) return;
    this.isSending.set(true);
    let request: Promise<GateNotebookEvent> | undefined;
    const saved = await this.actions.run({
      ignoreServiceMessage: true,
      // The promise is kept too, so that its outcome can still be followed once `run` has returned
      // without a result.
      send: () => (request = this.notebook.create(this.here.condoId, this.here.user(), text, priority)),
      failure: 'Não foi possível registrar sua mensagem, verifique sua conexão e tente novamente',
    });
    this.isSending.set(false);
    if (saved) return this.showSent(saved.result, text);
    // After a timeout the service may store it all the same. Then the user must not send it again.
    const takeOut = () => this.description.update(typed => withoutSent(typed, text));
    // A late success empties the box but adds nothing to the list. A failure leaves the text
    // there, and the second handler keeps the rejection from going unhandled.
    request?.then(takeOut, () => undefined);
  }

  /** Adds the sent entry to the list. A filter is reset first, as the entry may not match it. */
  private showSent(entry: GateNotebookEvent, text: string) {
    this.description.update(typed => withoutSent(typed, text));
    // Both are checked: the form may hold a choice that wasn't searched for yet, and the applied
    // filter may still narrow the list after the form was changed back.
    const isFiltered = [this.filter().value(), this.appliedFilter].some(
      ({ priority, day }) => priority || day,
    );
    if (isFiltered || !this.list.status.isSuccess()) return this.resetFilter();
    this.list.add(entry);
    void this.frame().scrollToBottom();
  }
}
