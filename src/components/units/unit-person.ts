import { Component, input, output } from '@angular/core';
import type { User } from '../../models/user';
import { PictureButton } from '../people/picture-button';
import { ItemRow } from '../ui/item-row';

/**
 * The row of a person who owns, lives in or wants to join a unit. A tap on the picture enlarges it; a tap elsewhere
 * emits `options`. Until the person's name is loaded, the row can't be tapped and hides its content.
 */
@Component({
  selector: 'unit-person',
  imports: [ItemRow, PictureButton],
  template: `
    <!-- A unit that comes from a list has only the identifiers of its people. -->
    @let name = person().fullName.trim();
    <item-row
      [heading]="name || '…'"
      [detail]="detail()"
      [tappable]="hasOptions() && !!name"
      (tap)="options.emit()"
    >
      <picture-button start [picture]="person().picture" [name]="name || '…'" />
      @if (name) {
        <ng-content />
      }
    </item-row>
  `,
})
export class UnitPerson {
  readonly person = input.required<User>();
  readonly detail = input('');
  readonly hasOptions = input(false);
  readonly options = output();
}
