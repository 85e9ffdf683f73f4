import { Component, inject, input, output } from '@angular/core';
import { pieces } from '../../../components/kits';
import type { User } from '../../../models/user';
import { Navigator } from '../../../navigation/navigator';

/** Somebody of a unit. A tap on the picture shows it large; elsewhere it opens what can be done with the person. */
@Component({
  selector: 'unit-person',
  imports: [pieces],
  template: `
    <item-row [heading]="person().fullName" [tappable]="hasOptions()" (tap)="options.emit()">
      @if (person().picture?.url; as url) {
        <button start type="button" class="bare" aria-label="Ver foto" (click)="viewImage(url)">
          <person-picture [picture]="person().picture" [size]="48" />
        </button>
      } @else {
        <person-picture start [picture]="person().picture" [size]="48" />
      }
      <ng-content />
    </item-row>
  `,
})
export class UnitPerson {
  readonly person = input.required<User>();
  readonly hasOptions = input(false);
  readonly options = output();

  private readonly pages = inject(Navigator);

  protected viewImage(url: string) {
    void this.pages.openModal('PhotoViewerPage', { photos: [url] });
  }
}
