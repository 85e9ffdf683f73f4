/*
 * Lets the user fill in a virtual key and saves it, as a new key or as changes to the one passed
 * in. The key is copied into `values`, which the form edits directly; the selects load their
 * options separately. Saving builds a VirtualKey from the form's values, which parses the typed
 * coordinates back into numbers. The key then goes through `create` or `update` inside one
 * `actions.run`, and the page closes only if that run succeeds.
 */
import { Component, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { form, hidden } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { locationOutline } from 'ionicons/icons';
import { LoadedSelect } from '../../components/forms/loaded-select';
import { must, mustBeFilled } from '../../components/forms/must';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes, unlessRefused } from '../../models/changes';
import { idOf, sameId, withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CameraService } from '../../services/camera.service';
import { Listed } from '../../services/http/replies';
import type { Step } from '../../services/http/timeout';
import { ActuatorService } from './actuator.service';
import { KEY_ICONS } from './key-icons';
import { PositionFinder } from './position-finder';
import { parseMeasure, VirtualKey } from './virtual-key';
import { VirtualKeyService } from './virtual-key.service';

/**
 * An empty or unreadable text parses to null and becomes NaN, and NaN <= limit is false, so this
 * one test rejects both missing and out-of-range values. With a limit of 90, "-90" passes, while
 * "90.5" and "" fail.
 */
const isWithin = (limit: number) => (typed: string) => Math.abs(parseMeasure(typed) ?? NaN) <= limit;

/** The first option means none, so that a choice can be undone. */
const optionsOf = (none: string, { items }: Listed<{ _id: string; name: string }>) => [
  { value: '', text: none },
  ...items.map(({ _id, name }) => ({ value: _id, text: name })),
];

/** Creates or edits a key. Closes with the saved key. */
@Component({
  selector: 'page-create-virtual-key',
  templateUrl: './create-virtual-key.page.html',
  styleUrl: './create-virtual-key.page.css',
  imports: [formPage, IonSpinner, LoadedSelect],
})
export class CreateVirtualKeyPage implements OnInit {
  readonly virtualKey = input<VirtualKey>();

  readonly page = thisPage<VirtualKey>();
  private readonly here = inject(Here);
  private readonly keys = inject(VirtualKeyService);
  private readonly actuators = inject(ActuatorService);
  private readonly cameras = inject(CameraService);
  private readonly positions = inject(PositionFinder);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();
  protected readonly dialogs = inject(Dialogs);

  protected readonly icons = { locationOutline };
  protected readonly KEY_ICONS = KEY_ICONS;
  /**
   * The comma must become a point before the last step, which drops everything but digits, points
   * and hyphens: otherwise "22,5" would turn into "225". In the same way the typographic minus is
   * first made a hyphen, so "−22,5°" ends as "-22.5".
   */
  protected readonly degreesMask = (typed: string) =>
    typed
      .replaceAll(',', '.')
      .replace('−', '-')
      .replace(/[^\d.-]/g, '');
  protected readonly isLocating = signal(false);
  /** The options of the selects, by the member of the form that holds the choice. */
  protected readonly options = {
    actuator: new Loaded({
      load: async () =>
        optionsOf('Selecionar acionador', await this.actuators.get(this.here.condoId, { $select: 'name' })),
    }),
    camera: new Loaded({
      load: async () =>
        optionsOf('Selecionar câmera', await this.cameras.get(this.here.condoId, { $select: 'name' })),
    }),
  };

  /**
   * Computed again when the input changes, which replaces what was typed. The camera is reduced to
   * its identifier because the options of the select carry identifiers. The coordinates become
   * texts for their fields, with null shown as an empty one.
   */
  private readonly values = linkedSignal(() => {
    const key = this.virtualKey() ?? new VirtualKey();
    return {
      ...key,
      camera: idOf(key.camera),
      latitude: `${key.latitude ?? ''}`,
      longitude: `${key.longitude ?? ''}`,
    };
  });
  protected readonly draft = form(this.values, path => {
    must(path.name, name => !!name.trim(), 'Nome é obrigatório');
    mustBeFilled(path.actuator, 'Acionamento é obrigatório');
    mustBeFilled(path.icon, '');
    // Zero is accepted as a limit; only an empty or negative distance fails.
    must(path.maxDistance, metres => metres !== null && metres >= 0, 'Distância maxíma é obrigatória');
    must(path.latitude, isWithin(90), 'Latitude é obrigatória');
    must(path.longitude, isWithin(180), 'Longitude é obrigatória');
    // A hidden field doesn't count towards the form's validity. That is what lets a key without
    // geolocation be saved while its distance and coordinates are empty. The condition reads the
    // signal, so switching geolocation on brings the three rules back.
    const withoutGeoLocation = { when: () => !this.values().geoLocation };
    hidden(path.maxDistance, withoutGeoLocation);
    hidden(path.latitude, withoutGeoLocation);
    hidden(path.longitude, withoutGeoLocation);
  });

  ngOnInit() {
    void this.options.actuator.load();
    void this.options.camera.load();
  }

  protected async takePosition() {
    // The spinner starts only when the finder calls back, after any explanation has been closed.
    // If the user declines the explanation, it never starts and the reset below changes nothing.
    const found = await this.positions.find(() => this.isLocating.set(true));
    this.isLocating.set(false);
    if (found)
      this.values.update(values => ({
        ...values,
        latitude: `${found.latitude}`,
        longitude: `${found.longitude}`,
      }));
  }

  protected async save() {
    const edited = this.virtualKey();
    // The constructor parses the texts again, so "-22.5" becomes -22.5 and an empty coordinate
    // becomes null. The camera stays a plain identifier.
    const typed = new VirtualKey(this.values());
    const saved = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: step => (edited ? this.update(step, edited, typed) : this.create(typed)),
      successToast: { message: `Chave ${edited ? 'atualizada' : 'registrada'} com sucesso`, duration: 2500 },
      failure: {
        title: 'Ops...',
        message: 'Não foi possível executar sua solicitação, verifique sua conexão e tente novamente',
      },
    });
    // After a failure the page stays open with what was typed. If the run succeeds without a
    // result, the page closes with the key it was opened with.
    if (saved) await this.page.close(saved.result ?? edited);
  }

  /**
   * The service answers a creation with only an identifier, so the key returned here is the typed
   * one with that identifier added. Its camera is still an identifier too.
   */
  private async create(typed: VirtualKey) {
    return withChanges(typed, { _id: await this.keys.create(this.here.condoId, typed) });
  }

  /**
   * Puts the changes into the key as it is stored now: the service takes it only whole, and somebody else may have changed
   * what the form doesn't show, such as the position while geolocation is off.
   */
  private update(step: Step, edited: VirtualKey, typed: VirtualKey) {
    // Read once, so that the stored key is fetched from and written back to the same condominium.
    const { condoId } = this.here;
    // The order matters: the stored key is read first, the changes are laid over it, and the
    // result is sent whole. Sending `typed` instead would overwrite newer values with those the
    // form was opened with.
    return this.changes.save(typed, edited, async changes => {
      const stored = await unlessRefused(this.keys.getById(condoId, edited._id), edited);
      const key = withChanges<VirtualKey>(stored, changes);
      await step(() => this.keys.update(condoId, key));
      // The list needs the whole camera, not only its identifier.
      return sameId(edited.camera, key.camera) ? withChanges(key, { camera: edited.camera }) : key;
    });
  }
}
