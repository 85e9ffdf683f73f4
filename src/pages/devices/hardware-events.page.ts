import { Component, inject, input } from '@angular/core';
import { walkOutline } from 'ionicons/icons';
import { listPage } from '../../components/kits';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { Residence } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { HardwareEvent } from './hardware-event';

/** When the people of one unit passed the gates, newest first. */
@Component({
  selector: 'hardware-events-history-modal',
  templateUrl: './hardware-events.page.html',
  imports: [listPage],
})
export class HardwareEventsHistoryModal {
  readonly residence = input<Residence>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly units = inject(ResidenceService);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { walkOutline };
  protected readonly list = new PagedList<HardwareEvent>({
    size: 10,
    load: async page => {
      const unit = this.residence();
      if (!unit) return [];
      const { items, count } = await this.units.getHardwareEvents(this.here.condoId, unit._id, {
        ...page,
        $sort: '-createdAt',
      });
      return { items: items.map(event => new HardwareEvent(event)), count };
    },
    failed: tellMissingPage(),
  });

  ionViewWillEnter() {
    this.list.enter();
  }

  ionViewDidEnter() {
    if (this.residence()) return;
    void this.dialogs.alert({
      title: 'Ops...',
      message: 'Residência inválida, tente novamente.',
      button: 'OK',
    });
    void this.page.close();
  }
}
