/*
 * Loads the open access liberations of a unit and turns them into rows, one for each pair of
 * liberation and visitor. An effect starts the load on a change of unit or of the household's
 * `latest`, and the result carries its unit's id so that rows of another unit are never shown. A
 * row's menu can cancel its liberation: the rows are then dropped from the loaded value, and the
 * list is fetched again.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { closeOutline, shieldCheckmarkOutline } from 'ionicons/icons';
import type { Contact } from '../../models/contact';
import { GateOccurrence } from '../../models/occurrence';
import { fullName } from '../../models/person-name';
import { labelOf, sameId } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { OccurrenceService } from '../../services/occurrence.service';
import { personAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { joinWithDash, WEEK_DAY_SHORT_NAMES } from '../../util/words';
import { Loaded } from '../lists/loaded';
import { uiComponents } from '../page-imports';
import { PictureButton } from '../people/picture-button';
import { UnitSection } from '../units/unit-section';
import type { Household } from './household';

/**
 * The limit counts liberations, not rows: 15 liberations with two visitors each give 30 rows.
 */
const NEWEST_OPEN = {
  $select: 'description status startDate endDate condoContacts type daysAllowed createdBy',
  $populate: [personAt('condoContacts', 'firstName lastName type')],
  $sort: '-createdAt',
  $page: 0,
  $limit: 15,
  type: 'GATE',
  subType: 'ACCESS',
  status: 'OPENED',
};

const FAILED = 'Ocorreu um erro ao tentar carregar as pessoas autorizadas.';

/**
 * Several rows can hold the same `liberation`, one for each of its visitors, so its id alone
 * doesn't identify a row.
 */
interface Authorization {
  readonly liberation: GateOccurrence;
  readonly condoContact: Contact;
}

/** The visitors who are authorised to enter a unit, one row for each. It loads them itself, each time after the household. */
@Component({
  selector: 'app-authorized-people-list',
  templateUrl: './authorized-people-list.html',
  imports: [PictureButton, uiComponents, UnitSection],
})
export class AuthorizedPeopleListComponent {
  readonly residence = input.required<Residence>();
  readonly household = input.required<Household>();

  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  /**
   * Derived as a string so that a new `Residence` object with the same id doesn't make the effect
   * below load again.
   */
  private readonly unitId = computed(() => this.residence()._id);
  protected readonly loaded = new Loaded({
    timeoutMs: 15_000,
    staysVisible: true,
    load: () => this.getData(this.unitId()),
    failed: () => void this.dialogs.alert({ title: 'Erro!', message: FAILED }),
  });
  /** Undefined until those of this unit are loaded: after a change of unit, `loaded` still has the last one's. */
  protected readonly authorizations = computed(() => {
    // Example: after a change from unit A to unit B, the value still says A, so this gives
    // undefined until B's answer is in. An empty array, by contrast, means that B was loaded and
    // has no rows.
    const loaded = this.loaded.value();
    return loaded?.unitId === this.unitId() ? loaded.rows : undefined;
  });
  protected readonly hasWriteAccess = computed(() => this.residence().isWritableBy(this.here.user()));
  protected readonly icons = { shieldCheckmarkOutline };
  protected readonly FAILED = FAILED;
  protected readonly dashed = joinWithDash;
  /**
   * A day without a label is shown as it was stored.
   */
  protected readonly dayName = (day: string) => labelOf(WEEK_DAY_SHORT_NAMES, day) || day;
  protected readonly fullName = fullName;

  constructor() {
    // The first two reads are there for tracking alone; their values aren't used. The load runs
    // untracked because it reads further signals on its way, and a change of those must not start
    // it again.
    effect(() => {
      this.unitId();
      this.household().latest();
      untracked(() => void this.loaded.load());
    });
  }

  /**
   * Both dates go through the same format, for example `De: 01/03/24 até: 05/03/24`. The last
   * entry is `false` instead of a text if `daysAllowed` is empty, so the entries can't be taken
   * for strings without a check.
   */
  protected linesOf({ description, startDate, endDate, daysAllowed }: GateOccurrence) {
    const [from, until] = [startDate, endDate].map(day => formatDate(day, 'DD/MM/YY'));
    return [
      description,
      `De: ${from} até: ${until}`,
      daysAllowed.length > 0 && 'Dias e horários permitidos:',
    ];
  }

  protected create() {
    return this.pages.push('CreateAccessLiberationPage', {
      residence: this.residence(),
      // Handed to the page so that it can have this list loaded again. The page gets no promise to
      // wait for.
      VIEW_CALLBACK: () => void this.loaded.load(),
    });
  }

  protected showAuthorizationOptions(row: Authorization) {
    const callback = () => this.cancelAuthorization(row);
    return this.dialogs.showActions([
      { text: 'Cancelar liberação', icon: closeOutline, destructive: true, callback },
    ]);
  }

  /** Cancels the whole liberation, for all its visitors. */
  private async cancelAuthorization({ liberation, condoContact }: Authorization) {
    const cancelled = await this.actions.run({
      confirm: {
        title: 'Cancelar liberação de acesso',
        subtitle: 'Atenção...',
        message: `Você deseja cancelar a liberação de acesso de ${fullName(condoContact)}?`,
        destructive: true,
      },
      loading: 'Cancelando...',
      // The record is kept and gets another status. As the query asks for `OPENED`, it is missing
      // from the next load.
      send: () => this.occurrences.updateOcurrence(this.here.condoId, liberation._id, { status: 'CANCELED' }),
      successToast: { message: 'Liberação cancelada com sucesso', duration: 3000 },
      // The service's own message comes first; `||` also replaces an empty one with the general
      // text.
      failure: ({ replyMessage }) => {
        const message = replyMessage || 'Não foi possível cancelar essa liberação. Tente novamente...';
        return { alert: { title: 'Ocorreu um erro...', message } };
      },
    });
    // Without a truthy result the rows stay as they are.
    if (!cancelled) return;
    // Compares liberations, not visitors: cancelling one with three visitors takes out three rows
    // at once. `unitId` has to be passed on, or `authorizations` would no longer accept the value.
    this.loaded.change(({ unitId, rows }) => ({
      unitId,
      rows: rows.filter(row => !sameId(row.liberation, liberation)),
    }));
    // The change above covers the time until this answer. Loading again also lets a sixteenth
    // liberation move up into the limit of 15.
    await this.loaded.load();
  }

  private async getData(unitId: string) {
    const { items } = await this.occurrences.getOccurrences(this.here.condoId, {
      ...NEWEST_OPEN,
      residence: unitId,
    });
    // Items of another class are dropped. A liberation with contacts A and B becomes two rows that
    // share the same object, one without contacts becomes none.
    const rows = items
      .filter(item => item instanceof GateOccurrence)
      .flatMap(liberation => liberation.condoContacts.map(condoContact => ({ liberation, condoContact })));
    return { unitId, rows };
  }
}
