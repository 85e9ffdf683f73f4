import { inject, Injectable } from '@angular/core';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';

/** Confirms that a resident has picked up a delivery, by scanning the QR code that the gate shows. */
@Injectable({ providedIn: 'root' })
export class PackageService {
  private readonly http = inject(HttpService);

  readonly closeWithQrCode = (condo: string, delivery: string) =>
    this.http.put(v1`condos/${condo}/package/${delivery}/close/qrcode`, {});
}
