import { TestBed } from '@angular/core/testing';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { TimezoneService } from '@core/time/timezone.service';
import { LectureDatesService } from './lecture-dates.service';

const [BERLIN, PARIS, NEW_YORK] = ['Europe/Berlin', 'Europe/Paris', 'America/New_York'];

function datesIn(olsonName: string): LectureDatesService {
  TestBed.configureTestingModule({ providers: [{ provide: TimezoneService, useValue: { local: () => ({ olsonName }) } }] });
  return TestBed.inject(LectureDatesService);
}

const summerNight = TimedPeriod.fromStartDate(new Date('2026-07-01T23:00Z'), 45);
const inBerlin = '1:00 – 1:45 AM, 2 July 2026';
const inNewYork = '7:00 – 7:45 PM, 1 July 2026';

it.each([
  ['names no zone where the clocks agree', PARIS, BERLIN, BERLIN, [inBerlin]],
  ['names none for an event without one', NEW_YORK, NEW_YORK, '', [inNewYork]],
  ['names both where they differ', NEW_YORK, BERLIN, BERLIN, [`${inBerlin}, Local Event Time (GMT+2)`, `${inNewYork}, Device time (EDT)`]],
  ['puts the chosen zone first', NEW_YORK, NEW_YORK, BERLIN, [`${inNewYork}, Device time (EDT)`, `${inBerlin}, Local Event Time (GMT+2)`]],
])('%s', (_, device, shown, event, expected) => {
  const lines = datesIn(device).lines(summerNight, shown, event);
  expect(lines.map(({ times, day, timezone }) => [times, day, timezone].filter(Boolean).join(', ').replace(/\s/g, ' '))).toEqual(expected);
});

it('names both zones of a session at whose end the clocks have changed, also where they agree at its start', () => {
  const marathon = TimedPeriod.fromStartDate(new Date('2027-03-27T17:00Z'), 26 * 60);
  expect(
    datesIn('Africa/Lagos')
      .lines(marathon, BERLIN, BERLIN)
      .map(({ times, timezone }) => `${times.replace(/\s/g, ' ')}, ${timezone}`),
  ).toEqual([
    'Sat, 27 Mar, 6:00 PM – Sun, 28 Mar, 9:00 PM, Local Event Time (GMT+1, at the end GMT+2)',
    'Sat, 27 Mar, 6:00 PM – Sun, 28 Mar, 8:00 PM, Device time (GMT+1)',
  ]);
});

it.each([
  ['names both days of a session that goes on into the next afternoon', 19, 'Tue, 16 Jun, 8:00 PM – Wed, 17 Jun, 3:00 PM', undefined],
  ['names one of what ends in the night', 9, '8:00 PM – 5:00 AM', '16 June 2026'],
])('%s', (_, hours, times, day) => {
  const [line, ...others] = datesIn(BERLIN).lines(TimedPeriod.fromStartDate(new Date('2026-06-16T18:00Z'), hours * 60), BERLIN, BERLIN);
  expect([line!.times.replace(/\s/g, ' '), line!.day, others]).toEqual([times, day, []]);
});

it.each([
  [new Day(2026, 2, 11), 'Wed'],
  [new Day(2026, 3, 11), 'Apr'],
  [new Day(2027, 2, 11), 'Mar 2027'],
])('tells %s from a day in March 2026 by "%s"', (start, label) => {
  expect(datesIn(BERLIN).day(start, new Day(2026, 2, 1))).toMatchObject({ label, dayOfMonth: 11 });
});
