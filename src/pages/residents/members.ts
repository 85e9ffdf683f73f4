import { inject, Injectable } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';
import { changed, idOf } from '../../models/read';
import { User } from '../../models/user';
import { CondoService } from '../../services/condo.service';
import { SessionService } from '../../services/session.service';

const QUERY = { $populate: ['residencesRequester', 'residencesUser', 'residencesVoter', 'picture'] };

/**
 * People as a condominium knows them. Each page that provides it keeps to the one it was opened in, also when a tapped
 * push has since shown another.
 */
@Injectable()
export class Members {
  readonly condo = inject(SessionService).condo();
  private readonly condos = inject(CondoService);

  async get(id: string): Promise<User> {
    const member = await this.condos.getCondoUserById(idOf(this.condo), id, QUERY);
    if (!member) throw new ApiResponseError(null);
    return this.here(member);
  }

  /** The person with the roles and units held here: elsewhere there may be others. */
  here(person: User): User {
    return changed<User>(person, { defaultCondo: this.condo, isKeptToDefaultCondo: true });
  }
}
