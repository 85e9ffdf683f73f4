import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, inject, input, model, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { File } from '../../models/file';
import { PageNavigator } from '../../navigation/page-navigator';
import { FileSources } from './file-sources';
import { Uploads } from './uploads';

/** The one picture of a person, a pet or a place: `<picture-picker faceCrop [(picture)]="picture" />`. */
@Component({
  selector: 'picture-picker',
  imports: [IonSpinner, NgTemplateOutlet],
  templateUrl: './picture-picker.html',
  styleUrl: './picture-picker.css',
})
export class PicturePicker {
  readonly picture = model<File | null>(null);
  /** Shown when there is no picture. */
  readonly placeholder = input('assets/img/empty-user-picture.png');
  /** Uploads the picture without a condominium. */
  readonly personal = input(false, { transform: booleanAttribute });
  /** Makes the service crop the picture to the face. */
  readonly faceCrop = input(false, { transform: booleanAttribute });
  /** A tap on the picture shows it full screen. Without this it lets the user choose another one. */
  readonly enlarges = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The user has been told already. The previous picture stays, unless the page clears it. */
  readonly uploadFailed = output();

  private readonly sources = inject(FileSources);
  private readonly pages = inject(PageNavigator);
  protected readonly uploads = new Uploads();

  async pickFile() {
    const chosen = await this.uploads.unlessClosed(this.sources.choose({ onlyImage: true }));
    if (!chosen) return;
    this.uploads.cancel();
    const target = { personal: this.personal(), faceCrop: this.faceCrop() };
    const stored = await this.uploads.send(chosen, target, picture => this.picture.set(picture));
    if (!stored) this.uploadFailed.emit();
  }

  protected enlarge() {
    void this.pages.openModal('PhotoViewerPage', { photos: [this.picture()?.url || this.placeholder()] });
  }
}
