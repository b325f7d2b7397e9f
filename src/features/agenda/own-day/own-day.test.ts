import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { type AgendaEntry, ownCalendar } from '../shared/calendars/agenda-entry';
import { fewOf, ownDay } from './own-day';

const today = new Day(2026, 5, 17);
const at = (hour: number, minutes = 30) => periodOn(today, hour, 0, minutes);
const journey = AllDayPeriod.fromDays(today.previousDay(), today);
const wholeDay = AllDayPeriod.fromDays(today);

function rowsOf(proposed: Period, planned: readonly Period[]) {
  const entries = planned.map((period, i): AgendaEntry => {
    return { id: `${i}`, eventId: `event${i}`, calendar: ownCalendar, title: '', description: '', location: '', period };
  });
  return ownDay(proposed, { busy: new StatusArray(entries, 'COMPLETE') }, 'event9');
}

const shown = (rows: ReturnType<typeof ownDay>) =>
  rows
    .map(({ entry, period, isClash }) => (entry ? `${period.isTimed ? period.start.getHours() : 'day'}${isClash ? '!' : ''}` : 'new'))
    .join(' ');

it.each<{ proposed?: Period; planned: readonly Period[]; all: string; few?: string }>([
  { planned: [], all: 'new' },
  { planned: [at(15), at(9)], all: '9 new 15' },
  { planned: [at(8), at(9), at(14), at(15)], all: '8 9 new 14 15', few: '9 new 14' },
  { planned: [at(13), at(14), at(15)], all: 'new 13 14 15', few: 'new 13 14' },
  { planned: [at(8), at(9), at(10)], all: '8 9 10 new', few: '9 10 new' },
  { planned: [at(14), journey], all: 'day new 14' },
  { planned: [at(36), at(-15)], all: 'new' },
  { planned: [at(-1, 120)], all: '23 new' }, // lasts into the day
  { planned: [at(8, 300), at(9), at(10), at(12), at(13)], all: '8! 9 10 new 12! 13', few: '8! new 12!' },
  { proposed: wholeDay, planned: [at(14), journey], all: 'day new 14' },
])('shows "$all" beside a new meeting', ({ proposed = at(12), planned, all, few = all }) => {
  const rows = rowsOf(proposed, planned);
  expect([shown(rows), shown(fewOf(rows))]).toEqual([all, few]);
});

it('has a meeting only once that is in the calendar already', () => {
  const planned = Array.from({ length: 10 }, (_, i) => at(i));
  expect(shown(rowsOf(at(12), planned))).toBe('0 1 2 3 4 5 6 7 8 new');
});
