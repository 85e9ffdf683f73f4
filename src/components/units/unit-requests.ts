/*
 * Lists the people who want to join a unit and passes the tapped person on through `accept` or
 * `reject`; the request itself is left to the parent. A row goes away only when the parent sends a
 * new `requesters`, and an empty array renders nothing, not even the heading. The buttons are
 * content of `unit-person`, so they stay hidden until that person's name is loaded.
 */
import { Component, input, output } from '@angular/core';
import type { User } from '../../models/user';
import { uiComponents } from '../page-imports';
import { UnitPerson } from './unit-person';

/** The requests to join a unit, with buttons to accept and reject them. */
@Component({
  selector: 'unit-requests',
  imports: [uiComponents, UnitPerson],
  host: { class: 'parts' },
  template: `
    @if (requesters().length) {
      <page-section heading="Solicitações:">
        @for (person of requesters(); track person._id) {
          <unit-person [person]="person">
            <div class="cluster">
              <ion-button size="small" color="danger" fill="outline" (click)="reject.emit(person)"
                >Rejeitar</ion-button
              >
              <ion-button size="small" (click)="accept.emit(person)">Aceitar</ion-button>
            </div>
          </unit-person>
        }
      </page-section>
    }
  `,
})
export class UnitRequests {
  readonly requesters = input.required<readonly User[]>();
  readonly accept = output<User>();
  readonly reject = output<User>();
}
