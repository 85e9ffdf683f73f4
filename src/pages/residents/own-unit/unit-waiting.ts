import { Component, computed, inject, input } from '@angular/core';
import { uiComponents } from '../../../components/page-imports';
import { sameId } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { OwnUnits } from './own-units';

/** Tells a user who asked to join a unit who can approve the request, with their pictures. */
@Component({
  selector: 'unit-waiting',
  imports: [uiComponents],
  host: { class: 'box centered' },
  template: `
    <p>
      Aguardando aprovação de algum {{ 'admin' | customLabel
      }}{{ residence().voter ? ' ou do proprietário da(o) ' + ('residence' | customLabel) : '' }}.
    </p>
    @if (approvers().length) {
      <div class="cluster">
        @for (person of approvers(); track person._id) {
          <person-picture [picture]="person.picture" [size]="56" />
        }
      </div>
    }
  `,
})
export class UnitWaiting {
  readonly residence = input.required<Residence>();
  /** The condominium's owners, administrators and gatekeepers. */
  readonly staff = input<readonly User[]>([]);

  private readonly condo = inject(OwnUnits).condo;

  /** The administrators, or the síndico where there are none, then the unit's owner. Those without a picture are left out. */
  protected readonly approvers = computed(() => {
    const withPicture = this.staff().filter(({ picture }) => picture);
    const admins = withPicture.filter(person => person.isAdminOnCondo(this.condo));
    const owners = withPicture.filter(person => person.condosOwner.some(condo => sameId(condo, this.condo)));
    const managers = admins.length ? admins : owners.slice(0, 1);
    const { voter } = this.residence();
    return voter?.picture ? [...managers, voter] : managers;
  });
}
