import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { neighbours } from './neighbours';

const today = new Day(2026, 5, 17);
const at = (hour: number, minutes = 30) => TimedPeriod.fromDayTime(today, hour, 0, minutes);
const journey = AllDayPeriod.fromDays(today.previousDay(), today);

it.each([
  { planned: [], shown: [] },
  { planned: [at(15), at(9)], shown: [9, 'new', 15] },
  { planned: [at(8), at(9), at(14), at(15)], shown: [9, 'new', 14] },
  { planned: [at(13), at(14), at(15)], shown: ['new', 13, 14] },
  { planned: [at(8), at(9), at(10)], shown: [9, 10, 'new'] },
  { planned: [at(14), journey], shown: [0, 'new', 14] },
  { planned: [at(36), at(-15), undefined], shown: [] },
  { planned: [at(-1, 120)], shown: [23, 'new'] }, // lasts into the day
])('shows $shown beside a new meeting at noon', ({ planned, shown }) => {
  const found = neighbours(
    planned.map((period) => ({ period })),
    at(12),
  );
  expect(found.map((it) => it?.period?.start.getHours() ?? 'new')).toEqual(shown);
});
