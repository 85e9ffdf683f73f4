/*
 * Turns the text of a code into one service call or page change, and tells the scanner how to go
 * on. `dispatch` has the text parsed and picks a command by its feature. Commands that scan on
 * after a failure wait for their alert first, while the delivery command closes the scanner
 * whatever the outcome.
 */
import { inject } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { type Action, Actions } from '../../navigation/actions';
import { type AlertOptions, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { MaintenanceService } from '../../services/maintenance.service';
import { PackageService } from './package.service';
import { QrCodeService } from './qr-code.service';
import { readCode } from './scanned-code';

/** What the scanner does after a code: it scans on, or closes. */
export type NextStep = 'scan' | 'close';

const NO_DATA = 'Não foi possível buscar os dados. Verifique sua conexão e tente novamente.';
/**
 * Shared by the maintenance and delivery commands, which give up after 15 seconds.
 */
const LOADING = { loading: 'Carregando...', timeoutMs: 15_000 };

/** Carries out the command of a scanned code: opens the gate, picks up a delivery or opens a maintenance task. */
export class CodeCommands {
  /**
   * These fields call `inject`, so an instance has to be created in an injection context, such as
   * a field initializer of a page, and not in an event handler.
   */
  private readonly here = inject(Here);
  private readonly codes = inject(QrCodeService);
  private readonly maintenance = inject(MaintenanceService);
  private readonly packages = inject(PackageService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  dispatch(text: string): Promise<NextStep> {
    const code = readCode(text);
    if (!code) return this.showInvalid();
    // Returning here also narrows the type: the two features that are left both have an `_id`.
    if (code.feature === 'ACCESS') return this.accessCommand(code.serial);
    return code.feature === 'DELIVERY'
      ? this.packageCommand(code._id)
      : this.maintenanceActionCommand(code._id);
  }

  async showInvalid(): Promise<NextStep> {
    await this.dialogs.alert({
      title: 'QR Code Inválido',
      message: `Confira se você está lendo o QR Code correto em seu(sua) ${this.here.label('condo')}`,
    });
    // Reached once the alert's promise settles, so the same unreadable code can't stack up alerts.
    return 'scan';
  }

  private async accessCommand(serial: string): Promise<NextStep> {
    await this.runAndWaitForAlert(
      {
        loading: 'Enviando comando...',
        ignoreServiceMessage: true,
        send: () => this.codes.parseResidentQRCode(serial),
        successToast: 'Comando enviado com sucesso',
      },
      error => ({
        title: 'Não foi possível ler o QRCode',
        message: error.originalErrorMessage || 'Verifique sua conexão e tente novamente',
      }),
    );
    // The scanner stays open after success as well as after failure.
    return 'scan';
  }

  private async maintenanceActionCommand(id: string): Promise<NextStep> {
    const send = () => this.maintenance.getMaintenanceActionById(this.here.condoId, id);
    const found = await this.runAndWaitForAlert({ ...LOADING, send }, () => ({
      title: 'Ops...',
      message: NO_DATA,
    }));
    // Nothing was loaded and the alert has been closed by now, so the user can try another code.
    if (!found) return 'scan';
    await this.pages.push('CreateMaintenanceTaskPage', { maintenanceAction: found.result });
    return 'close';
  }

  private async packageCommand(id: string): Promise<NextStep> {
    // Maps the service's English messages to what the user reads. The keys must match its text
    // exactly: "The package has already been closed" gives "Esta encomenda já foi retirada!", and
    // a message that isn't listed gives `NO_DATA`.
    const errorMessages = new Map([
      ['The package has already been closed', 'Esta encomenda já foi retirada!'],
      [
        'The package does not belong to user residence',
        `Verifique se a encomenda foi enviada para sua(seu) ${this.here.label('residence')}.`,
      ],
    ]);
    await this.actions.run({
      ...LOADING,
      ignoreServiceMessage: true,
      send: () => this.packages.closeWithQrCode(this.here.condoId, id),
      successToast: 'Encomenda retirada com sucesso',
      failure: error => ({
        title: 'Ops...',
        message: errorMessages.get(error.originalErrorMessage) ?? NO_DATA,
      }),
    });
    // Because the scanner closes even after a failure, the code isn't read again, and there is no
    // need to wait for the alert as the other commands do.
    return 'close';
  }

  /**
   * Runs an action, and after a failure waits until its alert is closed. Otherwise the scanner would go on, and open another
   * alert for the same code while that is still in view.
   */
  private async runAndWaitForAlert<T>(
    action: Omit<Action<T>, 'failure'>,
    alertOf: (error: ApiError) => AlertOptions,
  ) {
    let alertClosed: Promise<void> | undefined;
    const done = await this.actions.run({
      ...action,
      // Opens the alert itself instead of returning its options, since that is how its promise can
      // be kept and awaited below.
      failure: error => {
        alertClosed = this.dialogs.alert(alertOf(error));
        return undefined;
      },
    });
    // After a success this is still undefined, and awaiting it just continues.
    await alertClosed;
    return done;
  }
}
