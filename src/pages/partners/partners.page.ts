/*
 * Lists the partners and opens the details of the one that is tapped. The details page gets the
 * partner together with a callback, through which revealed e-mails or phones come back into this
 * list.
 */
import { Component, inject } from '@angular/core';
import { storefrontOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';
import { Partner, PartnerService } from './partner.service';

/** The partner companies. */
@Component({
  selector: 'partner-page',
  imports: [listPage],
  template: `
    <list-frame
      heading="Parceiros"
      loading="Carregando dados..."
      error="Não foi possível buscar os dados..."
      empty="Nenhum parceiro cadastrado."
      pullable="false"
      [icon]="icon"
    >
      <item-row
        *row="let partner of partners"
        tappable
        [heading]="partner.name"
        [icon]="icon"
        [picture]="{ url: partner.logo }"
        (tap)="openPartner(partner)"
      >
        <div class="cluster">
          @for (tag of partner.tags; track $index) {
            <status-chip>{{ tag }}</status-chip>
          }
        </div>
      </item-row>
    </list-frame>
  `,
})
export class PartnerPage {
  private readonly service = inject(PartnerService);
  private readonly pages = inject(PageNavigator);

  protected readonly icon = storefrontOutline;
  /**
   * getPartners takes no page argument, so one call asks for the complete list; the infinite size
   * fits that. A finite size would need a load function that passes the page on.
   */
  protected readonly partners = new PagedList<Partner>({
    size: Infinity,
    timeoutMs: Infinity,
    load: this.service.getPartners,
  });

  protected openPartner(partner: Partner) {
    return this.pages.push('PartnerDetailsPage', {
      partner,
      // Puts the revealed copy in the list, so that opening the partner again starts from the real
      // values.
      revealed: changedPartner => this.partners.replace(changedPartner),
    });
  }
}
