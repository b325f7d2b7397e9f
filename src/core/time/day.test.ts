/*
 * Checks that days are made, ordered and turned into instants by the calendar, mostly around leap
 * days and clock changes. The device's zone is stubbed before each test and put back after it.
 * Expected instants are mostly written in UTC, so that they do not move with the device.
 */
import { Day } from './day.api';
import { deviceZone } from './home-zone';

describe('Day', () => {
  beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
  // Without this, a stubbed zone or the faked `resolvedOptions` would reach the tests that follow.
  afterEach(() => {
    vi.unstubAllEnvs();
    vi.restoreAllMocks();
  });

  // 22:30 in UTC is already 0:30 of the next day in Berlin, two hours ahead since that morning,
  // and 2:30 is still 22:30 of the day before in New York.
  it.each([
    ['a day after the end of its month', new Day(2024, 0, 32), '2024-02-01'],
    ['a month after the end of its year', new Day(2023, 12, 1), '2024-01-01'],
    ['the day before the 1st of March of a leap year', new Day(2024, 2, 1).previousDay(), '2024-02-29'],
    ['days ahead', Day.makeFutureDay(new Day(2024, 2, 30), 3), '2024-04-02'],
    ['the day of an instant in a zone', Day.fromDate(new Date('2024-03-31T22:30Z'), 'Europe/Berlin'), '2024-04-01'],
    ['the day of an instant on the device, where no zone is known', Day.fromDate(new Date(2024, 2, 31, 23), ''), '2024-03-31'],
    ['the day of an instant in a zone behind', Day.fromDate(new Date('2024-04-01T02:30Z'), 'America/New_York'), '2024-03-31'],
    ['a text', Day.fromString('2024-02-29T10:00'), '2024-02-29'],
    ['JSON', Day.fromJson(new Day(2024, 11, 31).toJson()), '2024-12-31'],
  ])('is made from %s', (_, day, expected) => {
    // A template calls `toString`; joining with `+` would call `valueOf` and give milliseconds.
    expect(`${day}`).toBe(expected);
  });

  it('refuses JSON with an unknown month', () => {
    // Parsed from text because the result is `any`: the type of `fromJson` would not let this
    // month through.
    expect(() => Day.fromJson(JSON.parse('[2024, "MRZ", 1]'))).toThrow('MRZ is not a month');
  });

  it('is ordered by a key whose month counts from 0', () => {
    const days = [new Day(2024, 0, 1), new Day(2023, 11, 31), new Day(2024, 1, 29)];
    expect(days.sort(Day.chronologicalCmp).map(({ key }) => key)).toEqual([20231131, 20240001, 20240129]);
  });

  it('has its own length when the clocks change, and is still one day', () => {
    const change = new Day(2024, 2, 31);
    expect(change.startDate()).toEqual(new Date('2024-03-30T23:00Z'));
    expect(change.endDate()).toEqual(new Date('2024-03-31T22:00Z'));
    // Counted between midnights in UTC, so a day of 23 hours still makes exactly 1.
    expect(change.nextDay().daysSince(change)).toBe(1);
    expect(change.daysSince(change.nextDay())).toBe(-1);
  });

  // The optional last column is the second instant of a time that comes twice. For 2:30 on 28
  // March in Berlin, the offsets of one and two hours give 1:30 and 0:30 in UTC; neither shows
  // 2:30, so the first is taken.
  it.each([
    ['Europe/Berlin', '2027-04-03', '02:30', '2027-04-03T00:30Z'],
    ['Europe/Berlin', '2027-03-28', '00:00', '2027-03-27T23:00Z'],
    ['Europe/Berlin', '2027-03-28', '01:59', '2027-03-28T00:59Z'],
    ['Europe/Berlin', '2027-03-28', '02:30', '2027-03-28T01:30Z'], // there is none: 3:30
    ['Europe/Berlin', '2027-03-28', '03:00', '2027-03-28T01:00Z'],
    ['Europe/Berlin', '2027-10-31', '02:30', '2027-10-31T00:30Z', '2027-10-31T01:30Z'],
    ['Europe/Berlin', '2027-10-31', '03:00', '2027-10-31T02:00Z'],
    ['America/New_York', '2027-03-14', '02:30', '2027-03-14T07:30Z'], // there is none: 3:30
    ['America/New_York', '2027-11-07', '01:30', '2027-11-07T05:30Z', '2027-11-07T06:30Z'],
    ['Africa/Cairo', '2027-04-30', '00:00', '2027-04-29T22:00Z'], // there is none: 1:00
    ['Asia/Kolkata', '2027-03-28', '02:30', '2027-03-27T21:00Z'],
  ])('has the same instants on every device: in %s on %s at %s', (zone, date, time, expected, second = expected) => {
    const [hour, minute] = time.split(':').map(Number) as [number, number];
    const instants = ['Europe/Berlin', 'America/New_York', 'Asia/Kolkata', zone].map((device, i) => {
      vi.stubEnv('TZ', device);
      const [day, there] = [Day.fromString(date), i < 3 ? zone : undefined];
      const first = day.instantAt(60 * hour + minute, there);
      // With the first instant as `after`, only a later one that shows the same time can replace
      // it; where there is none, the same instant comes again.
      return [first, day.instantAt(60 * hour + minute, there, first)];
    });
    expect(instants).toEqual(Array(4).fill([new Date(expected), new Date(second)]));
  });

  it.each([
    ['Europe/Berlin', new Day(2024, 2, 31), '2024-03-30T23:00Z'],
    ['Australia/Sydney', new Day(2024, 9, 6), '2024-10-05T14:00Z'],
  ])('begins at midnight in %s, also when the clocks change', (zone, day, start) => {
    expect(day.startDate(zone)).toEqual(new Date(start));
  });

  it.each([
    ['Asia/Tokyo', '2024-04-01'],
    ['Etc/Unknown', '2024-03-31'], // as browsers call it where the device does not know its own
  ])('falls on a date on every device, also in %s', (timeZone, expected) => {
    // Taken before the spy replaces it, since the mock calls it for all the other options and
    // would otherwise call itself.
    const { resolvedOptions } = Intl.DateTimeFormat.prototype;
    vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockImplementation(function (this: Intl.DateTimeFormat) {
      return { ...resolvedOptions.call(this), timeZone };
    });
    expect(`${Day.fromDate(new Date('2024-03-31T22:30Z'), deviceZone())}`).toBe(expected);
  });
});
