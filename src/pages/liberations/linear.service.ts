import { inject, Injectable } from '@angular/core';
import { reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { one } from '../../services/http/replies';

/** The controller that opens a condominium's gates. */
@Injectable({ providedIn: 'root' })
export class LinearService {
  private readonly http = inject(HttpService);

  /** The text of a new QR code. When the controller refuses to make one, the service still replies with success. */
  async generateResidentQrCode(condo: string): Promise<string> {
    return one(await this.http.get(v1`condos/${condo}/linear/fastQrCode`), raw => {
      const { resp_qr_code, qr_code } = reply(reply(raw).result);
      return (resp_qr_code === 'OK' && text(qr_code)) || null;
    });
  }
}
