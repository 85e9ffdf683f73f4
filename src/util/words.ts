export const UF_LIST = [
  ...['AC', 'AL', 'AM', 'AP', 'BA', 'CE', 'DF', 'ES', 'GO', 'MA', 'MG', 'MS', 'MT', 'PA'],
  ...['PB', 'PE', 'PI', 'PR', 'RJ', 'RN', 'RS', 'RO', 'RR', 'SC', 'SE', 'SP', 'TO'],
];

export const WEEK_DAY_NAMES = {
  SUNDAY: 'Domingo',
  MONDAY: 'Segunda-feira',
  TUESDAY: 'Terça-feira',
  WEDNESDAY: 'Quarta-feira',
  THURSDAY: 'Quinta-feira',
  FRIDAY: 'Sexta-feira',
  SATURDAY: 'Sábado',
};

export type WeekDay = keyof typeof WEEK_DAY_NAMES;

export const WEEK_DAY_SHORT_NAMES: Record<WeekDay, string> = {
  SUNDAY: 'Dom',
  MONDAY: 'Seg',
  TUESDAY: 'Ter',
  WEDNESDAY: 'Qua',
  THURSDAY: 'Qui',
  FRIDAY: 'Sex',
  SATURDAY: 'Sáb',
};

const alphabet = new Intl.Collator('pt-BR');

/** For `sort`: alphabetical order in Portuguese, "Área" before "Câmeras". */
export function compareTexts(a: string, b: string) {
  return alphabet.compare(a, b);
}

/** "RESIDENCIAL das FLORES" becomes "Residencial Das Flores". */
export function capitalize(text = '') {
  return text
    .split(' ')
    .map(word => capitalizeFirstLetter(word.toLowerCase()))
    .join(' ');
}

/** Returns "" for a missing text, so that `||` can provide a default. */
export function capitalizeFirstLetter(text?: string | null) {
  return text ? text.charAt(0).toUpperCase() + text.slice(1) : '';
}

/** Splits a full name: the first word is the first name. */
export function splitName(name: string) {
  const [firstName, ...rest] = name.trim().split(/\s+/);
  return { firstName, lastName: rest.join(' ') };
}

/** Joins the texts that aren't empty: "Thor - Cão". */
export function joinWithDash(...texts: readonly (string | undefined)[]) {
  return texts.filter(Boolean).join(' - ');
}
