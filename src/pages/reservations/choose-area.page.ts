/*
 * Lists the areas by name and passes the chosen one to the modal that makes the booking. A user
 * who needs a unit and has none gets an explanation instead. Once the modal reports success, this
 * page closes too.
 */
import { Component, inject } from '@angular/core';
import { calendarOutline } from 'ionicons/icons';
import { PictureCarousel } from '../../components/files/picture-carousel';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { ReservationLocal } from '../../models/reservation-local';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { keepOrientation } from '../../platform/orientation';
import { filesAt } from '../../services/queries';
import { capitalizeFirstLetter } from '../../util/words';
import { AREAS_LOAD_ERROR, ReservationService } from './reservation.service';

/** The first step of a booking: the choice of a common area. */
@Component({
  selector: 'reserve-local-page',
  templateUrl: './choose-area.page.html',
  imports: [listPage, PictureCarousel],
})
export class ReserveLocalPage {
  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  readonly page = thisPage();

  protected readonly icons = { calendarOutline };
  protected readonly loadError = AREAS_LOAD_ERROR;
  protected readonly areas = new PagedList<ReservationLocal>({
    size: Infinity,
    timeoutMs: Infinity,
    // For plain users the filter is true, for others undefined. It must not become false, which
    // would ask for just the areas that residents can't book.
    load: () =>
      this.reservations.getReservationLocals(this.here.condoId, {
        $select: 'pictures name deleted status value',
        $populate: [filesAt('pictures')],
        $sort: 'name',
        deleted: false,
        'params.residentCanReserve': this.here.user().isUser() || undefined,
      }),
  });

  constructor() {
    keepOrientation();
  }

  /**
   * Only the id is handed on, as the items here hold just a few fields. If the modal closes
   * without a result, this page stays open for another choice. The unit is required only of those
   * for whom `isUser()` holds.
   */
  protected async book({ _id }: ReservationLocal) {
    const user = this.here.user();
    if (user.isUser() && !user.hasResidence()) return this.explainMissingUnit();
    if (await this.pages.openModal('CreateReservationPage', { local: _id })) await this.page.close();
  }

  /**
   * The words for residents and units come from labels, so the text follows them. The unit is
   * capitalized only where the message names the menu entry to tap.
   */
  private explainMissingUnit() {
    const residents = this.here.label('resident', { plural: true });
    const unit = this.here.label('residence', { otherwise: 'residência' });
    return this.dialogs.alert({
      title: 'Residência não encontrada',
      message: `Somente ${residents} com ${unit} podem efetuar reservas. Acesse o menu e clique em ${capitalizeFirstLetter(unit)} para selecionar um(a).`,
    });
  }
}
