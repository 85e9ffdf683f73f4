import { Component, inject } from '@angular/core';
import { BUILD_SETTINGS } from '../../services/build-settings';

/** The logo of whomever the app is built for. It needs a dark ground. */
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
