import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { form } from '@angular/forms/signals';
import { attach, pencil } from 'ionicons/icons';
import { FileOpener } from '../../components/files/file-opener';
import { FileSources } from '../../components/files/file-sources';
import { Signatures } from '../../components/files/signatures';
import { Uploads } from '../../components/files/uploads';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { GateOccurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ChosenFile } from '../../platform/files';
import { Closing } from './closing';
import { addressOf, mayHandOver, trackingOf } from './delivery';

/** Hands a parcel over against a name and a signature, or shows who has taken it. */
@Component({
  selector: 'close-delivery-page',
  templateUrl: './close-delivery.page.html',
  styles: `
    /* Of one height, so that the page stands still when the picture comes. */
    img,
    state-row {
      height: 240px;
    }
    img {
      display: block;
      width: 100%;
      object-fit: contain;
    }
  `,
  imports: [formPage],
})
export class CloseDeliveryPage {
  readonly occurrence = input.required<GateOccurrence>();

  readonly page = thisPage<boolean>();
  private readonly here = inject(Here);
  private readonly signatures = new Signatures();
  private readonly sources = inject(FileSources);
  private readonly injector = inject(Injector);
  private readonly proofPlace = viewChild.required('proofPlace', { read: ElementRef<HTMLElement> });
  protected readonly opener = inject(FileOpener);

  protected readonly icons = { attach, pencil };
  protected readonly addressOf = addressOf;
  protected readonly trackingOf = trackingOf;
  protected readonly canEdit = computed(() => mayHandOver(this.occurrence(), this.here.user()));
  protected readonly closing = new Closing(this.occurrence, this.page);
  protected readonly uploads = new Uploads();
  protected readonly handOver = form(
    linkedSignal(() => ({
      signature: this.occurrence().isClosed() ? this.occurrence().signature : null,
      receivedBy: this.occurrence().receivedBy,
      closingDetails: 'A encomenda foi retirada.',
    })),
    path => {
      mustBeFilled(path.receivedBy, '* Retirado por é obrigatório');
      must(path.receivedBy, name => name.length > 2, '* Nome muito curto');
      // One that is on its way counts: the frame waits for it, and asks again.
      must(
        path.signature,
        proof => !!proof || this.uploads.uploading(),
        () => `* Necessário colher assinatura do ${this.here.label('resident')}`,
      );
    },
  );

  protected async getSignature() {
    const drawn = await this.uploads.awaited(this.signatures.take());
    if (drawn) this.upload(drawn, false);
  }

  protected async attachProtocol() {
    const chosen = await this.uploads.awaited(this.sources.choose());
    if (chosen) this.upload(chosen, true);
  }

  protected confirm() {
    const details = this.handOver().value();
    void this.closing.send({ ...details, signature: idOf(details.signature) });
  }

  /** The proof taken last is the one that counts. On a small phone its place lies below the screen's edge. */
  private upload(proof: ChosenFile, personal: boolean) {
    this.uploads.cancel();
    void this.uploads.send(proof, { personal }, stored => this.handOver.signature().value.set(stored));
    afterNextRender(() => this.proofPlace().nativeElement.scrollIntoView({ block: 'center' }), {
      injector: this.injector,
    });
  }
}
