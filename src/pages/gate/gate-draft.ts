import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { form, hidden, readonly } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { Changes } from '../../models/changes';
import { GateOccurrence, GateSubType } from '../../models/occurrence';
import { Body, idOf } from '../../models/read';
import { Unit } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { OccurrenceService } from '../../services/occurrence.service';

interface Fields {
  subType: GateSubType | '';
  title: string;
  description: string;
  units: Unit[];
  codes: string[];
  /** The tracking code that is being typed. */
  nextCode: string;
  tags: string[];
}

interface Settings {
  /** An input of the page: the occurrence to edit, or none for a new one. */
  readonly occurrence: Signal<GateOccurrence | undefined>;
  /** An input of the page, called after a save. */
  readonly VIEW_CALLBACK: Signal<(() => void) | undefined>;
  /** The values that a new occurrence starts with. */
  readonly preset?: Partial<Fields>;
  /** The error message while no unit is chosen. */
  readonly unitMissing: string;
  /** The title comes with the type, and can only be edited for the type "Outros". */
  readonly hasPresetTitles?: boolean;
  /** The exact length of a tracking code; any length unless set. */
  readonly codeLength?: number;
  /** Further fields of the request. */
  readonly extraFields?: () => Body;
}

/**
 * The form of a delivery or notice that the gate creates or edits. Create it as a field of the page. It works on copies:
 * the edited occurrence doesn't change until it is loaded again.
 */
export class GateDraft {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();
  private readonly page = thisPage();

  readonly action = computed(() => (this.settings.occurrence() ? 'Salvar' : 'Criar'));
  readonly attachments = linkedSignal(() => [...(this.settings.occurrence()?.pictures ?? [])]);
  readonly form;
  /** Disables the button. Missing units and an incomplete code are shown only when it is tapped. */
  readonly isIncomplete = computed(() =>
    [this.form.subType, this.form.title, this.form.description].some(field => field().invalid()),
  );

  constructor(private readonly settings: Settings) {
    const { occurrence, preset, unitMissing, hasPresetTitles = false, codeLength } = settings;
    const fields = linkedSignal<Fields>(() => ({
      ...fieldsOf(occurrence() ?? new GateOccurrence()),
      ...(!occurrence() && preset),
    }));
    this.form = form(fields, path => {
      mustBeFilled(path.subType, '* Tipo é obrigatório');
      mustBeFilled(path.title, '* Título é obrigatório');
      mustBeFilled(path.description, '* Descrição é obrigatório');
      must(path.units, units => units.length > 0, unitMissing);
      if (codeLength) {
        must(
          path.nextCode,
          code => [0, codeLength].includes(code.length),
          `* Insira exatamente ${codeLength} caracteres`,
        );
      }
      readonly(path.title, {
        when: ({ valueOf }) => hasPresetTitles && !['', 'OTHER'].includes(valueOf(path.subType)),
      });
      hidden(path.nextCode, { when: ({ valueOf }) => valueOf(path.subType) !== 'DELIVERY' });
    });
  }

  /** Saves the occurrence, calls `VIEW_CALLBACK` and closes the page. */
  async send(): Promise<void> {
    const edited = this.settings.occurrence();
    const body = this.body();
    const saved = await this.actions.run({
      loading: 'Postando...',
      send: () =>
        edited
          ? this.changes.save(body, edited, changes =>
              this.occurrences.updateOcurrence(this.here.condoId, edited._id, {
                ...changes,
                _id: edited._id,
              }),
            )
          : this.occurrences.createOccurrence(this.here.condoId, body),
      failure: {
        title: 'Problema ao submeter',
        message: 'Não foi possível postar esta ocorrência.\nTente novamente.',
      },
    });
    if (!saved) return;
    this.settings.VIEW_CALLBACK()?.();
    await this.page.close();
  }

  private body(): Body {
    const { title, description, units, subType, codes } = this.form().value();
    return {
      title,
      description,
      viewers: { residences: units.map(idOf) },
      type: 'GATE',
      pictures: this.attachments().map(idOf),
      subType,
      ...(subType === 'DELIVERY' && { trackingNumbers: codes }),
      ...this.settings.extraFields?.(),
    };
  }
}

function fieldsOf({ subType, title, description, viewers, trackingNumbers, tags }: GateOccurrence): Fields {
  return {
    subType,
    title,
    description,
    units: [...viewers.residences],
    codes: [...trackingNumbers],
    nextCode: '',
    tags: [...tags],
  };
}
