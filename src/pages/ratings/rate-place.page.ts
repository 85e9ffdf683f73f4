import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { averageOf, CondoRatingLocal, isOpinionValid } from './ratings';
import { StarRating } from './star-rating';

/** The form in which somebody rates a place: one to five stars for each of its items, and an opinion. */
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

  /** Residents rate on behalf of one of their units, everybody else without a unit. */
  private readonly units = this.here.user().isUser() ? this.here.user().getResidences() : [];
  protected readonly userResidences = this.units.map(({ _id, identification }) => ({
    value: _id,
    text: identification,
  }));
  protected readonly residence = form(signal(this.units.at(0)?._id ?? ''));
  protected readonly draft = form(
    linkedSignal(() => ({
      /** The stars of each item; 0 until somebody taps one. */
      ratings: this.condoRatingLocal().items.map(() => 0),
      description: '',
    })),
    path => {
      applyEach(path.ratings, rating => must(rating, stars => stars > 0, '* Esta avaliação é obrigatória.'));
      must(
        path.description,
        (opinion, { valueOf }) => isOpinionValid(opinion, valueOf(path.ratings)),
        '* Opinião é obrigatória.',
      );
    },
  );
  protected readonly finalRating = computed(() => averageOf(this.draft.ratings().value()));

  protected async save() {
    const { _id, items } = this.condoRatingLocal();
    const { ratings, description } = this.draft().value();
    const unit = this.units.find(unit => unit._id === this.residence().value());
    const body = {
      description,
      ratings: items.map((item, index) => ({ item, rating: ratings[index] })),
      // Not the whole unit: its record holds the personal data of the residents.
      residence: unit && { _id: unit._id, identification: unit.identification },
    };
    const saved = await this.actions.run({
      loading: 'Avaliando...',
      send: () => this.service.rate(this.here.condoId, _id, body),
      successToast: 'Item registrado com sucesso',
      failure: {
        title: 'Ops...',
        message: 'Não foi possível avaliar este local, verifique sua conexão e tente novmente',
      },
    });
    if (saved) await this.page.close();
  }
}
