/*
 * Lets the gatekeeper pick a type of notice, adjust its text and address it to several units. The
 * form and its sending belong to `GateDraft`; this page supplies the types and the unit picker. An
 * effect links the two: when the chosen type changes on a new notice, it writes that type's preset
 * into the title and description.
 */
import { Component, effect, input, untracked } from '@angular/core';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { UnitPicker } from '../../components/units/unit-picker';
import { GateOccurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { AddressedUnits } from './addressed-units';
import { GateDraft } from './gate-draft';

const PRESETS = [
  {
    value: 'DELIVERY',
    title: 'Recebimento de encomenda',
    description: 'Chegou encomenda para sua residência, compareça a portaria para retirá-la.',
  },
  {
    value: 'NOISE',
    title: 'Excesso de barulho após às 22h',
    description: 'Lembrando que não é permitido fazer barulho após as 22h.',
  },
  { value: 'OTHER', title: '', description: '' },
] as const;

/** Writes or edits a notice from the gate to some units. */
@Component({
  selector: 'gate-new-occurrence-page',
  templateUrl: './create-gate-occurrence.page.html',
  imports: [formPage, AddressedUnits, SeparatorComponent],
})
export class GateNewOccurrencePage {
  readonly occurrence = input<GateOccurrence>();
  readonly VIEW_CALLBACK = input<() => void>();

  private readonly units = new UnitPicker();

  protected readonly CODE_LENGTH = 13;
  /**
   * The title doubles as the label in the choice of types. 'OTHER' has an empty title, so it is
   * shown as 'Outros'.
   */
  protected readonly types = PRESETS.map(({ value, title }) => ({ value, text: title || 'Outros' }));
  /**
   * Must come after `CODE_LENGTH`, which would still be undefined if the draft were set up first.
   */
  protected readonly draft = new GateDraft({
    occurrence: this.occurrence,
    VIEW_CALLBACK: this.VIEW_CALLBACK,
    unitMissing: '* Selecione ao menos uma residência',
    hasPresetTitles: true,
    codeLength: this.CODE_LENGTH,
  });

  constructor() {
    // Choosing a type fills in its title and description.
    effect(() => {
      const { subType, title, description } = this.draft.form;
      const preset = PRESETS.find(({ value }) => value === subType().value());
      // An existing occurrence keeps its saved title and description, even when its type is
      // changed.
      if (!preset || this.occurrence()) return;
      // Only the type and the occurrence should trigger the effect. If the title or description
      // were tracked too, typing in them could run it again and wipe out the text. `reset` also
      // clears the touched and dirty marks, so the fields count as new.
      untracked(() => {
        title().reset(preset.title);
        description().reset(preset.description);
      });
    });
  }

  protected async chooseUnits() {
    const { value: units } = this.draft.form.units();
    // Leaves out the units already chosen. A repeated unit would clash in `AddressedUnits`, which
    // tracks its rows by `_id`.
    const added = await this.units.several({ residencesToHide: units().map(idOf) });
    // Appends, unlike the delivery page, which replaces the first unit: A followed by a choice of
    // B and C gives A, B, C.
    units.update(chosen => [...chosen, ...added]);
  }
}
