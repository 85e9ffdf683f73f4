/*
 * Turns a unit into Portuguese text in two forms: joined lines for the list and label-value pairs
 * for the unit's page. Both choose their content by the kind of unit and replace most missing
 * values with a fallback text. The two forms differ in fallback wording and in how they separate
 * phone numbers.
 */
import type { Residence } from '../../models/residence';
import { maskCnpj } from '../../util/documents';
import { formatPhone, maskPhone } from '../../util/phones';
import { formatCep } from '../../util/postal-code';

type Fact = readonly [label: string, value: string];

const NOT_REGISTERED = 'Não cadastrado';

/** "Bloco: A | Número: 12" */
const joinFacts = (...facts: Fact[]) =>
  facts.map(([label, value]) => `${label} ${value || NOT_REGISTERED}`).join(' | ');

/** The lines under a unit's name in the list of units. They depend on the unit's type. */
export function unitLines(unit: Residence): string[] {
  // The extension line comes last for all types, so a type without lines of its own still gets
  // this one.
  return [...linesByType(unit), joinFacts(['Ramal:', unit.extensionLine])];
}

function linesByType(unit: Residence): string[] {
  if (unit.type === 'APARTMENT') return [joinFacts(['Bloco:', unit.block], ['Número:', unit.number])];
  if (unit.isHouse()) {
    // The number is appended outside joinFacts, so a missing one leaves a blank instead of "Não
    // cadastrado".
    return [
      joinFacts(['CEP:', formatCep(unit.zipCode)], ['Quadra:', unit.block], ['Lote:', unit.lot]),
      `${joinFacts(['Rua:', unit.address])} | Número: ${unit.number}`,
    ];
  }
  if (unit.isBusinnes()) {
    // Phones that the mask turns into empty text are dropped. If none remain, the joined text is
    // empty and joinFacts puts in its fallback.
    const phones = unit.phones.map(maskPhone).filter(Boolean).join(', ');
    return [
      joinFacts(['CNPJ:', maskCnpj(unit.cnpj)], ['Empresa:', unit.company]),
      joinFacts(['Telefones:', phones]),
    ];
  }
  return [];
}

const factOrNotInformed = (label: string, value: string): Fact => [label, value || 'Não informado'];

/** The labels and values at the top of a unit's page. They depend on the unit's type. */
export function unitFacts(unit: Residence): Fact[] {
  const numberAndBlock = [factOrNotInformed('Número:', unit.number), factOrNotInformed('Bloco:', unit.block)];
  // The address needs both street and number. "Rua do Sol" without a number gives an empty value,
  // with no fallback text.
  if (unit.isHouse()) {
    return [
      factOrNotInformed('CEP:', formatCep(unit.zipCode)),
      ['Endereço:', unit.address && unit.number && `${unit.address}, ${unit.number}`],
      factOrNotInformed('Quadra:', unit.block),
      factOrNotInformed('Lote:', unit.lot),
    ];
  }
  if (unit.isBusinnes()) {
    return [
      ...numberAndBlock,
      factOrNotInformed('Empresa:', unit.company),
      factOrNotInformed('CNPJ:', maskCnpj(unit.cnpj)),
      ['Telefones:', unit.phones.map(formatPhone).join('\n') || NOT_REGISTERED],
      ['Emails:', unit.emails.join('\n') || NOT_REGISTERED],
    ];
  }
  return unit.type === 'APARTMENT' ? numberAndBlock : [];
}
