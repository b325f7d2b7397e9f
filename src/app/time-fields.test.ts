/*
 * Types days and times into the app's time fields and checks which instant comes out and what the
 * fields then show. A host component puts one kind of field at a time on the page and collects its
 * value in a form control. The tables `empty` and `stored` hide how the kinds differ in their
 * values, so that one test can run the rows of `typed` through all of them. The device's zone, the
 * place it has moved to and the zone of the field vary independently, which shows up any mix-up
 * between them. Days and hours that are picked have a test of their own at the end.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { AccessTimesGridComponent } from '@admin/access/access-times-grid.component';
import { HoursPickerComponent } from '@admin/lectures/planning/hours-picker.component';
import { DateFilterComponent } from '@admin/table/filters/date-filter.component';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { Day } from '@core/time/day.api';
import { home } from '@core/time/home-zone';
import type { Period } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { DayTimeInputComponent } from '@features/agenda/shared/period-input/day-time-input.component';
import {
  convertPeriodInputToPeriodModel,
  EMPTY_PERIOD_INPUT_MODEL,
  type PeriodInputModel,
} from '@features/agenda/shared/period-input/period-input';
import { PeriodInputComponent } from '@features/agenda/shared/period-input/period-input.component';
import { CalendarDaysPopupComponent } from '@features/programme/shared/days/calendar-days-popup.component';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { of } from 'rxjs';

/** With a day on which the clocks go forward there. The tests run at noon of that day. */
const devices = { 'Europe/Berlin': '2027-03-28', 'America/New_York': '2027-03-14', 'Asia/Kolkata': '2027-03-28' };
type Zone = keyof typeof devices;

/**
 * One row of input with the expected result. Days and times are written as in ISO 8601, and
 * `timeText` requires the times to be before noon.
 */
interface Typed {
  readonly day: string;
  readonly time: string;
  /**
   * On the same day as the start. It can be earlier on the clock when the clocks go back in
   * between: in Berlin, 02:30 to 02:10 on 2028-10-29 is 40 minutes.
   */
  readonly end: string;
  /** If there is no such time. */
  readonly taken?: string;
  /**
   * The start in UTC. For a time that occurs twice it is the first one: 01:30 in New York on
   * 2028-11-05 is 05:30Z, not 06:30Z.
   */
  readonly instant: string;
  /** Until the end. */
  readonly minutes: number;
}

/**
 * In Berlin 02:30 does not exist on 2028-03-26, so 03:30 is taken, which is 01:30Z and 90 minutes
 * before 05:00. On 2028-10-29 the hour from 02:00 comes twice, so 02:30 to 05:00 lasts 210 minutes
 * instead of 150. Berlin and New York also have each other's change days, on which their own
 * clocks run normally: a field that used the wrong zone would fail there. The rows go into the
 * same fields one after another, so each starts from what the row before has left.
 */
const typed: Readonly<Record<Zone, readonly Typed[]>> = {
  'Europe/Berlin': [
    { day: '2028-04-05', time: '02:30', end: '05:00', instant: '2028-04-05T00:30Z', minutes: 150 },
    { day: '2028-03-26', time: '02:30', end: '05:00', taken: '03:30', instant: '2028-03-26T01:30Z', minutes: 90 },
    { day: '2028-03-26', time: '01:30', end: '05:00', instant: '2028-03-26T00:30Z', minutes: 150 },
    { day: '2028-10-29', time: '02:30', end: '05:00', instant: '2028-10-29T00:30Z', minutes: 210 },
    { day: '2028-10-29', time: '02:30', end: '02:10', instant: '2028-10-29T00:30Z', minutes: 40 },
    { day: '2028-03-12', time: '02:30', end: '05:00', instant: '2028-03-12T01:30Z', minutes: 150 },
    { day: '2028-11-05', time: '01:30', end: '05:00', instant: '2028-11-05T00:30Z', minutes: 210 },
  ],
  'America/New_York': [
    { day: '2028-04-05', time: '02:30', end: '05:00', instant: '2028-04-05T06:30Z', minutes: 150 },
    { day: '2028-03-12', time: '02:30', end: '05:00', taken: '03:30', instant: '2028-03-12T07:30Z', minutes: 90 },
    { day: '2028-11-05', time: '01:30', end: '05:00', instant: '2028-11-05T05:30Z', minutes: 270 },
    { day: '2028-11-05', time: '01:30', end: '01:00', instant: '2028-11-05T05:30Z', minutes: 30 },
    { day: '2028-03-26', time: '02:30', end: '05:00', instant: '2028-03-26T06:30Z', minutes: 150 },
    { day: '2028-10-29', time: '02:30', end: '05:00', instant: '2028-10-29T06:30Z', minutes: 150 },
  ],
  'Asia/Kolkata': [
    { day: '2028-03-12', time: '02:30', end: '05:00', instant: '2028-03-11T21:00Z', minutes: 150 },
    { day: '2028-03-26', time: '02:30', end: '05:00', instant: '2028-03-25T21:00Z', minutes: 150 },
  ],
};

