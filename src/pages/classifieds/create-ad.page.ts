/*
 * Creates an ad, or edits the one given as input. The draft and the pictures are separate signals,
 * both derived from that input, and `onSubmit` joins them into one request body. A new ad is sent
 * without its empty members, while an edit also sends what changed, even where that is now empty.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Changes, filledMembers } from '../../models/changes';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { onlyDigits } from '../../util/digits';
import { formatPhone } from '../../util/phones';
import { AdCategoryLabel, AdConditionLabel, Advertise, readAdvertise, toAdvertisePayload } from './advertise';
import { ClassificadoService } from './classificado.service';

/**
 * Passing the defaults through `readAdvertise` gives a new ad all the members of a stored one, so
 * the draft below needs no second case.
 */
const NEW_AD = readAdvertise({ public: true, state: 'NEW' });

/** The form for an ad. Gives the opener `true` once saved. */
@Component({
  selector: 'create-classificado-page',
  templateUrl: './create-ad.page.html',
  imports: [formPage],
})
export class CreateClassificadoPage {
  readonly ad = input<Advertise>();

  readonly page = thisPage<true>();
  private readonly here = inject(Here);
  private readonly service = inject(ClassificadoService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly categories = optionsOf(AdCategoryLabel);
  protected readonly conditions = optionsOf(AdConditionLabel);
  protected readonly pictures = linkedSignal(() => this.ad()?.pictures ?? []);
  protected readonly draft = form(
    linkedSignal(() => {
      const ad = this.ad() ?? NEW_AD;
      // A price of 0 becomes null, so the field opens empty. `onSubmit` has to treat the stored
      // price alike.
      return {
        title: ad.title,
        description: ad.description,
        state: ad.state,
        category: ad.category,
        price: ad.price || null,
        phone: formatPhone(ad.phone),
        public: ad.public,
      };
    }),
    path => {
      mustBeFilled(path.title, '* Título é obrigatório', 3, '* Título muito curto');
      mustBeFilled(path.description, '* Descrição é obrigatória', 3, '* Descrição muito curta');
      must(path.description, text => text.length <= 400, '* Descrição muito longa');
      mustBeFilled(path.state, '* Condição é obrigatória');
      mustBeFilled(path.category, '* Categoria é obrigatória');
      // Fourteen characters is a formatted number of ten digits, such as (11) 3456-7890. The rule
      // counts the punctuation, which `onlyDigits` takes off before sending.
      mustBeFilled(path.phone, '* Número de telefone é obrigatório', 14, '* Preencha o número completo');
    },
  );

  protected async onSubmit() {
    const ad = this.ad();
    const typed = this.draft().value();
    const { condoId } = this.here;
    // An edited ad keeps its own unit, so a manager who edits a resident's ad does not move it to
    // theirs. A new ad takes the user's first unit.
    const unit = ad ? ad.residence : this.here.user().getResidences()[0];
    const body = toAdvertisePayload(
      { ...typed, phone: onlyDigits(typed.phone), pictures: this.pictures() },
      unit,
    );
    const filled = filledMembers(body);
    const saved = await this.actions.run({
      loading: 'Criando...',
      // The stored price is normalised as in the draft, or an untouched 0 would look changed to
      // null. The changes are spread over `filled` because that lacks emptied members: clearing a
      // price of 50 leaves no price in `filled`, and the null comes from the changes.
      send: () =>
        ad
          ? this.changes.save(body, { ...ad, price: ad.price || null }, changes =>
              this.service.update(condoId, ad._id, { ...filled, ...changes }),
            )
          : this.service.create(condoId, filled),
      failure: { title: 'Ops...', message: 'Não foi possível criar seu anúncio, tente novmente' },
    });
    // After a failure the page stays open with what was typed.
    if (saved) await this.page.close(true);
  }
}
