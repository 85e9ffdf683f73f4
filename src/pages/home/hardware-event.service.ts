import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v2 } from '../../services/http/path';

@Injectable({ providedIn: 'root' })
export class HardwareEventService {
  private readonly http = inject(HttpService);

  /** Raises the alarm: somebody in the condominium is in danger. */
  readonly createPanic = (condo: string) => this.http.post(v2`panics/${condo}`, {});
}
