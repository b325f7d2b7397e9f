import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { periodOn } from '@core/time/period.testing';
import { Subject } from 'rxjs';
import { type AgendaEntry, ownCalendar } from '../shared/calendars/agenda-entry';
import type { BusyTimes } from '../shared/busy-times';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { OwnDayComponent } from './own-day.component';

const at = (hour: number) => periodOn(new Day(2026, 5, 18), hour, 0, 30);
const coffee = {
  id: 'coffee',
  eventId: 'coffee',
  calendar: ownCalendar,
  title: 'Coffee',
  description: '',
  location: 'Pier 2',
  period: at(9),
};
const night = { ...coffee, id: 'night', title: 'Slides', location: '', period: periodOn(new Day(2026, 5, 17), 23, 30, 90) };
const dentist = {
  ...{ id: '7', calendar: { calendarId: 'device:1', name: 'Private' }, title: 'Dentist', period: at(12) },
  ...{ description: 'Ring twice', location: '' },
};

@Component({
  imports: [OwnDayComponent],
  template: `
    <kiv-calendar-availability-day isFolded name="Lunch" [period]="period()" />
    <kiv-calendar-availability-day name="Lunch" [isSaving]="isSaving()" [period]="period()" (opened)="opened.push($event)" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly period = signal(at(12));
  readonly isSaving = signal(false);
  readonly opened: string[] = [];
}

it('says whether the user has time, and shows why', async () => {
  const planned = new Subject<BusyTimes<AgendaEntry>>();
  TestBed.configureTestingModule({
    imports: [MatIconTestingModule],
    providers: [{ provide: UpcomingCalendarEventsService, useValue: { eventsAndEnrollments: planned } }],
  });
  const fixture = TestBed.createComponent(HostComponent);
  const [folded, open] = (fixture.nativeElement as HTMLElement).querySelectorAll('kiv-calendar-availability-day');
  const verdict = (of = open) => of!.querySelector('.verdict')!.textContent.trim();
  const rows = (of = open) => [...of!.querySelectorAll('li')].map((it) => it.textContent.replace(/\s+/g, ''));
  await fixture.whenStable();
  expect([verdict(folded), verdict()]).toEqual(['One moment, please...', 'One moment, please...']);

  planned.next({ busy: new StatusArray([night, dentist], 'COMPLETE') });
  await fixture.whenStable();
  expect(rows()[0]).toMatch(/^until1:00.*Slides$/); // and not the coming night

  planned.next({ busy: new StatusArray([coffee, dentist], 'COMPLETE') });
  await fixture.whenStable();
  expect(verdict()).toBe('You do not seem to have time.');
  expect(rows()).toEqual([
    expect.stringMatching(/^9:00.*CoffeePier2$/),
    expect.stringMatching(/^12:00.*Lunch$/),
    expect.stringMatching(/^12:00.*DentistRingtwiceAtthesametime$/),
  ]);
  const links = open!.querySelectorAll('button');
  links.forEach((it) => it.click());
  expect([links.length, fixture.componentInstance.opened]).toEqual([1, ['coffee']]);

  const button = folded!.querySelector('button')!;
  expect([button.ariaExpanded, rows(folded)]).toEqual(['false', []]);
  button.click();
  await fixture.whenStable();
  expect([button.ariaExpanded, rows(folded), folded!.querySelectorAll('button').length]).toEqual(['true', rows(), 1]);

  fixture.componentInstance.period.set(at(15));
  await fixture.whenStable();
  expect([verdict(folded), verdict()]).toEqual(['You seem to have time.', 'You seem to have time.']);

  fixture.componentInstance.isSaving.set(true);
  await fixture.whenStable();
  planned.next({ busy: new StatusArray([{ ...coffee, id: 'new', eventId: 'new', title: 'Lunch', period: at(15) }], 'COMPLETE') });
  await fixture.whenStable();
  expect(verdict()).toBe('You seem to have time.'); // for the new meeting itself
});
