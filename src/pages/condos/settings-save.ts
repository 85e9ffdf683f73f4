import { inject } from '@angular/core';
import type { Condo } from '../../models/condo';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';

interface Options {
  /** What the app holds of it afterwards; the same unless told. */
  readonly saved?: Partial<Condo>;
  readonly timeoutMs?: number;
}

/** How a page of the condominium's settings ends. Create it as a field of the page. */
export class SettingsSave {
  private readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly actions = inject(Actions);

  /** Sends the `body`, shows what is `saved` on every open page, and closes this one. Answers whether it worked. */
  async run(body: Partial<Condo>, { saved = body, timeoutMs }: Options = {}): Promise<boolean> {
    const done = await this.actions.run({
      loading: 'Atualizando dados...',
      timeoutMs,
      send: () => this.condos.updateCondo(this.here.condoId, body),
      successToast: { message: 'Configurações atualizadas com sucesso!', duration: 3000 },
      failure: { toast: 'Falha ao atualizar os dados', duration: 3000 },
    });
    if (!done) return false;
    this.here.store(saved);
    await this.page.close();
    return true;
  }
}
