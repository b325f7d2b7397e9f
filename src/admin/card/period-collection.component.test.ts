/*
 * Checks how the collection of periods adds, removes and validates times by the clock of the
 * event, here that of Paris. The first test goes through a form control in a host, since it needs
 * the value, the dirty state and the validity that Angular keeps. The others create the component
 * alone, set its inputs by name, and then call `writeValue`, `registerOnChange` and `validate` as
 * a form would.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { type Period, PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { focusFirstError } from '@ui-kit/segmented-form/form-errors';
import { PeriodCollectionComponent } from './period-collection.component';

/**
 * The offset is part of each text, so the instants do not depend on the time zone of the machine
 * that runs the tests.
 */
const period = (start: string, end: string) => TimedPeriod.fromDates(new Date(start), new Date(end));
// Both are over, and begin at a full second only.
const days = [period('2024-03-29T09:00:07+01:00', '2024-03-29T17:00+01:00'), period('2024-03-30T09:00+01:00', '2024-03-30T17:00+01:00')];

/**
 * Gives the component a control that already has a value, as with a stored record.
 */
@Component({
  imports: [PeriodCollectionComponent, ReactiveFormsModule],
  template: `<form-widget-lib-date-time-range-collection suggestedTimeModel="EVENT" timezone="Europe/Paris" [formControl]="days" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly days = new FormControl<readonly Period[]>(days, { nonNullable: true });
}

it('leaves stored periods as they are, adds the day that follows by the clock of the event, and refuses an overlap', async () => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(HostComponent);
  const control = fixture.componentInstance.days;
  // Finds a button by its `ariaLabel`, or by its text if it has none, and waits until the page is
  // drawn again. A name that no button has makes the test fail here.
  const press = async (name: string) => {
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    buttons.find((it) => (it.ariaLabel ?? it.textContent).trim() === name)!.click();
    await fixture.whenStable();
  };
  await fixture.whenStable();
  // Showing periods must not change them: the seven seconds in the first start survive, the
  // control stays clean, and days that are over are accepted when they were stored so.
  expect([control.value, control.dirty, control.valid]).toEqual([days, false, true]);

  await press('Add');
  // Still 09:00 to 17:00 on the clock, though only 23 hours after the day before: 09:00 is 08:00
  // UTC on 30 March and 07:00 UTC on 31 March. Adding 24 hours would give 10:00.
  const next = period('2024-03-31T09:00+02:00', '2024-03-31T17:00+02:00'); // the clocks have changed
  expect([control.value, control.valid]).toEqual([[...days, next], true]);
  // The number counts from 1, so this takes out 29 March and leaves the stored day and the added
  // one in order.
  await press('Remove 1');
  expect(control.value).toEqual([days[1], next]);

  const says = () => (fixture.nativeElement as HTMLElement).querySelector('[role=alert]')?.textContent;
  // Begins at 16:59, one minute before the period of 30 March ends at 17:00, which is enough for
  // an overlap.
  control.setValue([...days, period('2024-03-30T16:59+01:00', '2024-03-30T20:00+01:00')]);
  await fixture.whenStable();
  expect([control.valid, says()?.trim()]).toEqual([false, 'These times overlap. Please change or remove one of them.']);
  Element.prototype.scrollIntoView = vi.fn(); // missing in jsdom
  focusFirstError(fixture.nativeElement);
  // The focus has to land in the list item right before the message, so that the user is at the
  // times it speaks of.
  expect(document.activeElement?.closest('li')?.nextElementSibling?.textContent).toBe(says());
  // Begins at the very minute at which the other ends. Periods that merely touch are valid, and
  // the message leaves the page.
  control.setValue([...days, period('2024-03-30T17:00+01:00', '2024-03-30T20:00+01:00')]);
  await fixture.whenStable();
  expect([control.valid, says()]).toEqual([true, undefined]);
});

// The written times are on 29 and 30 March in all three cases. Without its first day the event no
// longer covers 29 March, so the notice shows; an event without days gives nothing to compare
// with, so it does not.
it.each([
  ['on them', days, false],
  ['not all on them', days.slice(1), true],
  ['in an event that has none', [], false],
])('says when times are not on the days of the event: %s', async (_, eventDays, isSaid) => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(PeriodCollectionComponent);
  const inputs = { suggestedTimeModel: 'MEETING_SPOT', timezone: 'Europe/Paris', occurs: new PeriodCollection(eventDays) };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.componentInstance.writeValue(days);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent.includes("not on the event's days")).toBe(isSaid);
});

it('begins with the first day of an event that is ahead', async () => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(PeriodCollectionComponent);
  // Begins at noon, while the period expected below begins at 09:00: the event gives the day but
  // not the hours. The year is far enough ahead for the event not to be over when the test runs.
  const occurs = new PeriodCollection([period('2140-06-14T12:00+02:00', '2140-06-15T17:00+02:00')]);
  const inputs = { suggestedTimeModel: 'MEETING_SPOT', timezone: 'Europe/Paris', occurs };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const changed = vi.fn();
  fixture.componentInstance.registerOnChange(changed);
  await fixture.whenStable();
  // Nothing was written before, so there is no earlier period from which the new one could follow.
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  expect(changed).toHaveBeenLastCalledWith([period('2140-06-14T09:00+02:00', '2140-06-14T18:00+02:00')]);
});

it.each([true, false])('lets times go back to a day that is over only if that is allowed: %s', async (isPastAllowed) => {
  TestBed.configureTestingModule({ imports: [MatIconTestingModule] });
  const fixture = TestBed.createComponent(PeriodCollectionComponent);
  const inputs = { suggestedTimeModel: 'EVENT', timezone: 'Europe/Paris', isPastAllowed };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const control = fixture.componentInstance;
  // Lies ahead, so it is valid whether or not the past is allowed; the difference shows once the
  // start is typed anew.
  control.writeValue([period('2040-03-29T09:00+02:00', '2040-03-29T17:00+02:00')]);
  await fixture.whenStable();
  expect(control.validate()).toBeNull();

  const start = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  start.value = '29/03/2024';
  // Setting `value` in code fires no event, so the component would not notice the new date without
  // this.
  start.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(control.validate()).toEqual(isPastAllowed ? null : { invalid: true });
});
