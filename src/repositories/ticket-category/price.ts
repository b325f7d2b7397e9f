/**
 * Formats euro amounts for the app's locale, with one shared formatter.
 */
const euros = new Intl.NumberFormat($localize.locale, { style: 'currency', currency: 'EUR' });

/** "€59.50" */
export function formatPrice(price: number): string {
  return euros.format(price);
}
