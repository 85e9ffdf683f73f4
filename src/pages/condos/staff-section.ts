import { Component, computed, inject, input, output } from '@angular/core';
import { trashOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import type { User } from '../../models/user';
import { Here } from '../../navigation/here';
import type { Post } from './staff';

/** The people who hold one post. What it holds stands beside its heading. */
@Component({
  selector: 'staff-section',
  imports: [uiComponents],
  template: `
    <page-section [heading]="heading() ?? usualHeading()">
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
        @if (post() !== 'owner') {
          <state-row
            text="Este(a) {{ 'condo' | customLabel }} não possui {{ post() | customLabel: { plural: true } }}"
          />
        }
      }
    </page-section>
  `,
})
export class StaffSection {
  readonly post = input.required<Post>();
  readonly people = input.required<readonly User[]>();
  readonly heading = input<string>();
  readonly removable = input(false);
  readonly remove = output<User>();

  private readonly here = inject(Here);

  protected readonly usualHeading = computed(
    () => `${this.here.label(this.post(), { plural: this.post() !== 'owner', capital: true })}:`,
  );
  protected readonly icons = { trashOutline };
}
