import { maxStars } from '@ui-kit/rating/star-choices';

const tenths = new Intl.NumberFormat($localize.locale, { minimumFractionDigits: 1, maximumFractionDigits: 1 });

/** The average of several ratings from 0 to 1, as in "4.3 (12)". */
export function averageStars({ score, count }: { readonly score: number; readonly count?: number }): string {
  return tenths.format(maxStars * score) + (count === undefined ? '' : ` (${count})`);
}
