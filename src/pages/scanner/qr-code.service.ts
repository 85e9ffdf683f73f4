import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';

/** The commands of printed QR codes. */
@Injectable({ providedIn: 'root' })
export class QrCodeService {
  private readonly http = inject(HttpService);

  /** Opens the gate for a resident who has a printed code. */
  readonly parseResidentQRCode = (serial: string) => this.http.put(v1`qr-code/resident`, { serial });
}
