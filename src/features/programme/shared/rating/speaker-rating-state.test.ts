/*
 * Feeds profile, event and visitor combinations through makeSpeakerRatingState and compares the
 * outcome. Each row overrides only what differs from a base case: a speaker rated by others, at an
 * event with public ratings, seen by someone who is no visitor. The expected value undefined means
 * that no rating is to be shown or requested at all.
 */
import { RegistrationOption } from '@core/session/claims.api';
import { makeSpeakerRatingState } from './speaker-rating-state';

/**
 * Scores are fractions of the maximum, so 0.7 of five stars is the 3.5 below; an own score of 0.78
 * gives 3.9, rounded to 4.
 */
const pub = { score: 0.7, count: 4 };
const average = { stars: 3.5, count: 4 };

/**
 * Without a registrationOption the visitor argument is false, as for a user who is signed in.
 */
function state({ profile = {}, event = {}, registrationOption = undefined as RegistrationOption | undefined }) {
  return makeSpeakerRatingState(
    { isSpeaker: true, isMyself: false, rating: { pub }, ...profile } as never,
    { isSpeakerRatingEnabled: true, isSpeakerRatingPublic: true, ...event } as never,
    registrationOption ? ({ registrationOption, getId: () => 'door' } as never) : false,
  );
}

it.each([
  ['nobody has rated', { profile: { rating: {} } }, { canRate: true, own: 0 }],
  ['only others have rated', {}, { canRate: true, own: 0, pub: average }],
  ['the user has rated', { profile: { rating: { pub, own: { score: 0.78 } } } }, { canRate: true, own: 4, pub: average }],
  ['ratings are not public', { event: { isSpeakerRatingPublic: false } }, { canRate: true, own: 0 }],
  ['ratings are off', { event: { isSpeakerRatingEnabled: false } }, undefined],
  ['it is no speaker', { profile: { isSpeaker: false } }, undefined],
  ['it is the user', { profile: { isMyself: true } }, { canRate: false, own: 0, pub: average }],
  ['it is the user, whom nobody has rated', { profile: { isMyself: true, rating: {} } }, undefined],
  [
    'a visitor can register',
    { registrationOption: RegistrationOption.MIVORA },
    { canRate: true, own: 0, pub: average, orgAnonConfigId: 'door' },
  ],
  ['a visitor cannot', { registrationOption: RegistrationOption.NONE }, { canRate: false, own: 0, pub: average, orgAnonConfigId: 'door' }],
])("knows a speaker's rating when %s", (_, situation, expected) => {
  // toEqual ignores properties that are undefined, so rows may leave out pub, orgProfileId and
  // orgAnonConfigId.
  expect(state(situation)).toEqual(expected);
});
