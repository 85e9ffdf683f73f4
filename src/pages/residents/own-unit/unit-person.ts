import { Component, inject, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { PersonRow } from '../../../components/people/person-row';
import type { User } from '../../../models/user';
import { Navigator } from '../../../navigation/navigator';

/** Somebody of a unit. A tap on the picture shows it large; elsewhere it opens what can be done with the person. */
@Component({
  selector: 'unit-person',
  imports: [IonItem, PersonRow],
  template: `
    <ion-item lines="none" [button]="hasOptions()" [detail]="hasOptions()" (click)="choose()">
      <person-row [person]="person()" [size]="56" (click)="viewImage($event)" />
    </ion-item>
  `,
})
export class UnitPerson {
  readonly person = input.required<User>();
  readonly hasOptions = input(false);
  readonly options = output();

  private readonly pages = inject(Navigator);

  protected choose() {
    if (this.hasOptions()) this.options.emit();
  }

  protected viewImage(tap: Event) {
    const url = this.person().picture?.url;
    if (!url || !(tap.target as Element).closest('person-picture')) return;
    tap.stopPropagation();
    void this.pages.openModal('PhotoViewerPage', { photos: [url] });
  }
}
