import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { onlyDigits } from '../../util/digits';
import { formatPhone } from '../../util/phones';
import { AdCategoryLabel, AdConditionLabel, Advertise, readAdvertise, toAdvertisePayload } from './advertise';
import { ClassificadoService } from './classificado.service';

const NEW_AD = readAdvertise({ public: true, state: 'NEW' });

/** Places an ad, or changes one. Hands back that it has. */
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

  protected readonly categories = optionsOf(AdCategoryLabel);
  protected readonly conditions = optionsOf(AdConditionLabel);
  protected readonly pictures = linkedSignal(() => this.ad()?.pictures ?? []);
  protected readonly draft = form(
    linkedSignal(() => {
      const { title, description, state, category, price, phone, ...ad } = this.ad() ?? NEW_AD;
      return {
        title,
        description,
        state,
        category,
        price: price || null,
        phone: formatPhone(phone),
        public: ad.public,
      };
    }),
    path => {
      mustBeFilled(path.title, '* Título é obrigatório', 3, '* Título muito curto');
      mustBeFilled(path.description, '* Descrição é obrigatória', 3, '* Descrição muito curta');
      must(path.description, text => text.length <= 400, '* Descrição muito longa');
      mustBeFilled(path.state, '* Condição é obrigatória');
      mustBeFilled(path.category, '* Categoria é obrigatória');
      mustBeFilled(path.phone, '* Número de telefone é obrigatório', 14, '* Preencha o número completo');
    },
  );

  protected async onSubmit() {
    const ad = this.ad();
    const typed = this.draft().value();
    const { condoId } = this.here;
    const unit = ad ? ad.residence : this.here.user().getResidences()[0];
    const body = toAdvertisePayload(
      { ...typed, phone: onlyDigits(typed.phone), pictures: this.pictures() },
      unit,
      ad,
    );
    const saved = await this.actions.run({
      loading: 'Criando...',
      send: () => (ad ? this.service.update(condoId, ad._id, body) : this.service.create(condoId, body)),
      failure: { title: 'Ops...', message: 'Não foi possível criar seu anúncio, tente novmente' },
    });
    if (saved) await this.page.close(true);
  }
}
