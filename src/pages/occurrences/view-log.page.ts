import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonLabel } from '@ionic/angular/ion-label';
import { person } from 'ionicons/icons';
import { ListFrame } from '../../components/lists/list-frame';
import { PagedList } from '../../components/lists/paged-list';
import { Row } from '../../components/lists/row.directive';
import { pageFrame } from '../../components/page-frame';
import { Occurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { LogViewedDataService, ViewedData } from '../../services/log-viewed-data.service';
import { formatDate } from '../../text/dates';

/** Who has seen an occurrence, and when for the first and the last time. */
@Component({
  selector: 'show-data-views',
  imports: [pageFrame, IonItem, IonItemDivider, IonLabel, ListFrame, Row],
  templateUrl: './view-log.page.html',
  styles: `
    /* The toolkit leaves room for longer buttons than the one here. */
    ion-title.ios {
      padding-inline: 48px;
    }
    span {
      padding-block: 12px;
      overflow-wrap: anywhere;
    }
    ion-item-divider {
      --background: var(--ground);
      --color: var(--ion-color-medium);
    }
  `,
})
export class ShowDataViews {
  readonly model = input('occurrence');
  readonly condoId = input.required<string>();
  readonly occurrence = input<Occurrence>();

  private readonly service = inject(LogViewedDataService);
  private readonly dialogs = inject(Dialogs);
  protected readonly icons = { person };
  protected readonly formatDate = formatDate;
  protected readonly logs = new PagedList<ViewedData>({
    size: 10,
    upwards: true,
    load: page =>
      this.service.get(this.condoId(), {
        $select: 'user createdAt updatedAt',
        $populate: [
          {
            path: 'user',
            select: 'firstName lastName picture',
            populate: [{ path: 'picture', select: 'url publicId format type thumbnail' }],
          },
        ],
        documentId: this.occurrence()?._id,
        model: this.model(),
        ...page,
      }),
    failed: (_, missing) => {
      if (missing === 'next') void this.dialogs.toast('Erro', 2500);
      else if (this.logs.items().length) {
        void this.dialogs.toast('Não foi possível atualizar os comentários', 2500);
      }
    },
  });
}
