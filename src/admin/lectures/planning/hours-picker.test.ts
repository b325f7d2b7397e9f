import { Day } from '@core/time/day.api';
import { fieldOf } from '@ui-kit/period-select/field-date';
import { hoursOf } from './hours-picker.component';

it.each([
  [9, 17, { start: { hour: 9, minute: 0 }, end: { hour: 17, minute: 0 } }],
  [9, 0, { start: { hour: 9, minute: 0 }, end: { hour: 24, minute: 0 } }],
  [17, 9, undefined],
  [9, 9, undefined],
])('shows a table from %i to %i o’clock', (start, end, hours) => {
  expect(hoursOf({ start: fieldOf(new Day(2026, 5, 16), start * 60), end: fieldOf(new Day(2026, 5, 17), end * 60) })).toEqual(hours);
});
