/*
 * Lists the view records of one document, fetched ten at a time. `PagedList` asks for a page
 * through `load`, which combines the inputs and the current `condoId` into one query for the
 * service.
 */
import { Component, inject, input } from '@angular/core';
import { eyeOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { Occurrence } from '../../models/occurrence';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';
import { LogViewedDataService, ViewedData } from './log-viewed-data.service';

/** Who has seen an occurrence, and when for the first and the last time. */
@Component({
  selector: 'show-data-views',
  imports: [listPage],
  templateUrl: './view-log.page.html',
})
export class ShowDataViews {
  readonly model = input('occurrence');
  readonly occurrence = input<Occurrence>();

  private readonly here = inject(Here);
  private readonly service = inject(LogViewedDataService);
  protected readonly icons = { eyeOutline };
  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly formatDate = formatDate;
  protected readonly logs = new PagedList<ViewedData>({
    size: 10,
    upwards: true,
    // Reads the inputs at each call, because they aren't bound yet while the fields are
    // initialised. `page` is spread last, so its keys win over equal ones above.
    load: page =>
      this.service.get(this.here.condoId, {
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
    failed: tellMissingPage({
      stale: { message: 'Não foi possível atualizar os comentários', duration: 2500 },
    }),
  });
}
