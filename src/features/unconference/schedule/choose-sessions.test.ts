import { ReferenceDate } from '@core/time/reference-date';
import { TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import { chooseSessions } from './choose-sessions';

const noon = new Date(2026, 5, 1, 12);
const hours = (count: number) => new Date(noon.getTime() + count * 3_600_000);

/** Proposed in this order, and starting so many hours after noon. */
const session = (name: string, age: number, start: number, attendeeCount = 0, orgIsPublished = true) => ({
  name,
  attendeeCount,
  lecture: {
    ctime: hours(-age),
    period: TimedPeriod.fromStartDate(hours(start), 60),
    eventState: start < 0 ? EventState.PAST : EventState.SCHEDULED,
    orgIsPublished,
  },
});
const over = session('over', 9, -5, 8);
const small = session('small', 7, 6, 2);
const big = session('big', 8, 4, 5);
const fresh = session('fresh', 1, 5, 0, false);

const choose = (sessions: readonly ReturnType<typeof session>[], wanted: 'NEW' | 'POPULAR' | 'UPCOMING') => {
  const { filters, found } = chooseSessions(sessions, wanted, new ReferenceDate(noon));
  return [filters.map(({ label, isSelected }) => (isSelected ? `[${label}]` : label)).join(' '), found.map(({ name }) => name).join(' ')];
};

it.each([
  ['NEW', '[Newest] Popular Upcoming', 'fresh small big over'],
  ['POPULAR', 'Newest [Popular] Upcoming', 'big small'],
  ['UPCOMING', 'Newest Popular [Upcoming]', 'big small'],
] as const)('chooses and orders the sessions for %s', (wanted, filters, found) => {
  expect(choose([over, big, fresh, small], wanted)).toEqual([filters, found]);
});

it('offers only filters that find something, and returns to the newest when the chosen one no longer does', () => {
  expect(choose([over, fresh], 'POPULAR')).toEqual(['[Newest]', 'fresh over']);
});
