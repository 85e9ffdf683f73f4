/*
 * Shows ads in pages of ten and leads to creating, viewing, editing and removing them. One
 * `filter` signal decides which list is asked for, which conditions go with the query, and what a
 * tap on an ad offers. The filter modal, the popover and a saved ad all change it through
 * `applyFilter`, which also restarts the list. Removing an ad or closing the editor unsaved leaves
 * the filter alone.
 */
import { Component, inject, input, OnInit, signal } from '@angular/core';
import { cartOutline, createOutline, ellipsisVertical, eyeOutline, trashOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { UnreadMarks } from '../../components/lists/unread-marks';
import { listPage } from '../../components/page-imports';
import type { Notification } from '../../models/notification';
import { sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { AdCard } from './ad-card';
import { AdFilterValues, adsQuery, NO_FILTER } from './ad-filter';
import { Advertise } from './advertise';
import { ClassificadoService } from './classificado.service';

/** The condominium's ads, the user's own, or the public ones of all condominiums. */
@Component({ selector: 'classificados-page', templateUrl: './ads.page.html', imports: [listPage, AdCard] })
export class ClassificadosPage implements OnInit {
  readonly notifications = input<readonly Notification[]>([]);

  private readonly here = inject(Here);
  private readonly service = inject(ClassificadoService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly marks = new UnreadMarks(this.notifications);

  protected readonly icons = { cartOutline, ellipsisVertical };
  protected readonly filter = signal(NO_FILTER);
  protected readonly ads = new PagedList<Advertise, AdFilterValues>({
    size: 10,
    alwaysShowsEnding: true,
    filter: this.filter,
    failed: tellMissingPage(),
    // The user and the condominium are read at each load, not once at construction. The paging
    // members are spread last, so they win over members of the same name in the query. `MY_ADS`
    // and `MY_CONDO_ADS` share the condominium's endpoint and differ in the conditions that
    // `adsQuery` builds.
    load: (page, filter) => {
      const query = { ...adsQuery(filter, this.here.user()._id), ...page };
      return filter.adType === 'PUBLIC_ADS'
        ? this.service.getAllAdvertises(query)
        : this.service.getCondoAdvertises(this.here.condoId, query);
    },
  });

  ngOnInit() {
    // Inputs have their values by now. The field above could be given only the signal, because
    // `notifications` is not yet bound while the class is constructed.
    this.marks.readAll();
  }

  protected resetFilter() {
    // Keeps the list that the user is in and clears the rest: `MY_ADS` with category `PET` becomes
    // `MY_ADS` with the category of `NO_FILTER`.
    this.filter.update(({ adType }) => ({ ...NO_FILTER, adType }));
  }

  protected async openFilter() {
    const chosen = await this.pages.openModal('ClassificadosFilterComponent', {
      filterValues: this.filter(),
    });
    if (chosen) this.applyFilter(chosen);
  }

  protected async openPopover(event: Event) {
    const isFilteringMyAds = this.filter().adType === 'MY_ADS';
    const adType = await this.pages.openPopover('ClassificadosPopoverPage', event, { isFilteringMyAds });
    // Switching to another list drops the other conditions. A dismissed popover gives no `adType`,
    // and then nothing changes.
    if (adType) this.applyFilter({ ...NO_FILTER, adType });
  }

  protected createAd() {
    if (this.here.user().hasResidence()) return this.editAd();
    const message = `Somente ${this.here.label('resident', { plural: true })} com residência podem criar classificados.`;
    return this.dialogs.alert({ title: 'Residência não encontrada', message });
  }

  protected goToDetail(ad: Advertise) {
    const { adType } = this.filter();
    const user = this.here.user();
    const openDetails = () =>
      this.pages.push('ClassificadoDetailPage', { ad, isPublicAd: adType === 'PUBLIC_ADS' });
    // Has one entry for each `adType`, so a new kind of list needs an entry here. The same ad can
    // behave differently by list: its author gets the edit and remove actions under `MY_ADS`, but
    // without being a manager goes straight to the details under `MY_CONDO_ADS`.
    const canEditIn = {
      MY_ADS: sameId(ad.createdBy, user),
      MY_CONDO_ADS: user.isManager(),
      PUBLIC_ADS: false,
    };
    if (!canEditIn[adType]) return openDetails();
    return this.dialogs.showActions([
      { text: 'Ver anúncio', icon: eyeOutline, callback: openDetails },
      { text: 'Editar anúncio', icon: createOutline, callback: () => this.editAd(ad) },
      { text: 'Remover anúncio', icon: trashOutline, destructive: true, callback: () => this.deleteAd(ad) },
    ]);
  }

  private async editAd(ad?: Advertise) {
    const saved = await this.pages.openModal('CreateClassificadoPage', { ad });
    // After a save the user lands in the public list without conditions, whichever list they came
    // from. After a dismissal the list is resumed under the filter it had.
    if (saved) this.applyFilter({ ...NO_FILTER, adType: 'PUBLIC_ADS' });
    else await this.ads.resume();
  }

  private async deleteAd(ad: Advertise) {
    const removed = await this.actions.remove({
      confirm: { title: 'Remover anúncio', message: 'Deseja remover este anúncio?' },
      send: () => this.service.delete(this.here.condoId, ad._id),
      successToast: { message: 'Anúncio removido com sucesso', duration: 3000 },
      failure: { message: 'Não foi possível remover o anúncio, tente novamente...', button: 'OK' },
    });
    // Takes the one ad out of the loaded list instead of loading again, and only once the removal
    // is reported as done.
    if (removed) this.ads.remove(ad);
  }

  /** Removes the old ads at once: what a tap on an ad offers depends on the filter. */
  private applyFilter(filter: AdFilterValues) {
    this.filter.set(filter);
    void this.ads.restart();
  }
}
