import { computed, inject, Injectable, linkedSignal, Signal, WritableSignal } from '@angular/core';
import { Condo, LabelForm } from '../models/condo';
import type { LabelKey } from '../models/condo-settings';
import { changed } from '../models/read';
import { User } from '../models/user';
import { SessionService } from '../services/session.service';

/** Before anybody has signed in: no roles, and the usual words. */
const NOBODY = new User();
const NOWHERE = new Condo({});

/**
 * The condominium that a page belongs to, and the user as seen from there. The navigator hands it on from the opener. A
 * tapped push may change the session's condominium under an open page; this one stays, and follows changes to itself.
 *
 * Outside of pages, and on those whose row in the page table says `followsSession`, it is the session's.
 */
@Injectable({ providedIn: 'root', useFactory: () => new Here(inject(SessionService)) })
export class Here {
  readonly condo: Signal<Condo>;
  /** With the roles and units held here. */
  readonly user = computed(() => this.see(this.session.user() ?? NOBODY));

  /** A system administrator visits condominiums that stand nowhere in the session: those are kept here. */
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

  /** For paths. */
  get condoId(): string {
    return this.id();
  }

  /** The condominium's own word: `here.label('residence', { plural: true })`. */
  label(key: LabelKey, form?: LabelForm): string {
    return this.condo().label(key, form);
  }

  /** A person with the roles and units held here: elsewhere there may be others. */
  see(person: User): User {
    return changed<User>(person, { defaultCondo: this.condo(), isKeptToDefaultCondo: true });
  }

  /** Shows what the service has just saved of the condominium, on every open page. */
  store(changes: Partial<Condo>) {
    const condo = changed(this.condo(), changes);
    this.session.storeCondo(condo);
    this.latest.set(condo);
  }

  /** Shows a change to the user, such as the units held here, on every open page. */
  storeUser(change: (user: User) => User) {
    if (!this.session.user()) return;
    this.session.setUser(changed<User>(change(this.user()), { defaultCondo: this.session.condo() }));
  }

  /** The place for a page that is opened now: it never moves. */
  fixed(condo = this.condo()): Here {
    const isSame = this.own && condo._id === this.condoId;
    return isSame || !condo._id ? this : new Here(this.session, condo);
  }
}
