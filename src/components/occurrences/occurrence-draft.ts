import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Changes } from '../../models/changes';
import { Occurrence, OccurrenceType } from '../../models/occurrence';
import { Body, idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { OccurrenceService } from '../../services/occurrence.service';
import { must } from '../forms/must';

interface Settings {
  readonly type: OccurrenceType;
  /** The page's input: the occurrence to edit, or nothing for a new one. */
  readonly occurrence: Signal<Occurrence | undefined>;
  /**
   * More fields of the request; they replace the usual ones of the same name. Return nothing if something is missing:
   * then the form is not sent.
   */
  readonly more?: () => Body | undefined;
  /** What the failure messages call it; "esta ocorrência" by default. */
  readonly called?: string;
  /** The toast after a new one has been created. */
  readonly created?: string;
  /** After a failed edit, always shows the page's own message, never the service's. */
  readonly ignoreServiceMessage?: boolean;
}

/**
 * The form for a new or edited occurrence. Create it as a field of the page, show its fields in a `form-frame`, and
 * call `send` from there. It works on copies, so the occurrence that was passed in stays unchanged.
 */
export class OccurrenceDraft {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();
  private readonly page = thisPage();

  readonly isEditing = computed(() => !!this.settings.occurrence());
  /** The text of the send button. */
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

  /** Saves, then closes the page. The list that opened it loads again when it is shown. */
  async send(): Promise<void> {
    const { type, more, called = 'esta ocorrência', created, ignoreServiceMessage } = this.settings;
    const edited = this.settings.occurrence();
    const { condoId } = this.here;
    const moreFields = more ? more() : {};
    if (!moreFields) return;
    const body = { ...this.form().value(), pictures: this.attachments().map(idOf), type, ...moreFields };
    const saved = await this.actions.run({
      loading: edited ? 'Editando...' : 'Criando...',
      ignoreServiceMessage: edited && ignoreServiceMessage,
      send: () =>
        edited
          ? this.changes.save(body, edited, changes =>
              this.occurrences.updateOcurrence(condoId, edited._id, changes),
            )
          : this.occurrences.createOccurrence(condoId, body),
      successToast: edited || !created ? undefined : { message: created, duration: 2500 },
      failure: edited
        ? { title: 'Erro', message: `Não foi possível atualizar ${called}.\nTente novamente.` }
        : { title: 'Problema ao submeter', message: `Não foi possível criar ${called}.\nTente novamente.` },
    });
    if (saved) await this.page.close();
  }
}
