import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Occurrence, OccurrenceType } from '../../models/occurrence';
import { Body, idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { OccurrenceService } from '../../services/occurrence.service';
import { must } from '../forms/must';

interface Settings {
  readonly type: OccurrenceType;
  /** The page's input: the occurrence to change; none for a new one. */
  readonly occurrence: Signal<Occurrence | undefined>;
  /** What else the request holds, or holds instead. Nothing while something is missing: then nothing is sent. */
  readonly more?: () => Body | undefined;
  /** What a change must send back as the service has it at that moment: the occurrence is read again for it. */
  readonly asItStands?: (now: Occurrence) => Body;
  /** "Não foi possível criar esta ocorrência." */
  readonly called?: string;
  /** The toast after a creation. */
  readonly created?: string;
  /** A change that failed is told in these words alone, whatever the error says. */
  readonly ignoreServiceMessage?: boolean;
}

/**
 * An occurrence that is being written or changed. Create it as a field of the page, show its fields in a form-frame, and
 * let that send it. It works on copies: until the service has saved, the opener's occurrence stays as it was.
 */
export class OccurrenceDraft {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly page = thisPage();

  readonly isEditing = computed(() => !!this.settings.occurrence());
  /** The word on the button that sends. */
  readonly action = computed(() => (this.isEditing() ? 'Salvar' : 'Criar'));
  readonly form = form(
    linkedSignal(() => {
      const { title = '', descriptionHtml: description = '' } = this.settings.occurrence() ?? {};
      return { title, description };
    }),
    path => {
      must(path.title, title => title.length >= 3, '* Título é obrigatório');
      must(path.description, description => description.length >= 3, '* Descrição é obrigatória');
    },
  );
  readonly attachments = linkedSignal(() => [...(this.settings.occurrence()?.pictures ?? [])]);

  constructor(private readonly settings: Settings) {}

  /** Saves and closes the page; the list beneath it loads anew when it shows again. */
  async send(): Promise<void> {
    const { type, more, called = 'esta ocorrência', created, ignoreServiceMessage } = this.settings;
    const edited = this.settings.occurrence();
    const { condoId } = this.here;
    const added = more ? more() : {};
    if (!added) return;
    const body = { ...this.form().value(), pictures: this.attachments().map(idOf), type, ...added };
    const saved = await this.actions.run({
      loading: edited ? 'Editando...' : 'Criando...',
      ignoreServiceMessage: edited && ignoreServiceMessage,
      send: () => (edited ? this.update(edited, body) : this.occurrences.createOccurrence(condoId, body)),
      successToast: edited || !created ? undefined : { message: created, duration: 2500 },
      failure: edited
        ? { title: 'Erro', message: `Não foi possível atualizar ${called}.\nTente novamente.` }
        : { title: 'Problema ao submeter', message: `Não foi possível criar ${called}.\nTente novamente.` },
    });
    if (saved) await this.page.close();
  }

  private async update({ _id }: Occurrence, body: Body) {
    const { condoId } = this.here;
    const standing = this.settings.asItStands?.(await this.occurrences.getOccurrenceById(condoId, _id));
    return this.occurrences.updateOcurrence(condoId, _id, { ...body, ...standing });
  }
}
