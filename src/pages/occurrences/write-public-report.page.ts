/*
 * Shows the form for a public occurrence, both for a new one and for one being edited. The draft
 * supplies the form, the button text, the attachments and the sending. The page adds the type and
 * the unit, which it reads from the report-fields child when the draft calls more.
 */
import { Component, input, viewChild } from '@angular/core';
import { OccurrenceDraft } from '../../components/occurrences/occurrence-draft';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { Occurrence } from '../../models/occurrence';
import { ReportFields } from './report-fields';

/** A report from one of the user's units that everybody in the condominium may read. */
@Component({
  selector: 'public-occurrence-page',
  imports: [formPage, ReportFields, SeparatorComponent],
  template: `
    <form-frame
      attach
      [heading]="draft.isEditing() ? 'Editar ocorrência pública' : 'Nova ocorrência pública'"
      [action]="draft.action()"
      [form]="draft.form"
      (send)="draft.send()"
    >
      <report-fields [draft]="draft" [occurrence]="occurrence()" />
      <separator />
      <file-picker-component useFileViewer [(files)]="draft.attachments" />
    </form-frame>
  `,
})
export class PublicOccurrencePage {
  readonly occurrence = input<Occurrence>();

  /**
   * Has no value until the template is rendered, and reading it before then throws.
   */
  private readonly fields = viewChild.required(ReportFields);
  protected readonly draft = new OccurrenceDraft({
    type: 'PUBLIC',
    occurrence: this.occurrence,
    ignoreServiceMessage: true,
    // Being a function, it reads fields() after construction, not during it.
    more: () => {
      const residence = this.fields().requireUnit();
      return residence ? { residence } : undefined;
    },
  });
}
