/*
 * Shows one partner and leads to its site, to sharing and to other apps. The shown partner starts
 * as the input and lives in a local copy. A reveal fetches the real values of one field, writes
 * them into that copy and then hands the copy to the opener through the optional callback.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { callOutline, globeOutline, logoWhatsapp, mailOutline, storefrontOutline } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { call, openOutside, writeTo } from '../../platform/other-apps';
import { share } from '../../platform/share';
import { siteLink } from '../../util/links';
import { Partner, PartnerService } from './partner.service';

/** One partner company, with the ways to contact it. */
@Component({
  selector: 'partner-details-page',
  templateUrl: './partner-details.page.html',
  imports: [plainPage],
})
export class PartnerDetailsPage {
  readonly partner = input.required<Partner>();
  /** Called with the partner's real e-mails or phones, so that the list keeps them. */
  readonly revealed = input<(partner: Partner) => void>();

  private readonly here = inject(Here);
  private readonly service = inject(PartnerService);
  private readonly dialogs = inject(Dialogs);

  /** The partner with the e-mails or phones that the user has revealed. */
  protected readonly shownPartner = linkedSignal(this.partner);
  /**
   * Arrow functions keep this bound when the template passes them on as plain values.
   */
  protected readonly revealData = {
    emails: () => this.reveal('emails'),
    phones: () => this.reveal('phones'),
  };
  protected readonly icons = { callOutline, globeOutline, logoWhatsapp, mailOutline, storefrontOutline };
  protected readonly call = call;
  protected readonly writeTo = writeTo;

  protected openSite() {
    const link = siteLink(this.partner().url);
    if (link) openOutside(link);
    else void this.dialogs.toast('Este parceiro não informou um site.');
  }

  protected async shareMessage() {
    const message = 'Não foi possível enviar a mensagem. Tente novamente.';
    // A rejected share ends in the alert, so the rejection goes no further.
    await share({ text: `Olá, meu nome é ${this.here.user().fullName}, vamos bater um papo?` }).catch(() =>
      this.dialogs.alert({ title: 'Compartilhamento indisponível', message, button: 'OK' }),
    );
  }

  private async reveal(field: 'emails' | 'phones') {
    // If this request fails, the two lines below don't run: the copy stays as it was and the
    // opener hears nothing.
    const realValues = await this.service.getPartnerUnmaskedField(this.partner()._id, field);
    // Builds on the current copy, not on the input, so revealing the phones after the e-mails
    // keeps both.
    this.shownPartner.update(partner => ({ ...partner, [field]: realValues }));
    this.revealed()?.(this.shownPartner());
  }
}
