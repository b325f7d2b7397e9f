/*
 * Describes the table of exhibitor meetings and the choices of its filters. Since the backend does
 * the filtering, choices carry conditions on backend fields instead of testing rows. `dayChoices`
 * turns the event's configured times into such conditions, and `partnerMeetingsTable` takes them
 * for its day column. The cells read finished `PartnerMeeting` rows, in which undefined stands for
 * what is not known.
 */
import type { Clock } from '@core/time/clock';
import type { TimedPeriod } from '@core/time/period.api';
import type { GridCondition } from '@repositories/grid/grid-state.api';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { distinctDays } from '@repositories/organization/event-days';
import type { AdminTable, FilterChoice, TableColumn } from '../../table/admin-table';
import { bookingStatusLabels, statusColumn } from '../booking-status';
import type { PartnerMeeting } from './partner-meetings';

const memberCount = (operator: 'gt' | 'lt', value: number) => ({ field: 'memberCount', operator, value }) as const;

/**
 * The position matters: the assignment column takes index 0 for assigned and 1 for unassigned. For
 * whole numbers, "more than 1" and "less than 2" leave no gap and no overlap.
 */
const assignments: readonly FilterChoice[] = [
  { label: $localize`:@@org_admin.partner_meetings.assigned:Assigned`, condition: () => memberCount('gt', 1) },
  { label: $localize`:@@org_admin.partner_meetings.unassigned:Unassigned`, condition: () => memberCount('lt', 2) },
];

/** What is ahead, what is over, and each day on which such meetings take place. */
export function dayChoices(times: readonly TimedPeriod[], clock: Clock, now: () => Date): readonly FilterChoice[] {
  // There are only strict comparisons here, so an inclusive bound is moved by one millisecond:
  // "from 1000 on" becomes "greater than 999".
  const start = (operator: 'gt' | 'lt', value: number): GridCondition => ({ field: 'periodStart', operator, value });
  // Several slots on one day lead to a single choice. The day is taken by the event's clock, not
  // by that of the browser.
  const days = distinctDays(times.map((it) => clock.dayOf(it.start)));
  return [
    { label: $localize`:@@org_admin.partner_meetings.upcoming:Upcoming`, condition: () => start('gt', now().getTime() - 1) },
    { label: bookingStatusLabels.PAST, condition: () => start('lt', now().getTime() + 1) },
    ...days.map((day) => {
      // Midnight at the start belongs to the day, hence the minus one; midnight at the end already
      // belongs to the next day and is left out. Both come from the time zone, as a day may be 23
      // or 25 hours long.
      const filters = [start('gt', day.startDate(clock.timezone).getTime() - 1), start('lt', day.endDate(clock.timezone).getTime())];
      return { label: clock.dayInTable(day), condition: () => ({ logic: 'and', filters }) as const };
    }),
  ];
}

/** The backend pages and filters the meetings, in the order of their start. `days` are from `dayChoices`. */
export function partnerMeetingsTable(eventType: BoothEventType, clock: Clock, days: readonly FilterChoice[]): AdminTable<PartnerMeeting> {
  // Away from the event's zone, times also name their zone and need more room.
  const timeWidth = clock.isAway ? 150 : 110;
  const columns: readonly TableColumn<PartnerMeeting>[] = [
    {
      id: 'name',
      title: $localize`:@@org_admin.partner_meetings.exhibitor:Exhibitor`,
      width: 240,
      isTitle: true,
      value: ({ vendor }) => vendor,
      // An empty name is known, for a meeting without an exhibitor. Only undefined means that the
      // record is not there to tell.
      isKnown: ({ vendor }) => vendor !== undefined,
      filter: { kind: 'EXHIBITOR', field: 'vendorId' },
    },
    {
      id: 'participants',
      title: $localize`:@@org-admin-submenu.title.participants:Participants`,
      width: 260,
      value: ({ participants }) => participants,
      isKnown: ({ participants }) => participants !== undefined,
      filter: { kind: 'PERSON', field: 'profileId' },
    },
    statusColumn,
    {
      id: 'assignment',
      title: $localize`:@@org_admin.partner_meetings.assignment:Assignment`,
      width: 135,
      // The label comes from the filter's own choices, so cell and filter cannot differ in
      // wording.
      value: ({ isAssigned }) => assignments[isAssigned ? 0 : 1]!.label,
      filter: { kind: 'CHOICE', choices: assignments, isSingle: true },
    },
    {
      id: 'periodStart',
      title: $localize`:@@org_admin.lectures.day:Day`,
      width: 165,
      // Without a period the cell has no value; the times below do the same.
      value: ({ period }) => period && clock.dayInTable(period.start),
      filter: { kind: 'CHOICE', choices: days },
    },
    {
      id: 'start',
      title: $localize`:@@time_lib.period_select.start:Start`,
      width: timeWidth,
      value: ({ period }) => period && clock.named(clock.time(period.start), period.start),
    },
    {
      id: 'end',
      title: $localize`:@@time_lib.period_select.end:End`,
      width: timeWidth,
      isHidden: true,
      value: ({ period }) => period && clock.named(clock.time(period.end), period.end),
    },
    { id: 'location', title: $localize`:@@org_admin.partner_meetings.place:Place`, width: 200, value: ({ place }) => place },
    {
      id: 'category',
      title: $localize`:@@participant_lib.hint.category:Category`,
      width: 200,
      isHidden: true,
      value: ({ category }) => category,
      isKnown: ({ category }) => category !== undefined,
    },
    {
      id: 'tickets',
      title: $localize`:@@org_admin.lecture_form.tickets:Tickets`,
      width: 200,
      isHidden: true,
      value: ({ tickets }) => tickets,
      isKnown: ({ tickets }) => tickets !== undefined,
    },
  ];
  // The two kinds get different keys. Sorting is switched off after the spread, so this holds for
  // every column, including the shared one for the status.
  return {
    key: eventType === 'EventType.BOOTH' ? 'ON_SITE_MEETING' : 'VIRTUAL_MEETING',
    rowId: ({ eventId }) => eventId,
    columns: columns.map((it) => ({ ...it, isSortable: false })),
  };
}
