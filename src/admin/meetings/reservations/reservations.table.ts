/*
 * Describes the table of reservations for both kinds of spot, which differ only in their key and,
 * through `isAway`, in the layout of the times. Filters work on the rows themselves, by label,
 * text or period, and each row carries the clock that words its days and times.
 */
import type { AdminTable, TableColumn } from '../../table/admin-table';
import { statusColumn } from '../booking-status';
import type { Reservation } from './reservations';

function timeColumn(
  id: string,
  title: string,
  width: number,
  side: 'start' | 'end',
  part: 'dayInTable' | 'time',
): TableColumn<Reservation> {
  const label = ({ clock, time }: Reservation) => clock[part](time[side]);
  // Times are ordered by their minute, since as text "10:00" would come before "9:00".
  const order = part === 'time' ? ({ clock, time }: Reservation) => clock.minute(time[side]) : undefined;
  const text = (row: Reservation) => (part === 'time' ? row.clock.named(label(row), row.time[side]) : label(row));
  return { id, title, width, value: ({ time }) => time[side], text, filter: { kind: 'LABEL', label, order } };
}

/** With `isAway`, times name their zone, which takes the space of the last column of times. */
export function reservationsTable(isVip: boolean, isAway = false): AdminTable<Reservation> {
  // The widths add up to 1170 with both times at 110. Away, one time at 150 and a hidden end make
  // 1100, so the table does not grow.
  const timeWidth = isAway ? 150 : 110;
  return {
    key: isVip ? 'VIP_SPOT_RESERVATION' : 'SPOT_RESERVATION',
    rowId: ({ id }) => id,
    columns: [
      {
        id: 'name',
        title: $localize`:@@org_admin.reservations.place:Meeting spot`,
        width: 320,
        ...{ isTitle: true, phoneWidth: 205 },
        value: ({ place }) => place,
        // The name of the spot may be undefined while it is not known; an empty one counts as
        // known.
        isKnown: ({ place }) => place !== undefined,
        filter: { kind: 'TEXT' },
      },
      { ...statusColumn, filter: { kind: 'LABEL', label: statusColumn.value } },
      {
        ...timeColumn('day', $localize`:@@org_admin.lectures.day:Day`, 190, 'start', 'dayInTable'),
        filter: { kind: 'PERIOD', period: ({ time }) => time, label: ({ clock, time }) => clock.dayOf(time.start).toString() },
      },
      timeColumn('start', $localize`:@@time_lib.period_select.start:Start`, timeWidth, 'start', 'time'),
      { ...timeColumn('end', $localize`:@@time_lib.period_select.end:End`, timeWidth, 'end', 'time'), isSortable: false, isHidden: isAway },
      {
        id: 'people',
        title: $localize`:@@org-admin-submenu.title.people:People`,
        width: 310,
        isSortable: false,
        value: ({ people }) => people,
        isKnown: ({ people }) => people !== undefined,
        filter: { kind: 'TEXT' },
      },
    ],
  };
}
