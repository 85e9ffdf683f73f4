import { inject } from '@angular/core';
import type { Condo } from '../../models/condo';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';

interface Options {
  /** What changes in the app's own copy of the condominium; by default the same as is sent. */
  readonly saved?: Partial<Condo>;
  readonly timeoutMs?: number;
}

/** Saves a page of the condominium's settings. Create it as a field of the page. */
export class SettingsSave {
  private readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly actions = inject(Actions);

  /** Sends the `body`, shows the change on every open page, and closes this one. Returns whether it was saved. */
  async run(body: Partial<Condo>, { saved = body, timeoutMs }: Options = {}): Promise<boolean> {
    const updated = await this.actions.run({
      loading: 'Atualizando dados...',
      timeoutMs,
      send: () => this.condos.updateCondo(this.here.condoId, body),
      successToast: { message: 'Configurações atualizadas com sucesso!', duration: 3000 },
      failure: { toast: 'Falha ao atualizar os dados', duration: 3000 },
    });
    if (!updated) return false;
    this.here.store(saved);
    await this.page.close();
    return true;
  }
}
