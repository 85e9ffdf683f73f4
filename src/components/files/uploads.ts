import { computed, DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';
import { File } from '../../models/file';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { ChosenFile } from '../../platform/files';
import { shrinkPicture } from '../../platform/pictures';
import { FileService } from '../../services/file.service';

export interface Upload {
  readonly name: string;
  /** In whole per cent; 0 while it is unknown. */
  readonly progress: Signal<number>;
  readonly cancel: () => void;
}

interface Target {
  /** Uploads the file without a condominium, instead of into the page's. */
  readonly personal?: boolean;
  /** Makes the service crop the picture to the face. */
  readonly faceCrop?: boolean;
  /** The message of a toast that is shown after a failure instead of the usual alert. */
  readonly failure?: string;
}

interface RunningUpload extends Upload {
  /** Resolves when the upload has ended. False if it failed; a cancelled one has not. */
  readonly stored: Promise<boolean>;
}

export const UPLOAD_FAILED = { title: 'Erro', message: 'Falha ao enviar arquivo, tente novamente.' };

/** All instances, each with the element of its component: a form finds the uploads inside it by them. */
const elements = new Map<Uploads, Element | undefined>();

/** Waits for all uploads of a page and of the components in it. False if one has failed. */
export async function uploadsSettled(page: Element): Promise<boolean> {
  const running = [...elements].filter(
    ([uploads, element]) => uploads.uploading() && page.contains(element ?? null),
  );
  if (!running.length) return true;
  const results = await Promise.all(running.map(([uploads]) => uploads.settled()));
  // Another component may have started an upload meanwhile.
  return results.every(Boolean) && uploadsSettled(page);
}

/** The running uploads of a component. Create it as a field: they are cancelled when the component is destroyed. */
export class Uploads {
  private readonly files = inject(FileService);
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly running = signal<readonly RunningUpload[]>([]);
  readonly pending: Signal<readonly Upload[]> = this.running;
  readonly uploading = computed(() => this.running().length > 0);
  /** The failure alert that is open now. */
  private alert?: Promise<void>;
  private isDestroyed = false;

  constructor() {
    elements.set(this, inject(ElementRef, { optional: true })?.nativeElement);
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      elements.delete(this);
      this.cancel();
    });
  }

  /** Resolves with the file that the user chooses, or with nothing if the form has been closed by then. */
  async unlessClosed(choosing: Promise<ChosenFile | undefined>): Promise<ChosenFile | undefined> {
    const chosen = await choosing;
    return this.isDestroyed ? undefined : chosen;
  }

  /**
   * Uploads a file, and calls `onStored` with what the service has stored. Resolves with false if that failed, after
   * telling the user; a cancelled upload has not failed.
   */
  send(
    chosen: ChosenFile,
    { personal, faceCrop, failure }: Target,
    onStored: (stored: File) => void,
  ): Promise<boolean> {
    const canceller = new AbortController();
    const progress = signal(0);
    const transfer = { faceCrop, progress: progress.set, signal: canceller.signal };
    const end = () => this.running.update(uploads => uploads.filter(other => other !== upload));
    const stored = shrinkPicture(chosen)
      .then(file => this.files.uploadFile(file, personal ? '' : this.here.condoId, transfer))
      .then(
        file => {
          end();
          if (!canceller.signal.aborted) onStored(file);
          return true;
        },
        () => {
          end();
          if (!canceller.signal.aborted) this.showFailure(failure);
          return canceller.signal.aborted;
        },
      );
    const cancel = () => {
      canceller.abort();
      end();
    };
    const upload: RunningUpload = { name: chosen.name, progress, cancel, stored };
    this.running.update(uploads => [...uploads, upload]);
    return stored;
  }

  cancel() {
    this.running().forEach(upload => upload.cancel());
  }

  /**
   * Waits for all uploads, also for those that start meanwhile. False if one has failed: then the form must not be
   * sent.
   */
  async settled(): Promise<boolean> {
    let isComplete = true;
    while (this.running().length) {
      const results = await Promise.all(this.running().map(({ stored }) => stored));
      isComplete &&= results.every(Boolean);
    }
    return isComplete;
  }

  /** Shows one alert for all uploads that fail while it is open. */
  private showFailure(toast?: string) {
    if (toast) return void this.dialogs.toast(toast, { duration: 2500, color: 'danger' });
    this.alert ??= this.dialogs.alert(UPLOAD_FAILED).finally(() => (this.alert = undefined));
  }
}
