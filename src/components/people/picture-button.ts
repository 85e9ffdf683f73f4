import { Component, inject, input } from '@angular/core';
import { person } from 'ionicons/icons';
import { PageNavigator } from '../../navigation/page-navigator';
import { PersonPicture, Picture } from './person-picture';

/**
 * The round picture at the `start` of a row. A tap shows it full screen; where there is nothing to show, the tap is the
 * row's.
 */
@Component({
  selector: 'picture-button',
  imports: [PersonPicture],
  template: `
    @if (picture()?.url || placeholder(); as address) {
      <button
        type="button"
        class="bare"
        [attr.aria-label]="name() ? 'Foto de ' + name() : 'Ver foto'"
        (click)="enlarge(address)"
      >
        <person-picture [picture]="picture()" [icon]="icon()" [size]="size()" />
      </button>
    } @else {
      <person-picture [picture]="picture()" [icon]="icon()" [size]="size()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }
    button:active {
      opacity: 0.7;
    }
  `,
})
export class PictureButton {
  readonly picture = input.required<Picture | null>();
  /** Whose it is, for those who don't see it; none where the name follows at once. */
  readonly name = input('');
  /** Stands in for the picture, from ionicons/icons. */
  readonly icon = input(person);
  /** Shown full screen in place of a missing picture. */
  readonly placeholder = input('');
  /** Pixels across. */
  readonly size = input(48);

  private readonly pages = inject(PageNavigator);

  protected enlarge(address: string) {
    void this.pages.openModal('PhotoViewerPage', { photos: [address] });
  }
}
