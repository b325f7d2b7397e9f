import { Day } from '@core/time/day.api';
import { checkAccessTimes, readAccessTimes, sendAccessTimes } from './access-times';

const general = new Date('2026-05-04T22:30Z');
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
  const times = readAccessTimes({ openingDate: { general: new Date(0), early: [press] } as never, timezone: 'Asia/Tokyo' });
  expect(times.general).toBeUndefined();
  expect(sendAccessTimes(times)).toEqual({
    openingDate: { general: null, early: [{ day: [2026, 'MAY', 5], ticket: null, category: 'press' }] },
  });
});
