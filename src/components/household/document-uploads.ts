import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { File } from '../../models/file';
import { changed } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { CameraPhoto, ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';
import { withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { UPLOAD_FAILED } from '../files/uploads';

interface Upload {
  readonly unit: string;
  readonly name: string;
}

type Added = (unit: string, file: File) => void;

/** What is on its way, whichever page has started it, and the pages that show units. */
@Injectable({ providedIn: 'root' })
class UnitUploads {
  readonly running = signal<readonly Upload[]>([]);
  readonly pages = new Set<Added>();
}

/**
 * Documents on their way into units. They outlive the list that started them: the page may show another unit meanwhile,
 * or have been closed and opened again. Create it as a field of the page.
 */
export class DocumentUploads {
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  private readonly uploads = inject(UnitUploads);

  constructor(added: Added) {
    this.uploads.pages.add(added);
    inject(DestroyRef).onDestroy(() => this.uploads.pages.delete(added));
  }

  into(unit: string) {
    return this.uploads.running().filter(upload => upload.unit === unit);
  }

  /** Stores the file, gives it its name and attaches it. */
  async send(unit: string, chosen: ChosenFile, name: string) {
    const upload = { unit, name };
    const condo = this.here.condoId;
    this.uploads.running.update(all => [...all, upload]);
    await this.actions.run({
      alongside: true,
      timeoutMs: Infinity,
      ignoreServiceMessage: true,
      send: async () => {
        const file =
          chosen instanceof CameraPhoto
            ? await this.files.uploadFile(chosen)
            : (await this.files.uploadFiles([chosen], condo))[0];
        await withTimeout(() => this.files.setFileTags(file._id, [name]), { timeoutMs: 30_000 });
        await withTimeout(() => this.residences.addDocument(condo, unit, file._id), { timeoutMs: 30_000 });
        for (const added of this.uploads.pages) added(unit, changed(file, { tags: [name] }));
      },
      failure: UPLOAD_FAILED,
    });
    this.uploads.running.update(all => all.filter(other => other !== upload));
  }
}
