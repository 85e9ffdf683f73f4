import { Component, inject, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { SettingsSave } from './settings-save';
import { paramsOf, positionsOf, switchesOf } from './switches';

/** Turns the condominium's features and rules on and off. */
@Component({
  selector: 'condo-config-page',
  imports: [formPage],
  template: `
    <form-frame heading="Configuração" [of]="stored" [form]="positions" (send)="onSubmit()">
      <page-section>
        @for (one of switches; track one.paramName) {
          <switch-field [label]="one.label" [note]="one.description" [field]="positions[one.paramName]" />
        }
      </page-section>
    </form-frame>
  `,
})
export class CondoConfigPage {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly save = new SettingsSave();

  protected readonly switches = switchesOf(this.here.condo());
  /** A save sends every switch: they start from what the service has now, not from what it had at the log-in. */
  protected readonly stored = new Loaded({
    timeoutMs: Infinity,
    load: async () => {
      const read = () => this.condos.getCondoById(this.here.condoId, { $select: 'params' });
      return (await withTimeout(read).catch(() => this.here.condo())).params;
    },
  });
  protected readonly positions = form(
    linkedSignal(() => positionsOf(this.switches, this.stored.value() ?? {})),
  );

  protected onSubmit() {
    const params = paramsOf(this.switches, this.positions().value());
    return this.save.run({ params }, { saved: { params: { ...this.stored.value(), ...params } } });
  }
}
