import { Component, inject } from '@angular/core';
import { BUILD_SETTINGS } from '../../services/build-settings';

/** The logo of the client that the app is built for. It is drawn for a dark background. */
@Component({
  selector: 'brand-logo',
  template: `<img width="213" height="65" [src]="settings.logo" [alt]="settings.title" />`,
  styles: `
    img {
      display: block;
      object-fit: contain;
    }
  `,
})
export class BrandLogo {
  protected readonly settings = inject(BUILD_SETTINGS);
}
