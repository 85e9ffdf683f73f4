import { Component, input, signal, viewChild } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { trashOutline } from 'ionicons/icons';
import { EntryBox } from '../../components/forms/entry-box';
import { formFields, uiComponents } from '../../components/page-imports';
import type { Checklist, ChecklistItem } from '../../models/maintenance';

export const unticked = (item: string): ChecklistItem => ({ item, status: false, obs: '' });

export function checklistOf(items: readonly ChecklistItem[]): Checklist {
  return { items, status: items.every(({ status }) => status) ? 'CONFORMITY' : 'NOT_CONFORMITY' };
}

/** The items to tick in an execution, each with its note. More can be added on the spot. */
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
  /** So many of the first items are the action's own, and stay. */
  readonly planned = input.required<number>();

  private readonly box = viewChild(EntryBox);

  protected readonly icons = { trashOutline };
  protected readonly checklistOf = checklistOf;
  protected readonly isOpen = signal(false);
  protected readonly unticked = unticked;

  protected toggle() {
    this.box()?.finish();
    this.isOpen.update(isOpen => !isOpen);
  }

  protected deleteChecklistItem(place: number) {
    this.field()().value.update(items => items.toSpliced(place, 1));
  }
}
