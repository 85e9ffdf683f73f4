import { Component, input, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { trashOutline } from 'ionicons/icons';
import { EntryBox } from '../../components/forms/entry-box';
import { formFields, uiComponents } from '../../components/page-imports';
import type { Checklist, ChecklistItem } from '../../models/maintenance';

/** A new item, not yet checked. */
export const uncheckedItem = (item: string): ChecklistItem => ({ item, status: false, obs: '' });

export function checklistOf(items: readonly ChecklistItem[]): Checklist {
  return { items, status: items.every(({ status }) => status) ? 'CONFORMITY' : 'NOT_CONFORMITY' };
}

/** The checklist of an execution: a checkbox and a note for each item. The user can add further items. */
@Component({
  selector: 'checklist-field',
  imports: [formFields, uiComponents],
  templateUrl: './checklist-field.html',
  styles: `
    .box {
      gap: 0;
      padding-top: 4px;
    }
    .item {
      display: flex;
      align-items: center;
    }
    check-field {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class ChecklistField {
  readonly field = input.required<FieldTree<ChecklistItem[]>>();
  /** How many items come from the action. They are the first ones, and can't be removed. */
  readonly plannedCount = input.required<number>();

  private readonly newItem = viewChild(EntryBox);

  protected readonly icons = { trashOutline };
  protected readonly checklistOf = checklistOf;
  protected readonly isOpen = signal(false);
  protected readonly uncheckedItem = uncheckedItem;

  protected toggle() {
    // Adds an item that was typed but not added yet.
    this.newItem()?.finish();
    this.isOpen.update(isOpen => !isOpen);
  }

  protected deleteChecklistItem(index: number) {
    this.field()().value.update(items => items.toSpliced(index, 1));
  }
}
