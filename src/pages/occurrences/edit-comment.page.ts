/*
 * Edits the text of a comment and, for private occurrences, its files. The fields start from the
 * comment that the opener passes in, and submitting builds one body from them, saves it and closes
 * the page with the new values. The opener uses that result to update its own list, so the page
 * closes itself only after a successful save. The wording changes with the type of occurrence,
 * between "mensagem" and "comentário".
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { Comment } from '../../models/comment';
import { Occurrence } from '../../models/occurrence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { capitalizeFirstLetter } from '../../util/words';
import { CommentService } from './comment.service';

/** The form that changes a comment. Gives the opener what was saved. */
@Component({
  selector: 'edit-comment',
  imports: [formPage],
  template: `
    <form-frame
      attach
      [heading]="'Editar ' + noun()"
      action="Atualizar"
      [form]="description"
      (send)="onSubmit()"
    >
      <textarea-field [label]="label()" [rows]="4" [field]="description" />
      @if (occurrence().isPrivateType()) {
        <file-picker-component [(files)]="files" />
      }
    </form-frame>
  `,
})
export class EditCommentComponent {
  readonly comment = input.required<Comment>();
  readonly occurrence = input.required<Occurrence>();

  readonly page = thisPage<Pick<Comment, '_id' | 'description' | 'pictures'>>();
  private readonly here = inject(Here);
  private readonly comments = inject(CommentService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly noun = computed(() => (this.occurrence().isPrivateType() ? 'mensagem' : 'comentário'));
  protected readonly label = computed(() => capitalizeFirstLetter(this.noun()));
  /**
   * Starts as the comment's pictures and takes what the file picker writes to it. Another comment
   * in the input sets it back to that comment's pictures.
   */
  protected readonly files = linkedSignal(() => this.comment().pictures);
  /**
   * The test is Boolean, for which an empty text is false and a single space is true. The message
   * is a function, so the label is read when the message is needed.
   */
  protected readonly description = form(
    linkedSignal(() => this.comment().description),
    path => must(path, Boolean, () => `* ${this.label()} é obrigatório`),
  );

  protected async onSubmit() {
    // The values are read once, before any waiting, so what is sent and what the opener gets back
    // are the same even if the fields change meanwhile.
    const { _id } = this.comment();
    const description = this.description().value();
    const pictures = this.files();
    const isPrivate = this.occurrence().isPrivateType();
    // With no files, a private occurrence sends an empty list and any other sends null. If another
    // type does have a picture, its list is sent too, so editing the text does not drop it.
    const body = {
      description,
      // Only the messages of private reports have files.
      pictures: isPrivate || pictures.length ? pictures.map(file => file.createBackObject()) : null,
    };
    const saved = await this.actions.run({
      loading: `Atualizando ${this.noun()}...`,
      // The request is handed over as a function, together with the body and the comment it
      // started from, so Changes decides when to run it.
      send: () =>
        this.changes.save(body, this.comment(), () =>
          this.comments.updateComment(this.here.condoId, this.occurrence()._id, _id, body),
        ),
      failure: {
        title: 'Ops...',
        message: `Não foi possível editar ${isPrivate ? 'esta' : 'este'} ${this.noun()}, verifique sua conexão e tente novmente`,
      },
    });
    // Gives back the file objects of the form, not the converted ones from the body, because the
    // opener puts them straight on a Comment.
    if (saved) await this.page.close({ _id, description, pictures });
  }
}
