import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, contentChild, input, TemplateRef } from '@angular/core';
import { FieldState } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { add, close } from 'ionicons/icons';
import { IconButton } from '../ui/icon-button';
import { PageSection } from '../ui/page-section';

/**
 * A few entries of a form under their heading, each with a button that removes it.
 *
 *     <editable-list heading="Itens" empty="Nenhum item adicionado" [field]="area.checklist" [make]="askForItem" />
 *
 * Entries that are typed come from an `entry-box` inside it. An `<ng-template #row let-place>` draws a row in place of its text.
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
  /** In small print after the heading. */
  readonly note = input('');
  /** Said while there are no entries. */
  readonly empty = input('');
  readonly text = input<(entry: NoInfer<Entry>, place: number) => string>(String);
  /** Gives a new entry, or nothing when the person thinks better of it. Without it there is no button that adds. */
  readonly make = input<Make<NoInfer<Entry>>>();
  /** "1 - ", "2 - " before each. */
  readonly numbered = input(false, { transform: booleanAttribute });
  /** Short entries stand side by side, and a tap on one removes it. */
  readonly chips = input(false, { transform: booleanAttribute });

  protected readonly drawn = contentChild<TemplateRef<{ $implicit: number }>>('row');
  protected readonly icons = { add, close };

  protected async add(make: Make<Entry>) {
    const { value } = this.field()();
    const entry = await make(value());
    if (entry !== undefined) value.update(entries => [...entries, entry]);
  }

  protected remove(place: number) {
    this.field()().value.update(entries => entries.toSpliced(place, 1));
  }
}

type Make<Entry> = (others: readonly Entry[]) => Entry | undefined | Promise<Entry | undefined>;
