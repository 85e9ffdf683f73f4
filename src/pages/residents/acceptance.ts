import { inject } from '@angular/core';
import { sameId } from '../../models/read';
import type { Unit } from '../../models/residence';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { RESIDENCE_ROLES, ResidenceRole, UnitRoles } from './unit-roles';

const CONDO = 'condo';

interface UnitRequest {
  readonly unit: Unit;
  readonly role: ResidenceRole;
}

/**
 * Accepts a requester into the condominium and into a unit, by requests that are sent together. After a failure the next try
 * sends only those that haven't succeeded. Create it as a field of the page.
 */
export class Acceptance {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly unitRoles = new UnitRoles();
  private readonly succeeded = new Set<string>();
  /** Requests that were sent before. One that got no answer in time may still succeed during the next try. */
  private readonly sentBefore = new Map<string, Promise<unknown>>();
  /** The last try, unless everything has succeeded or the condominium's approval was refused. */
  private unfinished?: UnitRequest & { readonly user: User };

  async send(user: User, requested?: UnitRequest): Promise<void> {
    const requests: Record<string, () => Promise<unknown>> = {
      [CONDO]: () => this.condos.approveUserOnCondo(this.here.condoId, user._id),
      ...(requested && this.unitRoles.requests(requested.unit, user, requested.role)),
    };
    const isMissing = (name: string) => !this.succeeded.has(name);
    const missing = Object.keys(requests).filter(isMissing);
    this.unfinished = requested && { ...requested, user };
    const sent = missing.map(name => {
      const now = requests[name]().then(() => this.succeeded.add(name));
      const either = Promise.any([now, this.sentBefore.get(name) ?? now]).catch(() => now);
      this.sentBefore.set(name, either);
      return either;
    });
    // All have to end before a failure is reported, so that it is known what the next try has to send.
    await Promise.allSettled(sent);
    const hasFailed = missing.some(isMissing);
    if (!hasFailed || isMissing(CONDO)) this.unfinished = undefined;
    if (hasFailed) await Promise.all(sent);
  }

  /**
   * The user to show after a reload. If the condominium has accepted them and the unit hasn't, that is still the requester, so
   * that the rest can be sent.
   */
  shown(fetched: User): User {
    if (!this.unfinished) return fetched;
    const { user, unit, role } = this.unfinished;
    const { owner, resident } = RESIDENCE_ROLES[role];
    const isIn = (units: readonly Unit[]) => units.some(each => sameId(each, unit));
    const isAccepted =
      (!owner || isIn(fetched.residencesVoter)) && (!resident || isIn(fetched.residencesUser));
    return isAccepted ? fetched : user;
  }
}
