import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { Course } from '@repositories/organization/course';
import { EventType } from '@repositories/organization/event-type';
import { mostAppropriateEventType } from './most-appropriate-event-type';

const networking = new PeriodCollection([TimedPeriod.fromStartDate(new Date('2026-06-17T08:00Z'), 120)]);
const participant = (isHere: boolean) => ({ isNormal: () => true, isLocal: () => isHere });
const choose = (isSpotEnabled: boolean, isPhoneSpotEnabled: boolean, isPartnerHere: boolean, now = '2026-06-17T09:10Z') =>
  mostAppropriateEventType(
    { isSpotEnabled, isPhoneSpotEnabled, networking, course: Course.HYBRID },
    participant(isPartnerHere),
    participant(true),
    new ReferenceDate(new Date(now)),
  );

it.each([
  ['video calls, if the event has nothing else', choose(false, true, true), EventType.PHONE_SPOT],
  ['meetings on site, if the event has nothing else', choose(true, false, false), EventType.SPOT],
  ['meetings on site, if both are there', choose(true, true, true), EventType.SPOT],
  ['video calls, if one is not there', choose(true, true, false), EventType.PHONE_SPOT],
  ['video calls, once the times on site are over', choose(true, true, true, '2026-06-17T10:01Z'), EventType.PHONE_SPOT],
])('proposes %s', (_, chosen, expected) => expect(chosen).toBe(expected));

it('refuses an event without meetings', () => {
  expect(() => choose(false, false, true)).toThrow('meeting spots are not enabled');
});
