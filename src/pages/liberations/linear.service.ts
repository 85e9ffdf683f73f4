import { inject, Injectable } from '@angular/core';
import { reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { one } from '../../services/http/replies';

/** The controller of a condominium's gates. */
@Injectable({ providedIn: 'root' })
export class LinearService {
  private readonly http = inject(HttpService);

  /** The text of a new code. The controller refuses inside a reply that looks fine. */
  async generateResidentQrCode(condo: string): Promise<string> {
    return one(await this.http.get(v1`condos/${condo}/linear/fastQrCode`), raw => {
      const { resp_qr_code, qr_code } = reply(reply(raw).result);
      return (resp_qr_code === 'OK' && text(qr_code)) || null;
    });
  }
}
