import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { testStart } from '@core/time/test-start.testing';
import { DayTimeInputComponent } from './day-time-input.component';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  EMPTY_PERIOD_INPUT_MODEL,
  type PeriodInputModel,
  withFullDay,
} from './period-input';
import { PeriodInputComponent } from './period-input.component';

const day = new Day(2026, 5, 18);
const period = periodOn(day, 10, 0, 60);

@Component({
  imports: [DayTimeInputComponent, PeriodInputComponent, ReactiveFormsModule],
  template: `
    <kiv-create-event-lib-period-input [formControl]="first" [minDate]="earliest()" [maxDuration]="360" [(duration)]="duration" />
    <kiv-create-event-lib-period-input [formControl]="second" [(duration)]="duration" />
    <kiv-create-event-lib-day-time-input [formControl]="dueDate" [minDate]="earliest()" [maxDate]="period.start" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly period = period;
  readonly earliest = signal(new Date('2026-06-17T11:15:30+02:00'));
  readonly duration = signal<number | undefined>(undefined);
  readonly first = new FormControl<PeriodInputModel>(convertPeriodToPeriodInputModel(period), { nonNullable: true });
  readonly second = new FormControl<PeriodInputModel>(EMPTY_PERIOD_INPUT_MODEL, { nonNullable: true });
  readonly dueDate = new FormControl<Date | null>(new Date('2026-06-17T11:15+02:00'));
}

describe('The inputs for the time of a meeting, on a phone', () => {
  let fixture: ComponentFixture<HostComponent>;
  let host: HostComponent;
  const inputs = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  const type = async (field: number, text: string) => {
    inputs()[field]!.value = text;
    inputs()[field]!.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  const values = () => [host.first, host.second].map(({ value }) => convertPeriodInputToPeriodModel(value));

  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: testStart });
    vi.spyOn(DeviceDetectService.prototype, 'isPhone', 'get').mockReturnValue(true);
    fixture = TestBed.createComponent(HostComponent);
    host = fixture.componentInstance;
    await fixture.whenStable();
  });

  afterEach(() => void vi.useRealTimers());

  it('leave the form as it is until the user changes something', () => {
    expect(inputs().map(({ value }) => value)).toEqual([
      ...['2026-06-18', '10:00', '2026-06-18', '11:00', '60'],
      ...['', '09:00', '', '', '60'],
      ...['2026-06-17', '11:15'],
    ]);
    expect([host.first, host.second, host.dueDate].map(({ dirty, errors }) => [dirty, errors])).toEqual([
      [false, null],
      [false, { required: true }],
      [false, null],
    ]);
  });

  it('share their length', async () => {
    await type(5, '2026-06-20');
    expect(values()[1]).toEqual(periodOn(new Day(2026, 5, 20), 9, 0, 60));
    await type(3, '12:30');
    expect(values().map(({ duration }) => duration)).toEqual([150, 150]);
    expect(host.second).toMatchObject({ valid: true, dirty: true });
  });

  it('let the start follow an end before it', async () => {
    await type(3, '09:30');
    expect(values()[0]).toEqual(periodOn(day, 8, 30, 60));
    expect(inputs()[1]!.value).toBe('08:30');
  });

  it('take whole days from the form, and keep the times for later', async () => {
    host.first.setValue(withFullDay(host.first.value, true));
    await fixture.whenStable();
    await type(1, '2026-06-19');
    expect(values()[0]).toEqual(AllDayPeriod.fromDays(day, day.nextDay()));
    host.first.setValue(withFullDay(host.first.value, false));
    await fixture.whenStable();
    expect(values()[0]).toEqual(TimedPeriod.fromDates(period.start, new Date(2026, 5, 19, 11)));
  });

  const notes = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('.mv-error-note')].map((it) => it.textContent.trim());

  it.each([
    ['over', '2026-06-17', '11:00', '12:00', 'isTooEarly', 'This time is already over. Please choose a later one.'],
    ['too near', '2026-06-17', '11:14', '12:00', 'isTooNear', 'Must be at least 5 minutes from now.'],
    ['near enough', '2026-06-17', '11:15', '12:00', undefined, undefined],
    ['longer than a call can be', '2026-06-18', '10:00', '16:01', 'isTooLong', 'Video call cannot be longer than 6 hours.'],
    ['as long as a call can be', '2026-06-18', '10:00', '16:00', undefined, undefined],
  ])('say that a time is %s', async (_, date, start, end, error, note) => {
    await type(0, date);
    await type(1, start);
    await type(3, end);
    expect([host.first.errors, notes()]).toEqual([error ? { [error]: true } : null, note ? [note] : []]);
  });

  it('say when a deadline is too early or too late, and when anything is missing', async () => {
    await type(0, '');
    expect(host.first.errors).toMatchObject({ required: true });

    host.earliest.set(new Date('2026-06-17T11:16:00+02:00'));
    await fixture.whenStable();
    expect([host.dueDate.errors, notes()]).toEqual([{ tooEarly: true }, ['The poll deadline must be at least 5 minutes away.']]);
    await type(10, '2026-06-18');
    expect([host.dueDate.errors, notes()]).toEqual([{ tooLate: true }, ['The time poll deadline must come before the last option.']]);
    await type(11, '10:00');
    expect(host.dueDate).toMatchObject({ errors: null, value: period.start });
    await type(11, '');
    expect(host.dueDate.errors).toEqual({ required: true });
  });
});
