/*
 * Shows one key together with its camera and offers to open, edit or remove it. The key comes in
 * as an input and its camera is loaded when the page starts. Attempts to open run through
 * KeyActions, whose status signal drives the text and colour shown here. After an edit or a
 * removal the page closes with the action and the key, so that the page that opened it can update
 * its own list.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { checkmarkCircle, ellipsisVertical } from 'ionicons/icons';
import { CameraError } from '../../components/cameras/camera-error';
import { CameraFrame } from '../../components/cameras/camera-frame';
import { ViewCameraComponent } from '../../components/cameras/view-camera';
import { Loaded } from '../../components/lists/loaded';
import { plainPage } from '../../components/page-imports';
import { Camera } from '../../models/camera';
import { sameId } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { CameraService } from '../../services/camera.service';
import { HoldButton } from './hold-button';
import { KeyActions } from './key-actions';
import { iconOf } from './key-icons';
import { VirtualKey } from './virtual-key';

/** The result of the latest attempt. The app doesn't know whether the gate is really open. */
const STATES = {
  LOADING: { text: 'Abrindo...', tone: 'warning' },
  SUCCESS: { text: 'Aberta', tone: 'success' },
  ERROR: { text: 'Fechada', tone: 'danger' },
} as const;

/** A key with a camera: the user sees who is at the gate, and opens it. */
@Component({
  selector: 'virtual-key-page',
  templateUrl: './virtual-key.page.html',
  styleUrl: './virtual-key.page.css',
  imports: [plainPage, CameraError, CameraFrame, HoldButton, IonProgressBar, ViewCameraComponent],
})
export class VirtualKeyPage implements OnInit {
  readonly virtualKey = input.required<VirtualKey>();

  readonly page = thisPage<{ action: 'update' | 'delete'; key: VirtualKey }>();
  protected readonly here = inject(Here);
  private readonly cameras = inject(CameraService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  /**
   * KeyActions calls `inject` in its fields, so it has to be created while this page is being
   * constructed, not later in a method.
   */
  protected readonly actions = new KeyActions();

  protected readonly icons = { checkmarkCircle, ellipsisVertical };
  protected readonly iconOf = iconOf;
  /**
   * Before the first attempt the status is undefined, which is shown like a failed one: "Fechada".
   */
  protected readonly state = computed(() => STATES[this.actions.status() ?? 'ERROR']);
  /**
   * The arrow function delays reading the input. A required input has no value yet while the
   * fields are initialised, and reading it then would throw.
   */
  protected readonly camera = new Loaded({ load: () => this.loadCamera() });

  ngOnInit() {
    void this.camera.load();
  }

  protected showOptions(event: Event) {
    return this.dialogs.showMenu(event, [
      { text: 'Editar chave virtual', callback: () => this.edit() },
      { text: 'Remover chave virtual', destructive: true, callback: () => this.delete() },
    ]);
  }

  private async edit() {
    // If the form is closed without saving, there is no key and this page stays open.
    const key = await this.pages.openModal('CreateVirtualKeyPage', { virtualKey: this.virtualKey() });
    if (key) await this.page.close({ action: 'update', key });
  }

  private async delete() {
    const key = this.virtualKey();
    // The page closes only after the removal has succeeded; otherwise the opener would drop a key
    // that still exists.
    if (await this.actions.delete(key)) await this.page.close({ action: 'delete', key });
  }

  /** A key that was just saved holds only the identifier of its camera. */
  private async loadCamera(): Promise<Camera> {
    // A whole camera is used as it is. For an identifier such as "c1", the condominium's cameras
    // are loaded and the one with that identifier is taken. If none matches, the result is an
    // empty Camera, not an error.
    const { camera } = this.virtualKey();
    if (camera instanceof Camera) return camera;
    const { items } = await this.cameras.get(this.here.condoId);
    return items.find(item => sameId(item, camera)) ?? new Camera();
  }
}
