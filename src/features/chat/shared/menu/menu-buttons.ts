import type { BlurbModel } from '@repositories/chat/blurb-model';
import { shareable } from '@repositories/chat/blurb-type';

export type StreakMenuButton = 'COPY' | 'SHARE' | 'REPORT' | 'DELETE';

/** What the menu of a message that somebody has written offers, in this order. `isModerator`: the user may delete the messages of others as well. */
export function menuButtons(
  blurb: BlurbModel,
  { isLoggedIn, isModerator }: { readonly isLoggedIn: boolean; readonly isModerator: boolean },
): readonly StreakMenuButton[] {
  const buttons: StreakMenuButton[] = [];
  // A message that has not arrived yet has its own buttons.
  if (blurb.progress) return buttons;
  if ('fulltext' in blurb) buttons.push('COPY');
  if (!isLoggedIn) return buttons;
  if (shareable.includes(blurb.blurbType)) buttons.push('SHARE');
  if (!blurb.isMyself) buttons.push('REPORT');
  if (blurb.isMyself || isModerator) buttons.push('DELETE');
  return buttons;
}
