import { Component, computed, inject, input, output } from '@angular/core';
import { trashOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import type { StaffRole } from './staff';

/** The people with one of the staff's roles. Projected content, such as a button, is placed beside the heading. */
@Component({
  selector: 'staff-section',
  imports: [uiComponents],
  template: `
    <page-section [heading]="heading() ?? defaultHeading()">
      <ng-content ngProjectAs="[end]" />
      @for (person of people(); track person._id) {
        <item-row [person]="person">
          @if (removable()) {
            <icon-button
              end
              color="danger"
              label="Remover {{ person.fullName }}"
              [icon]="icons.trashOutline"
              (click)="remove.emit(person)"
            />
          }
        </item-row>
      } @empty {
        @if (staffRole() !== 'owner') {
          <state-row
            text="Este(a) {{ 'condo' | customLabel }} não possui {{
              staffRole() | customLabel: { plural: true }
            }}"
          />
        }
      }
    </page-section>
  `,
})
export class StaffSection {
  readonly staffRole = input.required<StaffRole>();
  readonly people = input.required<readonly User[]>();
  readonly heading = input<string>();
  readonly removable = input(false);
  readonly remove = output<User>();

  private readonly here = inject(Here);

  protected readonly defaultHeading = computed(
    () => `${this.here.label(this.staffRole(), { plural: this.staffRole() !== 'owner', capital: true })}:`,
  );
  protected readonly icons = { trashOutline };
}
