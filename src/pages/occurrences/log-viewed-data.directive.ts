import { Directive, inject, input } from '@angular/core';
import { Seen } from '../../components/seen.directive';
import { Condo } from '../../models/condo';
import { LogViewedDataService } from '../../services/log-viewed-data.service';

/** Enters into the condominium's view log that the person has seen a document, once its element comes into view. */
@Directive({ selector: '[logViewedData]', hostDirectives: [Seen] })
export class LogViewedDataDirective {
  readonly documentId = input.required<string>();
  readonly condo = input.required<Condo>();
  readonly model = input.required<string>();

  private readonly service = inject(LogViewedDataService);

  constructor() {
    const watch = inject(Seen).seen.subscribe(seen => {
      if (!seen) return;
      watch.unsubscribe();
      // Nobody waits for it: what isn't logged now is logged when the document is seen again.
      this.service.create(this.condo()._id, this.model(), this.documentId()).catch(() => undefined);
    });
  }
}
