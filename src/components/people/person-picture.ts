import { Component, computed, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { person } from 'ionicons/icons';

export interface Picture {
  readonly url?: string;
  readonly thumbnail?: string;
}

/** A person's round picture, or an icon if there is none or it fails to load. */
@Component({
  selector: 'person-picture',
  imports: [IonIcon],
  template: `
    @if (src(); as src) {
      <img [src]="src" alt="" loading="lazy" decoding="async" (error)="broken.set(src)" />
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
  /** In pixels. */
  readonly size = input(40);
  /** Shown if there is no picture; from ionicons/icons. */
  readonly icon = input(person);

  /** The address that failed to load. Another address is tried again. */
  protected readonly broken = signal('');
  protected readonly src = computed(() => {
    const { thumbnail, url } = this.picture() ?? {};
    return [thumbnail, url].find(address => address && address !== this.broken());
  });
}
