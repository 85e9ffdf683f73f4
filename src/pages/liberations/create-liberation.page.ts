/*
 * Holds the form with which a liberation is created or edited, and saves it. The draft starts from
 * the edited liberation or from defaults, and ngOnInit sets the day rows again once the stored
 * hours have been read. The user's changes then go through the form and the methods here. onSubmit
 * checks the draft, saves it, calls the callback and closes the page. A creation sends the whole
 * body, while an update first compares it with the opened one and reads the stored liberation
 * again.
 */
import { Component, computed, inject, input, linkedSignal, OnInit, signal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { add, closeCircleOutline, pencil } from 'ionicons/icons';
import { PeriodField } from '../../components/forms/period-field';
import { formPage } from '../../components/page-imports';
import { ApiError } from '../../models/api-error';
import { Changes } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { liberationSettings } from '../../models/liberation-settings';
import { GateOccurrence } from '../../models/occurrence';
import { idOf, sameId, without, withoutRepeats } from '../../models/read';
import { toResidence, type Unit } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { OccurrenceService } from '../../services/occurrence.service';
import { addToDay, dayIn } from '../../util/days';
import { FALLBACK_HOURS, readDefaultHours } from './default-hours';
import { bodyOf, draftOf, type LiberationDraft, newDraft, problemOf } from './liberation-draft';
import { rowsOf } from './schedule';
import { WeekSchedule } from './week-schedule';

const CREATING = {
  loading: 'Criando...',
  timeoutMs: 30_000,
  ignoreServiceMessage: true,
  failure: {
    title: 'Problema ao submeter',
    message: 'Não foi possível criar esta liberação de acesso.\nTente novamente.',
  },
};
const UPDATING = {
  loading: 'Editando...',
  failure: { title: 'Erro', message: 'Não foi possível atualizar esta solicitação.\nTente novamente.' },
};
const NOT_OPEN = new ApiError('Liberation cancelled or closed', {
  title: 'Ops...',
  message: 'Esta liberação foi cancelada ou encerrada e não pode mais ser alterada.',
});

/** Creates or edits a liberation: which visitors may come, on which days and hours, and whether the gate calls first. */
@Component({
  selector: 'create-access-liberation-page',
  templateUrl: './create-liberation.page.html',
  imports: [formPage, PeriodField, WeekSchedule],
})
export class CreateAccessLiberationPage implements OnInit {
  /** The liberation to edit, with dates from `withWholeDays`. */
  readonly occurrence = input<GateOccurrence>();
  /** The unit of a new liberation; by default the user's first one. */
  readonly residence = input<Unit>();
  readonly VIEW_CALLBACK = input<() => unknown>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly changes = new Changes();

  protected readonly icons = { add, closeCircleOutline, pencil };
  protected readonly settings = computed(() => liberationSettings(this.here.condo()));
  protected readonly hasFacialAccess = computed(
    () => this.here.condo().hardwareParams.visitorsFacialFromUser === 'ENABLED',
  );
  protected readonly minDate = dayIn(this.here.condo().timeZone);
  /**
   * The last date counts from today in the condominium's time zone, which is fixed when the page
   * is created. With 14 days, 2025-05-16 leads to 2025-05-30.
   */
  protected readonly maxDate = computed(() => addToDay(this.minDate, this.settings().maxDays));
  protected readonly units = computed(() => {
    // The given unit is added because it need not be one of the user's own. withoutRepeats drops
    // the second entry if it is.
    const given = this.occurrence()?.residence ?? this.residence();
    const units = [...this.here.user().getResidences(), ...(given ? [toResidence(given)] : [])];
    return withoutRepeats(units).map(({ _id, identification }) => ({ value: _id, text: identification }));
  });
  private readonly defaultHours = signal(FALLBACK_HOURS);
  /**
   * linkedSignal computes its value at the first read, not here, where the inputs have no values
   * yet. untracked keeps later changes of the inputs, the user or the default hours from replacing
   * what was typed.
   */
  protected readonly draft = form(linkedSignal(() => untracked(() => this.initialDraft())));

  async ngOnInit() {
    // This takes a few milliseconds, so the user has not changed any day yet.
    this.defaultHours.set(await readDefaultHours().catch(() => FALLBACK_HOURS));
    // Only the days are set again, as no other field of the draft depends on the default hours.
    this.draft.days().value.set(this.initialDraft().days);
  }

  protected updateDays() {
    // The current rows go in along with the new period, since they hold what the user has set so
    // far.
    this.draft.days().value.update(days => rowsOf(this.draft.period().value(), this.defaultHours(), days));
  }

  protected async pickCondoContact() {
    const contactsToHide = this.draft.contacts().value();
    // A picker closed without a choice counts as an empty list, which leaves the contacts as they
    // are.
    const picked = (await this.pages.openModal('ContactsPickerPage', { contactsToHide })) ?? [];
    // A visitor who is listed already may have been changed during the import from the address book.
    const latest = (contact: CondoContact) => picked.find(other => sameId(other, contact)) ?? contact;
    // With A and B listed, and a renamed B and C picked, the result is A, the renamed B and C. The
    // map makes this hold whichever of the two Bs withoutRepeats keeps.
    this.draft.contacts().value.update(contacts => withoutRepeats([...contacts, ...picked]).map(latest));
  }

  protected async editContact(userContact: CondoContact) {
    const saved = await this.pages.openModal('UserContactCreatorPage', { userContact });
    // The saved contact takes the place of the one with the same id, so the order stays.
    if (saved) this.draft.contacts().value.update(all => all.map(one => (sameId(one, saved) ? saved : one)));
  }

  protected removeContact(contact: CondoContact) {
    this.draft.contacts().value.update(all => without(all, contact));
  }

  protected async onSubmit() {
    // The draft is read once, so what is checked here is also what is sent.
    const draft = this.draft().value();
    const edited = this.occurrence();
    const problem = problemOf(draft, this.maxDate(), this.settings().maxDays);
    if (problem) return this.dialogs.toast(problem, { duration: 3000 });
    const saved = edited
      ? await this.actions.run({ ...UPDATING, send: step => this.update(step, edited, draft) })
      : await this.actions.run({ ...CREATING, send: () => this.create(draft) });
    if (!saved) return;
    // The callback runs only after a successful save, and before the page closes.
    this.VIEW_CALLBACK()?.();
    await this.page.close();
  }

  private create(draft: LiberationDraft) {
    return this.occurrences.createOccurrence(this.here.condoId, bodyOf(draft));
  }

  /** Saving sets the status to open. So a liberation that was cancelled or closed meanwhile must not be saved. */
  private update(step: Step, { _id, status }: GateOccurrence, draft: LiberationDraft) {
    // bodyOf sets the status to OPENED, so the real one is put back for the comparison. For a
    // liberation with another status the two bodies then differ even if the user changed nothing.
    const opened = { ...bodyOf(this.initialDraft()), status };
    return this.changes.save(bodyOf(draft), opened, async changes => {
      // The liberation in the input may be out of date, so the check below uses one that was just
      // loaded.
      const stored = new GateOccurrence(await this.occurrences.getOccurrenceById(this.here.condoId, _id));
      // Throwing here stops the save before anything is written.
      if (stored.isCanceled() || stored.isClosed()) throw NOT_OPEN;
      // These are the contacts stored now, which may differ from those the page was opened with.
      const condoContacts = stored.condoContacts.map(idOf);
      // The status comes last, so it is OPENED whatever the changes contain.
      const body = { ...this.changes.withAdded(changes, { condoContacts }), status: 'OPENED' };
      return step(() => this.occurrences.updateOcurrence(this.here.condoId, _id, body));
    });
  }

  /**
   * Builds a new draft at each call and leaves the form alone, so update can use it to find the
   * state before the edits. For a new liberation the given unit comes before the user's first one.
   */
  private initialDraft() {
    const edited = this.occurrence();
    if (edited) return draftOf(edited, this.defaultHours());
    const unit = this.residence() ?? this.here.user().getResidences().at(0);
    return newDraft(this.here.condo(), idOf(unit), this.defaultHours());
  }
}
