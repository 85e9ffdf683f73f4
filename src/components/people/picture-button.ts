import { Component, inject, input } from '@angular/core';
import { person } from 'ionicons/icons';
import { PageNavigator } from '../../navigation/page-navigator';
import { PersonPicture, Picture } from './person-picture';

/**
 * The round picture at the `start` of a row. A tap shows it full screen. If there is nothing to show, it is no button,
 * and the tap goes to the row.
 */
@Component({
  selector: 'picture-button',
  imports: [PersonPicture],
  template: `
    @if (picture()?.url || placeholder(); as url) {
      <button
        type="button"
        class="bare"
        [attr.aria-label]="name() ? 'Foto de ' + name() : 'Ver foto'"
        (click)="enlarge(url)"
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
  /** The person's name for screen readers. Leave it out if the name follows right after the picture. */
  readonly name = input('');
  /** Shown if there is no picture; from ionicons/icons. */
  readonly icon = input(person);
  /** Address of a picture to show full screen if the person has none. */
  readonly placeholder = input('');
  /** In pixels. */
  readonly size = input(48);

  private readonly pages = inject(PageNavigator);

  protected enlarge(url: string) {
    void this.pages.openModal('PhotoViewerPage', { photos: [url] });
  }
}
