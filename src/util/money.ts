import { onlyDigits } from './digits';

/** Formats an amount while it is typed, from the cents: "123456" gives "R$ 1.234,56". */
export function formatCurrency(value: string | number | null = '') {
  const digits = onlyDigits(value);
  if (!digits) return '';
  const sign = String(value).includes('-') ? '-' : '';
  const amount = digits.length > 1 ? `${groupDigits(digits.slice(0, -2))},${digits.slice(-2)}` : digits;
  return `R$ ${sign}${amount}`;
}

/** Parses an amount as fields show it; 0 if there is none. */
export function parseCurrency(text?: string | null) {
  const amount = (text ?? '').replace(/[^\d,-]/g, '').replace(',', '.');
  return Number.parseFloat(amount) || 0;
}

/** Formats an amount: 1250000.25 gives "R$ 1.250.000,25". */
export function formatAmount(value: string | number | null = 0) {
  const amount = typeof value === 'string' ? Number.parseFloat(value) : value;
  if (amount === null || !Number.isFinite(amount)) {
    // eslint-disable-next-line no-console -- an amount that is no number is a fault of the record
    console.error('Error parsing value = ', value, 'Error = ', 'not a number');
    return 'R$ 0,00';
  }
  const [whole, cents] = withoutNegativeZero(amount.toFixed(2)).split('.');
  return `R$ ${groupDigits(whole)},${cents}`;
}

function groupDigits(digits: string) {
  return digits.replace(/\B(?=(\d{3})+$)/g, '.');
}

/** Rounding errors in sums can give -0.00. */
function withoutNegativeZero(amount: string) {
  return Number(amount) === 0 ? amount.replace('-', '') : amount;
}
