/*
 * Checks which dated parts of an event are reported for days that it no longer has, and with which
 * numbers. A helper builds the event, replaces the repositories and the clock, and returns just
 * the labels. Its records are the same in every test, so the expected numbers depend on which
 * parts the given settings put to use.
 */
import { TestBed } from '@angular/core/testing';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { EventType } from '@repositories/organization/event-type';
import { emptyOrganizationJson, readOrganizationSource } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { of } from 'rxjs';
import { DatedPartsService } from './dated-parts.service';

/**
 * Months count from zero, so 4 is May. The hours are in UTC, two behind Berlin at that time of
 * year.
 */
const may = (day: number, hour = 9) => new Date(Date.UTC(2026, 4, day, hour));
const hours = (day: number, end = day) => TimedPeriod.fromDates(may(day), may(end, 17));
const listOf = <T extends object>(...records: readonly T[]) => of(new StatusArray(records, 'COMPLETE'));

/** Of an event that once took place also from 17 to 19 May, of which the first day is over. */
async function stillThere(json: Partial<OrganizationJson>): Promise<readonly string[]> {
  // The given settings come last, so a test can also replace the dates in occurs.
  const stored = { ...emptyOrganizationJson, timezone: 'Europe/Berlin', occurs: [hours(16).toJson()], ...json };
  const event = { ...readOrganizationSource(stored, 'expo'), isNormal: () => true };
  // The time is 17 May, 20:00 UTC. Two of these count: the one on 18 May that is not cancelled,
  // and the one from 16 to 19 May, which only overlaps the days. The others are over or cancelled.
  const sessions = [
    { period: hours(16) },
    { period: hours(17) },
    { period: hours(18) },
    { period: hours(18), eventState: EventState.CANCELED },
    { period: hours(16, 19) },
    { period: TimedPeriod.fromDates(may(16, 20), may(17, 2)) },
  ];
  // Only the end of a sale matters. The first counts; the second has ended, the third ends on 25
  // May, after the days in question, and the last is not published.
  const tickets = [
    { isPublished: true, availability: hours(1, 18) },
    { isPublished: true, availability: hours(1, 16) },
    { isPublished: true, availability: hours(1, 25) },
    { isPublished: false, availability: hours(1, 18) },
  ];
  // Of the two booth meetings only the one on 18 May is on the days. For other types, undefined
  // stands for a list that could not be read.
  const times = (_: string, types: readonly EventType[]) =>
    Promise.resolve(types.includes(EventType.BOOTH) ? [hours(18), hours(25)] : undefined);
  // The first test calls this helper twice, and a TestBed that has already injected something
  // cannot be configured again without a reset.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: CurrentTimeFacade, useValue: { now: may(17, 20) } },
      { provide: OrganizationService, useValue: { organizationSource: () => of(event) } },
      { provide: EventLectureService, useValue: { list: () => listOf(...sessions) } },
      { provide: FormatService, useValue: { list: () => listOf({ lectureCreateConfig: { timeRanges: [hours(16)] } }) } },
      { provide: MeetingsAheadService, useValue: { times } },
      { provide: TicketCategoryService, useValue: { list: () => listOf(...tickets) } },
    ],
  });
  const days = [17, 18, 19].map((day) => new Day(2026, 4, day));
  const parts = await TestBed.inject(DatedPartsService).on(days, 'expo');
  return parts.map(({ label }) => label);
}

it('counts what lies ahead on the days that an event no longer has, also in part, in what it uses', async () => {
  expect(await stillThere({})).toEqual(['Sessions (2)']);
  // At 20:00 on 17 May, the times on 16 and 17 May are over, which leaves 18 and 19 May.
  const times = [hours(18), hours(16), hours(19), hours(17)].map((it) => it.toJson());
  const used = {
    openingDate: { general: may(18).getTime() },
    eventBoothConfig: { isEnabled: true, times },
    ticketingConfig: { isEnabled: true },
  } as Partial<OrganizationJson>;
  // The order is checked too: it is that of the parts in the service, not of the settings above.
  expect(await stillThere(used)).toEqual([
    'Sessions (2)',
    'Times for partner meetings (2)',
    'On-site partner meetings (1)',
    'Ticket sales (1)',
  ]);
});

it('also names what could not be read', async () => {
  // Without times the part for partner times counts zero and is left out, while the unreadable
  // meetings keep their name without a number.
  const config = { isEnabled: true, times: [] };
  expect(await stillThere({ eventPhoneBoothConfig: config } as Partial<OrganizationJson>)).toContain('Virtual partner meetings');
});

it('misses nothing in an event that no longer has any dates', async () => {
  // The sessions above would still count, but with empty occurs the service returns before it
  // looks at them.
  expect(await stillThere({ occurs: [] })).toEqual([]);
});
