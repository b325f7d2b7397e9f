/*
 * Checks the order and choice of meetings for each filter, and the badge for each mix of kind,
 * state, staff and reader. Both suites run on plain objects and a fixed date, so no services are
 * needed.
 */
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { BoothQueryFilter } from '@repositories/event/event-booth.api';
import { EventState } from '@repositories/event/event-readers';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import { meetingBadge } from './meeting-badge';
import { selectMeetings } from './select-meetings';

describe('selectMeetings', () => {
  const { SCHEDULED, SCHEDULED_ONE, PAST, VOTING_TWO } = EventState;
  // The numbers are milliseconds since the epoch, and each period lasts 9 of them.
  const at = (minute: number) => TimedPeriod.fromDates(new Date(minute), new Date(minute + 9));
  const meeting = (name: string, ctime: number, start: number, eventState: EventState) => ({
    ...{ name, eventState, ctime: new Date(ctime), period: at(start), periodCollection: new PeriodCollection([]) },
  });
  // The date in the test is 50: 'over' ended at 19, while 'running' lasts from 45 to 54 and so
  // still counts as upcoming. 'proposed' has no fixed period, and its first proposal at 55 sorts
  // it between 'running' and 'open'.
  const meetings = [
    meeting('late', 1, 80, SCHEDULED),
    meeting('over', 5, 10, PAST),
    meeting('running', 2, 45, SCHEDULED),
    meeting('open', 4, 60, SCHEDULED_ONE),
    { ...meeting('proposed', 3, 0, VOTING_TWO), period: undefined, periodCollection: new PeriodCollection([at(55), at(90)]) },
  ];

  // LATEST goes by the second argument, the booking time, from 5 down to 1, and keeps 'over'.
  it.each([
    [BoothQueryFilter.LATEST, 'over open proposed running late'],
    [BoothQueryFilter.UPCOMING, 'running proposed open late'],
    [BoothQueryFilter.UNCONFIRMED, 'proposed open'],
  ])('%s: %s', (filter, expected) => {
    const selected = selectMeetings(meetings, filter, new ReferenceDate(new Date(50)));
    expect(selected.map(({ name }) => name).join(' ')).toBe(expected);
  });
});

describe('meetingBadge', () => {
  const { SCHEDULED, SCHEDULED_ONE, PAST } = EventState;
  const { BOOTH, PHONE_BOOTH } = EventType;
  // 'anna' booked each of these meetings, so her name among the admins does not count as staff;
  // 'luca' does.
  it.each([
    [BOOTH, SCHEDULED_ONE, ['anna'], false, '+ Please confirm!'],
    [BOOTH, SCHEDULED_ONE, ['anna'], true, 'Waiting for confirmation'],
    [BOOTH, SCHEDULED, ['anna'], false, 'Meeting accepted + assign staff members'],
    [PHONE_BOOTH, SCHEDULED, ['anna'], true, 'Video call accepted + assign staff members'],
    [PHONE_BOOTH, SCHEDULED, ['anna', 'luca'], false, 'Video call accepted'],
    [BOOTH, SCHEDULED, ['anna', 'declining'], false, 'Meeting accepted + assign staff members'],
    [BOOTH, PAST, ['anna'], false, ''],
  ])('%s, %s, with %s, booked by the reader: %s', (eventType, eventState, admins, iAmCreator, expected) => {
    // An admin who has answered no is not staff either, which is why the row with 'declining'
    // still asks for some.
    const rsvp = new Map([['declining', MeetingReply.NO]]);
    const badge = meetingBadge({ eventType, eventState, admins, iAmCreator, creator: 'anna', rsvp });
    // No badge at all gives an empty text, as expected for the past meeting without staff.
    expect([badge?.message, badge?.request].filter(Boolean).join(' ')).toBe(expected);
  });
});
