import { Component, computed, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { person } from 'ionicons/icons';

export interface Picture {
  readonly url?: string;
  readonly thumbnail?: string;
}

/** A person's round picture, or a drawn head where there is none or it can't be had. */
@Component({
  selector: 'person-picture',
  imports: [IonIcon],
  template: `
    @if (address(); as address) {
      <img [src]="address" alt="" loading="lazy" decoding="async" (error)="broken.set(address)" />
    } @else {
      <ion-icon [icon]="icon()" aria-hidden="true" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      align-items: center;
      justify-content: center;
      overflow: hidden;
      border-radius: 50%;
      background: var(--line);
      color: var(--quiet);
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
    ion-icon {
      font-size: 55%;
    }
  `,
  host: { '[style.width.px]': 'size()', '[style.height.px]': 'size()', '[style.font-size.px]': 'size()' },
})
export class PersonPicture {
  readonly picture = input<Picture | null>();
  /** Pixels across. */
  readonly size = input(40);
  /** Stands in for the picture, from ionicons/icons. */
  readonly icon = input(person);

  /** The address that failed: a new picture gets its chance. */
  protected readonly broken = signal('');
  protected readonly address = computed(() => {
    const { thumbnail, url } = this.picture() ?? {};
    return [thumbnail, url].find(address => address && address !== this.broken());
  });
}
