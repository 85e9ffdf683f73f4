import { Component, computed, inject, input } from '@angular/core';
import { callOutline, logoWhatsapp } from 'ionicons/icons';
import { PictureCarousel } from '../../components/files/picture-carousel';
import { plainPage } from '../../components/page-imports';
import { labelOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { call, openOutside } from '../../platform/other-apps';
import { formatDate } from '../../util/dates';
import { whatsAppLink } from '../../util/links';
import { AdCategoryLabel, Advertise } from './advertise';

/** One ad, with buttons to call the advertiser or to write on WhatsApp. */
@Component({
  selector: 'classificado-detail-page',
  templateUrl: './ad-details.page.html',
  imports: [plainPage, PictureCarousel],
})
export class ClassificadoDetailPage {
  readonly ad = input.required<Advertise>();
  /** People of other condominiums read it too: the advertiser's unit is hidden. */
  readonly isPublicAd = input(false);

  private readonly here = inject(Here);

  protected readonly category = computed(() => labelOf(AdCategoryLabel, this.ad().category));
  protected readonly icons = { callOutline, logoWhatsapp };
  protected readonly formatDate = formatDate;
  protected readonly call = call;

  protected shareMessage() {
    const { phone, title } = this.ad();
    const message = `Olá, meu nome é ${this.here.user().fullName}, tenho interesse no item ${title}.`;
    openOutside(whatsAppLink(phone, message));
  }
}
