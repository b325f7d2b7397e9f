import { ReferenceDate } from '@core/time/reference-date';
import type { Discussion } from './discussions.service';
import { joinButton } from './join-button';

it.each([
  ['Room is full', false, { phoneId: 'call', iAmMember: true }, 25],
  ['You are in this call', false, { phoneId: 'own', iAmMember: true }, 25],
  ['Join discussion', true, { phoneId: 'call', iAmMember: true }, 24],
  ['Join discussion', true, { phoneId: 'call', iAmMember: false }, 0, 61],
  ['Waiting for participants', false, { iAmMember: true }, 0],
  ['Start discussion', true, { iAmMember: false }, 0, 59],
  ['Discussion is over', false, { iAmMember: false }, 0, 61],
  ['Join discussion', true, { iAmMember: false }, undefined],
  ['Discussion is over', false, { iAmMember: false }, 0, 0, true],
  ['Join discussion', true, { phoneId: 'call', iAmMember: false }, 1, 0, true],
])('offers "%s"', (label, isEnabled, chat, count, minutes = 0, isAbandoned = false) => {
  const at = (minute: number) => new Date(minute * 60_000);
  const discussion = { lecture: { period: { end: at(60) } }, chat, count, isAbandoned } as Discussion;
  expect(joinButton(discussion, new ReferenceDate(at(minutes)), 'own')).toMatchObject({ label, isEnabled });
});
