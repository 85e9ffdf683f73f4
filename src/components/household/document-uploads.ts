import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { File } from '../../models/file';
import { withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { CameraPhoto, ChosenFile } from '../../platform/files';
import { FileService } from '../../services/file.service';
import { withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { UPLOAD_FAILED } from '../files/uploads';

interface Upload {
  readonly unitId: string;
  readonly name: string;
}

type AddedListener = (unitId: string, file: File) => void;

/** Shared by all pages: the uploads under way, and whom to tell when a document has been added to a unit. */
@Injectable({ providedIn: 'root' })
class SharedUploads {
  readonly underWay = signal<readonly Upload[]>([]);
  readonly listeners = new Set<AddedListener>();
}

/**
 * Uploads documents into units. An upload goes on when the page shows another unit or closes; a page that is opened
 * meanwhile shows it too. Create it as a field of the page.
 */
export class DocumentUploads {
  private readonly here = inject(Here);
  private readonly files = inject(FileService);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);
  private readonly shared = inject(SharedUploads);

  /** `onAdded` is called for every unit, also for those that the page doesn't show. */
  constructor(onAdded: AddedListener) {
    this.shared.listeners.add(onAdded);
    inject(DestroyRef).onDestroy(() => this.shared.listeners.delete(onAdded));
  }

  /** The uploads under way into one unit. */
  into(unitId: string) {
    return this.shared.underWay().filter(upload => upload.unitId === unitId);
  }

  /** Stores the file, names it and adds it to the unit. */
  async send(unitId: string, chosen: ChosenFile, name: string) {
    const upload = { unitId, name };
    this.shared.underWay.update(uploads => [...uploads, upload]);
    await this.actions.run({
      concurrent: true,
      timeoutMs: Infinity,
      ignoreServiceMessage: true,
      send: () => this.addToUnit(upload, chosen),
      failure: UPLOAD_FAILED,
    });
    this.shared.underWay.update(uploads => uploads.filter(other => other !== upload));
  }

  private async addToUnit({ unitId, name }: Upload, chosen: ChosenFile) {
    const { condoId } = this.here;
    const file = await this.store(chosen, condoId);
    await withTimeout(() => this.files.setFileTags(file._id, [name]), { timeoutMs: 30_000 });
    await withTimeout(() => this.residences.addDocument(condoId, unitId, file._id), { timeoutMs: 30_000 });
    for (const onAdded of this.shared.listeners) onAdded(unitId, withChanges(file, { tags: [name] }));
  }

  private async store(chosen: ChosenFile, condoId: string): Promise<File> {
    if (chosen instanceof CameraPhoto) return this.files.uploadFile(chosen);
    const [file] = await this.files.uploadFiles([chosen], condoId);
    return file;
  }
}
