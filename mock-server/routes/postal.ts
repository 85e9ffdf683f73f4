/*
 * Answers lookups of Brazilian postal codes from a small fixed table. The handler checks the
 * format, uses the digits as the table's key and turns the row found into an object with named
 * fields.
 */
import { badRequest } from '../http-error.ts';
import type { Call, Routes } from '../router.ts';

/** Street, complement, district, city, state. A small town has one code for all its streets. */
const addressesByPostalCode: Record<string, [string, string, string, string, string]> = {
  '01001000': ['Praça da Sé', 'lado ímpar', 'Sé', 'São Paulo', 'SP'],
  '01310100': ['Avenida Paulista', 'de 612 a 1510 - lado par', 'Bela Vista', 'São Paulo', 'SP'],
  '04538132': ['Avenida Brigadeiro Faria Lima', '', 'Itaim Bibi', 'São Paulo', 'SP'],
  '13024500': ['Rua das Acácias', 'até 899', 'Jardim das Acácias', 'Campinas', 'SP'],
  '13278000': ['Alameda do Sol', '', 'Vila Solar', 'Valinhos', 'SP'],
  '18130000': ['', '', '', 'São Roque', 'SP'],
  '22021001': ['Avenida Atlântica', '', 'Copacabana', 'Rio de Janeiro', 'RJ'],
  '30130010': ['Praça Sete de Setembro', '', 'Centro', 'Belo Horizonte', 'MG'],
  '40026280': ['Largo do Pelourinho', '', 'Pelourinho', 'Salvador', 'BA'],
  '80020310': ['Rua XV de Novembro', 'lado par', 'Centro', 'Curitiba', 'PR'],
  '90010150': ['Rua dos Andradas', '', 'Centro Histórico', 'Porto Alegre', 'RS'],
};

export const postalRoutes: Routes<Call> = {
  'GET ws/:cep/json': ({ params: { cep = '' } }) => {
    // The table's keys are bare digits, so "01001-000" is refused here instead of ending as an
    // unknown code.
    if (!/^\d{8}$/.test(cep)) throw badRequest('eight digits are required');
    const address = addressesByPostalCode[cep];
    // An unknown code is a normal reply with a flag, so callers must test `erro`.
    if (!address) return { erro: true };
    const [logradouro, complemento, bairro, localidade, uf] = address;
    // Only the first five digits match: "01310100" becomes "01310-100".
    return { cep: cep.replace(/(\d{5})/, '$1-'), logradouro, complemento, bairro, localidade, uf };
  },
};
