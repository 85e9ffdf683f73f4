import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, contentChild, input, TemplateRef } from '@angular/core';
import { FieldState } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { add, close } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { PageSection } from '../ui/page-section';

/**
 * A form field that is a list: a heading, and the entries with a button to remove each.
 *
 *     <editable-list heading="Itens" empty="Nenhum item adicionado" [field]="area.checklist" [make]="askForItem" />
 *
 * For entries that are typed, put an `entry-box` inside it. An `<ng-template #row let-index>` replaces the text of each entry.
 */
@Component({
  selector: 'editable-list',
  imports: [IconButton, IonButton, IonIcon, NgTemplateOutlet, PageSection],
  templateUrl: './editable-list.html',
  styleUrl: './editable-list.css',
  host: { role: 'group', '[attr.aria-label]': 'heading()' },
})
export class EditableList<Entry> {
  readonly field = input.required<() => Pick<FieldState<Entry[]>, 'value' | 'readonly'>>();
  readonly heading = input.required<string>();
  /** A smaller text after the heading. */
  readonly note = input('');
  /** Shown while there are no entries. */
  readonly empty = input('');
  readonly text = input<(entry: NoInfer<Entry>, index: number) => string>(String);
  /** Asks the user for a new entry; undefined if the user cancels. Without it there is no button "Adicionar". */
  readonly make = input<Make<NoInfer<Entry>>>();
  /** Numbers the entries: "1 - ", "2 - ". */
  readonly numbered = input(false, { transform: booleanAttribute });
  /** Shows short entries side by side. A tap on one removes it. */
  readonly chips = input(false, { transform: booleanAttribute });

  protected readonly rowTemplate = contentChild<TemplateRef<{ $implicit: number }>>('row');
  protected readonly icons = { add, close };

  protected async add(make: Make<Entry>) {
    const { value } = this.field()();
    const entry = await make(value());
    if (entry !== undefined) value.update(entries => [...entries, entry]);
  }

  protected remove(index: number) {
    this.field()().value.update(entries => entries.toSpliced(index, 1));
  }
}

type Make<Entry> = (existing: readonly Entry[]) => Entry | undefined | Promise<Entry | undefined>;
