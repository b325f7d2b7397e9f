import type { Clock } from '@core/time/clock';
import { DAY } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { never, startOf } from '@repositories/agency-event/agency-event-model';
import type { AgencyEventProjection } from '@repositories/agency-event/agency-event.service';
import type { AdminTable, TableColumn } from '../../table/admin-table';

const durationOf = ({ occurs }: AgencyEventProjection) => (!occurs.isEmpty() && occurs.end.getTime() - occurs.start.getTime()) || never;

/** "6 hours", or on how many days it takes place. */
function describeDuration(event: AgencyEventProjection, clock: Clock, language: string): string {
  const { start, end } = event.occurs;
  const days = clock.dayOf(new Date(end.getTime() - 1)).daysSince(clock.dayOf(start)) + 1;
  const duration = durationOf(event);
  return formatTimespan(duration < DAY ? duration : days * DAY, TimespanFormat.DAYS_HOURS_MINUTES, language);
}

type Event = AgencyEventProjection;
type Parts = Pick<TableColumn<Event>, 'id' | 'title' | 'width' | 'isHidden'>;

function flagColumn(parts: Parts, value: (event: Event) => boolean): TableColumn<Event> {
  return { ...parts, value, filter: { kind: 'YES_NO' } };
}

/** Sorted by the number, and filtered by its label. */
function labelledColumn(parts: Parts, value: (event: Event) => number, describe: (event: Event) => string, order = value) {
  const label = (event: Event) => (value(event) === never ? '' : describe(event));
  return { ...parts, value, text: label, filter: { kind: 'LABEL' as const, label, order } };
}

/** `clock` is that of the agency. */
export function eventsTable(clock: Clock, language: string): AdminTable<Event> {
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
        text: ({ occurs }) => (occurs.isEmpty() ? '' : clock.dayInTable(occurs.start)),
        filter: {
          kind: 'PERIOD',
          period: ({ occurs }) => (occurs.isEmpty() ? undefined : occurs),
          label: ({ occurs }) => (occurs.isEmpty() ? '' : clock.dayOf(occurs.start).toString()),
        },
      },
      labelledColumn(
        { id: 'start', title: $localize`:@@time_lib.period_select.start:Start`, width: 130, isHidden: true },
        startOf,
        ({ occurs }) => clock.named(clock.time(occurs.start), occurs.start),
        ({ occurs }) => (occurs.isEmpty() ? never : clock.minute(occurs.start)),
      ),
      labelledColumn({ id: 'duration', title: $localize`:@@agency_lib.events.duration:Duration`, width: 150 }, durationOf, (event) =>
        describeDuration(event, clock, language),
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
