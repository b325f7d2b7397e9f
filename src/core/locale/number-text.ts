const numbers = new Intl.NumberFormat($localize.locale);

/** A number as the user's language writes it, as in "10,023". */
export function numberText(count: number): string {
  return numbers.format(count);
}
