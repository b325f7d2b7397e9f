import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { numberText } from '@core/locale/number-text';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { wholeList } from '@core/store/whole-list';
import { ClockService } from '@core/time/clock.service';
import type { Day } from '@core/time/day.api';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventGridService } from '@repositories/event/event-grid.service';
import { FormatService } from '@repositories/format/format.service';
import type { GridFilter } from '@repositories/grid/grid-state.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { isAmong } from '@repositories/organization/event-days';
import { OrganizationService } from '@repositories/organization/organization.service';
import { SpotService } from '@repositories/spot/spot.service';
import { TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { consoleAreas } from '../../frame/console-areas';
import { consoleMenu } from '../../frame/console-menu';
import type { EventSource } from '../../frame/console-page';
import { editedRecords } from '../../table/record-rows';

/** A part of an event with dates of its own, which do not follow when the event moves. */
export interface DatedPart {
  /** Where organisers change them. */
  readonly page: OrgAdminMenuItem;
  /** With the number of those that are not on the event's days, if that is known: "Sessions (12)" */
  readonly label: string;
}

/** Undefined if it could not be read. */
type Count = number | undefined;
type Part = readonly [page: OrgAdminMenuItem, name: string, count: () => Count | Promise<Count>];

/** Knows all parts of an event that have dates of their own. When an event moves, its organisers read which of them stay behind. */
@Injectable({ providedIn: 'root' })
export class DatedPartsService {
  private readonly organizations = inject(OrganizationService);
  private readonly lectures = inject(EventLectureService);
  private readonly formats = inject(FormatService);
  private readonly categories = inject(TicketCategoryService);
  private readonly spots = inject(SpotService);
  private readonly meetings = inject(EventGridService);
  private readonly clocks = inject(ClockService);
  private readonly features = inject(FeatureService);
  private readonly login = inject(LoginService);

  /** Those with dates on other days than these, which are the event's, as far as it uses them. */
  async notOn(days: readonly Day[], orgId: string): Promise<readonly DatedPart[]> {
    const event = await completeOrLatest(this.organizations.organizationSource(orgId, true), (it) => !!it?.isNormal());
    if (!event?.isNormal()) return [];
    const rights = { event, features: this.features, isPlatformAdmin: this.login.isAdmin() };
    const used = this.partsOf(event, days).filter(([page]) => consoleMenu(consoleAreas, rights, page).pages.some((it) => it.isActive));
    const counted = await Promise.all(used.map(async ([page, name, count]) => ({ page, name, count: await count() })));
    return counted.flatMap(({ page, name, count }) =>
      count === 0 ? [] : { page, label: count === undefined ? name : `${name} (${numberText(count)})` },
    );
  }

  private partsOf(event: EventSource, days: readonly Day[]): readonly Part[] {
    const { orgId, openingDate, networking, phones, eventBoothConfig, eventPhoneBoothConfig } = event;
    const clock = this.clocks.of(event);
    const isOnEventDay = isAmong(days);
    const count = <T>(records: readonly T[] | undefined, daysOf: (record: T) => readonly Day[]): Count =>
      records?.filter((it) => !daysOf(it).every(isOnEventDay)).length;
    const startDay = (it: { readonly start: Date }) => [clock.dayOf(it.start)];
    const reserved = async (isVip: boolean) =>
      count(await completeOrLatest(this.spots.reservations(orgId, isVip), () => true), ({ time }) => startDay(time));
    const booked = async (type: BoothEventType) => {
      const state = { skip: 0, take: 1, sort: [], filter: startsOnNoneOf(days, clock.timezone) };
      return (await completeOrLatest(this.meetings.grid(orgId, state, type), () => true))?.total;
    };

    return [
      [
        'ORG_ACCESS',
        $localize`:@@org_admin.config_lib.access_times:Access times`,
        () =>
          count(
            [...(openingDate.general.getTime() ? [clock.dayOf(openingDate.general)] : []), ...openingDate.early.map((it) => it.day)],
            (day) => [day],
          ),
      ],
      [
        'LECTURES_LIST',
        $localize`:@@org_admin.menu.lectures:Sessions`,
        async () => count(await wholeList(this.lectures.list(orgId, true)), ({ period }) => startDay(period)),
      ],
      [
        'EVENT_FORMATS',
        $localize`:@@org_admin.menu.formats:Formats`,
        async () => count(await wholeList(this.formats.list(orgId, true)), (it) => it.lectureCreateConfig.timeRanges.flatMap(startDay)),
      ],
      [
        'MEETING_SPOTS',
        $localize`:@@org-admin-submenu.title.meeting_spots:Meeting spots`,
        async () => {
          const { rows } = editedRecords(this.spots, orgId, (ids) => this.spots.spotSourceArray(ids, true));
          return count(await wholeList(rows), ({ owners }) => owners.flatMap(({ time }) => startDay(time)));
        },
      ],
      [
        'MEETING_SPOTS_NETWORKING',
        $localize`:@@org_admin.menu.networking_reservations:Meetings at networking tables`,
        () => reserved(true),
      ],
      [
        'PARTNER_MEETING_SETTINGS',
        $localize`:@@org_admin.moved_event.partner_times:Times for partner meetings`,
        () =>
          count(
            [eventBoothConfig, eventPhoneBoothConfig].flatMap((it) => (it.isEnabled ? it.times : [])),
            startDay,
          ),
      ],
      [
        'ON_SITE_PARTNER_MEETING_RESERVATIONS',
        $localize`:@@org_admin.partner_meetings.on_site:On-site partner meetings`,
        () => booked('EventType.BOOTH'),
      ],
      [
        'VIRTUAL_PARTNER_MEETING_RESERVATIONS',
        $localize`:@@org_admin.partner_meetings.virtual:Virtual partner meetings`,
        () => booked('EventType.PHONE_BOOTH'),
      ],
      [
        'PARTICIPANT_MEETINGS_SETTINGS',
        $localize`:@@org_admin.moved_event.networking_times:Networking times`,
        () => count([...networking.periods, ...phones.networking.periods], (it) => it.daysIn(clock.timezone)),
      ],
      ['PARTICIPANT_MEETINGS_RESERVATIONS', $localize`:@@org_admin.menu.reservations:Reservations`, () => reserved(false)],
      [
        'TICKETING_CONFIGURATION',
        $localize`:@@org_admin.moved_event.ticket_sales:Ticket sales`,
        async () => {
          const { rows } = editedRecords(this.categories, orgId, (ids) => this.categories.ticketCategorySourceArray(ids, true));
          // Their sale begins before the event.
          return count(await wholeList(rows), ({ availability }) => availability.daysIn(clock.timezone).slice(1));
        },
      ],
    ];
  }
}

/** For a table of the backend. */
function startsOnNoneOf(days: readonly Day[], timezone: string): GridFilter {
  const filters = days.map((day): GridFilter => ({
    logic: 'or',
    filters: [
      { field: 'periodStart', operator: 'lt', value: day.startDate(timezone).getTime() },
      { field: 'periodStart', operator: 'gt', value: day.endDate(timezone).getTime() - 1 },
    ],
  }));
  return { logic: 'and', filters };
}
