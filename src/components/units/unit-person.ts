import { Component, input, output } from '@angular/core';
import type { User } from '../../models/user';
import { PictureButton } from '../people/picture-button';
import { ItemRow } from '../ui/item-row';

/**
 * Somebody of a unit. A tap on the picture shows it large; elsewhere it opens what can be done with the person. While it
 * isn't known who that is, nothing can be done.
 */
@Component({
  selector: 'unit-person',
  imports: [ItemRow, PictureButton],
  template: `
    <!-- A unit from a list knows its people by their identifiers alone. -->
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
