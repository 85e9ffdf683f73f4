/*
 * Collects the name and signature for handing over a parcel and closes its occurrence. A signature
 * is either drawn on the screen or attached as a signed protocol; both ways end in `upload`, which
 * puts the stored file into the form. `confirm` passes the form's values to `Closing`, which sends
 * them and closes the page. For a delivery that is already closed, the same form is filled with
 * what was saved.
 */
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

/** Closes a delivery with the name and signature of whoever picks it up, or shows those of a closed one. */
@Component({
  selector: 'close-delivery-page',
  templateUrl: './close-delivery.page.html',
  styles: `
    /* Both have the same height, so that the page does not jump when the picture has loaded. */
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
  /**
   * A required query throws when it is read without a match, so the template must have a
   * `#signatureSection` whenever an upload starts.
   */
  private readonly signatureSection = viewChild.required('signatureSection', {
    read: ElementRef<HTMLElement>,
  });
  protected readonly fileOpener = inject(FileOpener);

  protected readonly icons = { attach, pencil };
  protected readonly addressOf = addressOf;
  protected readonly trackingOf = trackingOf;
  protected readonly canEdit = computed(() => mayHandOver(this.occurrence(), this.here.user()));
  /**
   * Receives the signals, not their values. The required input has no value yet while the fields
   * are being set up, and reading it here would throw.
   */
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
      // Needs at least three characters: "Ana" passes and "Jo" does not.
      must(path.receivedBy, name => name.length > 2, '* Nome muito curto');
      // A signature that is still uploading is valid: `form-frame` waits for it, and validates again before it sends.
      must(
        path.signature,
        signature => !!signature || this.uploads.uploading(),
        () => `* Necessário colher assinatura do ${this.here.label('resident')}`,
      );
    },
  );

  protected async getSignature() {
    // The page may be left while the user is still drawing, so the wait goes through `uploads`.
    // Nothing is uploaded when no drawing comes back.
    const drawn = await this.uploads.unlessClosed(this.signatures.take());
    if (drawn) this.upload(drawn, false);
  }

  protected async attachProtocol() {
    const chosen = await this.uploads.unlessClosed(this.sources.choose());
    if (chosen) this.upload(chosen, true);
  }

  protected confirm() {
    const details = this.handOver().value();
    // Replaces the stored file by its identifier. The spread comes first, otherwise the whole file
    // would overwrite it. `Closing` adds the closed status and handles a failure, so the promise
    // is not awaited here.
    void this.closing.send({ ...details, signature: idOf(details.signature) });
  }

  /** Uploads a drawn signature or a signed protocol, in place of any earlier one, and scrolls to where it will be shown. */
  private upload(signature: ChosenFile, personal: boolean) {
    // Comes before the new upload, so that an earlier one still under way does not put its file
    // into the form after the newer one.
    this.uploads.cancel();
    void this.uploads.send(signature, { personal }, stored => this.handOver.signature().value.set(stored));
    // Waits for the next render, because the section may change its size once the upload has
    // begun. The injector is passed along since this runs from a user's action, outside an
    // injection context, where `afterNextRender` would otherwise throw.
    afterNextRender(() => this.signatureSection().nativeElement.scrollIntoView({ block: 'center' }), {
      injector: this.injector,
    });
  }
}
