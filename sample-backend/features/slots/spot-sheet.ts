import { recordsIn } from '../../records/entities';
import { localeOf, present } from '../../records/present';
import type { Caller } from '../../server/protocol';
import type { Make } from '../exports/exports';
import { sheetTime } from '../exports/sheet-time';
import { type Cell, spreadsheet } from '../exports/spreadsheet';
import { personId } from '../people/people.data';
import { rangeOf } from './agenda';
import type { Spot } from './spots';

interface Line {
  readonly spot: Spot;
  readonly time?: { readonly start: number; readonly end: number };
  readonly owners?: string;
  readonly people?: string;
}

/** When the chosen spots are kept for somebody, and the meetings that were booked there. A spot without either has one line. */
export const spotSchedule: Make = (caller, { orgId, format, isSelected }) => {
  const spots = recordsIn(caller.world.spot, orgId).filter(({ spotId }) => isSelected(spotId));
  const at = (side: 'start' | 'end') => (line: Line) => line.time && sheetTime(line.time[side], caller.world, orgId);
  const columns: Readonly<Record<string, (line: Line) => Cell>> = {
    'Meeting spot': (line) => present(line.spot, localeOf(caller), false).name,
    Start: at('start'),
    End: at('end'),
    'Kept for': ({ owners }) => owners,
    'Meeting of': ({ people }) => people,
  };
  const lines = spots.flatMap((it): readonly Line[] => {
    const taken = linesOf(caller, it).sort((a, b) => a.time!.start - b.time!.start);
    return taken.length ? taken : [{ spot: it }];
  });
  return spreadsheet('meeting-spots', lines, columns, format);
};

function linesOf(caller: Caller, spot: Spot): Line[] {
  const { exhibitor, meeting, person } = caller.world;
  const { orgId, spotId, owners = [] } = spot;
  const people = (ids: readonly string[]) =>
    ids.flatMap((id) => {
      const it = person.get(personId(orgId, id));
      return it ? `${it.firstName} ${it.lastName}` : [];
    });
  const exhibitors = (ids: readonly string[]) =>
    ids.flatMap((id) => {
      const it = exhibitor.get(id);
      return it ? (present(it, localeOf(caller), false).name ?? '') : [];
    });
  const booked = recordsIn(meeting, orgId).filter((it) => it.orgSpotId === spotId && it.period && it.eventState !== 'CANCELED');
  return [
    ...owners.map(({ time, vendors, profiles }) => ({ spot, time, owners: [...exhibitors(vendors), ...people(profiles)].join(', ') })),
    ...booked.map(({ period, rsvp }) => ({ spot, time: rangeOf(period!, 'UTC').toJson(), people: people(Object.keys(rsvp)).join(', ') })),
  ];
}
