import type { Residence } from '../../models/residence';
import { maskCnpj } from '../../util/documents';
import { formatPhone, maskPhone } from '../../util/phones';
import { formatCep } from '../../util/postal-code';

type Fact = readonly [label: string, value: string];

const NOT_REGISTERED = 'Não cadastrado';

const line = (...facts: Fact[]) =>
  facts.map(([label, value]) => `${label} ${value || NOT_REGISTERED}`).join(' | ');

/** What a row of the units' list tells of its unit, by its type. */
export function unitLines(unit: Residence): string[] {
  return [...ownLines(unit), line(['Ramal:', unit.extensionLine])];
}

function ownLines(unit: Residence): string[] {
  if (unit.type === 'APARTMENT') return [line(['Bloco:', unit.block], ['Número:', unit.number])];
  if (unit.isHouse()) {
    return [
      line(['CEP:', formatCep(unit.zipCode)], ['Quadra:', unit.block], ['Lote:', unit.lot]),
      `${line(['Rua:', unit.address])} | Número: ${unit.number}`,
    ];
  }
  if (unit.isBusinnes()) {
    const phones = unit.phones.map(maskPhone).filter(Boolean).join(', ');
    return [line(['CNPJ:', maskCnpj(unit.cnpj)], ['Empresa:', unit.company]), line(['Telefones:', phones])];
  }
  return [];
}

const told = (label: string, value: string): Fact => [label, value || 'Não informado'];

/** What the page of a unit tells of it, by its type. */
export function unitFacts(unit: Residence): Fact[] {
  const place = [told('Número:', unit.number), told('Bloco:', unit.block)];
  if (unit.isHouse()) {
    return [
      told('CEP:', formatCep(unit.zipCode)),
      ['Endereço:', unit.address && unit.number && `${unit.address}, ${unit.number}`],
      told('Quadra:', unit.block),
      told('Lote:', unit.lot),
    ];
  }
  if (unit.isBusinnes()) {
    return [
      ...place,
      told('Empresa:', unit.company),
      told('CNPJ:', maskCnpj(unit.cnpj)),
      ['Telefones:', unit.phones.map(formatPhone).join('\n') || NOT_REGISTERED],
      ['Emails:', unit.emails.join('\n') || NOT_REGISTERED],
    ];
  }
  return unit.type === 'APARTMENT' ? place : [];
}
