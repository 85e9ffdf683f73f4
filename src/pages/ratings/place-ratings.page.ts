import { Component, inject, input } from '@angular/core';
import { starOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { Here } from '../../navigation/here';
import { personAt, unitAt } from '../../services/queries';
import { dashed } from '../../util/words';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { CondoRating, CondoRatingLocal } from './ratings';
import { StarRating } from './star-rating';

const $populate = [personAt('createdBy'), { ...unitAt(), populate: unitAt() }];

/** What people have said of a place, newest first. */
@Component({
  selector: 'condo-rating-details',
  templateUrl: './place-ratings.page.html',
  imports: [listPage, StarRating, PictureButton, TimeAgoPipe],
})
export class CondoRatingDetails {
  readonly condoRatingLocal = input.required<CondoRatingLocal>();

  private readonly here = inject(Here);
  private readonly service = inject(CondoRatingLocalService);

  protected readonly icons = { starOutline };
  protected readonly ratings = new PagedList<CondoRating>({
    size: 10,
    endsAtOnce: true,
    failed: tellMissingPage(),
    load: page =>
      this.service.getRate(this.here.condoId, this.condoRatingLocal()._id, {
        $populate,
        ...page,
        $sort: '-createdAt',
      }),
  });

  protected authorOf({ createdBy, unit }: CondoRating) {
    return dashed(createdBy?.fullName.trim(), unit);
  }
}
