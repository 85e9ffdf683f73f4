import { Component, input, viewChild } from '@angular/core';
import { OccurrenceDraft } from '../../components/occurrences/occurrence-draft';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { File } from '../../models/file';
import { Occurrence } from '../../models/occurrence';
import { isIosPlatform } from '../../platform/platform';
import { fileMarkup } from './file-markup';
import { RichTextField } from './rich-text/rich-text-field';

/** A notice from the management to everybody. Attached files also show in its formatted text. */
@Component({
  selector: 'advice-occurrence-page',
  templateUrl: './write-notice.page.html',
  imports: [formPage, RichTextField, SeparatorComponent],
})
export class AdviceOccurrencePage {
  readonly occurrence = input<Occurrence>();

  protected readonly isIosPlatform = isIosPlatform();
  /** Missing on iPhones, which have a plain text field instead. */
  private readonly editor = viewChild(RichTextField);

  protected readonly draft: OccurrenceDraft = new OccurrenceDraft({
    type: 'ADVICE',
    occurrence: this.occurrence,
    called: 'este aviso',
    created: 'Aviso criado com sucesso',
    more: () => {
      const descriptionHtml = this.draft.form.description().value();
      const edited = this.occurrence();
      // The plain text of a stored notice may differ a little from what the editor makes of it.
      if (descriptionHtml === edited?.descriptionHtml)
        return { description: edited.description, descriptionHtml };
      return { description: this.editor()?.plainText() || descriptionHtml, descriptionHtml };
    },
  });

  /** Of files that are uploaded at the same time, only the last one shows in the text. All are attached. */
  protected showInText(files: readonly File[]) {
    const newest = files.at(-1);
    if (newest) this.editor()?.appendFile(fileMarkup(newest));
  }

  protected removeFromText(file: File) {
    this.editor()?.removeFile(file);
  }
}
