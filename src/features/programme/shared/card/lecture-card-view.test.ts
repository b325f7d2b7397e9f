/*
 * Checks how a session, the organisation and the current time become the view of a card. The table
 * varies one situation per row and compares just the fields it names, and the last test follows
 * one long session through its days.
 */
import { Day } from '@core/time/day.api';
import { Course } from '@repositories/organization/course';
import { sessionParts } from '@repositories/program/lecture-program-data.service';
import { makeUpcomingProgramItemView, shownTimes, type UpcomingProgramItemView } from './lecture-card-view';
import { programItemOf, type Situation } from './program-item.testing';

describe('The card of a session', () => {
  // The default session lasts an hour: 15 minutes after the start, progress is 15 / 60 = 0.25, and
  // minute 61 is just past the end. The year appears in the date only when it is not the current
  // one.
  it.each<[string, Situation, Partial<UpcomingProgramItemView>]>([
    ['before it', { minutesAfterStart: -1 }, { isLive: false, isOver: false }],
    ['a day before it', {}, { date: '1 Jun' }],
    ['a year before it', { minutesAfterStart: -365 * 1440 }, { date: '1 Jun 2026' }],
    ['during it', { minutesAfterStart: 15 }, { isLive: true, isOver: false, progress: 0.25 }],
    ['after it', { minutesAfterStart: 61 }, { isLive: false, isOver: true }],
    ['that is cancelled', { minutesAfterStart: 15, lecture: { eventState: 'CANCELED' } }, { isLive: false, isCancelled: true }],
    ['that is hybrid, in an online event', { org: { course: 'ONLINE' } }, { course: Course.ONLINE }],
    [
      'whose format only the event names',
      { lecture: { orgFormat: 'talk' }, org: { formatLabels: { talk: 'Talk' }, formatColors: { talk: '#336699' } } },
      { format: { label: 'Talk', color: '#336699' } },
    ],
  ])('%s', (_, situation, expected) => {
    const { item, org, now, profile, access } = programItemOf(situation);
    expect(makeUpcomingProgramItemView(item, { org, referenceDate: now, ownProfile: profile, orgAccessPermissions: access })).toMatchObject(
      expected,
    );
  });

  it('of several days has not ended on the first while it runs, and says on the last until when', () => {
    // Months count from zero, so this is noon UTC on 1 June to noon on 3 June. 1440 minutes after
    // the start it is 2 June, the middle day.
    const period = { start: Date.UTC(2026, 5, 1, 12), end: Date.UTC(2026, 5, 3, 12) };
    const { item, org, now } = programItemOf({ lecture: { period }, minutesAfterStart: 1440 });
    const days = sessionParts(item, Day.fromDate(now.now)).map((part) =>
      makeUpcomingProgramItemView(item, { org, referenceDate: now }, part),
    );
    // `isOver` looks at the end of the whole session, `isLive` also at the day of the part, so
    // only the middle day is live.
    expect(days.map(({ isOver, isLive }) => [isOver, isLive])).toEqual([
      [false, false],
      [false, true],
      [false, false],
    ]);
    // The dot accepts whichever space the formatter puts before PM.
    expect(days.map(shownTimes)).toEqual([expect.stringMatching(/^from 2:00.PM$/), 'All day', expect.stringMatching(/^until 2:00.PM$/)]);
  });
});
