import { TestBed } from '@angular/core/testing';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { emptyOrganizationJson, readOrganizationSource } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { of } from 'rxjs';
import { DatedPartsService } from './dated-parts.service';

const may = (day: number) => new Day(2026, 4, day);
const hours = (day: number, end = day) => TimedPeriod.fromDates(new Date(Date.UTC(2026, 4, day, 9)), new Date(Date.UTC(2026, 4, end, 17)));
const listOf = <T extends object>(...records: readonly T[]) => of(new StatusArray(records, 'COMPLETE'));

/** An event on 18 and 19 May, after which its other dates are asked for. */
async function notOnDays(json: Partial<OrganizationJson>, total?: number): Promise<readonly string[]> {
  const event = readOrganizationSource({ ...emptyOrganizationJson, timezone: 'Europe/Berlin', ...json }, 'expo');
  const categories = [hours(1, 19), hours(1, 12), hours(1, 25)].map((availability) => ({
    availability,
    getId: () => '',
    isNormal: () => true,
  }));
  TestBed.configureTestingModule({
    providers: [
      {
        provide: HttpApiCallService,
        useValue: { post: () => of(total === undefined ? { success: false } : { success: true, events: [], total }) },
      },
      { provide: OrganizationService, useValue: { organizationSource: () => of({ ...event, isNormal: () => true }) } },
      { provide: EventLectureService, useValue: { list: () => listOf({ period: hours(18) }, { period: hours(11) }) } },
      { provide: FormatService, useValue: { list: () => listOf({ lectureCreateConfig: { timeRanges: [hours(19)] } }) } },
      { provide: TicketCategoryService, useValue: { list: () => listOf(...categories), ticketCategorySourceArray: () => of(categories) } },
    ],
  });
  const parts = await TestBed.inject(DatedPartsService).notOn([may(18), may(19)], 'expo');
  return parts.map(({ label }) => label);
}

it('counts what is not on the days of an event, in what it uses', async () => {
  expect(await notOnDays({ networking: [hours(18).toJson()] })).toEqual(['Sessions (1)']);
  TestBed.resetTestingModule();
  const config = { isEnabled: true, times: [hours(18).toJson(), hours(11).toJson(), hours(12).toJson()] };
  const dated = { openingDate: { general: Date.UTC(2026, 4, 4) }, eventBoothConfig: config, ticketingConfig: { isEnabled: true } };
  expect(await notOnDays(dated as Partial<OrganizationJson>, 7)).toEqual([
    'Access times (1)',
    'Sessions (1)',
    'Times for partner meetings (2)',
    'On-site partner meetings (7)',
    'Ticket sales (2)',
  ]);
});

it('also names what could not be read', async () => {
  const config = { isEnabled: true, times: [] };
  expect(await notOnDays({ eventBoothConfig: config } as Partial<OrganizationJson>)).toContain('On-site partner meetings');
});
