/*
 * Lists the keys of the condominium and lets the user open, create, edit and remove them. A press
 * leads to the key's own page, to a menu or straight to opening, depending on the key and the
 * user. Opening and removing go through KeyActions, while forms and the key's page open as modals
 * that answer with what changed. That answer is put into the loaded list at once, and the list is
 * resumed after each modal.
 */
import { Component, inject } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { createOutline, keyOutline, trashOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { vibrate } from '../../platform/vibration';
import { HoldButton } from './hold-button';
import { KeyActions } from './key-actions';
import { iconOf } from './key-icons';
import { VirtualKey } from './virtual-key';
import { VirtualKeyService } from './virtual-key.service';

/** The keys for the condominium's gates and doors. Holding a key opens its gate. */
@Component({
  selector: 'virtual-key-list-page',
  templateUrl: './virtual-keys.page.html',
  styleUrl: './virtual-keys.page.css',
  imports: [recordPage, HoldButton, IonProgressBar],
})
export class VirtualKeyListPage {
  protected readonly here = inject(Here);
  private readonly service = inject(VirtualKeyService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  protected readonly actions = new KeyActions();

  protected readonly icons = { keyOutline };
  protected readonly iconOf = iconOf;
  /** Oldest first, each with its camera. */
  protected readonly keys = new Loaded({
    load: async () => {
      const query = { $populate: [{ path: 'camera' }], $sort: 'createdAt' };
      return (await this.service.get(this.here.condoId, query)).items;
    },
  });

  /**
   * The camera decides first: such a key opens its own page, whoever the user is. Without one,
   * `camera` is an empty text; managers then get the menu, and everybody else triggers the key
   * directly.
   */
  protected async press(key: VirtualKey) {
    if (key.camera) await this.openWithCamera(key);
    else if (this.here.user().isManager()) await this.showOptions(key);
    else await this.trigger(key);
  }

  protected async create() {
    // Adding the new key at the end keeps the list in its order, oldest first.
    const created = await this.pages.openModal('CreateVirtualKeyPage');
    // Without an identifier, only a load brings the key.
    if (created?._id) this.keys.change(keys => [...keys, created]);
    await this.keys.resume();
  }

  private async openWithCamera(virtualKey: VirtualKey) {
    const change = await this.pages.openModal('VirtualKeyPage', { virtualKey });
    // An update swaps the key for the saved one. A removal passes an empty list, which takes the
    // key out.
    if (change) this.replace(virtualKey, change.action === 'update' ? [change.key] : []);
    await this.keys.resume();
  }

  private async showOptions(virtualKey: VirtualKey) {
    await this.dialogs.showActions([
      { text: 'Acionar', icon: keyOutline, callback: () => this.trigger(virtualKey) },
      { text: 'Editar', icon: createOutline, callback: () => this.edit(virtualKey) },
      { text: 'Apagar', icon: trashOutline, destructive: true, callback: () => this.delete(virtualKey) },
    ]);
  }

  private async trigger(key: VirtualKey) {
    // Set here already because, for a key with geolocation, KeyActions sets it only after the
    // permission check and any explanation.
    this.actions.status.set('LOADING');
    // An undefined title lets the default of KeyActions apply. When the attempt fails, nothing
    // more is shown here, as KeyActions and the position finder report the failure.
    if (!(await this.actions.trigger(key, key.geoLocation ? 'Erro' : undefined))) return;
    void vibrate(500);
    await this.dialogs.toast('Comando enviado com sucesso', { duration: 2500, color: 'success' });
  }

  private async edit(virtualKey: VirtualKey) {
    const saved = await this.pages.openModal('CreateVirtualKeyPage', { virtualKey });
    if (saved) this.replace(virtualKey, [saved]);
    await this.keys.resume();
  }

  private async delete(key: VirtualKey) {
    const message = `Você realmente deseja excluir a chave ${key.name}`;
    // The row goes only once the service has removed the key, so a cancelled or failed removal
    // leaves the list as it was.
    if (await this.actions.delete(key, { title: 'Deletar chave virtual', message, destructive: true }))
      this.replace(key, []);
  }

  /**
   * Works by identifier and keeps the position: with keys a, b and c, replacing b by [b2] gives a,
   * b2, c, and replacing it by [] gives a, c. An identifier that isn't in the list changes
   * nothing.
   */
  private replace({ _id }: VirtualKey, by: VirtualKey[]) {
    this.keys.change(keys => keys.flatMap(key => (key._id === _id ? by : key)));
  }
}
