import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { cloudUpload } from 'ionicons/icons';
import { ChosenFile, chooseFiles } from '../../platform/files';

/**
 * Lets the person choose files and hands them to the page; it uploads nothing itself. A page that opens the chooser from
 * a control of its own hides the button and calls `callback()`, within the tap: an iPhone opens no chooser later.
 */
@Component({
  selector: 'upload-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button [disabled]="disabled()" (click)="callback()">
      {{ buttonText() }}
      @if (showIcon()) {
        <ion-icon
          [icon]="iconName()"
          [slot]="!buttonText() ? 'icon-only' : iconOnLeft() ? 'start' : 'end'"
          [attr.aria-label]="buttonText() ? null : 'Escolher arquivo'"
        />
      }
    </ion-button>
  `,
  host: { '[hidden]': '!displayButton()' },
})
export class UploadButtonComponent {
  /** Gets what was chosen, in the chooser's order. */
  readonly btnCallback = input<(chosen: ChosenFile[]) => unknown>();
  readonly multiple = input(true);
  readonly displayButton = input(true);
  readonly disabled = input(false);
  readonly buttonText = input('');
  readonly showIcon = input(true);
  /** A drawing of ionicons/icons. */
  readonly iconName = input(cloudUpload);
  readonly iconOnLeft = input(false);

  async callback() {
    const chosen = await chooseFiles({ multiple: this.multiple() });
    if (chosen.length) this.btnCallback()?.(chosen);
  }
}
