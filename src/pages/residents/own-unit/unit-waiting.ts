import { Component, computed, inject, input } from '@angular/core';
import { PersonPicture } from '../../../components/people/person-picture';
import { CustomLabelPipe } from '../../../components/text/pipes';
import { sameId } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { OwnUnits } from './own-units';

/** Tells somebody who asked to join a unit who is going to decide, with their faces. */
@Component({
  selector: 'unit-waiting',
  imports: [CustomLabelPipe, PersonPicture],
  template: `
    <p>
      Aguardando aprovação de algum {{ 'admin' | customLabel
      }}{{ residence().voter ? ' ou do proprietário da(o) ' + ('residence' | customLabel) : '' }}.
    </p>
    <div>
      @for (person of faces(); track person._id) {
        <person-picture [picture]="person.picture" [size]="56" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      margin: 16px 12px;
      padding: 32px 24px;
      border-radius: 16px;
      background: #fff;
      box-shadow: 0 1px 3px rgb(0 0 0 / 12%);
      text-align: center;
    }
    p {
      margin: 0;
      font-size: 1.125rem;
      text-wrap: balance;
    }
    div {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 8px;
      margin-top: 16px;
    }
    div:empty {
      display: none;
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
