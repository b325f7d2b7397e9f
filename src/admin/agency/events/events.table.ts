/*
 * Describes the columns of an agency's events: what a cell shows, what it sorts by and how it can
 * be filtered. Days and times are told in the event's own time zone where that is known, and in
 * the agency's otherwise, so a text can change once the whole record has arrived. Columns with a
 * label sort by a number, and a value of never leaves their cell empty.
 */
import type { Clock } from '@core/time/clock';
import { DAY } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { never, startOf } from '@repositories/agency-event/agency-event-model';
import type { AgencyEventModel, AgencyEventProjection } from '@repositories/agency-event/agency-event.service';
import type { AdminTable, TableColumn } from '../../table/admin-table';

/**
 * No dates and a length of 0 both end up as never, because false and 0 fall through to it. Such
 * events come last in ascending order.
 */
const durationOf = ({ occurs }: AgencyEventProjection) => (!occurs.isEmpty() && occurs.end.getTime() - occurs.start.getTime()) || never;

/** "6 hours", or on how many days it takes place. */
function describeDuration(event: AgencyEventProjection, clock: Clock, language: string): string {
  const { start, end } = event.occurs;
  // The last millisecond counts, not the end itself, so an event that ends at midnight does not
  // take in the next day. From 16:00 on 9 March to 16:00 on 11 March gives 2 + 1 = 3 days.
  const days = clock.dayOf(new Date(end.getTime() - 1)).daysSince(clock.dayOf(start)) + 1;
  const duration = durationOf(event);
  // Below 24 hours the length itself is told: 23:00 to 01:00 is 2 hours, though it touches two
  // days.
  return formatTimespan(duration < DAY ? duration : days * DAY, TimespanFormat.DAYS_HOURS_MINUTES, language);
}

/** Its time zone comes with the whole record, after the list. */
export type Event = AgencyEventProjection & Partial<Pick<AgencyEventModel, 'timezone'>>;
type Parts = Pick<TableColumn<Event>, 'id' | 'title' | 'width' | 'isHidden'>;

function flagColumn(parts: Parts, value: (event: Event) => boolean): TableColumn<Event> {
  return { ...parts, value, filter: { kind: 'YES_NO' } };
}

/** Sorted by the number, and filtered by its label. */
function labelledColumn(parts: Parts, value: (event: Event) => number, describe: (event: Event) => string, order = value) {
  // Nothing is described for never, so describeDuration can rely on there being a start and an
  // end.
  const label = (event: Event) => (value(event) === never ? '' : describe(event));
  // The labels can have another order than the rows: the start column sorts its rows by instant,
  // but its times of day by minute.
  return { ...parts, value, text: label, filter: { kind: 'LABEL' as const, label, order } };
}

/** `clock` is that of the agency. Events have their own as soon as it is known. */
export function eventsTable(clock: Clock, language: string): AdminTable<Event> {
  const clockOf = ({ timezone }: Event) => (timezone ? clock.in(timezone) : clock);
  /** When the agency's clock shows what that of the event does then. */
  const asShown = (event: Event, time: Date) => clock.instantAt(clockOf(event).dayOf(time), clockOf(event).minute(time));
  return {
    key: 'AGENCY_EVENT',
    rowId: ({ agencyOrgId }) => agencyOrgId.orgId,
    columns: [
      flagColumn(
        { id: 'isPublic', title: $localize`:@@agency_lib.events.published:Published`, width: 110, isHidden: true },
        ({ isPublic }) => isPublic,
      ),
      flagColumn(
        { id: 'needsApproval', title: $localize`:@@agency_lib.events.needs_approval:Needs approval`, width: 140 },
        ({ needsApproval }) => needsApproval,
      ),
      {
        ...{ id: 'name', title: $localize`:@@agency_lib.events.name:Event`, width: 300, isTitle: true },
        value: ({ name }) => name,
        filter: { kind: 'TEXT' },
      },
      {
        ...{ id: 'date', title: $localize`:@@agency_lib.events.date:Date`, width: 230 },
        value: startOf,
        text: (event) => (event.occurs.isEmpty() ? '' : clockOf(event).dayInTable(event.occurs.start)),
        filter: {
          kind: 'PERIOD',
          // The filter looks with the agency's clock, so both ends move to the instant at which
          // that clock shows the event's local day and minute. Midnight on 10 March in Tokyo
          // becomes midnight on 10 March in Berlin, eight hours later.
          period: (event) => {
            const { occurs } = event;
            return occurs.isEmpty() ? undefined : { start: asShown(event, occurs.start), end: asShown(event, occurs.end) };
          },
          // A plain day such as 2027-03-09, which events share if they start on the same day by
          // their own clocks.
          label: (event) => (event.occurs.isEmpty() ? '' : clockOf(event).dayOf(event.occurs.start).toString()),
        },
      },
      labelledColumn(
        { id: 'start', title: $localize`:@@time_lib.period_select.start:Start`, width: 130, isHidden: true },
        startOf,
        (event) => clockOf(event).named(clockOf(event).time(event.occurs.start), event.occurs.start),
        (event) => (event.occurs.isEmpty() ? never : clockOf(event).minute(event.occurs.start)),
      ),
      labelledColumn({ id: 'duration', title: $localize`:@@agency_lib.events.duration:Duration`, width: 150 }, durationOf, (event) =>
        describeDuration(event, clockOf(event), language),
      ),
      {
        ...{ id: 'location', title: $localize`:@@agency_lib.event_form.subforms.location:Location`, width: 180 },
        value: ({ location }) => location,
        filter: { kind: 'TEXT' },
      },
      { id: 'link', title: $localize`:@@agency_lib.events.link:Link`, width: 80, isSortable: false, value: () => undefined },
    ],
  };
}
