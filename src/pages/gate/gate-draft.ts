import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { form, hidden, readonly } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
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
  /** The page's inputs: the occurrence to change, none for a new one, and whom to tell. */
  readonly occurrence: Signal<GateOccurrence | undefined>;
  readonly VIEW_CALLBACK: Signal<(() => void) | undefined>;
  /** What a new one starts as. */
  readonly preset?: Partial<Fields>;
  /** Said while no unit is chosen. */
  readonly noUnit: string;
  /** Only a free notice has a title of its own. */
  readonly fixesTitle?: boolean;
  /** Where tracking codes have to be the post office's. */
  readonly codeLength?: number;
  /** What else the request holds. */
  readonly more?: () => Body;
}

/** A delivery or notice that the gate is writing or changing. It works on copies; create it as a field of the page. */
export class GateDraft {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly page = thisPage();

  readonly action = computed(() => (this.settings.occurrence() ? 'Salvar' : 'Criar'));
  readonly attachments = linkedSignal(() => [...(this.settings.occurrence()?.pictures ?? [])]);
  readonly form;
  /** Missing units and half a code are told at the tap; without its words there is nothing to tap for. */
  readonly lacksWords = computed(() =>
    [this.form.subType, this.form.title, this.form.description].some(field => field().invalid()),
  );

  constructor(private readonly settings: Settings) {
    const { occurrence, preset, noUnit, fixesTitle = false, codeLength } = settings;
    const fields = linkedSignal<Fields>(() => ({
      ...fieldsOf(occurrence() ?? new GateOccurrence()),
      ...(!occurrence() && preset),
    }));
    this.form = form(fields, path => {
      mustBeFilled(path.subType, '* Tipo é obrigatório');
      mustBeFilled(path.title, '* Título é obrigatório');
      mustBeFilled(path.description, '* Descrição é obrigatório');
      must(path.units, units => units.length > 0, noUnit);
      if (codeLength) {
        must(
          path.nextCode,
          code => [0, codeLength].includes(code.length),
          `* Insira exatamente ${codeLength} caracteres`,
        );
      }
      readonly(path.title, {
        when: ({ valueOf }) => fixesTitle && !['', 'OTHER'].includes(valueOf(path.subType)),
      });
      hidden(path.nextCode, { when: ({ valueOf }) => valueOf(path.subType) !== 'DELIVERY' });
    });
  }

  /** Saves, tells the opener, and closes the page. */
  async send(): Promise<void> {
    const edited = this.settings.occurrence();
    const body = this.body();
    const saved = await this.actions.run({
      loading: 'Postando...',
      send: () =>
        edited
          ? this.occurrences.updateOcurrence(this.here.condoId, edited._id, { ...body, _id: edited._id })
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
      ...this.settings.more?.(),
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
