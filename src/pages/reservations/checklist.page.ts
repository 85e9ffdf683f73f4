import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { checkmarkCircle, closeCircle, imageOutline, pencil } from 'ionicons/icons';
import { formPage } from '../../components/page-imports';
import { ApiResponseError } from '../../models/api-error';
import { File } from '../../models/file';
import { Reservation, ReservationCheck } from '../../models/reservation';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { formatDate } from '../../util/dates';
import { ReservationService } from './reservation.service';

/**
 * The check-in or check-out of a booking: the state of each item of the area, and a signature or photo of the person who
 * booked. Once saved, it can only be read.
 */
@Component({
  selector: 'reservation-checklist-page',
  templateUrl: './checklist.page.html',
  imports: [formPage],
})
export class ReservationChecklistComponentPage {
  readonly reservation = input.required<Reservation>();
  readonly type = input.required<'CHECK-IN' | 'CHECK-OUT'>();
  /** Called with the saved check, the user's or a colleague's, even if the page has been closed before the service answered. */
  readonly saved = input<(check: ReservationCheck) => void>();

  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  readonly page = thisPage();

  protected readonly icons = { checkmarkCircle, closeCircle, imageOutline, pencil };
  protected readonly formatDate = formatDate;
  protected readonly signatureFailed =
    'Não foi possível realizar o upload da assinatura, verifique sua conexão e tente novamente';
  private readonly kind = computed(() => (this.type() === 'CHECK-IN' ? 'checkIn' : 'checkOut'));
  protected readonly title = computed(() => (this.type() === 'CHECK-IN' ? 'Check-in' : 'Check-out'));
  /** The saved check, also if a colleague has saved it while the form was open. */
  protected readonly check = linkedSignal(() => this.reservation()[this.kind()]);
  protected readonly isReadOnly = computed(() => !!this.check() || this.reservation().isCanceled());
  protected readonly checklist = form(
    linkedSignal(() =>
      (this.reservation().reservationLocal?.checklist ?? []).map(item => ({
        status: true,
        item,
        description: '',
      })),
    ),
  );
  protected readonly signature = signal<File[]>([]);

  protected async save() {
    const items = this.checklist().value();
    const signature = this.signature().at(0) ?? null;
    const { condoId } = this.here;
    const kind = this.kind();
    const done = await this.actions.run({
      confirm: {
        title: `Salvar ${this.title().toLowerCase()}`,
        message: 'Deseja salvar? Depois de salvo não poderá ser alterado.',
        no: 'Cancelar',
      },
      loading: 'Salvando...',
      timeoutMs: 15_000,
      ignoreServiceMessage: true,
      send: async step => {
        try {
          await this.reservations[kind](condoId, this.reservation(), { items, signature: signature?._id });
        } catch (error) {
          if (error instanceof ApiResponseError) await step(() => this.showColleaguesCheck());
          throw error;
        }
      },
      successToast: { message: `${this.title()} salvo com sucesso`, duration: 2500 },
      failure: () => ({
        title: 'Ops...',
        message: this.check()
          ? `O ${this.title().toLowerCase()} desta reserva já foi salvo.`
          : 'Não foi possível registrar sua solicitação. Verifique sua conexão e tente novamente.',
      }),
    });
    if (!done) return;
    this.saved()?.({ checkedAt: new Date().toISOString(), checkedBy: this.here.user(), items, signature });
    await this.page.close();
  }

  /** After a refusal: each check can be saved only once. Without a saved one, the form stays. */
  private async showColleaguesCheck() {
    const check = await this.reservations
      .getCheck(this.here.condoId, this.reservation(), this.kind())
      .catch(() => null);
    if (!check) return;
    this.check.set(check);
    this.saved()?.(check);
  }
}
