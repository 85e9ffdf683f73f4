import { inject, Injectable, Pipe, PipeTransform, signal } from '@angular/core';
import { DateValue, formatDate, timeAgo } from '../../util/dates';
import { dashed } from '../../util/words';

@Injectable({ providedIn: 'root' })
class Clock {
  readonly minute = signal(0);

  constructor() {
    setInterval(() => this.minute.update(minute => minute + 1), 60_000);
  }
}

/**
 * `{{ comment.createdAt | timeAgo }}` reads "há 2 horas", and goes on counting while it is shown. With `timeAgo: 'dated'`
 * it reads "05/03/26 14:07 - há 2 horas", as under the author of a card.
 */
@Pipe({ name: 'timeAgo', pure: false })
export class TimeAgoPipe implements PipeTransform {
  private readonly clock = inject(Clock);

  transform(value: DateValue, form?: 'dated'): string {
    this.clock.minute();
    return dashed(form && formatDate(value, 'DD/MM/YY HH:mm'), timeAgo(value));
  }
}
