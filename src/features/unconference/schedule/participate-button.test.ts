import { OrgAnonConfigId, OrgEventId } from '@core/ids/org-ids';
import { programItemOf, type Situation } from '@features/programme/shared/card/program-item.testing';
import { type ParticipateButton, participateButton } from './participate-button';

const orgEventId = OrgEventId.make('expo', 'talk');
const orgAnonConfigId = OrgAnonConfigId.make('expo', 'visitors');
const visitor = { isAnonymous: true, orgAnonConfigId };

it.each<[string, Situation, ParticipateButton | undefined]>([
  ['participates on site', {}, { label: 'Participate', event: { type: 'ENROLL', orgEventId, isLocal: true } }],
  ['participates from elsewhere', { isRemote: true }, { label: 'Participate', event: { type: 'ENROLL', orgEventId, isLocal: false } }],
  ['accepts an invitation', { invite: {} }, { label: 'Participate', event: { type: 'ACCEPT_INVITE', orgEventId, isLocal: true } }],
  ['leaves', { state: 'ENROLLED' }, { label: 'Participating', isOn: true, event: { type: 'UNENROLL', orgEventId } }],
  ['leaves the waiting list', { state: 'WAITLIST' }, { label: 'Waitlist', isOn: true, event: { type: 'UNENROLL', orgEventId } }],
  ['waits because of a conflict', { state: 'CONFLICT' }, { label: 'Waitlist', isOn: true, event: { type: 'UNENROLL', orgEventId } }],
  ['has just asked for a seat', { state: 'PENDING' }, { label: 'Participation requested', isInProgress: true }],
  ['has just given it up', { state: 'REMOVING' }, { label: 'Cancellation requested', isInProgress: true }],
  ['has a seat while the session runs', { state: 'ENROLLED', lecture: { eventState: 'RUNNING' } }, { label: 'Running...' }],
  ['comes too late', { lecture: { eventState: 'PAST' } }, { label: 'Finished' }],
  ['finds it cancelled', { lecture: { eventState: 'CANCELED' } }, { label: 'Canceled' }],
  ['speaks', { lecture: { iAmSpeaker: true } }, { label: 'You are a speaker' }],
  ['gets seats from the organisers only', { lecture: { enrollment: 'ASSIGNED' } }, undefined],
  [
    'registers first, as a visitor',
    { access: { ...visitor, isRegistrationEnabled: true } },
    { label: 'Participate', event: { type: 'REGISTER_ANON', orgAnonConfigId } },
  ],
  ['cannot register', { access: visitor }, undefined],
])('shows what somebody can do who %s', (_, situation, expected) => {
  const { item, org, profile, access } = programItemOf({ ...situation, lecture: { eventState: 'SCHEDULED', ...situation.lecture } });
  expect(participateButton(item, { org, ownProfile: profile, orgAccessPermissions: access })).toEqual(expected);
});
