/*
 * Builds the rows of two spreadsheets from the stored records of one organisation. One lists spots
 * with the times they are kept or booked, the other lists the people invited to meetings. Both
 * first work out plain line objects, already filtered and sorted by start, and then hand them to
 * spreadsheet with a map from column title to cell. Meeting periods pass through rangeOf before
 * any line uses them, so that start and end compare as numbers.
 */
import type { MeetingExportOptions } from '../../../src/repositories/event/event.api';
import { EventState } from '../../../src/repositories/event/event-readers';
import { bookingStatus } from '../../../src/repositories/event/meeting-status';
import { EventType } from '../../../src/repositories/organization/event-type';
import type { Columns } from '../../records/columns';
import { recordsIn } from '../../records/entities';
import { present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { checkOrganiser, memberId, personId, profileIdOf } from '../../records/event-access';
import type { Export, Make } from '../exports/exports';
import { sheetTime } from '../../records/sheet-time';
import { spreadsheet } from '../exports/spreadsheet';
import { fullName } from '../people/people.data';
import { rangeOf } from '../../records/period-range';
import { reservedPlace } from '../meetings/meeting-place';
import { bookingStateOf, takesPlace } from '../meetings/meeting-state';
import type { Spot } from './spots';

/**
 * A line from an owner entry fills owners, one from a meeting fills people. Neither is set, nor is
 * time, when the spot has no entries.
 */
interface Line {
  readonly spot: Spot;
  readonly time?: { readonly start: number; readonly end: number };
  readonly owners?: string;
  readonly people?: string;
}

/** When the chosen spots are kept for somebody, and the meetings that were booked there. A spot without either has one line. */
export const spotSchedule: Make = (caller, { orgId, format, isSelected }) => {
  const spots = recordsIn(caller.world.spot, orgId).filter(({ spotId }) => isSelected(spotId));
  // Yields undefined for a line without a time, so sheetTime is not called for a spot that nobody
  // holds.
  const at = (side: 'start' | 'end') => (line: Line) => line.time && sheetTime(line.time[side], caller.world, orgId);
  const columns: Columns<Line> = {
    'Meeting spot': (line) => present(line.spot, caller, false).name,
    Start: at('start'),
    End: at('end'),
    'Kept for': ({ owners }) => owners,
    'Meeting of': ({ people }) => people,
  };
  const lines = spots.flatMap((it): readonly Line[] => {
    // The assertions hold because linesOf gives its lines a time; the bare line is added only
    // after the sort. A spot with two owner entries and one meeting gives three lines.
    const taken = linesOf(caller, it).sort((a, b) => a.time!.start - b.time!.start);
    return taken.length ? taken : [{ spot: it }];
  });
  return spreadsheet(caller, 'meeting-spots', lines, columns, format);
};

function linesOf(caller: Caller, spot: Spot): Line[] {
  const { exhibitor, meeting } = caller.world;
  const { orgId, spotId, owners = [] } = spot;
  const exhibitors = (ids: readonly string[]) =>
    ids.flatMap((id) => {
      // An id without a record vanishes, while a record without a name gives an empty text that
      // filter(Boolean) removes before joining.
      const it = exhibitor.get(id);
      return it ? (present(it, caller, false).name ?? '') : [];
    });
  // The test for a period must stay, as the mapping below asserts that there is one.
  const booked = recordsIn(meeting, orgId).filter((it) => it.orgSpotId === spotId && it.period && takesPlace(it));
  return [
    ...owners.map(({ time, vendors, profiles }) => ({
      spot,
      time,
      owners: [...exhibitors(vendors), namesOf(caller, orgId, profiles)].filter(Boolean).join(', '),
    })),
    ...booked.map(({ period, rsvp }) => ({
      spot,
      time: rangeOf(period!, 'UTC').toJson(),
      people: namesOf(caller, orgId, Object.keys(rsvp).map(profileIdOf)),
    })),
  ];
}

/**
 * Ids without a person record are skipped, so the result can be empty.
 */
function namesOf({ world }: Caller, orgId: string, profileIds: readonly string[]): string {
  const people = profileIds.flatMap((id) => world.person.get(personId(orgId, id)) ?? []);
  return people.map(fullName).join(', ');
}

/** Everybody who was invited to a meeting of one of the types, with a line for each meeting and how it stands, as in the tables of the console. */
export const participantSheet: Export<MeetingExportOptions> = (caller, orgId, { eventTypes = EventType.values }, format) => {
  checkOrganiser(caller, orgId);
  // An empty list passes and gives no lines; only leaving the option out selects all types.
  if (!eventTypes.every((it) => EventType.values.includes(it))) throw refuse('BAD_REQUEST');
  const { exhibitor, meeting, person } = caller.world;
  // Sorting before the split by rsvp keeps the lines of one meeting together. Three invited people
  // give three lines that differ only in answer and who. Meetings are not filtered by takesPlace
  // here, which is why the status has its own column.
  const lines = recordsIn(meeting, orgId)
    .filter((it) => it.period && eventTypes.includes(EventType.fromJson(it.eventType)))
    .map((it) => ({
      ...it,
      time: rangeOf(it.period!, 'UTC').toJson(),
      vendor: exhibitor.get(it.orgVendorId ?? ''),
      place: reservedPlace(caller, it).join(', '),
    }))
    .sort((a, b) => a.time.start - b.time.start)
    .flatMap((it) => Object.entries(it.rsvp).map(([id, answer]) => ({ ...it, answer, who: person.get(memberId(orgId, id)) })));
  const columns = {
    Start: ({ time }) => sheetTime(time.start, caller.world, orgId),
    End: ({ time }) => sheetTime(time.end, caller.world, orgId),
    Status: (it) => bookingStatus(EventState.fromJson(bookingStateOf(it))),
    Exhibitor: ({ vendor }) => vendor && present(vendor, caller, false).name,
    'Meeting spot': ({ place }) => place,
    'Meeting of': ({ rsvp }) => namesOf(caller, orgId, Object.keys(rsvp).map(profileIdOf)),
    'First name': ({ who }) => who?.firstName,
    'Last name': ({ who }) => who?.lastName,
    'E-mail': ({ who }) => who?.email,
    Company: ({ who }) => who && present(who, caller, false).companyName,
    Answer: ({ answer }) => answer,
  } satisfies Columns<(typeof lines)[number]>;
  return spreadsheet(caller, 'meeting-participants', lines, columns, format);
};