const kinds = ['PERIOD', 'MEETING', 'DEADLINE', 'ACCESS', 'FILTER'] as const;
type Kind = (typeof kinds)[number];

const choices = (...ids: readonly string[]) => ({ toArray: () => ids });

/**
 * Four kinds are bound to the control as form fields. The filter is not one: its `conditionChange`
 * is copied into the control, so what the test writes there does not reach it.
 */
@Component({
  imports: [
    AccessTimesGridComponent,
    DateFilterComponent,
    DayTimeInputComponent,
    PeriodInputComponent,
    PeriodSelectComponent,
    ReactiveFormsModule,
  ],
  template: `
    @switch (kind()) {
      @case ('PERIOD') {
        <kiv-time-lib-period-select [formControl]="control" [timezone]="zone()" />
      }
      @case ('MEETING') {
        <kiv-create-event-lib-period-input [formControl]="control" />
      }
      @case ('DEADLINE') {
        <kiv-create-event-lib-day-time-input [formControl]="control" />
      }
      @case ('ACCESS') {
        <kiv-org-admin-config-lib-access-times-grid [formControl]="control" [event]="event" />
      }
      @case ('FILTER') {
        <mv-date-filter title="Changed" field="mtime" (conditionChange)="control.setValue($event)" />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  /**
   * Required inputs throw when they are read before they are set, so the test sets both before the
   * first change detection.
   */
  readonly kind = input.required<Kind>();
  readonly zone = input.required<Zone>();
  readonly control = new FormControl<unknown>(null);
  /**
   * Holds just a few members of an event, which is why it is cast to `never`: the compiler does
   * not check it against the grid's input.
   */
  protected readonly event = {
    tickets: choices('pass'),
    ticketLabels: new Map(),
    categories: choices(),
    occurs: { isEmpty: () => true },
  } as never;
}

/**
 * What the control holds before anything is typed. The access grid is given its zone in this
 * value, the period select through its `timezone` input.
 */
const empty: Readonly<Record<Kind, (zone: Zone) => unknown>> = {
  PERIOD: () => null,
  MEETING: () => EMPTY_PERIOD_INPUT_MODEL,
  DEADLINE: () => null,
  ACCESS: (zone) => ({ general: undefined, early: [], zone }),
  FILTER: () => undefined,
};
/**
 * Brings a control's value to a `Date`, or to a `Period` if the kind has an end too. The parameter
 * is `never` so that each entry can declare its own type; callers have to cast.
 */
const stored: Readonly<Record<Kind, (value: never) => Date | Period | undefined>> = {
  PERIOD: (value: Period) => value,
  MEETING: (value: PeriodInputModel) => convertPeriodInputToPeriodModel(value),
  DEADLINE: (value: Date) => value,
  ACCESS: ({ general }: { readonly general: Date }) => general,
  FILTER: ({ value }: { readonly value: number }) => new Date(value),
};

/** As the user's language has them on desktops. */
const dayText = (day: string) => day.split('-').reverse().join('/');
/**
 * Turns `02:30` into `2:30 AM`. Right from 01:00 to 11:59, which covers the rows above.
 */
const timeText = (time: string) => `${Number(time.slice(0, 2))}${time.slice(2)} AM`;

/** It has loaded the page in `zone`, and can be elsewhere by now. */
function useDevice(zone: Zone, isPhone: boolean, place: string = zone) {
  vi.spyOn(home, 'zone', 'get').mockReturnValue(zone);
  // Moves the clock of `Date` itself, while `home.zone` stays where the page was loaded.
  vi.stubEnv('TZ', place);
  // Fakes `Date` alone. Timers go on running for real, so waiting for a stable fixture can still
  // end.
  vi.useFakeTimers({ toFake: ['Date'], now: Day.fromString(devices[zone]).instantAt(12 * 60) });
  vi.spyOn(DeviceDetectService.prototype, 'isPhone', 'get').mockReturnValue(isPhone);
}

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/**
 * Setting `value` in code fires no event, so `input` is dispatched by hand. The focus comes first
 * because `blur()` does nothing on a field that does not have it.
 */
async function type(field: HTMLInputElement, text: string) {
  field.focus();
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
  field.blur();
  await Promise.resolve();
}

// Without a second entry `place` is undefined, and `useDevice` falls back to the zone itself: the
// device has stayed at home.
describe.each<[Zone, place?: string]>([
  ...(Object.keys(devices) as Zone[]).map((zone): [Zone] => [zone]),
  ['Europe/Berlin', 'America/New_York'],
  ['America/New_York', 'Asia/Tokyo'],
])('On a device in %s, that has come to %s', (device, place) => {
  // Five kinds, each on a desktop and on a phone, make ten tests per device.
  it.each(kinds.flatMap((kind) => [false, true].map((isPhone) => ({ kind, isPhone }))))(
    'takes a time as it was typed: $kind, on a phone: $isPhone',
    async ({ kind, isPhone }) => {
      // The host passes these two no zone, so they are tested with the device's zone only. The
      // others must give the same result on any device, so they go through all zones.
      const isOnDeviceClock = kind === 'MEETING' || kind === 'DEADLINE';
      for (const zone of isOnDeviceClock ? [device] : (Object.keys(devices) as Zone[])) {
        // A test module cannot be configured again once it has created a component, as it has from
        // the second zone on.
        TestBed.resetTestingModule();
        useDevice(device, isPhone, place);
        // The filter gets neither an input nor a value with the zone, so the organization is where
        // it can learn it.
        TestBed.configureTestingModule({
          imports: [MatIconTestingModule],
          providers: [
            provideScreen(newsScreens.list, { orgId: 'expo' }),
            { provide: OrganizationService, useValue: { organizationSource: () => of({ isNormal: () => true, timezone: zone }) } },
          ],
        });
        const fixture = TestBed.createComponent(HostComponent);
        fixture.componentRef.setInput('kind', kind);
        fixture.componentRef.setInput('zone', zone);
        const { control } = fixture.componentInstance;
        control.setValue(empty[kind](zone));
        await fixture.whenStable();
        // Looked up anew for each entry, so that inputs which were added or replaced since are
        // found.
        const fields = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
        const enter = async (at: number, text: string) => {
          await type(fields()[at]!, text);
          await fixture.whenStable();
        };
        // On a phone `2028-04-05` and `02:30` are typed as they are, on a desktop `05/04/2028` and
        // `2:30 AM`.
        const [writeDay, writeTime] = isPhone ? [String, String] : [dayText, timeText];

        for (const { day, time, taken = time, end, instant, minutes } of typed[zone]) {
          if (kind === 'FILTER') await enter(0, `${day}T${time}`);
          else {
            await enter(0, writeDay(day));
            await enter(1, writeTime(time));
          }
          const shown = fields().map(({ value }) => value);
          const value = stored[kind](control.value as never);
          const start = value instanceof Date ? value : value?.start;
          // The day is in both lists so that a failure tells which row it was. For the filter the
          // second list has one text for day and time together, so there must be exactly one
          // input.
          expect([day, start?.toISOString(), ...shown.slice(0, 2)]).toEqual([
            day,
            new Date(instant).toISOString(),
            ...(kind === 'FILTER' ? [`${day}T${taken}`] : [writeDay(day), writeTime(taken)]),
          ]);
          // Kinds with a single instant are done; the other two have the end in their third and
          // fourth input.
          if (!value || value instanceof Date) continue;
          await enter(2, writeDay(day));
          await enter(3, writeTime(end));
          const period = stored[kind](control.value as never) as Period;
          // The length is checked twice, as the period states it and as measured from the expected
          // start. `errors` must be null even where the end is earlier on the clock.
          expect([day, end, period.duration, (period.end.getTime() - new Date(instant).getTime()) / MINUTE, control.errors]).toEqual([
            ...[day, end, minutes, minutes],
            null,
          ]);
        }
      }
    },
  );

  // The view runs from 8:00 to 18:00. A start typed before it is taken as it is, and the end stays
  // at the view's last hour.
  it('takes a day and hours as they were chosen', async () => {
    useDevice(device, false, place);
    const hours = TestBed.createComponent(HoursPickerComponent);
    hours.componentRef.setInput('view', { first: 8 * 60, last: 18 * 60 });
    const chosen: unknown[] = [];
    hours.componentInstance.action.subscribe((it) => chosen.push(it));
    await hours.whenStable();
    await type((hours.nativeElement as HTMLElement).querySelector('input')!, '2:30 AM');
    expect(chosen.at(-1)).toEqual({ start: { hour: 2, minute: 30 }, end: { hour: 18, minute: 0 } });

    const calendar = TestBed.createComponent(CalendarDaysPopupComponent);
    const eventDay = Day.fromString(devices[device]);
    calendar.componentRef.setInput('eventDays', [eventDay]);
    // Another day is selected at first, so the click is a real change. A slip between zones would
    // give a neighbouring date.
    calendar.componentRef.setInput('selectedDay', eventDay.previousDay());
    calendar.componentInstance.dayChange.subscribe((it) => chosen.push(it));
    await calendar.whenStable();
    (calendar.nativeElement as HTMLElement).querySelector<HTMLElement>('.event-day')!.click();
    expect(`${chosen.at(-1)}`).toBe(devices[device]);
  });
});
