import { inject, Injectable, Pipe, PipeTransform, signal } from '@angular/core';
import { DateValue, formatDate, timeAgo } from '../../util/dates';
import { joinWithDash } from '../../util/words';

@Injectable({ providedIn: 'root' })
class Clock {
  /** Changes every minute. */
  readonly minute = signal(0);

  constructor() {
    setInterval(() => this.minute.update(minute => minute + 1), 60_000);
  }
}

/**
 * `{{ comment.createdAt | timeAgo }}` shows "há 2 horas", and is updated every minute. `timeAgo: 'dated'` shows
 * "05/03/26 14:07 - há 2 horas".
 */
@Pipe({ name: 'timeAgo', pure: false })
export class TimeAgoPipe implements PipeTransform {
  private readonly clock = inject(Clock);

  transform(value: DateValue, form?: 'dated'): string {
    // Makes the view depend on the signal.
    this.clock.minute();
    return joinWithDash(form && formatDate(value, 'DD/MM/YY HH:mm'), timeAgo(value));
  }
}
