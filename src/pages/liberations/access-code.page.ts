/*
 * Asks the service for a resident's access code and draws it as a QR code with the time until
 * which it is valid. `ngOnInit` starts the first load, and the buttons for another code and for a
 * retry call the same `generate`. The template follows the state of `code`: the QR code after a
 * success, a message with a retry after an error, and a busy row otherwise. The number of minutes
 * and credits comes from the condominium's settings.
 */
import { Component, computed, inject, OnInit } from '@angular/core';
import { close, informationCircleOutline, qrCodeOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { plainPage } from '../../components/page-imports';
import { QrCodeComponent } from '../../components/ui/qr-code';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { dayjs, formatDate } from '../../util/dates';
import { LinearService } from './linear.service';

/** Shows a QR code with which residents open the gate themselves. It is valid for a few minutes. */
@Component({
  selector: 'page-generate-qrcode',
  imports: [plainPage, QrCodeComponent],
  template: `
    <page-frame heading="Gerar QR Code">
      <icon-button start label="Fechar" [icon]="icons.close" (click)="page.close()" />
      <icon-button
        end
        label="Como funciona"
        [icon]="icons.informationCircleOutline"
        (click)="showInstructions()"
      />
      @if (code.status.isSuccess() && code.value(); as code) {
        <div class="box centered">
          <p class="strong">Válido aproximadamente até às {{ code.dueTime }}</p>
          <app-qrcode [qrc-value]="code.data" [qrc-margin]="5" [qrc-scale]="10" />
        </div>
        <ion-button (click)="generate()">
          <ion-icon slot="start" [icon]="icons.qrCodeOutline" aria-hidden="true" />
          Gerar outro código
        </ion-button>
      } @else if (code.status.isError()) {
        <state-row retry [text]="errorMessage()" (again)="generate()" />
      } @else {
        <state-row busy text="Processando..." />
      }
    </page-frame>
  `,
})
export class GenerateQrcodePage implements OnInit {
  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly linear = inject(LinearService);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { close, informationCircleOutline, qrCodeOutline };
  /**
   * In the template's success branch, the alias `code` hides this field and stands for its value,
   * with `data` and `dueTime`. In the other branches `code` is this field again.
   */
  protected readonly code = new Loaded({
    reloads: false,
    load: async () => {
      const data = await this.linear.generateResidentQrCode(this.here.condoId);
      // Counted from the arrival of the reply, by this device's clock, which is why the page calls
      // the time approximate. With 5 minutes and a reply at 14:58, it shows 15:03.
      const due = dayjs().add(this.here.condo().linear.residentQrCodeTime, 'minute');
      return { data, dueTime: formatDate(due, 'HH:mm') };
    },
  });
  /**
   * Computed, so that the text follows the condominium's own word for itself.
   */
  protected readonly errorMessage = computed(() => {
    const condo = this.here.label('condo');
    return (
      'Não foi possível gerar o QR Code de acesso, verifique sua conexão e tente novamente.\n' +
      `Pode ser que seu(sua) ${condo} esteja sem conexão com nosso sistema no momento, caso o problema persita, ` +
      `entre em contato com o responsável do seu(sua) ${condo} para maiores informações.`
    );
  });

  /**
   * The first code is requested here, without a tap from the user.
   */
  ngOnInit() {
    this.generate();
  }

  /**
   * The promise isn't awaited, because the template learns the outcome from the status of `code`.
   */
  protected generate() {
    void this.code.load();
  }

  protected showInstructions() {
    // Both numbers are read at the time of the tap. With 5 minutes and 2 credits, the text says
    // that the code lasts 5 minutes and becomes invalid after 2 uses.
    const { residentQrCodeTime: minutes, residentQrCodeCredits: credits } = this.here.condo().linear;
    return this.dialogs.alert({
      title: 'Como funciona',
      message:
        `Cada QR Code gerado é único e possui duração de ${minutes} minutos para uso.\n` +
        `Este código possui ${credits} créditos, após utilizar ${credits} vezes, ele ficará inválido e será ` +
        'necessário gerar outro código.',
    });
  }
}
