/*
 * Checks which pairs of times make a range, with midnight as a possible end, and that the message
 * about a wrong order vanishes when the view brings other hours.
 */
import { TestBed } from '@angular/core/testing';
import { Day } from '@core/time/day.api';
import { fieldOf } from '@ui-kit/period-select/field-date';
import { HoursPickerComponent, hoursOf } from './hours-picker.component';

it.each([
  [9, 17, { start: { hour: 9, minute: 0 }, end: { hour: 17, minute: 0 } }],
  [9, 0, { start: { hour: 9, minute: 0 }, end: { hour: 24, minute: 0 } }],
  [17, 9, undefined],
  [9, 9, undefined],
])('shows a table from %i to %i o’clock', (start, end, hours) => {
  // The end is on the next date on purpose: only the times of day are compared, so 17 to 9 is
  // still refused.
  expect(hoursOf({ start: fieldOf(new Day(2026, 5, 16), start * 60), end: fieldOf(new Day(2026, 5, 17), end * 60) })).toEqual(hours);
});

it('takes its complaint back when another day brings its own hours', async () => {
  const fixture = TestBed.createComponent(HoursPickerComponent);
  const element = fixture.nativeElement as HTMLElement;
  const show = (first: number, last: number) => {
    fixture.componentRef.setInput('view', { first: first * 60, last: last * 60 });
    return fixture.whenStable();
  };
  await show(9, 17);
  const end = element.querySelectorAll('input')[1]!;
  end.value = '8:00 AM';
  // Typing alone is not enough, because the form takes its values on blur.
  for (const type of ['input', 'blur']) end.dispatchEvent(new Event(type));
  await fixture.whenStable();
  expect(element.querySelector('[role=alert]')).not.toBeNull();
  await show(0, 24);
  // The end at 24 hours is shown as midnight.
  expect([element.querySelector('[role=alert]'), end.value]).toEqual([null, '12:00 AM']);
});
