import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { FormattedText } from '@core/values/formatted-text';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { EventModel } from '@repositories/event/event.service';
import { EventEditComponent } from './event-edit.component';
import type { EventEditEvent } from './event-edit.view-model';

const day = new Day(2026, 5, 18);
const lunch = {
  period: TimedPeriod.fromDayTime(day, 12, 0, 60),
  placeAndAddress: 'Canteen, Quay 3',
  name: 'Lunch',
  description: FormattedText.fromHtml('<p>Bring <b>samples</b></p>'),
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
    const now = new Date('2026-06-17T11:10+02:00');
    fixture.componentRef.setInput('view', { mode, event, now, inProgress: false });
    await fixture.whenStable();
  };

  beforeEach(() => {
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
    ['PLACE', 'Place', 'x'.repeat(31)],
    ['PERIOD', 'Start', '06/16/2026'],
  ])('cannot save what the backend would refuse: %s, %s "%s"', async (mode, label, text) => {
    await show(mode);
    await type(label, text);
    fixture.componentInstance.save();
    expect(sent).toEqual([]);
  });

  it('moves a meeting, also to whole days', async () => {
    await show('PERIOD');
    await type('Start time', '14:00');
    fixture.componentInstance.save();
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=switch]')!.click();
    await fixture.whenStable();
    fixture.componentInstance.save();
    expect(sent).toEqual([
      { type: 'MOVE', period: TimedPeriod.fromDayTime(day, 14, 0, 60) },
      { type: 'MOVE', period: AllDayPeriod.fromDays(day) },
    ]);
  });
});
