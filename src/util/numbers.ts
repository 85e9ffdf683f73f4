/**
 * Parses a number as Brazilians type it: "1.000" is a thousand, "1,5" and "1.5" are one and a half. Null without a
 * digit.
 */
export function parseNumber(typed: string): number | null {
  if (!/\d/.test(typed)) return null;
  const figures = typed.replace(/[^\d.,]/g, '');
  const isGrouped = /^[1-9]\d{0,2}(\.\d{3})+$/.test(figures);
  const [, whole, fraction] = (!isGrouped && /^(.*)[.,](\d*)$/.exec(figures)) || [figures, figures, ''];
  const size = Number(`${whole.replace(/\D/g, '')}.${fraction}`);
  return /^\D*[-−]/.test(typed) ? -size : size;
}

/** Formats a number for a field: 1000.5 gives "1000,5". */
export function formatNumber(number: number) {
  return String(number).replace('.', ',');
}
