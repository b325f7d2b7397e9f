/*
 * Builds refusals whose message is already in the reader's language. `translate` picks the text,
 * and `refuse` packs it together with the reason. The refusal is returned, so the caller has to
 * throw it.
 */
import { refuse } from '../server/protocol';
import { type SystemTexts, systemTexts as texts } from '../world/words';
import { type Reader, translate } from './present';

/** Refuses with words for the user, in their language. */
export function refuseWith<const R extends string = 'BAD_REQUEST'>(reader: Reader, words: SystemTexts, reason = 'BAD_REQUEST' as R) {
  return refuse(reason, undefined, translate(reader)(words));
}

export const noAccountYet = texts(
  'This person has no account yet.',
  'Diese Person hat noch kein Konto.',
  'Cette personne n’a pas encore de compte.',
  'Esta persona aún no tiene cuenta.',
  'Esta pessoa ainda não tem conta.',
);
