/*
 * Leads to a chat room by way of a unit and a user. The gate searches the units and expands one to
 * load its residents, while a resident with a single unit is sent on at once. Both ways end in
 * `goToGateChatRoom`, which passes no room: the next page opens the one that belongs to the unit
 * and the user.
 */
import { Component, computed, inject, Injector, runInInjectionContext, signal } from '@angular/core';
import { chevronDown, chevronUp, homeOutline } from 'ionicons/icons';
import { PageFrame } from '../../components/frames/page-frame';
import { Loaded } from '../../components/lists/loaded';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Residence, Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { containing, pictureAt } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';
import { isChatAgent } from './chat-agent';

/** Opens a chat room. The gate chooses a unit and one of its residents, a resident chooses one of their own units. */
@Component({
  selector: 'gate-chat-list-page',
  templateUrl: './chats.page.html',
  styles: `
    list-frame page-section {
      padding-inline-start: 24px;
      background: var(--ground);
    }
    load-frame {
      gap: 0;
    }
  `,
  imports: [listPage, PageFrame],
})
export class GateChatListPage {
  protected readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly injector = inject(Injector);

  protected readonly icons = { chevronDown, chevronUp, homeOutline };
  protected readonly isAgent = computed(() => isChatAgent(this.here.user()));
  protected readonly searchTerm = signal('');
  protected readonly units = new PagedList<Residence, string>({
    size: 20,
    filter: this.searchTerm,
    load: (page, text) =>
      this.residences.getResidences(this.here.condoId, {
        condo: this.here.condoId,
        ...page,
        identification: containing(text),
      }),
  });
  /** The residents by the identifier of their unit, so that a unit that is opened again needs no request. */
  private readonly people = new Map<string, Loaded<User[]>>();
  /**
   * Holds the same `Loaded` object as the map, so residents that arrive after the unit was
   * expanded still appear.
   */
  protected readonly expanded = signal<{ id: string; people: Loaded<User[]> } | undefined>(undefined);

  constructor() {
    const units = this.here.user().getResidences();
    // With no unit or several, a resident stays here. The gate always does.
    if (!this.isAgent() && units.length === 1) this.goToGateChatRoom(units[0]);
  }

  /** While a unit is expanded, a tap on any unit only collapses it. */
  protected toggle({ _id: id }: Residence) {
    // An expanded unit that a new search has removed from the list doesn't count, or the next tap
    // would seem to do nothing. If unit A is open and the search leaves only B, a tap on B expands
    // B. With nothing expanded, the identifier is undefined and matches no unit.
    const isExpandedListed = this.units.items().some(({ _id }) => _id === this.expanded()?.id);
    if (isExpandedListed) return this.expanded.set(undefined);
    // A tap runs outside any injection context, so the page's injector provides one for the new
    // `Loaded`.
    const people = this.people.get(id) ?? runInInjectionContext(this.injector, () => this.createPeople(id));
    this.people.set(id, people);
    // Also asks again when an earlier answer was empty. Only a list with residents in it is
    // reused.
    if (!people.value()?.length) void people.load();
    this.expanded.set({ id, people });
  }

  /**
   * The default suits residents, who chat as themselves. The gate has to pass the chosen resident.
   */
  protected goToGateChatRoom(residence: Unit, user = this.here.user()) {
    void this.pages.push('GateChatRoomPage', { residence, user });
  }

  private createPeople(unit: string) {
    const query = { $select: 'firstName lastName', $populate: [pictureAt()] };
    return new Loaded({
      load: async () => (await this.residences.getUsersFromResidence(this.here.condoId, unit, query)).items,
    });
  }
}
