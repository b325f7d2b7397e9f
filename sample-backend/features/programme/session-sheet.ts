/*
 * Turns the sessions of an event into the columns of a sheet, and an imported sheet back into
 * changes to sessions. Both directions use the same table of references, the same title columns
 * and the same time format, so an exported sheet can be read again. The import indexes sessions
 * and rows by title, then finds the session of each row before it works out names, times and
 * links, since what a row leaves open is taken from that session. Nothing is saved here.
 */
import { isDeepStrictEqual } from 'node:util';
import type { Columns } from '../../records/columns';
import { recordsIn } from '../../records/entities';
import { mainText } from '../../records/event-access';
import { localeOf } from '../../records/present';
import { finder, type Name, Names, openSheet } from '../../records/sheet';
import { sheetFaults } from '../../records/sheet-faults';
import { isSecondHour, sheetTime } from '../../records/sheet-time';
import { stateName } from '../../records/sheet-titles';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world';
import { systemTexts } from '../../world/words';
import { fullName } from '../people/people.data';
import type { Session } from './sessions.data';

/** A column in which records are named. Several are separated by ";". */
interface Reference {
  readonly field: 'orgRoomId' | 'orgFormat' | 'course' | 'orgTopics' | 'speakers' | 'vendors';
  readonly isList?: boolean;
  readonly reason?: 'INVALID_ROOM' | 'INVALID_SPEAKER';
  readonly names: (world: World, orgId: string) => readonly (readonly [id: string, name: Name])[];
}

/**
 * The keys are the column titles for export and import alike. Renaming one means that sheets
 * exported earlier no longer fit.
 */
const references: Readonly<Record<string, Reference>> = {
  Room: {
    field: 'orgRoomId',
    reason: 'INVALID_ROOM',
    names: ({ room }, orgId) => recordsIn(room, orgId).map(({ roomId, nameSource }) => [roomId, nameSource]),
  },
  Format: {
    field: 'orgFormat',
    // A format without an `extId` is left out, because a session could not refer to it.
    names: ({ format }, orgId) => recordsIn(format, orgId).flatMap(({ extId, nameSource }) => (extId ? [[extId, nameSource]] : [])),
  },
  /** How people take part, where the event leaves that open. */
  Type: {
    field: 'course',
    names: () => [
      ['ON_PREMISE', systemTexts('On site', 'Vor Ort', 'Sur place', 'Presencial', 'Presencial')],
      ['ONLINE', systemTexts('Online', 'Online', 'En ligne', 'En línea', 'Online')],
      ['HYBRID', systemTexts('Hybrid', 'Hybrid', 'Hybride', 'Híbrida', 'Híbrida')],
    ],
  },
  Topics: {
    field: 'orgTopics',
    isList: true,
    names: ({ event }, orgId) => Object.entries(event.get(orgId)?.topicLabelsSource ?? {}),
  },
  Speakers: {
    field: 'speakers',
    isList: true,
    reason: 'INVALID_SPEAKER',
    names: ({ person }, orgId) => recordsIn(person, orgId).map((it) => [it.profileId, fullName(it)]),
  },
  Exhibitors: {
    field: 'vendors',
    isList: true,
    names: ({ exhibitor }, orgId) => recordsIn(exhibitor, orgId).map(({ vendorId, nameSource }) => [vendorId, nameSource]),
  },
};

/**
 * The first locale is the main one: the export fills its column through `mainText`, and the import
 * accepts a plain `Title` for it.
 */
const localesOf = ({ event }: World, orgId: string) => event.get(orgId)?.locales ?? ['EN_US' as const];
const titleColumn = (locale: string) => `Title ${locale}` as const;

function namesIn({ names }: Reference, caller: Caller, orgId: string): Names {
  return new Names(names(caller.world, orgId), mainText(caller, orgId));
}

/** The columns of an exported programme, which can be imported again. */
export function sessionColumns(caller: Caller, orgId: string): Columns<Session> {
  const { world } = caller;
  const textOf = mainText(caller, orgId);
  const [main, ...others] = localesOf(world, orgId);
  const referenceColumn = (reference: Reference) => {
    const names = namesIn(reference, caller, orgId);
    // A single id and a list are treated alike: `orgRoomId` becomes a list of one, and a missing
    // value becomes an empty list and so an empty cell.
    return (session: Session) =>
      [session[reference.field] ?? []]
        .flat()
        .map((id) => names.cellOf(id))
        .join('; ');
  };
  // The `Type` column is exported only for a hybrid event, although the import knows it for any
  // event.
  const isOpen = world.event.get(orgId)?.course === 'HYBRID';
  const shown = Object.entries(references).filter(([, { field }]) => field !== 'course' || isOpen);
  return {
    ID: ({ eventId }) => eventId,
    [titleColumn(main!)]: ({ nameSource }) => textOf(nameSource),
    ...Object.fromEntries(others.map((locale) => [titleColumn(locale), ({ nameSource }: Session) => nameSource?.[locale]])),
    Start: ({ period }) => sheetTime(period.start, world, orgId),
    End: ({ period }) => sheetTime(period.end, world, orgId),
    ...Object.fromEntries(shown.map(([title, it]) => [title, referenceColumn(it)])),
    Published: ({ orgIsPublished }) => !!orgIsPublished,
    // Only a cancellation is written out, in the caller's language; the import accepts a status
    // only for sessions that are already canceled.
    Status: ({ eventState }) => (eventState === 'CANCELED' ? stateName(eventState, localeOf(caller)) : ''),
  };
}

