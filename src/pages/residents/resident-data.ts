import { Component, computed, inject, model } from '@angular/core';
import { callOutline, logoWhatsapp } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { CNPJ_MASK, CPF_MASK, formatValue } from '../../util/documents';
import { formatUserPhone } from '../../util/phones';

/**
 * A user's phones, e-mail and documents, as staff see them. The service sends them masked with asterisks, and each is fetched
 * in full on request.
 */
@Component({
  selector: 'resident-data',
  templateUrl: './resident-data.html',
  imports: [uiComponents],
})
export class ResidentData {
  readonly user = model.required<User>();

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);

  protected readonly documents = computed(() => {
    const { cpf, cnpj, passport, ra } = this.user();
    return [
      { title: 'CPF', number: formatValue(CPF_MASK, cpf?.number) },
      { title: 'CNPJ', number: formatValue(CNPJ_MASK, cnpj?.number) },
      { title: 'Passaporte', number: passport?.number ?? '' },
      { title: 'RA', number: ra?.number ?? '' },
    ];
  });
  protected readonly revealData = {
    phones: () => this.reveal('phones'),
    email: () => this.reveal('email'),
    ids: () => this.reveal('ids'),
  };
  protected readonly formatUserPhone = formatUserPhone;
  protected readonly icons = { callOutline, logoWhatsapp };

  protected whatsAppUrl(phone: string) {
    return `https://api.whatsapp.com/send?${new URLSearchParams({ phone: `+55${phone}`, text: 'Olá' })}`;
  }

  private async reveal(field: 'phones' | 'email' | 'ids') {
    const value = await this.condos.getCondoResidentUnmaskedField(this.here.condoId, this.user()._id, field);
    this.user.update(user => withChanges(user, { [field]: new User({ [field]: value })[field] }));
  }
}
