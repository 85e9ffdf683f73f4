/*
 * Shows one switch for each of the condominium's parameters and saves those that were changed.
 * Stored parameters become on/off values for the form, and on saving the changed values are laid
 * over the stored ones and turned back into parameters. `SettingsSave` runs that last step through
 * the callback it is given.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { SettingsSave } from './settings-save';
import { createSwitches, toParams, toSwitchValues } from './switches';

/** Turns the condominium's features and rules on and off. */
@Component({
  selector: 'condo-config-page',
  imports: [formPage],
  template: `
    <form-frame heading="Configuração" [loaded]="stored" [form]="switchForm" (send)="onSubmit()">
      <page-section>
        @for (option of switches; track option.paramName) {
          <switch-field
            [label]="option.label"
            [note]="option.description"
            [field]="switchForm[option.paramName]"
          />
        }
      </page-section>
    </form-frame>
  `,
})
export class CondoConfigPage {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly settingsSave = new SettingsSave();

  protected readonly switches = createSwitches(this.here.condo());
  /**
   * The parameters as stored now. Those in the session may be as old as the log-in, and are used only when loading fails.
   */
  protected readonly stored = new Loaded({
    timeoutMs: Infinity,
    // The request has its own time limit here, which is why `Loaded` is given none. A timeout is
    // caught like any other failure, and the session's copy is used instead of showing an error.
    load: async () => {
      const load = () => this.condos.getCondoById(this.here.condoId, { $select: 'params' });
      const condo = await withTimeout(load).catch(() => this.here.condo());
      return condo.params;
    },
  });
  /**
   * Until the load ends there is no value, and the empty object gives the switches their defaults.
   */
  private readonly opened = computed(() => toSwitchValues(this.switches, this.stored.value() ?? {}));
  protected readonly switchForm = form(linkedSignal(() => this.opened()));

  protected onSubmit() {
    const values = { shown: this.switchForm().value(), opened: this.opened() };
    // `toParams` gets the values of all switches, not just the changed ones. If the user changed
    // `searchable` and someone else has since turned `pets` off, `pets` stays off because it comes
    // from `stored`.
    return this.settingsSave.run('params', values, (stored, changes) =>
      toParams(this.switches, { ...toSwitchValues(this.switches, stored), ...changes }),
    );
  }
}
