import { Component, computed, inject, input } from '@angular/core';
import { uiComponents } from '../../../components/page-imports';
import { sameId } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { OwnUnits } from './own-units';

/** Tells somebody who asked to join a unit who is going to decide, with their faces. */
@Component({
  selector: 'unit-waiting',
  imports: [uiComponents],
  host: { class: 'box centered' },
  template: `
    <p>
      Aguardando aprovação de algum {{ 'admin' | customLabel
      }}{{ residence().voter ? ' ou do proprietário da(o) ' + ('residence' | customLabel) : '' }}.
    </p>
    @if (faces().length) {
      <div class="cluster">
        @for (person of faces(); track person._id) {
          <person-picture [picture]="person.picture" [size]="56" />
        }
      </div>
    }
  `,
})
export class UnitWaiting {
  readonly residence = input.required<Residence>();
  /** Those who run the condominium. */
  readonly staff = input<readonly User[]>([]);

  private readonly condo = inject(OwnUnits).condo;

  /** Administrators stand for the management, without any the síndico alone; nobody without a picture. */
  protected readonly faces = computed(() => {
    const staff = this.staff().filter(({ picture }) => picture);
    const admins = staff.filter(person => person.isAdminOnCondo(this.condo));
    const owner = staff.filter(({ condosOwner }) => condosOwner.some(each => sameId(each, this.condo)));
    const { voter } = this.residence();
    return [...(admins.length ? admins : owner.slice(0, 1)), ...(voter?.picture ? [voter] : [])];
  });
}
