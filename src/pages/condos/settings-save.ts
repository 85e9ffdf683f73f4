import { inject } from '@angular/core';
import { Changes } from '../../models/changes';
import type { Condo } from '../../models/condo';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';

/** Saves a page of the condominium's settings. Create it as a field of the page. */
export class SettingsSave {
  private readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * Sends the settings as `change` returns them, shows them on every open page, and closes this one. Returns whether they were
   * saved. The service takes them only whole, so they are read again first: somebody else may have changed others.
   */
  async run<Member extends 'params' | 'customLabels', Values extends object>(
    member: Member,
    { shown, opened }: { readonly shown: Values; readonly opened: Values },
    change: (stored: Condo[Member], changes: Partial<Values>) => Condo[Member],
    timeoutMs?: number,
  ): Promise<boolean> {
    const { condoId } = this.here;
    const saved = await this.actions.run({
      loading: 'Atualizando dados...',
      timeoutMs,
      send: async step => {
        const changes = this.changes.toSend(shown, opened);
        const stored = (await this.condos.getCondoById(condoId, { $select: member }))[member];
        const changed = change(stored, changes);
        await step(() => this.condos.updateCondo(condoId, { [member]: changed }));
        return { [member]: { ...stored, ...changed } };
      },
      successToast: { message: 'Configurações atualizadas com sucesso!', duration: 3000 },
      failure: { toast: 'Falha ao atualizar os dados', duration: 3000 },
    });
    if (!saved) return false;
    this.here.store(saved.result);
    await this.page.close();
    return true;
  }
}
