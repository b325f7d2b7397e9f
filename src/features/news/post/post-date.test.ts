import { Clock } from '@core/time/clock';
import { ReferenceDate } from '@core/time/reference-date';
import { postDate } from './post-date';

it.each([
  ['2026-03-10T00:30', '2026-03-10T00:29:40', 'Just now'],
  ['2026-03-10T00:30', '2026-03-09T23:59', '31 minutes ago'],
  ['2026-03-10T00:30', '2026-03-09T23:29', 'Yesterday'],
  ['2026-03-10T09:00', '2026-03-10T08:00', '8:00 AM'],
  ['2026-03-10T09:00', '2026-03-08T23:00', '8 Mar 2026'],
])('At %s, a post of %s is dated "%s"', (now, time, text) => {
  // Its own time zone, so that the device's days do not count.
  const there = (local: string) => new Date(`${local}${local.length < 17 ? ':00' : ''}+09:00`);
  expect(postDate(there(time), new ReferenceDate(there(now)), new Clock('Asia/Tokyo', 'en-US'), 'en-US')).toBe(text);
});
