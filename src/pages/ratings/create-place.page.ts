/*
 * Fills a form from the given place or from a blank one, and sends it as an update or as a new
 * place. After a successful save the page closes with a complete place, merged from the old
 * record, the sent fields and the id, which the opener can show without loading it again.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoRatingLocalService } from './condo-rating-local.service';
import { CondoRatingLocal, readPlace } from './ratings';

/**
 * Reading an empty object gives a place with all its fields, so a new place has the same shape as
 * a loaded one.
 */
const NEW_PLACE = readPlace({});

/** The form for a place that people can rate: adds one, or changes the one it is given. */
@Component({
  selector: 'modal-create-condo-rating-local',
  templateUrl: './create-place.page.html',
  imports: [formPage],
})
export class ModalCreateCondoRatingLocal {
  readonly condoRatingLocal = input<CondoRatingLocal>();

  readonly page = thisPage<CondoRatingLocal>();
  private readonly here = inject(Here);
  private readonly service = inject(CondoRatingLocalService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly draft = form(
    linkedSignal(() => {
      const { title, description, items } = this.condoRatingLocal() ?? NEW_PLACE;
      // Leaves out the id, the average and the count, so they are not part of the body that is
      // sent.
      return { title, description, items };
    }),
    path => {
      mustBeFilled(path.title, '* Nome é obrigatório.');
      mustBeFilled(path.description, '* Descrição é obrigatória.');
    },
  );

  protected async save() {
    const place = this.condoRatingLocal();
    const body = this.draft().value();
    const { condoId } = this.here;
    const saved = await this.actions.run({
      loading: 'Criando...',
      send: () =>
        place
          ? this.changes.save(body, place, () => this.service.update(condoId, place._id, body))
          : this.service.create(condoId, body),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível adicionar este local, verifique sua conexão e tente novmente',
      },
    });
    if (!saved) return;
    const _id = place?._id ?? idOf(saved.result);
    // The order matters: the sent fields replace the old ones, and the id comes last. A renamed
    // place with 12 ratings keeps its count and average, while a new one takes them from the blank
    // place.
    await this.page.close({ ...(place ?? NEW_PLACE), ...body, _id });
  }
}
