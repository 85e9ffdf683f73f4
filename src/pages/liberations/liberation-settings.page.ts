/*
 * Edits the accessLiberation part of the condominium's general settings. stored loads the
 * settings, opened turns them into a draft, and the form edits its own value that starts from it.
 * opened thus stays as it was and serves on submit as the state to compare with. The changes found
 * are applied through withEdits to the stored rules, and the page closes after a successful save.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { applyEach, disabled, type FieldTree, form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { Actions } from '../../navigation/actions';
import { GeneralSettings } from '../../navigation/general-settings';
import { thisPage } from '../../navigation/this-page';
import { rulesOf, settingsDraft, type SettingsDraft, withEdits } from './settings-draft';

/** The condominium's rules for visitors and their liberations. */
@Component({
  selector: 'gate-access-liberation-config',
  templateUrl: './liberation-settings.page.html',
  styleUrl: './liberation-settings.page.css',
  imports: [formPage],
})
export class GateAccessLiberationConfig {
  readonly page = thisPage();
  private readonly actions = inject(Actions);
  private readonly settings = new GeneralSettings();
  private readonly changes = new Changes();

  protected readonly stored = new Loaded({ load: () => this.settings.refresh() });
  private readonly opened = computed(() => settingsDraft(this.stored.value()?.accessLiberation));
  /**
   * When opened gets a new value, as after loading, linkedSignal starts again from it and drops
   * any edits made before.
   */
  protected readonly draft = form(
    linkedSignal(() => this.opened()),
    path => {
      // An empty field counts as 0 and passes. 9999 passes too, 10000 doesn't.
      must(
        path.maxDays,
        days => (days ?? 0) >= 0 && (days ?? 0) <= 9999,
        'Valor mínimo de 0 dias e máximo de 9999 dias.',
      );
      applyEach(path.fields, row =>
        disabled(row.required, { when: ({ valueOf }) => valueOf(row.switchedOff) }),
      );
    },
  );

  /** A field that was just made unavailable can't be required. */
  protected availableChanged(row: FieldTree<SettingsDraft['fields'][number]>) {
    // rule.available already has its new value here. Switching it off clears required, and
    // switching it on again enables that choice but doesn't bring the old one back.
    row().value.update(rule => ({
      ...rule,
      required: rule.available && rule.required,
      switchedOff: !rule.available,
    }));
  }

  protected async submit() {
    const saved = await this.actions.run({
      loading: 'Atualizando...',
      ignoreServiceMessage: true,
      send: step =>
        this.changes.save(rulesOf(this.draft().value()), rulesOf(this.opened()), changes =>
          this.settings.save(step, 'accessLiberation', stored => withEdits(stored, changes)),
        ),
      successToast: { message: 'Dados atualizados com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível atualizar os parâmetros, tente novamente' },
    });
    // After a failure the page stays open with the user's edits.
    if (saved) await this.page.close();
  }
}
