import { refuse } from '../server/protocol';
import type { SystemTexts } from '../world/words';
import { type Reader, translate } from './present';

/** Refuses with words for the user, in their language. */
export function refuseWith<const R extends string = 'BAD_REQUEST'>(reader: Reader, words: SystemTexts, reason = 'BAD_REQUEST' as R) {
  return refuse(reason, undefined, translate(reader)(words));
}
