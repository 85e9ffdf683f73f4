import { inject } from '@angular/core';
import type { GeneralParams } from '../models/condo-settings';
import { CondoService } from '../services/condo.service';
import type { Step } from '../services/http/timeout';
import { Here } from './here';

/**
 * Reads and saves `generalParams`, where a condominium keeps the settings of several features. Create it as a field of
 * the page.
 */
export class GeneralSettings {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);

  /** Fetches the settings again and stores them in `Here`: those in the session may be as old as the log-in. */
  async refresh() {
    const generalParams = await this.read();
    this.here.store({ generalParams });
    return generalParams;
  }

  /** The service replaces the whole record, so it is read again first: others may have changed it since the log-in. */
  async save<Group extends keyof GeneralParams>(
    step: Step,
    group: Group,
    change: (stored: GeneralParams[Group]) => GeneralParams[Group],
  ) {
    const stored = await this.read();
    const generalParams = { ...stored, [group]: change(stored[group]) };
    await step(() => this.condos.updateCondo(this.here.condoId, { generalParams }));
    this.here.store({ generalParams });
  }

  private async read() {
    return (await this.condos.getCondoById(this.here.condoId, { $select: 'generalParams' })).generalParams;
  }
}