/**
 * What an imported sheet changes. A row is about the session with its id, or else with its title and start. The start may be another if both
 * the sheet and the event have only one session of that title, on that day or at all. Any other row is about a new one. What the sheet has no
 * column for stays as it is.
 */
export async function readSessions(caller: Caller, orgId: string, file: string) {
  const { world } = caller;
  const textOf = mainText(caller, orgId);
  const locales = localesOf(world, orgId);
  const columns = ['ID', 'Title', ...locales.map(titleColumn), 'Start', 'End', ...Object.keys(references), 'Published', 'Status'];
  const sheet = await openSheet(caller, file, columns);
  const named = Object.entries(references).map(([column, it]) => ({ ...it, column, names: namesIn(it, caller, orgId) }));
  // Gives one title per locale, in the order of `locales`. For the first, `Title` wins over the
  // column with the locale, if both exist.
  const titlesOf = ({ cells }: (typeof sheet.rows)[number]) =>
    locales.map((locale, i) => (i ? undefined : cells['Title']) ?? cells[titleColumn(locale)]);
  const sessions = recordsIn(world.session, orgId);
  const byId = finder(sessions, (it) => [it.id]);
  // A session is indexed by its name in each language, so a row with only a German title finds it
  // too.
  const byTitle = finder(sessions, (it) => Object.values(it.nameSource ?? {}));
  const rowsWith = finder(sheet.rows, titlesOf);
  // A sheet has no seconds.
  const isSame = (a?: number, b?: number) => !!a && !!b && sheetTime(a, world, orgId) === sheetTime(b, world, orgId);
  const dayOf = (instant?: number) => (instant ? sheetTime(instant, world, orgId).split(' ')[0] : undefined);

  return sheet.changes((row) => {
    const titles = titlesOf(row);
    const title = titles.find(Boolean);
    const written = row.time('Start', orgId);
    const alike = byTitle(title);
    const rows = rowsWith(title);
    const atStart = alike.filter((it) => isSame(it.period.start, written));
    const day = dayOf(written);
    const onDay = alike.filter((it) => dayOf(it.period.start) === day);
    // Both sides have to be unique. If a title is used once on Monday and once on Tuesday, a
    // single row for Tuesday with another hour still means Tuesday's session. With two such rows,
    // it would be unclear which one moves.
    const isOnlyOnDay = onDay.length === 1 && rows.filter((it) => dayOf(it.time('Start', orgId)) === day).length === 1;
    // Here the day does not count, so a session can be moved to another day as long as its title
    // occurs once in the event and once in the sheet.
    const isOnly = alike.length === 1 && rows.length === 1;
    const name = title ? `${title}, ${row.cells['Start'] ?? ''}` : '';
    // The candidates go from the surest to the weakest: the id, title and start, title and day,
    // then the title alone. `held` stays undefined for a new session.
    const held = row.recordOf(name, byId(row.cells['ID']), atStart, isOnlyOnDay ? onDay : [], isOnly ? alike : []);

    // A sheet cannot cancel a session. The status is accepted where the session is canceled
    // already, as in a sheet that was exported and comes back.
    if (row.cells['Status'] && held?.eventState !== 'CANCELED') row.wrong(sheetFaults.noCancelling);

    const texts = titles.map((text, i) => {
      const [locale, before] = [locales[i]!, held?.nameSource?.[locales[i]!]];
      // A missing column keeps the old text. So does a main title that equals what the export
      // writes there, which may differ from the text stored for that locale.
      const isKept = text === undefined || (i === 0 && text === textOf(held?.nameSource));
      return [locale, isKept ? before : text] as const;
    });
    // The session may have a name in a language that the event no longer has.
    const allTexts = Object.entries({ ...held?.nameSource, ...Object.fromEntries(texts) });
    // A title that was emptied removes its language from the names instead of leaving a blank one.
    const nameSource = Object.fromEntries(allTexts.filter(([, text]) => text));
    // A session named only in a language that the event has dropped has no title in the current
    // ones. That is accepted as long as the row leaves the names alone; a new session always needs
    // a title.
    if (!texts.some(([, text]) => text) && !isDeepStrictEqual(nameSource, held?.nameSource)) row.missing('Title');

    const timeOf = (side: 'start' | 'end', column: 'Start' | 'End', after?: number) => {
      const [time, before] = [row.time(column, orgId, after), held?.period[side]];
      if (time === undefined && before === undefined) row.missing(column, 'INVALID_DATETIME');
      // Keeps the stored instant if the sheet shows the same time. A session that starts 30
      // seconds after 10:00 would otherwise lose them with each import.
      return time === undefined || isSame(time, before) ? before : time;
    };
    // Of an hour that comes twice, a session stays in the one that it was in.
    const start = timeOf('start', 'Start', held && isSecondHour(held.period.start, world, orgId) ? written : undefined);
    // The end is read with the settled start as its reference, so the start has to be worked out
    // first.
    const period = { start, end: timeOf('end', 'End', start) };
    // Equal times are refused as well. If one is missing, the comparison with `undefined` is
    // false, so the row is not reported twice.
    if (period.start! >= period.end!) row.wrong(sheetFaults.endsTooEarly, 'INVALID_DATETIME');

    const links = named.map(({ field, column, isList, names, reason }) => {
      // The ids held so far, as a list for either kind of column; a column with a single name uses
      // the first.
      const before = [held?.[field] ?? []].flat();
      if (isList) return [field, row.ids(column, names, before, reason)];
      const id = row.id(column, names, before[0], reason);
      return [field, field === 'course' ? (id ?? undefined) : id]; // no session is without one
    });
    return { held, fields: { nameSource, period, orgIsPublished: row.isTrue('Published'), ...Object.fromEntries(links) } };
  });
}
