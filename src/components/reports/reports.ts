import { inject } from '@angular/core';
import { openOutline, shareSocialOutline } from 'ionicons/icons';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { save, SavedFile } from '../../platform/saved-files';
import { dayjs } from '../../util/dates';
import type { Report } from './report';

interface ReportOptions {
  /** The start of the file name; the date and time are added to it. */
  readonly name: string;
  /** The text of the loading overlay. */
  readonly loading?: string;
  /** Builds the report. It may fetch data first. */
  readonly report: () => Report | Promise<Report>;
  /** Title and button of the alert when the file can't be opened or shared. */
  readonly unopened?: { readonly title: string; readonly button: string };
}

const NOT_MADE = 'Houve um problema na geração do relatório. Tente novamente.';
const NOT_SAVED = 'Houve um problema ao salvar o arquivo em seu dispositivo. Tente novamente.';

/** Creates a PDF, saves it on the device, and offers to open or share it. Create it as a field of the page. */
export class Reports {
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  async offer(options: ReportOptions): Promise<void> {
    const name = `${options.name}_${dayjs().format('DD-MM-YYYY_HH[h]mm[m]ss[s]')}.pdf`;
    let message = NOT_MADE;
    const saved = await this.actions.run({
      loading: options.loading ?? true,
      // Thousands of rows take long on an old phone.
      timeoutMs: 60_000,
      onlyReads: true,
      ignoreServiceMessage: true,
      send: async () => {
        const report = await options.report();
        message = NOT_SAVED;
        return save(await toPdf(report), name);
      },
      failure: () => ({ message }),
    });
    if (saved) await this.offerFile(saved.result, name, options);
  }

  private async offerFile(file: SavedFile, name: string, { unopened }: ReportOptions) {
    const alertFailure = (verb: string) => () => {
      const message = `Houve um problema ao ${verb} o arquivo, no entanto ele foi salvo com sucesso.`;
      return this.dialogs.alert({ ...unopened, message });
    };
    const open = () => file.open().catch(alertFailure('abrir'));
    const share = () => file.share({ title: name, text: name }).catch(alertFailure('compartilhar'));
    await this.dialogs.showActions(
      [
        { text: 'Abrir', icon: openOutline, inTap: true, callback: open },
        { text: 'Compartilhar', icon: shareSocialOutline, inTap: true, callback: share },
      ],
      name,
    );
  }
}

/**
 * Creates the PDF in a worker: thousands of rows take seconds, and would block the app. pdfmake is larger than the app
 * itself, so it is loaded only with this worker.
 */
function toPdf(report: Report): Promise<Blob> {
  const worker = new Worker(new URL('./pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<Blob>((resolve, reject) => {
    worker.onmessage = ({ data }) => (data instanceof Blob ? resolve(data) : reject(new Error(data)));
    worker.onerror = () => reject(new Error('The PDF builder did not start'));
    worker.postMessage(report);
  }).finally(() => worker.terminate());
}
