import { Component, inject, signal } from '@angular/core';
import { applyEach, disabled, type FieldTree, form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { liberationSettings } from '../../models/liberation-settings';
import { Actions } from '../../navigation/actions';
import { GeneralSettings } from '../../navigation/general-settings';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { applyDraft, settingsDraft, type SettingsDraft } from './settings-draft';

/** The condominium's rules for visitors and their liberations. */
@Component({
  selector: 'gate-access-liberation-config',
  templateUrl: './liberation-settings.page.html',
  styleUrl: './liberation-settings.page.css',
  imports: [formPage],
})
export class GateAccessLiberationConfig {
  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly settings = new GeneralSettings();

  protected readonly draft = form(signal(settingsDraft(liberationSettings(this.here.condo()))), path => {
    must(
      path.maxDays,
      days => (days ?? 0) >= 0 && (days ?? 0) <= 9999,
      'Valor mínimo de 0 dias e máximo de 9999 dias.',
    );
    applyEach(path.fields, row =>
      disabled(row.required, { when: ({ valueOf }) => valueOf(row.switchedOff) }),
    );
  });

  /** A field that was just made unavailable can't be required. */
  protected availableChanged(row: FieldTree<SettingsDraft['fields'][number]>) {
    row().value.update(rule => ({
      ...rule,
      required: rule.available && rule.required,
      switchedOff: !rule.available,
    }));
  }

  protected async submit() {
    const saved = await this.actions.run({
      loading: 'Atualizando...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () => this.settings.save('accessLiberation', stored => applyDraft(stored, this.draft().value())),
      successToast: { message: 'Dados atualizados com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível atualizar os parâmetros, tente novamente' },
    });
    if (saved) await this.page.close();
  }
}
