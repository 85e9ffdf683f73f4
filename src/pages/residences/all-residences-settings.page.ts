/*
 * Edits one flag of the general settings. Loading fills stored, opened derives the flag from it,
 * and the form follows opened. Submitting hands the form's value and the opened one to Changes and
 * writes through GeneralSettings; the page closes only if that succeeded.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { flag } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { GeneralSettings } from '../../navigation/general-settings';
import { thisPage } from '../../navigation/this-page';

/** The condominium's setting of whether residents see who owns their unit. */
@Component({
  selector: 'modal-residences-config',
  imports: [formPage],
  template: `
    @let unit = 'residence' | customLabel;
    @let units = 'residence' | customLabel: { plural: true, capital: true };
    <form-frame
      heading="Configuração de {{ unit }}"
      [loaded]="stored"
      [form]="form"
      [disabled]="saving()"
      (send)="submit()"
    >
      <page-section>
        <switch-field
          label="O morador pode ver o proprietário da {{ unit }}"
          note="Define se o sistema exibe o proprietário para o morador em &quot;Minhas {{ units }}&quot;"
          [field]="form.residentCanViewVoter"
        />
      </page-section>
    </form-frame>
  `,
})
export class ModalResidencesConfig {
  readonly page = thisPage();
  private readonly settings = new GeneralSettings();
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly stored = new Loaded({ load: () => this.settings.refresh() });
  /**
   * The fallback is true: it applies when the setting was never stored, and also while nothing has
   * loaded yet.
   */
  private readonly opened = computed(() => ({
    residentCanViewVoter: flag(this.stored.value()?.residences?.residentCanViewVoter, true),
  }));
  /**
   * Gets a fresh value whenever opened does, so the loaded setting replaces the fallback without
   * further code.
   */
  protected readonly form = form(linkedSignal(() => this.opened()));
  protected readonly saving = signal(false);

  protected async submit() {
    const flags = this.form().value();
    this.saving.set(true);
    const saved = await this.actions.run({
      // The changes are spread over the group of settings that save() hands in, so the other
      // settings in that group are kept.
      send: step =>
        this.changes.save(flags, this.opened(), changes =>
          this.settings.save(step, 'residences', stored => ({ ...stored, ...changes })),
        ),
      failure: { toast: 'Não foi possível processar sua solicitação. Tente novamente!', duration: 3000 },
    });
    // Runs after a failure too; otherwise the form would stay disabled and couldn't be sent again.
    this.saving.set(false);
    if (saved) await this.page.close();
  }
}
