import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { camera } from 'ionicons/icons';
import { must } from '../../components/forms/must';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { ReservationLocal, ReservationPenalty, ReservationPeriod } from '../../models/reservation-local';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { formatAmount } from '../../util/money';
import { parseNumber } from '../../util/numbers';
import { WEEK_DAY_NAMES } from '../../util/words';
import {
  blockedDayProblem,
  bodyOf,
  draftOf,
  NEW_AREA,
  nextPeriod,
  penaltyProblem,
  periodsDiffer,
  valuesOf,
} from './area-draft';
import { AREAS_LOAD_ERROR, ReservationService } from './reservation.service';

const CONFIRM_PERIODS = {
  title: 'Editar local de reserva',
  message:
    'Antes de alterar horarios de reserva, certifique-se de que não tenha reservas ativas para este local, Se houver cancele antes de prosseguir',
  yes: 'Prosseguir',
  no: 'Voltar',
};

const isFilled = (value: string | number | null) => !!String(value ?? '').trim();

/** The form for a common area: its terms, limits, penalties and weekly periods. Gives the opener `true` once saved. */
@Component({
  selector: 'create-local-page',
  templateUrl: './create-area.page.html',
  imports: [formPage],
})
export class CreateLocalPage {
  /** The area to change, of which the list has only some fields. None for a new area. */
  readonly local = input<ReservationLocal>();

  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly changes = new Changes();
  readonly page = thisPage<true>();

  protected readonly icons = { camera };
  protected readonly loadError = AREAS_LOAD_ERROR;
  protected readonly hours = Array.from({ length: 18 }, (_, index) => index + 6);
  protected readonly minutes = [0, 15, 30, 45, 59];
  protected readonly weekDays = Object.values(WEEK_DAY_NAMES).map((name, weekDay) => ({
    name,
    makePeriod: (periods: readonly ReservationPeriod[]) => nextPeriod(weekDay, periods.at(-1)),
  }));

  protected readonly loaded = new Loaded({
    timeoutMs: Infinity,
    load: () => this.reservations.getWholeLocal(this.here.condoId, this.local()!._id),
  });
  /** The area before the user's changes. */
  private readonly original = computed(() => this.loaded.value() ?? NEW_AREA);
  protected readonly pictures = linkedSignal(() => this.original().pictures);
  protected readonly rulesAttachments = linkedSignal(() => this.original().rulesAttachments);
  protected readonly area = form(
    linkedSignal(() => draftOf(this.original())),
    path => {
      must(path.name, isFilled, '* Nome do local é obrigatório');
      must(path.description, isFilled, '* Descrição do local é obrigatória');
      must(path.description, text => text.length >= 3, '* Descrição deve conter no mínimo 3 caracteres');
      must(path.value, isFilled, '* Valor da locação é obrigatório');
      must(path.capacity, isFilled, '* Lotação máxima é obrigatória');
      must(path.rules, isFilled, '* O termo de locação é obrigatório');
      must(path.minTimeToReserve, isFilled, '* Prazo mínimo para reserva é obrigatório');
      must(path.maxTimeToReserve, isFilled, '* Prazo máximo para reserva é obrigatório');
      must(path.maxActiveReservations, isFilled, '* Número máximo de reservas é obrigatório');
    },
  );
  /**
   * The form can be saved once it has had a period, so that nobody forgets them. Whoever removes all periods afterwards does
   * it on purpose.
   */
  protected readonly hadPeriods = linkedSignal<boolean, boolean>({
    source: () => this.area.week().value().flat().length > 0,
    computation: (hasPeriods, previous) => hasPeriods || !!previous?.value,
  });

  protected readonly itemText = (item: string, index: number) => `${index + 1}. ${item}`;
  protected readonly periodText = ({ startHour, endHour }: ReservationPeriod) => `${startHour} às ${endHour}`;
  protected readonly penaltyText = ({ time, value }: ReservationPenalty) =>
    `Até ${time.toLocaleString('pt-BR')} dias ${formatAmount(value)}`;

  protected readonly askForItem = () =>
    this.dialogs.prompt({
      title: 'Adicionar item para checklist',
      message: 'Digite o item no campo abaixo e clique em adicionar',
      placeholder: 'Digite aqui...',
      yes: 'Adicionar',
      check: item => (item ? undefined : 'Preenha o item...'),
    });

  protected readonly askForDay = (blocked: readonly string[]) =>
    this.dialogs.prompt({
      title: 'Adicionar dia bloqueado',
      message: 'Digite o dia que deseja bloquear no formato "DD/MM"',
      placeholder: 'Ex: 25/12',
      maxlength: 5,
      yes: 'Adicionar',
      check: day => blockedDayProblem(day, blocked),
    });

  protected readonly askForPenalty = async (others: readonly ReservationPenalty[]) => {
    const penaltyOf = ([time, value]: string[]) => ({
      time: parseNumber(time) ?? 0,
      value: parseNumber(value) ?? 0,
    });
    const typed = await this.dialogs.promptSeveral(
      {
        title: 'Adicionar multa',
        message: 'Informa o prazo de cancelamento e o valor da multa',
        yes: 'Adicionar',
        check: typed => penaltyProblem(penaltyOf(typed), others),
      },
      [
        { type: 'decimal', placeholder: 'Número de dias para cancelar', maxlength: 5 },
        // Seven characters, and two separators of thousands.
        { type: 'decimal', placeholder: 'Valor da multa', maxlength: 9 },
      ],
    );
    return typed && penaltyOf(typed);
  };

  protected async save() {
    const { condoId } = this.here;
    const original = this.original();
    const draft = this.area().value();
    const { _id } = original;
    const values = valuesOf(draft, { pictures: this.pictures(), rulesAttachments: this.rulesAttachments() });
    const saved = await this.actions.run({
      confirm: _id && periodsDiffer(draft, original) ? CONFIRM_PERIODS : undefined,
      loading: _id ? 'Atualizando...' : 'Criando...',
      send: async step => {
        const condo = condoId;
        if (!_id) {
          const area = { ...bodyOf(values), condo, status: 'AVAILABLE' };
          return this.reservations.createReservationLocal(condoId, area);
        }
        return this.changes.save(values, valuesOf(draftOf(original), original), async changes => {
          // Somebody may have changed the area since the form was opened. The service takes it only whole.
          const stored = await this.reservations.getWholeLocal(condoId, _id);
          const now = valuesOf(draftOf(stored), stored);
          // There is only one penalty for each time, so one in the form replaces the stored one.
          const penalties = now.penalties.filter(
            ({ time }) => !draft.penalties.some(own => own.time === time),
          );
          const body = bodyOf({ ...now, ...this.changes.withAdded(changes, { ...now, penalties }) });
          const update = { ...body, condo, _id, status: stored.status || 'AVAILABLE' };
          return step(() => this.reservations.updateReservationLocal(condoId, _id, update));
        });
      },
      failure: {
        title: 'Problema ao submeter',
        message: 'Não foi possível criar este local.\nTente novamente.',
      },
    });
    if (saved) await this.page.close(true);
  }
}
