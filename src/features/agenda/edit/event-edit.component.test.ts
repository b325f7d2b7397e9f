import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { By } from '@angular/platform-browser';
import { RecordForm } from '@core/forms/record-form';
import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { FormattedText } from '@core/values/formatted-text';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import { DayGridComponent } from '@ui-kit/day-grid/day-grid.component';
import { of } from 'rxjs';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { type EditedEvent, type EventChange, meetingFields } from './event-change';
import { EventEditComponent } from './event-edit.component';
import type { EventEditEvent } from './event-edit.view-model';

const day = new Day(2026, 5, 18);
const now = new Date('2026-06-17T11:10+02:00');
const at = (hour: number) => periodOn(day, hour, 0, 60);
const lunch = {
  eventId: 'lunch',
  period: at(12),
  placeAndAddress: 'Canteen, Quay 3',
  name: 'Lunch',
  description: FormattedText.fromHtml('<p>Bring <b>samples</b></p>'),
  eventType: EventType.GENERIC,
  periodCollection: new PeriodCollection([at(12), at(13)]),
  dueDate: new Date('2026-06-17T18:00+02:00'),
  rsvp: new Map(),
} as Partial<EventModel>;

describe('EventEditComponent', () => {
  let fixture: ComponentFixture<EventEditComponent>;
  const sent: EventEditEvent[] = [];
  const field = (label: string) => {
    const fields = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>('input, textarea');
    return [...fields].find((it) => it.labels?.[0]?.textContent?.startsWith(label))!;
  };
  const type = async (label: string, text: string) => {
    field(label).value = text;
    field(label).dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  const show = async (mode: EditMode, event: Partial<EventModel> = lunch) => {
    fixture.componentRef.setInput('view', { mode, event, now, inProgress: false });
    await fixture.whenStable();
  };

  beforeEach(() => {
    const busy = new StatusArray(
      [
        { eventId: 'lunch', period: at(12) },
        { eventId: 'talk', period: at(14) },
      ],
      'COMPLETE',
    );
    TestBed.configureTestingModule({
      imports: [MatIconTestingModule],
      providers: [{ provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: of({ busy, events: busy }) } }],
    });
    fixture = TestBed.createComponent(EventEditComponent);
    sent.length = 0;
    fixture.componentInstance.action.subscribe((event) => sent.push(event));
  });

  it('follows the meeting where the user has typed nothing, and sends only what is new', async () => {
    await show('OTHER');
    expect(fixture.componentInstance.canSave()).toBe(false);
    await type('Subject', 'Late lunch');
    await show('OTHER', { ...lunch, name: 'Brunch', description: FormattedText.fromHtml('<p>Bring nothing</p>') });
    expect([field('Subject').value, field('Description').value]).toEqual(['Late lunch', 'Bring nothing']);
    fixture.componentInstance.save();
    await type('Description', '');
    fixture.componentInstance.save();
    expect(sent).toEqual([
      { type: 'DESCRIBE', name: 'Late lunch' },
      { type: 'DESCRIBE', name: 'Late lunch', description: '' },
    ]);
  });

  it.each<[EditMode, string, string]>([
    ['OTHER', 'Subject', '  '],
    ['PLACE', 'Place', ''],
    ['PLACE', 'Place', 'x'.repeat(201)],
    ['PERIOD', 'Start', '16/06/2026'],
    ['DUE_DATE', 'Time', '11:14'],
    ['DUE_DATE', 'Day', '19/06/2026'],
  ])('cannot save what the backend would refuse: %s, %s "%s"', async (mode, label, text) => {
    await show(mode);
    await type(label, text);
    fixture.componentInstance.save();
    expect(sent).toEqual([]);
  });

  it('proposes another time, also on the same day', async () => {
    await show('COUNTER');
    const grid = fixture.debugElement.query(By.directive(DayGridComponent)).componentInstance as DayGridComponent;
    grid.daySelect.emit(day);
    await fixture.whenStable();
    expect(fixture.componentInstance.canSave()).toBe(true);
    await type('Start time', '12:00');
    expect(fixture.componentInstance.canSave()).toBe(false);
    expect((fixture.nativeElement as HTMLElement).textContent).toContain('The meeting is at this time already.');
    grid.daySelect.emit(day.nextDay());
    await fixture.whenStable();
    fixture.componentInstance.save();
    expect(sent).toEqual([{ type: 'PROPOSE', periods: [at(12), periodOn(day.nextDay(), 12, 0, 60)] }]);
  });

  it('offers no whole days for a video call, nor more than six hours', async () => {
    await show('PERIOD', { ...lunch, eventType: EventType.VIDEOCALL });
    await type('End time', '18:01');
    expect([fixture.componentInstance.canSave(), (fixture.nativeElement as HTMLElement).querySelector('[role=switch]')]).toEqual([
      false,
      null,
    ]);
    await type('End time', '18:00');
    fixture.componentInstance.save();
    expect(sent).toEqual([{ type: 'MOVE', period: periodOn(day, 12, 0, 360) }]);
  });

  it.each([
    ['a vote that ends in a minute', 'DUE_DATE', { dueDate: new Date('2026-06-17T11:11+02:00') }],
    ['a meeting that has begun', 'PERIOD', { period: TimedPeriod.fromStartDate(new Date('2026-06-17T11:00+02:00'), 60) }],
  ] as const)('opens without an error for %s', async (_, mode, event) => {
    await show(mode, { ...lunch, ...event });
    expect((fixture.nativeElement as HTMLElement).querySelector('.mv-error-note, .ng-invalid')).toBeNull();
  });

  it('asks for a later time where the deadline cannot move any more', async () => {
    await show('DUE_DATE', {
      ...lunch,
      periodCollection: new PeriodCollection([TimedPeriod.fromStartDate(new Date('2026-06-17T11:18+02:00'), 30)]),
    });
    expect(field('Time')).toBeUndefined();
    expect((fixture.nativeElement as HTMLElement).textContent).toContain('Please add a later one first.');
  });

  it('moves a meeting, also to whole days, and tells whether the user has time then', async () => {
    const verdict = () => (fixture.nativeElement as HTMLElement).querySelector('.verdict')!.textContent.trim();
    await show('PERIOD');
    expect(verdict()).toBe('You seem to have time.');
    await type('Start time', '14:00');
    expect(verdict()).toBe('You do not seem to have time.');
    fixture.componentInstance.save();
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=switch]')!.click();
    await fixture.whenStable();
    fixture.componentInstance.save();
    expect(sent).toEqual([
      { type: 'MOVE', period: periodOn(day, 14, 0, 60) },
      { type: 'MOVE', period: AllDayPeriod.fromDays(day) },
    ]);
  });

  it('proposes a time that is still to come when a whole day gets one', async () => {
    await show('PERIOD', { ...lunch, period: AllDayPeriod.fromDays(day.previousDay()) });
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=switch]')!.click();
    await fixture.whenStable();
    fixture.componentInstance.save();
    expect(sent).toEqual([{ type: 'MOVE', period: TimedPeriod.fromStartDate(new Date('2026-06-17T11:30+02:00'), 60) }]);
  });
});

it('adds the changes of the user to the times as others have changed them meanwhile, without those that have passed', () => {
  const form = new RecordForm<EditedEvent, EventChange, typeof meetingFields>(meetingFields);
  const follow = (...hours: readonly number[]) =>
    form.follow({
      mode: 'OPTIONS',
      now: at(9).start,
      event: { ...(lunch as EventModel), periodCollection: new PeriodCollection(hours.map(at)) },
    });
  follow(8, 12, 13);
  expect(form.values.options).toEqual([at(12), at(13)]);
  form.group.controls.options.setValue([at(13), at(15)]);
  follow(8, 12, 13, 14);
  expect(form.changes()).toEqual({ type: 'SET_OPTIONS', periods: [at(13), at(14), at(15)] });
});
