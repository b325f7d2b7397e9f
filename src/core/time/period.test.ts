/*
 * Checks the kind, length and days of periods, their way through JSON, and the bounds of a
 * collection. The helpers make dates in May 2024, so cases differ only in days, hours and minutes.
 */
import { Day } from './day.api';
import { AllDayPeriod, Period, PeriodCollection, PeriodType, TimedPeriod } from './period.api';
import { periodOn } from './period.testing';

/**
 * Hours from 24 on run into the next day: `at(25)` is 1:00 on 2 May.
 */
const at = (hour: number, minute = 0) => new Date(2024, 4, 1, hour, minute);
const may = (day: number) => new Day(2024, 4, day);
const timed = (start: string, end: string) => TimedPeriod.fromDates(new Date(start), new Date(end));

describe('Period', () => {
  // The last columns are the minutes and the days. 240 minutes from 20:00 end at midnight and stay
  // on one day; one minute more reaches a second. Days in the wrong order shrink to the first.
  it.each([
    ['an instant', TimedPeriod.fromDates(at(10), at(10)), PeriodType.INSTANT, 0, 1],
    ['an hour', periodOn(may(1), 10, 0, 60), PeriodType.TIME, 60, 1],
    ['an evening until midnight', TimedPeriod.fromDates(at(20), at(24)), PeriodType.TIME, 240, 1],
    ['a night', TimedPeriod.fromStartDate(at(20), 241), PeriodType.TIME, 241, 2],
    ['a day', AllDayPeriod.fromDays(may(1)), PeriodType.FULL_DAY, 1440, 1],
    ['a day between midnights', AllDayPeriod.fromDates(at(0), at(24)), PeriodType.FULL_DAY, 1440, 1],
    ['the days of two instants', AllDayPeriod.fromDates(at(10), at(25)), PeriodType.MULTI_DAY, 2880, 2],
    ['a number of days', AllDayPeriod.fromStartDate(at(10), 3), PeriodType.MULTI_DAY, 4320, 3],
    ['days in the wrong order', AllDayPeriod.fromDays(may(3), may(1)), PeriodType.FULL_DAY, 1440, 1],
  ])('knows its kind and length, and travels: %s', (_, period, periodType, duration, days) => {
    expect(period).toMatchObject({ periodType, duration });
    expect([period.numOfDays(), period.isSingleDay()]).toEqual([days, days === 1]);
    // `equals` compares keys, so kind, start and end all have to survive the text.
    expect(Period.fromJson(JSON.parse(JSON.stringify(period.toJson()))).equals(period)).toBe(true);
  });

  // Berlin is two hours ahead in May, so 22:00 in UTC is its midnight. All-day periods ignore the
  // zone.
  it.each<[string, Period, string, number[]]>([
    ['an evening until midnight', timed('2024-05-05T20:00Z', '2024-05-05T22:00Z'), 'Europe/Berlin', [5, 5]],
    ['a minute longer', timed('2024-05-05T20:00Z', '2024-05-05T22:01Z'), 'Europe/Berlin', [5, 6]],
    ['the same time in another zone', timed('2024-05-05T20:00Z', '2024-05-05T22:00Z'), 'Asia/Tokyo', [6, 6]],
    ['an instant at midnight', timed('2024-05-05T22:00Z', '2024-05-05T22:00Z'), 'Europe/Berlin', [6, 6]],
    ['whole days', AllDayPeriod.fromDays(may(5), may(7)), 'Pacific/Auckland', [5, 7]],
  ])('finds its days in a time zone: %s', (_, period, zone, expected) => {
    expect(period.daysIn(zone)).toEqual(expected.map(may));
  });

  // Both last from midnight to midnight, but the key begins with the kind.
  it('differs from a period of another kind with the same bounds', () => {
    expect(AllDayPeriod.fromDays(may(1)).equals(TimedPeriod.fromDates(at(0), at(24)))).toBe(false);
  });
});

describe('PeriodCollection', () => {
  // Out of order on purpose of the bounds: the earliest start is in the second period and the
  // latest end in the third.
  const collection = new PeriodCollection([
    TimedPeriod.fromDates(at(14), at(15)),
    AllDayPeriod.fromDays(may(1)),
    TimedPeriod.fromDates(at(9), at(26)),
  ]);

  it('spans its periods', () => {
    expect(collection.boundingPeriod()).toEqual(TimedPeriod.fromDates(at(0), at(26)));
    // An empty collection can be made; only asking for its bounds throws.
    expect(() => new PeriodCollection([]).start).toThrow('collection is empty');
  });

  it('travels with its kinds of period, or as instants', () => {
    expect(PeriodCollection.fromJson(collection.toPeriodJson().periods)).toEqual(collection);
    // `toJson` drops the kind, so the whole day comes back as a timed period between two
    // midnights.
    expect(PeriodCollection.fromJson(collection.toJson())).toEqual(new PeriodCollection(collection.periods.map((it) => it.toTimed())));
    expect(PeriodCollection.fromJson(null).isEmpty()).toBe(true);
  });
});
