import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { numberText } from '@core/locale/number-text';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { wholeList } from '@core/store/whole-list';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { type Period, TimedPeriod } from '@core/time/period.api';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { EventState } from '@repositories/event/event-readers';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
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
  /** With their number, if that is known: "Sessions (12)" */
  readonly label: string;
}

/** Undefined if it could not be read. */
type Count = number | undefined;
type Part = readonly [page: OrgAdminMenuItem, name: string, count: () => Count | Promise<Count>];

/**
 * Knows all parts of an event that belong on its days. When it no longer has some of these, its organisers read what is still there: not what was
 * cancelled or is over.
 */
@Injectable({ providedIn: 'root' })
export class DatedPartsService {
  private readonly organizations = inject(OrganizationService);
  private readonly lectures = inject(EventLectureService);
  private readonly formats = inject(FormatService);
  private readonly tickets = inject(TicketCategoryService);
  private readonly spots = inject(SpotService);
  private readonly meetings = inject(MeetingsAheadService);
  private readonly clocks = inject(ClockService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly features = inject(FeatureService);
  private readonly login = inject(LoginService);

  /** Those that have something on these days, as far as the event uses them. */
  async on(days: readonly Day[], orgId: string): Promise<readonly DatedPart[]> {
    const event = days.length
      ? await completeOrLatest(this.organizations.organizationSource(orgId, true), (it) => !!it?.isNormal())
      : undefined;
    if (!event?.isNormal() || event.occurs.isEmpty()) return []; // without any dates, all can stay as it is
    const rights = { event, features: this.features, isPlatformAdmin: this.login.isAdmin() };
    const used = this.partsOf(event, days).filter(([page]) => consoleMenu(consoleAreas, rights, page).pages.some((it) => it.isActive));
    const counted = await Promise.all(used.map(async ([page, name, count]) => ({ page, name, count: await count() })));
    return counted.flatMap(({ page, name, count }) =>
      count === 0 ? [] : { page, label: count === undefined ? name : `${name} (${numberText(count)})` },
    );
  }

  /** Undefined if they could not be read. */
  async sessionsOn(days: readonly Day[], orgId: string, timezone: string): Promise<readonly LectureModel[] | undefined> {
    const isThere = this.isOn(days, timezone);
    const sessions = await wholeList(this.lectures.list(orgId, true));
    return sessions?.filter(({ eventState, period }) => eventState !== EventState.CANCELED && isThere(period));
  }

  /** Whether a period takes place on one of the days, at least in part, and is not over. */
  private isOn(days: readonly Day[], timezone: string): (period: Period) => boolean {
    const clock = this.clocks.of({ timezone });
    return (period) => {
      const [first, last] = clock.daysOf(period);
      return period.end > this.time.now && days.some((day) => !day.isEarlierThan(first) && !day.isLaterThan(last));
    };
  }

  private partsOf(event: EventSource, days: readonly Day[]): readonly Part[] {
    const { orgId, timezone, networking, phones, eventBoothConfig, eventPhoneBoothConfig } = event;
    const isThere = this.isOn(days, timezone);
    const count = <T>(records: readonly T[] | undefined, periodsOf: (record: T) => readonly Period[]): Count =>
      records?.filter((it) => periodsOf(it).some(isThere)).length;
    const booked = async (...types: readonly EventType[]) => count(await this.meetings.times(orgId, types), (it) => [it]);

    return [
      ['LECTURES_LIST', $localize`:@@org_admin.menu.lectures:Sessions`, async () => (await this.sessionsOn(days, orgId, timezone))?.length],
      [
        'EVENT_FORMATS',
        $localize`:@@org_admin.menu.formats:Formats`,
        async () => count(await wholeList(this.formats.list(orgId, true)), (it) => it.lectureCreateConfig.timeRanges),
      ],
      [
        'MEETING_SPOTS',
        $localize`:@@org-admin-submenu.title.meeting_spots:Meeting spots`,
        async () => {
          const { rows } = editedRecords(this.spots, orgId, (ids) => this.spots.spotSourceArray(ids, true));
          // One that is kept for the whole event does no harm on a day without meetings.
          return count(await wholeList(rows), ({ owners }) => owners.map(({ time: { start } }) => TimedPeriod.fromDates(start, start)));
        },
      ],
      [
        'MEETING_SPOTS_NETWORKING',
        $localize`:@@org_admin.menu.networking_reservations:Meetings at networking tables`,
        () => booked(EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT),
      ],
      [
        'PARTNER_MEETING_SETTINGS',
        $localize`:@@org_admin.moved_event.partner_times:Times for partner meetings`,
        () =>
          count(
            [eventBoothConfig, eventPhoneBoothConfig].flatMap((it) => (it.isEnabled ? it.times : [])),
            (it) => [it],
          ),
      ],
      [
        'ON_SITE_PARTNER_MEETING_RESERVATIONS',
        $localize`:@@org_admin.partner_meetings.on_site:On-site partner meetings`,
        () => booked(EventType.BOOTH),
      ],
      [
        'VIRTUAL_PARTNER_MEETING_RESERVATIONS',
        $localize`:@@org_admin.partner_meetings.virtual:Virtual partner meetings`,
        () => booked(EventType.PHONE_BOOTH),
      ],
      [
        'PARTICIPANT_MEETINGS_SETTINGS',
        $localize`:@@org_admin.moved_event.networking_times:Networking times`,
        () => count([...networking.periods, ...phones.networking.periods], (it) => [it]),
      ],
      [
        'PARTICIPANT_MEETINGS_RESERVATIONS',
        $localize`:@@org_admin.menu.reservations:Reservations`,
        () => booked(EventType.SPOT, EventType.PHONE_SPOT),
      ],
      [
        'TICKETING_CONFIGURATION',
        $localize`:@@org_admin.moved_event.ticket_sales:Ticket sales`,
        async () => {
          const categories = await wholeList(this.tickets.list(orgId, true));
          // Unless organisers choose otherwise, a sale ends with the event.
          return count(
            categories?.filter((it) => it.isPublished),
            ({ availability: { end } }) => [TimedPeriod.fromDates(end, end)],
          );
        },
      ],
    ];
  }
}
