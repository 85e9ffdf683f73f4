import { inject } from '@angular/core';
import { openOutline, shareSocialOutline } from 'ionicons/icons';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { save, SavedFile } from '../../platform/saved-files';
import { dayjs } from '../../util/dates';
import type { Report } from './report';

interface Order {
  /** How the file's name begins; the time follows. */
  readonly name: string;
  /** The words that cover the screen meanwhile. */
  readonly loading?: string;
  /** May fetch what it lacks. */
  readonly report: () => Report | Promise<Report>;
  /** Title and button of the alert for a file that can't be opened. */
  readonly unopened?: { readonly title: string; readonly button: string };
}

const NOT_MADE = 'Houve um problema na geração do relatório. Tente novamente.';
const NOT_SAVED = 'Houve um problema ao salvar o arquivo em seu dispositivo. Tente novamente.';

/** Makes a PDF, keeps it on the device and offers to open or share it. Create it as a field of the page. */
export class Reports {
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  async offer(order: Order): Promise<void> {
    const name = `${order.name}_${dayjs().format('DD-MM-YYYY_HH[h]mm[m]ss[s]')}.pdf`;
    let message = NOT_MADE;
    const saved = await this.actions.run({
      loading: order.loading ?? true,
      // Thousands of rows on an old phone.
      timeoutMs: 60_000,
      onlyReads: true,
      ignoreServiceMessage: true,
      send: async () => {
        const report = await order.report();
        message = NOT_SAVED;
        return save(await toPdf(report), name);
      },
      failure: () => ({ message }),
    });
    if (saved) await this.handOver(saved.result, name, order);
  }

  private async handOver(file: SavedFile, name: string, { unopened }: Order) {
    const failed = (verb: string) => () => {
      const message = `Houve um problema ao ${verb} o arquivo, no entanto ele foi salvo com sucesso.`;
      return this.dialogs.alert({ ...unopened, message });
    };
    const open = () => file.open().catch(failed('abrir'));
    const share = () => file.share({ title: name, text: name }).catch(failed('compartilhar'));
    await this.dialogs.showActions(
      [
        { text: 'Abrir', icon: openOutline, inTap: true, callback: open },
        { text: 'Compartilhar', icon: shareSocialOutline, inTap: true, callback: share },
      ],
      name,
    );
  }
}

/** Thousands of rows take seconds, and the builder weighs more than the app: it runs in a worker, fetched when needed. */
function toPdf(report: Report): Promise<Blob> {
  const worker = new Worker(new URL('./pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<Blob>((resolve, reject) => {
    worker.onmessage = ({ data }) => (data instanceof Blob ? resolve(data) : reject(new Error(data)));
    worker.onerror = () => reject(new Error('The PDF builder did not start'));
    worker.postMessage(report);
  }).finally(() => worker.terminate());
}
