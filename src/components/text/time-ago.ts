import { inject, Injectable, Pipe, PipeTransform, signal } from '@angular/core';
import { DateValue, timeAgo } from '../../text/dates';

@Injectable({ providedIn: 'root' })
class Clock {
  readonly minute = signal(0);

  constructor() {
    setInterval(() => this.minute.update(minute => minute + 1), 60_000);
  }
}

/** `{{ comment.createdAt | timeAgo }}` reads "há 2 horas", and goes on counting while it is shown. */
@Pipe({ name: 'timeAgo', pure: false })
export class TimeAgoPipe implements PipeTransform {
  private readonly clock = inject(Clock);

  transform(value: DateValue): string {
    this.clock.minute();
    return timeAgo(value);
  }
}
