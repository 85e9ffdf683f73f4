import { Component, computed, input } from '@angular/core';
import { type Named, fullName } from '../../models/person-name';
import { PersonPicture } from './person-picture';

interface Person extends Named {
  readonly picture?: { readonly url?: string; readonly thumbnail?: string } | null;
}

/**
 * A person in a list: picture, name, a second line, and whatever the row holds at its end. In an `ion-item`, or alone.
 * `<person-row [person]="user" detail="Apartamento 302"><ion-badge>Novo</ion-badge></person-row>`
 */
@Component({
  selector: 'person-row',
  imports: [PersonPicture],
  template: `
    <person-picture [picture]="person()?.picture" [size]="size()" />
    <div>
      <strong>{{ name() ?? called() }}</strong>
      @if (detail(); as detail) {
        <small>{{ detail }}</small>
      }
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      align-items: center;
      gap: 12px;
      min-width: 0;
      min-height: 56px;
      padding-block: 8px;
    }
    div {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    strong {
      font-weight: 500;
    }
    small {
      display: block;
      margin-top: 2px;
      color: var(--ion-color-medium);
      font-size: 0.8125rem;
    }
  `,
})
export class PersonRow {
  readonly person = input.required<Person | null | undefined>();
  /** Where it isn't simply the first and last name. */
  readonly name = input<string>();
  readonly detail = input<string>();
  readonly size = input(40);

  protected readonly called = computed(() => {
    const person = this.person();
    return person ? fullName(person).trim() : '';
  });
}
