import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { pick } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { CondoRatingLocal, isOpinionEnough, meanOf } from './ratings';
import { StarRating } from './star-rating';

/** Gives each item of a place its stars. */
@Component({
  selector: 'modal-rate-condo-rating',
  templateUrl: './rate-place.page.html',
  imports: [formPage, StarRating],
})
export class ModalRateCondoRating {
  readonly condoRatingLocal = input.required<CondoRatingLocal>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly service = inject(CondoRatingLocalService);
  private readonly actions = inject(Actions);

  /** A resident rates on behalf of a unit. */
  private readonly units = this.here.user().isUser() ? this.here.user().getResidences() : [];
  protected readonly userResidences = this.units.map((unit, value) => ({ value, text: unit.identification }));
  protected readonly residence = form(signal(0));
  protected readonly draft = form(
    linkedSignal(() => ({ marks: this.condoRatingLocal().items.map(() => 0), description: '' })),
    path => {
      applyEach(path.marks, mark => must(mark, stars => stars > 0, '* Esta avaliação é obrigatória.'));
      must(
        path.description,
        (text, { valueOf }) => isOpinionEnough(text, valueOf(path.marks)),
        '* Opinião é obrigatória.',
      );
    },
  );
  protected readonly finalRating = computed(() => meanOf(this.draft.marks().value()));

  protected async save() {
    const { _id, items } = this.condoRatingLocal();
    const { marks, description } = this.draft().value();
    const ratings = items.map((item, place) => ({ item, rating: marks[place] }));
    const unit = this.units.at(this.residence().value());
    // The unit's record holds its people's documents.
    const residence = unit && pick(unit, ['_id', 'identification']);
    const saved = await this.actions.run({
      loading: 'Avaliando...',
      send: () => this.service.rate(this.here.condoId, _id, { description, ratings, residence }),
      successToast: 'Item registrado com sucesso',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível avaliar este local, verifique sua conexão e tente novmente',
      },
    });
    if (saved) await this.page.close();
  }
}
