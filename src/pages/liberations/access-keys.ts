/*
 * Decides whether the user may hand out a key for a liberation, then creates and shares one.
 * canShare combines the condominium's hardware settings with the state, end and creator of the
 * liberation. shareQRCode requests a key for one visitor, puts its serial into a link and passes
 * that to the device's share function with a greeting. The fields are filled by inject, so an
 * instance must be created in an injection context, such as a field initializer of a page.
 */
import { computed, inject } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';
import type { Contact } from '../../models/contact';
import type { GateOccurrence } from '../../models/occurrence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { share } from '../../platform/share';
import { AccessService } from '../../services/access.service';
import { BUILD_SETTINGS } from '../../services/build-settings';

/** Access keys: links with which the visitors of a liberation open the gate themselves. */
export class AccessKeys {
  private readonly here = inject(Here);
  private readonly accesses = inject(AccessService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly host = inject(BUILD_SETTINGS).qrCodeUrl;

  readonly isQRCodeEnabled = computed(() => {
    const { visitorsQRCodeFromUser, visitorPrintedQrCode } = this.here.condo().hardwareParams;
    return visitorsQRCodeFromUser === 'ENABLED' || visitorPrintedQrCode;
  });

  canShare(liberation: GateOccurrence): boolean {
    // A liberation without an end date doesn't qualify, and one that ends at this very moment is
    // already over.
    const isValid = liberation.isOpened() && !!liberation.endDate && liberation.endDate > new Date();
    const isOwn = liberation.isCreatedBy(this.here.user());
    return !!this.host && this.isQRCodeEnabled() && isValid && isOwn;
  }

  async shareQRCode(visitor: Contact, liberation: GateOccurrence) {
    // The visitor must be the very object from userContacts, because includes compares by
    // identity. A copy with the same id would be sent as condoContactId. One of the two ids in the
    // request is null.
    const isUserContact = liberation.userContacts.includes(visitor);
    const key = await this.actions.run({
      loading: 'Criando chave de acesso...',
      send: () =>
        this.accesses.generateVisitorQRCodeFromUser(this.here.condoId, {
          userContactId: isUserContact ? visitor._id : null,
          condoContactId: isUserContact ? null : visitor._id,
          permissionId: liberation._id,
        }),
      failure: error => ({
        alert: {
          title: 'Não foi possível processar sua solicitação',
          message:
            (error instanceof ApiResponseError && error.originalErrorMessage) ||
            'Não foi possível criar a chave de acesso. Verifique sua internet e tente novamente.',
        },
      }),
    });
    if (!key) return;
    // URLSearchParams encodes the serial, so "a+b" becomes "serial=a%2Bb" and can't break the
    // link.
    const url = `https://${this.host}?${new URLSearchParams({ serial: key.result })}`;
    // A rejected share ends in this alert. The key has been created by then and isn't withdrawn.
    await share({ text: this.messageFor(visitor), url }).catch(() =>
      this.dialogs.alert({
        title: 'Compartilhamento indisponível',
        message: 'Não foi possível compartilhar a chave de acesso. Tente novamente.',
        button: 'OK',
      }),
    );
  }

  private messageFor({ fullName }: Contact) {
    const condo = `${this.here.label('condo')} ${this.here.condo().name}`;
    return (
      `Olá ${fullName.trim()}, você recebeu uma chave de acesso de ${this.here.user().firstName} para o(a) ${condo}. ` +
      'Acesse o link para utilizá-la.'
    );
  }
}
