/*
 * Loads the ratings of one place in pages of ten, along with their authors and units. The place
 * comes from the opener and is used for its id in each request; the rows get their author line
 * from authorOf.
 */
import { Component, inject, input } from '@angular/core';
import { starOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { Here } from '../../navigation/here';
import { personAt, unitAt } from '../../services/queries';
import { joinWithDash } from '../../util/words';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { CondoRating, CondoRatingLocal } from './ratings';
import { StarRating } from './star-rating';

/** All ratings of a place, newest first. */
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
    alwaysShowsEnding: true,
    failed: tellMissingPage(),
    // Reads the place inside the function because a required input has no value yet while the
    // class is being constructed.
    load: page =>
      this.service.getRate(this.here.condoId, this.condoRatingLocal()._id, {
        // The unit is asked for in this nested form by the service's other clients too.
        $populate: [personAt('createdBy'), { ...unitAt(), populate: unitAt() }],
        $sort: '-createdAt',
        ...page,
      }),
  });

  /** "Júlia Ferraz - 204C" */
  protected authorOf({ createdBy, unitName }: CondoRating) {
    // Without an author the chain stops before trim and passes undefined on. Trimming keeps a
    // trailing space in the name from showing up before the dash.
    return joinWithDash(createdBy?.fullName.trim(), unitName);
  }
}
