import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { cloudUpload } from 'ionicons/icons';
import { chooseFiles, ChosenFile } from '../../platform/files';

/**
 * Lets the user choose files and passes them to the page, which uploads them. A page that opens the file chooser from
 * its own control hides the button and calls `callback()`. It must do so directly in the click handler: after an
 * `await`, an iPhone opens no file chooser.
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
  /** Called with the chosen files, in the file chooser's order. */
  readonly btnCallback = input<(chosen: ChosenFile[]) => unknown>();
  readonly multiple = input(true);
  readonly displayButton = input(true);
  readonly disabled = input(false);
  readonly buttonText = input('');
  readonly showIcon = input(true);
  /** From ionicons/icons. */
  readonly iconName = input(cloudUpload);
  readonly iconOnLeft = input(false);

  async callback() {
    const chosen = await chooseFiles({ multiple: this.multiple() });
    if (chosen.length) this.btnCallback()?.(chosen);
  }
}
