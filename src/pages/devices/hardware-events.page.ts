/*
 * Lists the hardware events of one residence in pages of ten. On entering, the view hands over to
 * `list`, whose `load` asks the residence service for a page and turns each item into a
 * `HardwareEvent` with texts ready to display.
 */
import { Component, inject, input } from '@angular/core';
import { walkOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { ResidenceService } from '../../services/residence.service';
import { HardwareEvent } from './hardware-event';

/** When the residents of a unit have passed the gates, newest first. */
@Component({
  selector: 'hardware-events-history-modal',
  templateUrl: './hardware-events.page.html',
  imports: [listPage],
})
export class HardwareEventsHistoryModal {
  readonly residence = input.required<Residence>();

  private readonly here = inject(Here);
  private readonly units = inject(ResidenceService);

  protected readonly icons = { walkOutline };
  protected readonly list = new PagedList<HardwareEvent>({
    size: 10,
    load: async page => {
      // `$sort` follows the spread, so newest first holds whatever `page` contains.
      const query = { ...page, $sort: '-createdAt' };
      const { items, count } = await this.units.getHardwareEvents(
        this.here.condoId,
        this.residence()._id,
        query,
      );
      // `count` is passed on as the service gave it, beside the converted items, because one page
      // doesn't tell how many events there are.
      return { items: items.map(event => new HardwareEvent(event)), count };
    },
    failed: tellMissingPage(),
  });

  ionViewWillEnter() {
    this.list.enter();
  }
}
