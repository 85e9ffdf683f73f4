import { Directive, effect, inject, input, signal, untracked } from '@angular/core';
import { Seen } from '../../components/ui/seen.directive';
import { Here } from '../../navigation/here';
import { LogViewedDataService } from './log-viewed-data.service';

/** Enters into the condominium's view log that the person has seen a document: once the top of its card has come into view. */
@Directive({
  selector: '[logViewedData]',
  hostDirectives: [Seen],
  host: { style: 'position: absolute; top: 0' },
})
export class LogViewedDataDirective {
  readonly documentId = input.required<string>();
  readonly model = input.required<string>();
  /** Changes when the document has been loaded again: that is a new look at it. */
  readonly load = input(0);

  private readonly here = inject(Here);
  private readonly service = inject(LogViewedDataService);

  constructor() {
    const isSeen = signal(false);
    inject(Seen).seen.subscribe(isSeen.set);
    let logged: number | undefined;
    effect(() => {
      const load = this.load();
      if (!isSeen() || logged === load) return;
      logged = load;
      untracked(() => this.log());
    });
  }

  /** Nobody waits for it: what isn't logged now is logged the next time. */
  private log() {
    this.service.create(this.here.condoId, this.model(), this.documentId()).catch(() => undefined);
  }
}
