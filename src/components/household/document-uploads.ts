import { inject, signal } from '@angular/core';
import type { File } from '../../models/file';
import { changed } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { CameraPhoto, ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';
import { limited } from '../../services/http/limit';
import { ResidenceService } from '../../services/residence.service';
import { UPLOAD_FAILED } from '../files/uploads';

/** Documents on their way into units. They outlive the list that started them: the page may show another unit meanwhile. */
export class DocumentUploads {
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  private readonly running = signal<readonly { readonly unit: string; readonly name: string }[]>([]);

  constructor(private readonly added: (unit: string, file: File) => void) {}

  into(unit: string) {
    return this.running().filter(upload => upload.unit === unit);
  }

  /** Stores the file, gives it its name and attaches it. */
  async send(unit: string, chosen: ChosenFile, name: string) {
    const upload = { unit, name };
    const condo = this.here.condoId;
    this.running.update(all => [...all, upload]);
    await this.actions.run({
      alongside: true,
      limit: Infinity,
      plain: 'always',
      send: async () => {
        const file =
          chosen instanceof CameraPhoto
            ? await this.files.uploadFile(chosen)
            : (await this.files.uploadFiles([chosen], condo))[0];
        await limited(() => this.files.setFileTags(file._id, [name]), { limit: 30_000 });
        await limited(() => this.residences.addDocument(condo, unit, file._id), { limit: 30_000 });
        this.added(unit, changed(file, { tags: [name] }));
      },
      failure: UPLOAD_FAILED,
    });
    this.running.update(all => all.filter(other => other !== upload));
  }
}
