/*
 * Types text into the labelled inputs of the period fields and compares the texts of all inputs
 * with the value and errors of the bound form control. One host has the days of an event as limits
 * and starts with a session; the other has no event and starts empty. Tests that need the second
 * put its fixture in the place of the first, so that the same helpers work on it. Expected
 * instants are in UTC while inputs show the clock of the chosen zone, in Berlin one hour ahead in
 * winter and two in summer.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { PeriodSelectComponent } from './period-select.component';

const day = new Day(2040, 2, 10);
/**
 * From 10 to 13 March 2040, both included, as months count from zero.
 */
const event = AllDayPeriod.fromDays(day, Day.makeFutureDay(day, 3));
/** 10:45 to 12:15 in Berlin. */
const session = TimedPeriod.fromStartDate(new Date('2040-03-10T09:45:00.250Z'), 90);

@Component({
  imports: [PeriodSelectComponent, ReactiveFormsModule],
  template: `
    <kiv-time-lib-period-select
      [formControl]="control"
      [keepsEnd]="keepsEnd()"
      [orgPeriod]="event"
      [timezone]="timezone()"
      [(fullDayMode)]="isFullDay"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly control = new FormControl<Period | null>(session);
  readonly event = event;
  readonly timezone = signal('Europe/Berlin');
  readonly isFullDay = signal(false);
  readonly keepsEnd = signal(false);
}

/** Without the days of an event. */
@Component({
  imports: [PeriodSelectComponent, ReactiveFormsModule],
  template: `<kiv-time-lib-period-select [formControl]="control" [keepsEnd]="keepsEnd()" [timezone]="timezone()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FreeComponent {
  readonly control = new FormControl<Period | null>(null);
  readonly keepsEnd = signal(false);
  readonly timezone = signal('');
}

describe('PeriodSelectComponent', () => {
  let fixture: ComponentFixture<HostComponent>;
  let host: HostComponent;
  // Asked for anew on every call, since whole days have three inputs and times have five: start,
  // start time, end, end time and duration, in this order. Tests rely on these positions.
  const inputs = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  const texts = () => inputs().map(({ value }) => value);
  // Replaces the whole text and sends only `input`; a test in which a field has to be entered or
  // left sends those events itself. The asterisk of a required field is cut from its label before
  // the comparison.
  const type = async (label: string, text: string) => {
    const input = inputs().find((input) => input.labels?.[0]?.textContent?.replace('*', '').trim() === label)!;
    input.value = text;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    await fixture.whenStable();
  };

  beforeEach(async () => {
    fixture = TestBed.createComponent(HostComponent);
    host = fixture.componentInstance;
    await fixture.whenStable();
  });

  it("shows a period by the event's clock, and leaves it as it is", async () => {
    const changes = vi.fn();
    host.control.valueChanges.subscribe(changes);
    expect(texts()).toEqual(['10/03/2040', '10:45 AM', '10/03/2040', '12:15 PM', '90']);
    // 09:45 UTC is 10:45 in Berlin and 18:45 in Tokyo. Another zone changes the texts alone: the
    // value keeps even its 250 milliseconds, which no input shows.
    host.timezone.set('Asia/Tokyo');
    await fixture.whenStable();
    expect(texts()).toEqual(['10/03/2040', '6:45 PM', '10/03/2040', '8:15 PM', '90']);
    expect(changes).not.toHaveBeenCalled();
    expect(host.control).toMatchObject({ value: session, valid: true, dirty: false });
  });

  // A new start takes the end along with the 90 minutes, even over midnight: 23:00 gives 0:30 on
  // the next day. A new end or duration leaves the start: from 10:45 to 22:00 are 11 hours and 15
  // minutes, so 675.
  it.each<[string, string, string[], string, number]>([
    ['Start', '11/3/40', ['11/03/2040', '12:15 PM', '90'], '2040-03-11T09:45', 90],
    ['Start time', '23:00', ['11/03/2040', '12:30 AM', '90'], '2040-03-10T22:00', 90],
    ['End time', '10pm', ['10/03/2040', '10:00 PM', '675'], '2040-03-10T09:45', 675],
    ['End time', '10:30 p.m.', ['10/03/2040', '10:30 PM', '705'], '2040-03-10T09:45', 705],
    ['End time', '22', ['10/03/2040', '10:00 PM', '675'], '2040-03-10T09:45', 675],
    ['End time', '2200', ['10/03/2040', '10:00 PM', '675'], '2040-03-10T09:45', 675],
    ['End time', '11:00 AM', ['10/03/2040', '11:00 AM', '15'], '2040-03-10T09:45', 15],
    ['Duration', '1440', ['11/03/2040', '10:45 AM', '1440'], '2040-03-10T09:45', 1440],
  ])('lets the rest follow: %s %s', async (label, text, [endDay, endTime, length], start, minutes) => {
    await type(label, text);
    expect(texts().slice(2)).toEqual([endDay, endTime, length]);
    expect(host.control.value?.start.toISOString().slice(0, 16)).toBe(start);
    expect(host.control.value!.duration).toBe(minutes);
    expect(host.control.valid).toBe(true);
  });

  // Two minutes are below the minimum of five, so the control is not valid here, yet the duration
  // still decides the end.
  it('lets the end follow also if the length is too short yet', async () => {
    await type('Duration', '2');
    await type('Start time', '2:00 PM');
    expect(texts().slice(1)).toEqual(['2:00 PM', '10/03/2040', '2:02 PM', '2']);
  });

  it('lets the end follow a day that is typed digit by digit', async () => {
    const typed = '11/03/2040';
    // A beginning such as 11/03/20 can pass for a date itself, as years of two digits are
    // accepted. The 90 minutes have to survive all these steps.
    for (let i = 1; i <= typed.length; i++) await type('Start', typed.slice(0, i));
    expect(texts()).toEqual([typed, '10:45 AM', typed, '12:15 PM', '90']);
    expect(host.control.valid).toBe(true);
  });

  it('leaves an end where it is that was entered before the start was right', async () => {
    await type('Start', '11.3.2040');
    await type('End', '13/03/2040');
    const typed = '11/03/2040';
    for (let i = 1; i <= typed.length; i++) await type('Start', typed.slice(0, i));
    expect([host.control.valid, ...texts()]).toEqual([true, typed, '10:45 AM', '13/03/2040', '12:15 PM', '2970']);
    // Leaving the field ends the correction of the start. From here on, a start one day earlier
    // takes the end along again, from the 13th to the 12th.
    inputs()[0]!.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
    await type('Start', '10/3/2040');
    expect(texts()[2]).toBe('12/03/2040');
  });

  it.each([
    ['2230', '10:30 PM', '12:00 AM'],
    ['1:30 pm', '1:30 PM', '3:00 PM'],
    ['12:15am', '12:15 AM', '1:45 AM'],
  ])('takes a time that is typed letter by letter only as a whole: %s', async (typed, start, end) => {
    // A beginning can be a time of its own: 22 alone is taken as 10:00 PM in the rows for the end
    // time above. The 90 minutes expected below show that no such step has changed the length.
    for (let i = 1; i <= typed.length; i++) await type('Start time', typed.slice(0, i));
    inputs()[1]!.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
    expect([texts()[1], texts()[3], texts()[4]]).toEqual([start, end, '90']);
  });

  // A start at 11:30 leaves the end at 12:15 and shortens the period to 45 minutes. A start at
  // 12:15 is no longer before the end, so here the end moves along with the old 90 minutes.
  it.each([
    ['11:30 AM', '12:15 PM', '45'],
    ['9:00 AM', '12:15 PM', '195'],
    ['12:15 PM', '1:45 PM', '90'],
  ])('keeps the end where that is asked for, while the start comes before it: %s', async (start, end, length) => {
    host.keepsEnd.set(true);
    await fixture.whenStable();
    await type('Start time', start);
    expect([host.control.valid, ...texts().slice(3)]).toEqual([true, end, length]);
  });

  // Text that cannot be read counts as a missing value, so its error is `required` too, and only
  // the message tells it from an empty field. The limits come from the event, and from the minimum
  // length: five minutes after the start at 10:45 make 10:50 the earliest end.
  it.each<[string, string, string, string]>([
    ['Start', '', 'required', 'Please fill in this field'],
    ['Start', '31', 'required', 'Enter it like this'],
    ['Start time', 'noon', 'required', 'Enter it like this'],
    ['Start', '9/3/2040', 'invalid', 'Not before 10/03/2040'],
    ['End', '14/3/2040', 'invalid', 'Not after 13/03/2040'],
    ['End time', '10:40 AM', 'invalid', 'Not before 10:50 AM'],
    ['Duration', '4', 'invalid', 'At least 5'],
  ])('says what is wrong when the form is sent: %s "%s"', async (label, text, error, message) => {
    await type(label, text);
    expect(host.control.errors).toEqual({ [error]: true });
    host.control.markAllAsTouched();
    await fixture.whenStable();
    const errors = (fixture.nativeElement as HTMLElement).querySelectorAll('mat-error');
    expect([...errors].map(({ textContent }) => textContent)).toContainEqual(expect.stringContaining(message));
  });

  it('says that the event has ended by a later day, and not by midnight of its last one', async () => {
    const note = () => (fixture.nativeElement as HTMLElement).querySelector('p[role=status]')?.textContent;
    await type('Start', '14/3/2040');
    expect(note()).toContain('The event has ended by then');
    await type('Start', '13/3/2040');
    await type('End', '14/3/2040');
    // Midnight at the beginning of the 14th is the end of the 13th, the event's last day, so this
    // end is still within it.
    await type('End time', '12:00 AM');
    expect(note()).toBeUndefined();
  });

  it.each([
    ['America/New_York', '2040-03-10T02:00Z', '9/3/2040', '8/3/2040'],
    ['Asia/Tokyo', '2040-03-09T20:00Z', '10/3/2040', '9/3/2040'],
  ])('begins with today in %s, whatever day it is here, and keeps an earlier one that is stored', async (zone, now, today, yesterday) => {
    // Replaces only `Date.now`; `new Date()` would still give the real time. 2:00 UTC on the 10th
    // is 21:00 on the 9th in New York, and 20:00 UTC on the 9th is 5:00 on the 10th in Tokyo.
    vi.spyOn(Date, 'now').mockReturnValue(Date.parse(now));
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, timezone } = select.componentInstance;
    timezone.set(zone);
    await select.whenStable();
    for (const [day, isValid] of [[today, true] as const, [yesterday, false] as const]) {
      await type('Start', day);
      expect([day, control.valid]).toEqual([day, isValid]);
    }
    control.setValue(TimedPeriod.fromStartDate(new Date('2040-03-01T12:00Z'), 90));
    await select.whenStable();
    expect(control.valid).toBe(true);
    vi.restoreAllMocks();
  });

  // The period runs from 9:00 in summer time to 18:00 in winter time, 61 days later. In 2041 both
  // ends are in summer, so the same number of minutes would end at 19:00; counting days and
  // keeping the time of day gives 18:00 on 10 July. The new start is after the old end, so the end
  // has to move even with `keepsEnd`.
  it.each<[string, boolean]>([
    ['moves along', false],
    ['is taken along', true],
  ])('keeps the time of day at which several days end, if the end %s to the other half of the year', async (_, keepsEnd) => {
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, keepsEnd: stays, timezone } = select.componentInstance;
    timezone.set('Europe/Berlin');
    stays.set(keepsEnd);
    control.setValue(TimedPeriod.fromDates(new Date('2040-10-05T07:00Z'), new Date('2040-12-05T17:00Z')));
    await select.whenStable();
    expect(texts().slice(0, 4)).toEqual(['05/10/2040', '9:00 AM', '05/12/2040', '6:00 PM']);
    await type('Start', '10/05/2041');
    expect(texts().slice(0, 4)).toEqual(['10/05/2041', '9:00 AM', '10/07/2041', '6:00 PM']);
    await type('End', '12/05/2041');
    expect(control.value).toEqual(TimedPeriod.fromDates(new Date('2041-05-10T07:00Z'), new Date('2041-05-12T16:00Z')));
  });

  // From 18:00 to 5:00 are ten hours in the night of 24 March, which leaves one out, but eleven a
  // week later. Moving by minutes would end at 4:00 on 1 April. The way back has to give the first
  // instants again.
  it('keeps the closing time of a night when it moves over the change of the clocks, and back', async () => {
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, timezone } = select.componentInstance;
    timezone.set('Europe/Berlin');
    control.setValue(TimedPeriod.fromDates(new Date('2040-03-24T17:00Z'), new Date('2040-03-25T03:00Z')));
    await select.whenStable();
    expect(texts().slice(0, 4)).toEqual(['24/03/2040', '6:00 PM', '25/03/2040', '5:00 AM']);
    await type('Start', '31/03/2040');
    expect(texts().slice(0, 4)).toEqual(['31/03/2040', '6:00 PM', '01/04/2040', '5:00 AM']);
    await type('Start', '24/03/2040');
    expect(control.value).toEqual(TimedPeriod.fromDates(new Date('2040-03-24T17:00Z'), new Date('2040-03-25T03:00Z')));
  });

  it('says why it takes another time than one that the night leaves out', async () => {
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    select.componentInstance.timezone.set('Europe/Berlin');
    await select.whenStable();
    const hint = () => (select.nativeElement as HTMLElement).querySelector('[role=status]')?.textContent.replace(/\s/g, ' ');
    const enter = async (label: string, text: string) => {
      await type(label, text);
      // The event is sent from the first input, whichever was typed in, and reaches listeners
      // further out only because it bubbles.
      inputs()[0]!.dispatchEvent(new Event('focusout', { bubbles: true }));
      await select.whenStable();
    };
    await enter('Start', '25/03/2040');
    await enter('Start time', '2:30 AM');
    expect([texts()[1], hint()]).toEqual(['3:30 AM', expect.stringContaining('2:30 AM does not exist: the clocks go forward')]);
    await enter('Start time', '4:00 AM');
    expect(hint()).toBeUndefined();
  });

  it('keeps the second of two equal hours while only the end changes', async () => {
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, timezone } = select.componentInstance;
    timezone.set('Europe/Berlin');
    const start = new Date('2040-10-28T01:30Z');
    control.setValue(TimedPeriod.fromStartDate(start, 60));
    await select.whenStable();
    expect([texts()[1], texts()[4]]).toEqual(['2:30 AM', '60']);
    // The start at 01:30 UTC is the second 2:30, and 4:00 is 03:00 UTC, which makes 90 minutes.
    // Read anew as the first 2:30, the start would be at 00:30 UTC and the length 150.
    await type('End time', '4:00 AM');
    expect([control.value, control.valid]).toEqual([TimedPeriod.fromStartDate(start, 90), true]);
  });

  // The clocks go back at 01:00 UTC, so 2:40 comes at 00:40 and again at 01:40. A stored start in
  // the second hour keeps the choice there; one at 4:30, after both, gives the first. Without a
  // stored start the present decides: at 01:10 UTC the first 2:40 is over.
  it.each<[string, string | null, string, string, string]>([
    ['stays in the second hour', '2040-10-28T01:30Z', '2040-10-01T12:00Z', '2:40 AM', '2040-10-28T01:40Z'],
    ['takes the first hour', '2040-10-28T03:30Z', '2040-10-01T12:00Z', '2:40 AM', '2040-10-28T00:40Z'],
    ['takes the hour that is not over', null, '2040-10-28T01:10Z', '2:40 AM', '2040-10-28T01:40Z'],
  ])('%s of a night that has it twice, says so, and offers the other one', async (_, stored, now, typed, expected) => {
    vi.spyOn(Date, 'now').mockReturnValue(Date.parse(now));
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, timezone } = select.componentInstance;
    timezone.set('Europe/Berlin');
    if (stored) control.setValue(TimedPeriod.fromStartDate(new Date(stored), 5));
    await select.whenStable();
    if (!stored) await type('Start', '28/10/2040');
    inputs()[1]!.dispatchEvent(new Event('focusin', { bubbles: true }));
    await type('Start time', typed);
    const hint = () => (select.nativeElement as HTMLElement).querySelector('[role=status]')!;
    // 01:40 UTC is in winter time, GMT+1, and 00:40 still in summer time, GMT+2. The hint names
    // the one that was taken, the button the other.
    const zones = expected.includes('T01') ? ['GMT+1', 'GMT+2'] : ['GMT+2', 'GMT+1'];
    const button = hint().parentElement!.querySelector('button')!;
    expect(control.value).toEqual(TimedPeriod.fromStartDate(new Date(expected), stored ? 5 : 60));
    expect([hint().textContent, button.textContent].map((it) => /GMT.\d/.exec(it)?.[0])).toEqual(zones);
    button.click();
    await select.whenStable();
    expect(control.value!.start.getTime() - Date.parse(expected)).toBe(zones[0] === 'GMT+1' ? -3_600_000 : 3_600_000);
    expect(texts()[1]).toBe(typed);
    vi.restoreAllMocks();
  });

  it('takes each later end on the day that has an hour twice', async () => {
    const select = TestBed.createComponent(FreeComponent);
    fixture = select as never;
    const { control, timezone } = select.componentInstance;
    timezone.set('Europe/Berlin');
    // From 0:30 to the first 2:00 are 90 minutes. The second row starts at the first 2:30, so 2:10
    // looks earlier but comes again 40 minutes later, at 01:10 UTC, and must bring no error.
    for (const [start, end, minutes] of [
      ['2040-10-27T22:30Z', '2:00 AM', 90],
      ['2040-10-28T00:30Z', '2:10 AM', 40],
    ] as const) {
      control.setValue(TimedPeriod.fromStartDate(new Date(start), 60));
      await select.whenStable();
      await type('End time', end);
      control.markAllAsTouched();
      await select.whenStable();
      const error = (select.nativeElement as HTMLElement).querySelector('mat-error')?.textContent;
      expect([start, control.value?.duration, error]).toEqual([start, minutes, undefined]);
    }
  });

  it('keeps a time that it cannot read, to be corrected', async () => {
    await type('End time', 'half past two');
    await type('Start time', '25:99');
    expect([texts()[1], texts()[3]]).toEqual(['25:99', 'half past two']);
  });

  it('leaves the Escape key to what is around it', async () => {
    const pressed = vi.fn();
    // This listener is outside the component and hears only what bubbles out of it. One call means
    // that the key was neither held back nor sent twice.
    (fixture.nativeElement as HTMLElement).addEventListener('keydown', pressed);
    inputs()[1]!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true }));
    await fixture.whenStable();
    expect(texts()[1]).toBe('10:45 AM');
    expect(pressed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ key: 'Escape', keyCode: 27 }));
  });

  it.each([false, true])('lets the last day of an event be used until midnight, on phones: %s', async (isPhone) => {
    // The module has to be reset because `beforeEach` has already created a component, after which
    // no providers can be set.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: DeviceDetectService, useValue: { isPhone, hasScreenKeyboard: isPhone } }],
    });
    fixture = TestBed.createComponent(HostComponent);
    const { control } = fixture.componentInstance;
    control.setValue(TimedPeriod.fromStartDate(new Date('2040-03-13T21:00Z'), 60));
    await fixture.whenStable();
    const errors = async () => {
      control.markAllAsTouched();
      await fixture.whenStable();
      const texts = [...(fixture.nativeElement as HTMLElement).querySelectorAll('mat-error')].map(({ textContent }) => textContent.trim());
      return [control.valid, ...texts];
    };
    // An hour from 23:00 ends exactly at midnight, 23:00 UTC, which still belongs to the 13th;
    // from 23:05 it ends on the 14th. `true` alone in the array means that there are no messages.
    await type('Start time', '23:00');
    expect([control.value?.end.toISOString(), ...(await errors())]).toEqual(['2040-03-13T23:00:00.000Z', true]);
    await type('Start time', '23:05');
    expect(await errors()).toEqual([false, 'Not after 13/03/2040']);
  });

  it('shows again what the form sets, also when only a part is missing', async () => {
    await type('End time', '');
    expect(host.control.errors).toEqual({ invalid: true });
    // This is the period that the inputs showed at first, but the emptied one has to be filled
    // again all the same.
    host.control.reset(session);
    await fixture.whenStable();
    expect(texts()[3]).toBe('12:15 PM');
    expect(host.control.valid).toBe(true);
  });

  it('takes whole days, from the form or from a switch', async () => {
    host.control.setValue(AllDayPeriod.fromDays(day));
    await fixture.whenStable();
    expect(host.isFullDay()).toBe(true);
    // The duration now counts days, with the first and the last included: three from the 10th end
    // on the 12th, two days later.
    await type('Duration', '3');
    expect(texts()).toEqual(['10/03/2040', '12/03/2040', '3']);
    expect(host.control.value?.key).toBe(AllDayPeriod.fromDays(day, Day.makeFutureDay(day, 2)).key);

    host.isFullDay.set(false);
    await fixture.whenStable();
    expect(host.control.value?.isTimed).toBe(true);
    host.isFullDay.set(true);
    await fixture.whenStable();
    expect(host.control.value?.isTimed).toBe(false);
  });

  it('is ready with the day alone, and empty again after a reset', async () => {
    host.control.reset();
    await fixture.whenStable();
    expect(host.control.errors).toEqual({ required: true });
    // The day is enough for a valid value, so the times have to come from the component.
    await type('Start', '12/03/2040');
    expect(host.control.valid).toBe(true);
    host.control.reset();
    await fixture.whenStable();
    expect(texts()[0]).toBe('');
  });
});
