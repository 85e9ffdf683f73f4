/**
 * A number as people type it here: "1.000" is a thousand, "1,5" and "1.5" are one and a half. Null without a digit.
 */
export function parseNumber(typed: string): number | null {
  if (!/\d/.test(typed)) return null;
  const figures = typed.replace(/[^\d.,]/g, '');
  const isGrouped = /^[1-9]\d{0,2}(\.\d{3})+$/.test(figures);
  const [, whole, fraction] = (!isGrouped && /^(.*)[.,](\d*)$/.exec(figures)) || [figures, figures, ''];
  const size = Number(`${whole.replace(/\D/g, '')}.${fraction}`);
  return /^\D*[-−]/.test(typed) ? -size : size;
}

/** As a field shows it: 1000.5 reads "1000,5". */
export function formatNumber(number: number) {
  return String(number).replace('.', ',');
}
