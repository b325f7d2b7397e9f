const numbers = new Intl.NumberFormat($localize.locale);
const percents = new Intl.NumberFormat($localize.locale, { style: 'percent' });

/** A number as the user's language writes it, as in "10,023". */
export function numberText(count: number): string {
  return numbers.format(count);
}

/** A number of hundredths, as in "45%", which is "45 %" in German. */
export function percentText(percentage: number): string {
  return percents.format(percentage / 100);
}
