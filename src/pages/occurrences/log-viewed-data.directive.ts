import { Directive, effect, inject, input, signal, untracked } from '@angular/core';
import { Seen } from '../../components/ui/seen.directive';
import { Here } from '../../navigation/here';
import { LogViewedDataService } from './log-viewed-data.service';

/**
 * Records in the condominium's view log that the user has seen a document. It marks the top of the document's card, and
 * records the view once that has been scrolled into view.
 */
@Directive({
  selector: '[logViewedData]',
  hostDirectives: [Seen],
  host: { style: 'position: absolute; top: 0' },
})
export class LogViewedDataDirective {
  readonly documentId = input.required<string>();
  readonly model = input.required<string>();
  /** How often the list has been loaded: each time, seeing the document counts again. */
  readonly loadCount = input(0);

  private readonly here = inject(Here);
  private readonly service = inject(LogViewedDataService);

  constructor() {
    const isSeen = signal(false);
    inject(Seen).seen.subscribe(isSeen.set);
    let loggedAt: number | undefined;
    effect(() => {
      const loadCount = this.loadCount();
      if (!isSeen() || loggedAt === loadCount) return;
      loggedAt = loadCount;
      untracked(() => this.log());
    });
  }

  /** Ignores a failure: the view is recorded the next time that the user sees the document. */
  private log() {
    this.service.create(this.here.condoId, this.model(), this.documentId()).catch(() => undefined);
  }
}
