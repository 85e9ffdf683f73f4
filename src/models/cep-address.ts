import { reply, text } from './read';

/** The address of a postal code, as the public lookup returns it. For an unknown code all texts are empty. */
export class CepAddress {
  /** The street. */
  readonly logradouro: string;
  /** The district. */
  readonly bairro: string;
  /** The city. */
  readonly localidade: string;
  /** The state's two letters. */
  readonly uf: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this.logradouro = text(sent.logradouro);
    this.bairro = text(sent.bairro);
    this.localidade = text(sent.localidade);
    this.uf = text(sent.uf);
  }

  /** "Avenida Paulista, Bela Vista". Empty for a code that covers a whole town. */
  get streetAndDistrict(): string {
    return [this.logradouro, this.bairro].filter(Boolean).join(', ');
  }

  hasData(): boolean {
    return !!(this.logradouro || this.bairro || this.localidade);
  }
}
