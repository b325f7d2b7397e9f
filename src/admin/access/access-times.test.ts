/*
 * Checks the rules for access times without any form: what counts as an error, what is read and
 * sent, and whom a change locks out. The dates are chosen close to midnight or around a fixed
 * `now`, so that the time zone and the order of the instants decide the results.
 */
import { Day } from '@core/time/day.api';
import { checkAccessTimes, type EarlyAccess, lockedOut, readAccessTimes, sendAccessTimes } from './access-times';

/**
 * In Berlin this is 0:30 on 5 May, half an hour after the day of `press` begins. In New York it is
 * still 18:30 on 4 May, so the same day begins too late there.
 */
const general = new Date('2026-05-04T22:30Z');
/**
 * Months count from 0, so 4 is May.
 */
const press = { day: new Day(2026, 4, 5), ticket: '', category: 'press' };

it.each([
  ['begins before the event opens', 'Europe/Berlin', { general, early: [press] }, null],
  ['begins later there', 'America/New_York', { general, early: [press] }, { noValidDateSelected: true }],
  ['is for nobody', 'Europe/Berlin', { general, early: [press, { ...press, category: '' }] }, { noCategorySelected: true }],
  ['has no day', 'Europe/Berlin', { general, early: [{ ...press, day: undefined }] }, { noValidDateSelected: true }],
  ['is pointless', 'Europe/Berlin', { general: undefined, early: [press] }, { noValidDateSelected: true }],
])('says what is wrong with early access that %s', (_, zone, times, errors) => {
  expect(checkAccessTimes({ ...times, zone })).toEqual(errors);
});

it('sends the calendar day, and clears an opening that is not set', () => {
  // The instant 0 stands for an opening that is not set.
  const times = readAccessTimes({ openingDate: { general: new Date(0), early: [press] } as never, timezone: 'Asia/Tokyo' });
  expect(times.general).toBeUndefined();
  expect(sendAccessTimes(times)).toEqual({
    openingDate: { general: null, early: [{ day: [2026, 'MAY', 5], ticket: null, category: 'press' }] },
  });
});

/**
 * Between the two openings: `general` has passed and `later` is to come. The day of `press` has
 * begun by now, that of `vip` has not, so `vip` lets nobody in yet.
 */
const now = new Date('2026-05-05T12:00Z');
const later = new Date('2026-05-08T12:00Z');
const vip: EarlyAccess = { day: new Day(2026, 4, 6), ticket: 'vip', category: '' };
const isPress = { field: 'category', operator: 'eq', value: 'press' };
const isNoPress = { ...isPress, operator: 'neq' };

// In both lists the first item is the general opening, and the rest are early entries.
it.each<
  [string, readonly [Date | undefined, ...EarlyAccess[]], readonly [Date | undefined, ...EarlyAccess[]], readonly object[] | undefined]
>([
  ['everybody, if it closes', [general], [later], []],
  ['everybody, if it was always open', [undefined], [later, vip], []],
  ['all but those who keep their early access', [general], [later, press], [isNoPress]],
  ['those whose early access is taken away', [later, press, vip], [later, vip], [{ logic: 'or', filters: [isPress] }]],
  ['nobody, if it stays open', [general], [now], undefined],
  ['nobody, if it is still closed', [later, vip], [new Date('2026-06-01')], undefined],
])('locks out %s', (_, [before, ...earlyBefore], [after, ...earlyAfter], conditions) => {
  const zone = 'Europe/Berlin';
  const found = lockedOut({ general: before, early: earlyBefore, zone }, { general: after, early: earlyAfter, zone }, now);
  // The first filter, which limits the result to participants, is left out. Where nobody is locked
  // out there is no filter at all, and undefined is expected, unlike the empty list for everybody.
  expect(found?.filters.slice(1)).toEqual(conditions);
});
