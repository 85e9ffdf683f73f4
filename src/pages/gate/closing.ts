import { inject, linkedSignal, Signal } from '@angular/core';
import { GateOccurrence } from '../../models/occurrence';
import { Body, idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import type { ThisPage } from '../../navigation/page-table';
import { OccurrenceService } from '../../services/occurrence.service';
import { NOT_SYNCHRONISED } from './gate-feed';

/** Closes a gate occurrence. Create it as a field of the page: after a successful save it closes the page with true. */
export class Closing {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);

  /** The attachments of the closing: those of a closed occurrence, or those that will be sent. */
  readonly attachments = linkedSignal(() =>
    this.occurrence().isClosed() ? [...this.occurrence().subTypeAttachments] : [],
  );

  constructor(
    private readonly occurrence: Signal<GateOccurrence>,
    private readonly page: ThisPage<boolean>,
  ) {}

  async send(details: Body): Promise<void> {
    const body = { status: 'CLOSED', ...details, subTypeAttachments: this.attachments().map(idOf) };
    const closed = await this.actions.run({
      loading: 'Enviando...',
      send: () => this.occurrences.updateOcurrence(this.here.condoId, this.occurrence()._id, body),
      failure: ({ message }) => ({ toast: message || NOT_SYNCHRONISED }),
    });
    if (closed) await this.page.close(true);
  }
}
