import { numberText } from '@core/locale/number-text';

const unknown = $localize`:@@org_admin.losses.unknown:number unknown`;

/** Undefined if it could not be read. */
export const countText = (count?: number) => (count === undefined ? unknown : numberText(count));

/** A sentence for `losses` of a card, such as "Meetings: 12. They …"; '' if nobody is concerned. The count is undefined if it could not be read. */
export async function lossOf(
  count: number | undefined | Promise<number | undefined>,
  sentence: (count: string) => string,
): Promise<string> {
  const known = await count;
  return known === 0 ? '' : sentence(countText(known));
}

/** Of a question before a change: whether those whom it hits learn of it. All such questions say it in these words. */
export function mailText(isSent: boolean): string {
  return isSent
    ? $localize`:@@org_admin.losses.emailed:The people concerned get an email, unless they have turned that off.`
    : $localize`:@@org_admin.losses.no_mail:Nobody gets an email about it.`;
}
