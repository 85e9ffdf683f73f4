import { computed, DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';
import { File } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { ChosenFile } from '../../platform/files';
import { shrinkPicture } from '../../platform/pictures';
import { FileService } from '../../services/file.service';

export interface Upload {
  readonly name: string;
  /** Whole per cent; 0 while that can't be known. */
  readonly progress: Signal<number>;
  readonly cancel: () => void;
}

interface Target {
  /** The file is a person's own; all others go into the page's condominium. */
  readonly personal?: boolean;
  /** The service cuts the picture down to the face. */
  readonly faceCrop?: boolean;
  /** A toast that tells a failure, in place of the usual alert. */
  readonly failure?: string;
}

interface Running extends Upload {
  readonly stored: Promise<boolean>;
}

export const UPLOAD_FAILED = { title: 'Erro', message: 'Falha ao enviar arquivo, tente novamente.' };

/** All that exist, each with the element of the component that has it. */
const places = new Map<Uploads, Element | undefined>();

/** Waits for every upload of a page, its own and those of its pickers at any depth. False when one has failed. */
export async function uploadsSettled(page: Element): Promise<boolean> {
  const running = [...places].filter(
    ([uploads, place]) => uploads.uploading() && page.contains(place ?? null),
  );
  if (!running.length) return true;
  const results = await Promise.all(running.map(([uploads]) => uploads.settled()));
  // Another picker may have started one meanwhile.
  return results.every(Boolean) && uploadsSettled(page);
}

/** The uploads that are on their way in a form. Create it as a field of a component; what still runs then, ends with it. */
export class Uploads {
  private readonly files = inject(FileService);
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly running = signal<readonly Running[]>([]);
  readonly pending: Signal<readonly Upload[]> = this.running;
  readonly uploading = computed(() => this.running().length > 0);
  private telling?: Promise<void>;
  private isClosed = false;

  constructor() {
    places.set(this, inject(ElementRef, { optional: true })?.nativeElement);
    inject(DestroyRef).onDestroy(() => {
      this.isClosed = true;
      places.delete(this);
      this.cancel();
    });
  }

  /** What the person has chosen or signed, unless the form closed while that took its time. */
  async awaited(choosing: Promise<ChosenFile | undefined>): Promise<ChosenFile | undefined> {
    const chosen = await choosing;
    return this.isClosed ? undefined : chosen;
  }

  /** Hands the stored file to `keep`. False when it failed, which the person is told; a cancelled one is no failure. */
  send(
    chosen: ChosenFile,
    { personal, faceCrop, failure }: Target,
    keep: (stored: File) => void,
  ): Promise<boolean> {
    const cancelled = new AbortController();
    const progress = signal(0);
    const transfer = { faceCrop, progress: progress.set, signal: cancelled.signal };
    const end = () => this.running.update(all => all.filter(one => one !== upload));
    const stored = shrinkPicture(chosen)
      .then(file => this.files.uploadFile(file, personal ? '' : this.here.condoId, transfer))
      .then(
        file => {
          end();
          if (!cancelled.signal.aborted) keep(file);
          return true;
        },
        () => {
          end();
          if (!cancelled.signal.aborted) this.tell(failure);
          return cancelled.signal.aborted;
        },
      );
    const cancel = () => {
      cancelled.abort();
      end();
    };
    const upload: Running = { name: chosen.name, progress, cancel, stored };
    this.running.update(all => [...all, upload]);
    return stored;
  }

  cancel() {
    this.running().forEach(upload => upload.cancel());
  }

  /** Waits for all that is on its way. False when something has failed: then the form has not all that it shows. */
  async settled(): Promise<boolean> {
    let complete = true;
    while (this.running().length) {
      const results = await Promise.all(this.running().map(({ stored }) => stored));
      complete &&= results.every(stored => stored);
    }
    return complete;
  }

  /** Once for all that fail together. */
  private tell(toast?: string) {
    if (toast) return void this.dialogs.toast(toast, { duration: 2500, color: 'danger' });
    this.telling ??= this.dialogs.alert(UPLOAD_FAILED).finally(() => (this.telling = undefined));
  }
}
