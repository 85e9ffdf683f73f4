import { inject } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';

const QUERY = { $populate: ['residencesRequester', 'residencesUser', 'residencesVoter', 'picture'] };

/** Loads a user with the roles and units that they have in the page's condominium. Create it as a field of the page. */
export class Members {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);

  async get(id: string): Promise<User> {
    const member = await this.condos.getCondoUserById(this.here.condoId, id, QUERY);
    if (!member) throw new ApiResponseError(null);
    return this.here.asMember(member);
  }
}
