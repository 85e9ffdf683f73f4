/*
 * Edits the singular and plural of each label that the condominium can rename. One list of keys
 * drives the sections, the validation and the saved object. The form starts from the session's
 * labels, and on saving its changes are laid over the stored ones. The session's condominium is
 * then refreshed so that the app shows the new words.
 */
import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { CustomLabels, LabelKey, readLabels } from '../../models/condo-settings';
import { DefaultCondoService } from '../../navigation/default-condo.service';
import { Here } from '../../navigation/here';
import { SettingsSave } from './settings-save';

/**
 * The type demands a heading for each `LabelKey`, so a new key does not compile until it has one.
 * The order here is the order on the page.
 */
const HEADINGS: Record<LabelKey, string> = {
  dependent: 'Rótulo de Dependente',
  resident: 'Rótulo de Pessoa',
  residence: 'Rótulo de Unidade',
  janitor: 'Rótulo de Zelador',
  gatekeeper: 'Rótulo de Porteiro',
  admin: 'Rótulo de Administrador',
  owner: 'Rótulo de Síndico',
  condo: 'Rótulo de Condomínio',
};
const KEYS = Object.keys(HEADINGS) as LabelKey[];

/** The condominium's own labels for its people and units: "chácara" instead of "unidade". */
@Component({
  selector: 'condo-custom-labels-page',
  imports: [formPage],
  template: `
    <form-frame heading="Rótulos customizados" [form]="labels" (send)="onSubmit()">
      @for (key of KEYS; track key) {
        <page-section layout="stack" [heading]="HEADINGS[key]">
          <div class="pair">
            <text-field label="Singular" [field]="labels[key].singular" />
            <text-field label="Plural" [field]="labels[key].plural" />
          </div>
        </page-section>
      }
    </form-frame>
  `,
})
export class CondoCustomLabelsPage {
  private readonly here = inject(Here);
  private readonly defaultCondo = inject(DefaultCondoService);
  private readonly settingsSave = new SettingsSave();

  /**
   * Kept as a plain value beside the form's signal: `onSubmit` compares the two to find what
   * changed.
   */
  private readonly opened = readLabels(this.here.condo().customLabels);
  protected readonly labels = form(signal(this.opened), path => {
    for (const key of KEYS) {
      mustBeFilled(path[key].singular, '* Obrigatório');
      mustBeFilled(path[key].plural, '* Obrigatório');
    }
  });
  protected readonly HEADINGS = HEADINGS;
  protected readonly KEYS = KEYS;

  protected async onSubmit() {
    const values = { shown: this.labels().value(), opened: this.opened };
    const change = (stored: CustomLabels | null, changes: Partial<CustomLabels>) => {
      // The changes replace whole labels: editing just the plural of `admin` brings its singular
      // along. `stored` may be null, which `readLabels` has to accept.
      const labels = { ...readLabels(stored), ...changes };
      const entries = KEYS.map(key => {
        const { singular, plural } = labels[key];
        // Labels are saved in lower case because they are used in the middle of sentences. Places
        // that need a capital ask for it with `capital: true`, so "Chácara" is saved as "chácara".
        return [key, { singular: singular.toLowerCase(), plural: plural.toLowerCase() }];
      });
      return Object.fromEntries(entries) as CustomLabels;
    };
    const isSent = await this.settingsSave.run('customLabels', values, change, 30_000);
    // Without this, `Here` would keep giving the old labels after a save. It is skipped when
    // nothing was sent.
    if (isSent) await this.defaultCondo.refresh(this.here.condoId);
  }
}
