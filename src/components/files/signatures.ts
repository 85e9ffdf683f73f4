import { inject } from '@angular/core';
import { PageNavigator } from '../../navigation/page-navigator';
import { ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';

/** Lets the user sign with a finger. Create it as a field of the page. */
export class Signatures {
  private readonly pages = inject(PageNavigator);
  private readonly files = inject(FileService);

  /** Returns the signature as a picture to upload, or nothing if the signature page was closed without one. */
  async take(): Promise<ChosenFile | undefined> {
    const signed = await this.pages.openModal('SignatureModal');
    if (!signed) return undefined;
    const picture = this.files.dataURItoBlob(signed.signature);
    return new File([picture], 'assinatura.png', { type: picture.type });
  }
}
