/*
 * Loads the areas of a condo and filters them by the words of a search. Enabling, disabling and
 * deleting go through `Actions.run`, and its result decides whether the list is touched. A new
 * status is written into the loaded item, while a deletion also loads the list again. Creating and
 * editing happen in a modal, after which the list resumes.
 */
import { Component, computed, inject } from '@angular/core';
import {
  calendarOutline,
  checkmarkCircleOutline,
  closeCircleOutline,
  createOutline,
  settingsOutline,
  trashOutline,
} from 'ionicons/icons';
import { PictureCarousel } from '../../components/files/picture-carousel';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { ReservationLocal } from '../../models/reservation-local';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { keepOrientation } from '../../platform/orientation';
import { filesAt } from '../../services/queries';
import { removeAccents } from '../../util/accents';
import { AREAS_LOAD_ERROR, ReservationService } from './reservation.service';

/**
 * `method` names the call on `ReservationService`, and `status` is what the list's item gets once
 * that call has succeeded, so the two must agree. `as const` keeps `method` a literal type,
 * without which the service couldn't be indexed by it.
 */
const ENABLE = {
  text: 'Habilitar',
  icon: checkmarkCircleOutline,
  loading: 'Habilitando local',
  method: 'enableReservationlocal',
  status: 'AVAILABLE',
} as const;

const DISABLE = {
  text: 'Desabilitar',
  icon: closeCircleOutline,
  loading: 'Desabilitando local',
  method: 'disableReservationlocal',
  status: 'DISABLED',
} as const;

/** The common areas, which managers create, change, disable and delete here. */
@Component({
  selector: 'locals-list-page',
  templateUrl: './areas.page.html',
  imports: [listPage, PictureCarousel],
})
export class LocalsListPage {
  private readonly here = inject(Here);
  private readonly reservations = inject(ReservationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  protected readonly pages = inject(PageNavigator);

  protected readonly icons = { calendarOutline, settingsOutline };
  protected readonly loadError = AREAS_LOAD_ERROR;
  protected readonly areas = new SearchedList<ReservationLocal>({
    timeoutMs: Infinity,
    // The items hold just the selected fields. Anything else that the page comes to read from an
    // area has to be added to `$select`.
    load: async () => ({
      items: await this.reservations.getReservationLocals(this.here.condoId, {
        $select: 'pictures rulesAttachments value name status',
        $populate: [filesAt('pictures'), filesAt('rulesAttachments')],
        deleted: false,
        $sort: 'name',
      }),
    }),
    // Each typed word has to occur somewhere in the name, in any order and with accents ignored on
    // both sides: "festas salao" finds "salão de festas". An empty text splits into one empty
    // word, which every name contains, so it matches all areas.
    matches: text => area =>
      text.split(' ').every(word => removeAccents(area.name).includes(removeAccents(word))),
  });
  /**
   * Looks at all loaded areas, not at the matches, to tell a search without results from a condo
   * without areas.
   */
  protected readonly empty = computed(() =>
    this.areas.all().length
      ? 'Nenhum local encontrado para sua busca'
      : `Parece que seu(sua) ${this.here.label('condo')} ainda não possui nenhum local cadastrado para reservas.\nClique no botão abaixo para criar o primeiro.`,
  );

  constructor() {
    keepOrientation();
  }

  /**
   * Offers only the opposite of the present state. An area that is not available for whatever
   * reason gets "Habilitar".
   */
  protected async showOptions(area: ReservationLocal) {
    const change = area.isAvailable() ? DISABLE : ENABLE;
    await this.dialogs.showActions([
      { text: 'Editar', icon: createOutline, callback: () => this.edit(area) },
      { text: change.text, icon: change.icon, callback: () => this.enableOrDisable(area, change) },
      { text: 'Apagar', icon: trashOutline, destructive: true, callback: () => this.remove(area) },
    ]);
  }

  /**
   * Without `local`, the modal gets no area to start from. A truthy result clears the search,
   * since a new or renamed area might not match it. The list resumes whether or not something was
   * saved.
   */
  protected async edit(local?: ReservationLocal) {
    if (await this.pages.openModal('CreateLocalPage', { local })) this.areas.search('');
    await this.areas.resume();
  }

  private async enableOrDisable(area: ReservationLocal, change: typeof ENABLE | typeof DISABLE) {
    const done = await this.actions.run({
      confirm: {
        title: `${change.text} local`,
        message: 'As reservas já realizadas para este local não sofrerão alterações',
        yes: change.text,
        no: 'Cancelar',
      },
      loading: change.loading,
      ignoreServiceMessage: true,
      timeoutMs: 30_000,
      // Called as a member of the service, so that `this` stays bound inside the method.
      send: () => this.reservations[change.method](this.here.condoId, area._id),
      failure: {
        title: 'Ocorreu um erro...',
        message: 'Não foi possível alterar o status deste local. Tente novamente',
      },
    });
    // The item gets its new status without another request. If the action wasn't done, it keeps
    // the old one.
    if (done) this.areas.change(area, { status: change.status });
  }

  private async remove(area: ReservationLocal) {
    const removed = await this.actions.run({
      confirm: {
        title: 'Apagar local',
        subtitle: `Deseja apagar ${area.name}?`,
        message: 'Obs: O histórico de reservas deste local será mantido',
        yes: 'Apagar',
        no: 'Cancelar',
        destructive: true,
      },
      loading: 'Apagando...',
      send: () => this.reservations.deleteReservationLocal(this.here.condoId, area._id),
      failure: {
        title: 'Ocorreu um erro...',
        message: 'Não foi possível apagar este local. Tente novamente',
      },
    });
    // The order matters to what the user sees: the area leaves the list at once, then the search
    // is cleared, and only then does the slower reload begin.
    if (!removed) return;
    this.areas.remove(area);
    this.areas.search('');
    await this.areas.load();
  }
}
