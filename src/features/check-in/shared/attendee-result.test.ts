/*
 * Checks the texts and flags that `attendeeResult` makes of a check-in, without any services. The
 * cases cover the resolutions of an answered check-in, the kinds of error, and the role of a
 * speaker. `toMatchObject` compares only the fields that a row names, so icons, for instance, are
 * not checked.
 */
import { CheckInResolution } from '@repositories/enrollment/enrollment.api';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { attendeeResult } from './attendee-result';

const orgProfile = { profileId: 'ann', fullName: 'Ann Lind', jobTitle: 'Pilot', companyName: 'Quayline' } as OrgProfileProjection;
const { CHECKED_IN, NOT_ENROLLED, OVER_CAPACITY, WAITLISTED } = CheckInResolution;

it.each([
  [CHECKED_IN, undefined, { title: 'Success', tone: 'success' }],
  [WAITLISTED, undefined, { title: 'On waitlist', tone: 'warning', staysOpen: true, canForce: true }],
  [NOT_ENROLLED, undefined, { title: 'Not registered', tone: 'error', staysOpen: true, canForce: true }],
  [OVER_CAPACITY, undefined, { title: 'Session beyond capacity', tone: 'error', staysOpen: true, canForce: true }],
  [OVER_CAPACITY, { checkIns: 24, capacity: 24 }, { title: 'Session beyond capacity: 24 / 24', canForce: true }],
])('says who came to a session, and what the organiser may overrule: %s', (resolution, count, expected) => {
  const result = attendeeResult({ status: 'SUCCESS', model: { orgProfile, resolution } }, { count });
  expect(result).toMatchObject({ ...expected, person: { fullName: 'Ann Lind', lines: ['Pilot', 'Quayline'] } });
  // A success leaves `canForce` out, hence the conversion to a boolean.
  expect(!!result.canForce).toBe(resolution !== CHECKED_IN);
});

it.each([
  ['a refused code', 'CheckInLectureReason.NOT_FOUND', undefined, { title: 'Not a valid code' }],
  ['a refused person', 'CheckInLectureReason.FORBIDDEN', 'Ann Lind', { reason: 'Ann Lind could not be checked in.' }],
  ['a lost connection', undefined, undefined, { title: 'Not checked in', reason: 'No connection', tone: 'warning' }],
])('tells %s from the others, and offers nothing', (_, reason, fullName, expected) => {
  // Every row has the same message, but it is expected as the reason only where the error has none
  // of its own.
  const result = attendeeResult({ status: 'ERROR', reason, message: 'No connection' }, {}, fullName);
  expect(result).toMatchObject({ ...expected, staysOpen: true });
  expect(result.canForce).toBeFalsy();
});

it('names the part that somebody has in the session', () => {
  // The faked `getRole` gives the same role for anybody. So Bo's case, where Ann is not among the
  // speakers, shows that the list decides whether there is a label at all.
  const roleIn = (speakers: readonly string[], role: SpeakerRole) =>
    attendeeResult(
      { status: 'SUCCESS', model: { orgProfile, resolution: CHECKED_IN } },
      { lecture: { speakers, speakerRoles: { getRole: () => role, filter: () => [] } } },
    ).person?.speakerRole;
  expect([roleIn(['ann'], SpeakerRole.NONE), roleIn(['ann'], SpeakerRole.MODERATOR), roleIn(['bo'], SpeakerRole.NONE)]).toEqual([
    'Speaker',
    'Moderator',
    undefined,
  ]);
});
