import { computed, inject, Injectable, linkedSignal, Signal, WritableSignal } from '@angular/core';
import { Condo, LabelForm } from '../models/condo';
import type { LabelKey } from '../models/condo-settings';
import { withChanges } from '../models/read';
import { User } from '../models/user';
import { SessionService } from '../services/session.service';

/** Before anybody has logged in: no roles, and the default labels. */
const NOBODY = new User();
const NOWHERE = new Condo({});

/**
 * The condominium that a page belongs to, and the user with the roles held in it. A page gets it from the page that
 * opened it. A tapped push may change the session's condominium while a page is open; the page's own stays the same.
 * Outside of pages, and on pages that have `followsSession` in the page table, it is the session's condominium.
 */
@Injectable({ providedIn: 'root', useFactory: () => new Here(inject(SessionService)) })
export class Here {
  readonly condo: Signal<Condo>;
  /** The current user, with the roles and units held in this condominium. */
  readonly user = computed(() => this.asMember(this.session.user() ?? NOBODY));

  /** A system administrator may open a condominium that isn't among the user's own, so its changes are kept here. */
  private readonly latest: WritableSignal<Condo>;
  private readonly id = computed(() => this.condo()._id);

  constructor(
    // eslint-disable-next-line @angular-eslint/prefer-inject
    private readonly session: SessionService,
    // eslint-disable-next-line @angular-eslint/prefer-inject
    private readonly own?: Condo,
  ) {
    this.condo = this.latest = linkedSignal<User | null, Condo>({
      source: session.user,
      computation: (user, before) =>
        own ? (user?.findCondo(own) ?? before?.value ?? own) : (user?.defaultCondo ?? NOWHERE),
    });
  }

  get condoId(): string {
    return this.id();
  }

  /** The condominium's own word for a role or a unit: `here.label('residence', { plural: true })`. */
  label(key: LabelKey, form?: LabelForm): string {
    return this.condo().label(key, form);
  }

  /** The same person with the roles and units held in this condominium. */
  asMember(person: User): User {
    return withChanges<User>(person, { defaultCondo: this.condo(), isKeptToDefaultCondo: true });
  }

  /** Updates the condominium on every open page, after the service has saved the change. */
  store(changes: Partial<Condo>) {
    const condo = withChanges(this.condo(), changes);
    this.session.storeCondo(condo);
    this.latest.set(condo);
  }

  /** Updates the user on every open page, for example after a change to the user's units. */
  storeUser(change: (user: User) => User) {
    if (this.session.user()) this.session.setUser(change(this.user()));
  }

  /** The instance for a page that is being opened: its condominium never changes. */
  forNewPage(condo = this.condo()): Here {
    const isSame = this.own && condo._id === this.condoId;
    return isSame || !condo._id ? this : new Here(this.session, condo);
  }
}
