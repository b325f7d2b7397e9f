import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { By } from '@angular/platform-browser';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { testStart } from '@core/time/test-start.testing';
import { DayGridComponent } from '@ui-kit/day-grid/day-grid.component';
import { of } from 'rxjs';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { TimeListComponent } from './time-list.component';

const day = (number: number) => new Day(2026, 5, number);
const at = (number: number, hour: number, minutes = 30) => periodOn(day(number), hour, 0, minutes);
const whole = (first: number, last = first) => AllDayPeriod.fromDays(day(first), day(last));

@Component({
  imports: [ReactiveFormsModule, TimeListComponent],
  template: '<kiv-period-collection-editor [formControl]="times" [known]="known" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly times = new FormControl<readonly Period[]>([], { nonNullable: true });
  readonly known = [at(18, 12)];
}

describe('The list of times', () => {
  let fixture: ComponentFixture<HostComponent>;
  let times: FormControl<readonly Period[]>;
  const root = () => fixture.nativeElement as HTMLElement;
  const rows = () => [...root().querySelectorAll('section')];
  const grid = () => fixture.debugElement.query(By.directive(DayGridComponent)).componentInstance as DayGridComponent;
  const show = async (periods: readonly Period[]) => {
    times.setValue(periods);
    await fixture.whenStable();
  };
  const pressDay = async (number: number) => {
    grid().daySelect.emit(day(number));
    await fixture.whenStable();
  };
  const press = async (name: string) => {
    const buttons = [...root().querySelectorAll<HTMLElement>('button')];
    buttons.find((it) => (it.ariaLabel ?? it.textContent + it.role).includes(name))!.click();
    await fixture.whenStable();
  };
  /** Into the fields of a row: start day, start time, end day, end time, minutes. */
  const type = async (row: number, field: number, text: string) => {
    const input = rows()[row]!.querySelectorAll('input')[field]!;
    input.value = text;
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const keys = (periods: readonly Period[]) => periods.map(({ key }) => key);

  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: testStart });
    const planned = { events: { array: [] }, busy: { array: [] } };
    TestBed.configureTestingModule({
      imports: [MatIconTestingModule],
      providers: [{ provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: of(planned) } }],
    });
    fixture = TestBed.createComponent(HostComponent);
    times = fixture.componentInstance.times;
    await fixture.whenStable();
  });

  afterEach(() => void vi.useRealTimers());

  it('proposes days that are pressed, and gives them all one time', async () => {
    expect(times.valid).toBe(false);
    for (const it of [25, 19, 22]) await pressDay(it);
    await type(2, 1, '19:00'); // of the one that was pressed first
    await type(2, 4, '90');
    await press('Apply times');
    expect(keys(times.value)).toEqual(keys([at(19, 19, 90), at(22, 19, 90), at(25, 19, 90)]));
    await pressDay(22);
    await pressDay(30);
    expect(keys(times.value)).toEqual(keys([at(19, 19, 90), at(25, 19, 90), at(30, 19, 90)]));
    expect([times.valid, times.dirty]).toEqual([true, true]);
  });

  it('leaves the seconds of a time that the user does not change', async () => {
    const stored = TimedPeriod.fromStartDate(new Date(2026, 5, 19, 12, 0, 30), 30);
    await show([stored]);
    expect([keys(times.value), times.dirty]).toEqual([[stored.key], false]);
    await pressDay(22);
    expect(keys(times.value)).toEqual(keys([stored, at(22, 12)]));
  });

  it('leads to the rows of a day that has several', async () => {
    await show([at(18, 12), at(19, 9), at(19, 12)]);
    await pressDay(19);
    expect(times.value).toHaveLength(3);
    expect(document.activeElement?.textContent).toMatch(/19 Jun, 9:00/);
  });

  it('opens the fields of a time that is added on the same day', async () => {
    await show([at(19, 9)]);
    await press('Add option on this day');
    expect(rows().map((it) => it.querySelector<HTMLElement>('.fields')!.hidden)).toEqual([true, false]);
    expect(rows()[1]!.contains(document.activeElement)).toBe(true);
  });

  it('refuses a time that is there already, instead of dropping it', async () => {
    await show([at(18, 12), at(19, 12)]);
    expect(rows().map((it) => it.textContent.includes('Old suggestion'))).toEqual([true, false]);
    await press('Change option: Fri');
    await type(1, 0, '18/6/2026');
    expect([rows().length, times.valid, root().textContent.match(/already suggested/g)?.length]).toEqual([2, false, 2]);
    await press('Remove option');
    expect([keys(times.value), times.valid]).toEqual([keys([at(18, 12)]), true]);
  });

  it('asks for a later time when nobody could vote any more', async () => {
    await show([at(17, 11), at(18, 12)]);
    expect([times.valid, root().textContent]).toEqual([false, expect.stringContaining('already over')]);
    const soon = (minutes: number) => TimedPeriod.fromStartDate(new Date(2026, 5, 17, 11, 10 + minutes), 30);
    await show([soon(6), soon(7)]);
    expect([times.valid, root().textContent]).toEqual([false, expect.stringContaining('add a later one')]);
    await pressDay(20);
    expect(times.valid).toBe(true);
  });

  it('proposes spans of whole days, and remembers the times', async () => {
    await show([at(18, 12), at(18, 14), at(22, 23, 120)]);
    await press('switch');
    grid().multiDaySelect.emit({ startDay: day(29), endDay: new Day(2026, 6, 2) });
    await fixture.whenStable();
    expect(keys(times.value)).toEqual(keys([whole(18), whole(22), whole(29, 32)]));
    await pressDay(30);
    expect(keys(times.value)).toEqual(keys([whole(18), whole(22)]));
    await press('switch');
    expect(keys(times.value)).toEqual(keys([at(18, 12), at(18, 14), at(22, 23, 120)]));
  });
});
