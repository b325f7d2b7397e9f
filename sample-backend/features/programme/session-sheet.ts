import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { recordsIn } from '../../records/entities';
import { mainText } from '../../records/event-access';
import { readSpreadsheet } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import type { World } from '../../world';
import { readSheetTime, sheetTime } from '../exports/sheet-time';
import type { Cell } from '../exports/spreadsheet';
import type { Session } from './sessions.data';

type Name = string | TranslatedTextJson | null | undefined;

/** A column in which records are named. Several are separated by ";". */
interface Reference {
  readonly field: 'orgRoomId' | 'orgFormat' | 'orgTopics' | 'speakers' | 'vendors';
  readonly isList?: boolean;
  readonly reason?: 'INVALID_ROOM' | 'INVALID_SPEAKER';
  readonly names: (world: World, orgId: string) => readonly (readonly [id: string, name: Name])[];
}

const references: Readonly<Record<string, Reference>> = {
  Room: {
    field: 'orgRoomId',
    reason: 'INVALID_ROOM',
    names: ({ room }, orgId) => recordsIn(room, orgId).map(({ roomId, nameSource }) => [roomId, nameSource]),
  },
  Format: {
    field: 'orgFormat',
    names: ({ format }, orgId) => recordsIn(format, orgId).map(({ extId, nameSource }) => [extId ?? '', nameSource]),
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
    names: ({ person }, orgId) => recordsIn(person, orgId).map((it) => [it.profileId, `${it.firstName} ${it.lastName}`]),
  },
  Exhibitors: {
    field: 'vendors',
    isList: true,
    names: ({ exhibitor }, orgId) => recordsIn(exhibitor, orgId).map(({ vendorId, nameSource }) => [vendorId, nameSource]),
  },
};

const localesOf = ({ event }: World, orgId: string) => event.get(orgId)?.locales ?? ['EN_US' as const];
const titleColumn = (locale: string) => `Title ${locale}`;

/** The columns of an exported programme, which can be imported again. A record stands there by its id if its name is missing or has a ";". */
export function sessionColumns(caller: Caller, orgId: string): Readonly<Record<string, (session: Session) => Cell>> {
  const { world } = caller;
  const textOf = mainText(caller, orgId);
  const [main, ...others] = localesOf(world, orgId);
  const nameOf = (name: Name) => (typeof name === 'string' ? name : textOf(name));
  const referenceColumn = ({ field, isList, names }: Reference) => {
    const named = names(world, orgId).map(([id, name]) => [id, nameOf(name)] as const);
    const byId = new Map(named.filter(([, name]) => !isList || !name?.includes(';')));
    return (session: Session) =>
      [session[field] ?? []]
        .flat()
        .map((id) => byId.get(id) || id)
        .join('; ');
  };
  return {
    ID: ({ eventId }) => eventId,
    [titleColumn(main!)]: ({ nameSource }) => textOf(nameSource),
    ...Object.fromEntries(others.map((locale) => [titleColumn(locale), ({ nameSource }: Session) => nameSource?.[locale]])),
    Start: ({ period }) => sheetTime(period.start, world, orgId),
    End: ({ period }) => sheetTime(period.end, world, orgId),
    ...Object.fromEntries(Object.entries(references).map(([title, it]) => [title, referenceColumn(it)])),
    Published: ({ orgIsPublished }) => !!orgIsPublished,
  };
}

/**
 * What is new in each row of an imported sheet. A row with the id of one of the event's sessions is about that one, any other about a new
 * session. What the sheet has no column for stays as it is.
 */
export async function readSessions(caller: Caller, orgId: string, file: string) {
  const { world } = caller;
  const textOf = mainText(caller, orgId);
  const locales = localesOf(world, orgId);
  const columns = ['ID', 'Title', ...locales.map(titleColumn), 'Start', 'End', ...Object.keys(references), 'Published'];
  const rows = await readSpreadsheet(file, columns);
  const finders = new Map(Object.entries(references).map(([title, it]) => [title, finderOf(it.names(world, orgId))]));

  return rows.map(({ Title, ...row }) => {
    const known = world.session.get(row['ID'] ?? '');
    const held = known?.orgId === orgId ? known : undefined;
    const texts = { ...(Title && { [titleColumn(locales[0]!)]: Title }), ...row };
    const wrong = <R extends string>(reason: R, value = '') =>
      refuse(reason, undefined, `"${value}", in the row of "${texts[titleColumn(locales[0]!)] || row['ID'] || ''}"`);

    const titles = locales.map((locale, i) => {
      const [title, before] = [texts[titleColumn(locale)], held?.nameSource?.[locale]];
      const isSame = title === undefined || (i === 0 && title === textOf(held?.nameSource));
      return [locale, isSame ? before : title] as const;
    });
    // The session may have a name in a language that the event no longer has.
    const names = { ...held?.nameSource, ...Object.fromEntries(titles) };
    const nameSource = Object.fromEntries(Object.entries(names).filter(([, name]) => name));
    if (!titles.some(([, title]) => title) && !isSame(nameSource, held?.nameSource)) throw wrong('INVALID_VALUE');

    const { Start, End, Published } = row;
    const timeOf = (side: 'start' | 'end', text?: string) => {
      const before = held?.period[side];
      // A sheet has no seconds.
      const isSame = before !== undefined && (text === undefined || text === sheetTime(before, world, orgId));
      return isSame ? before : readSheetTime(text ?? '', world, orgId);
    };
    const period = { start: timeOf('start', Start), end: timeOf('end', End) };
    if (!(period.start < period.end)) throw wrong('INVALID_DATETIME', `${Start ?? ''} – ${End ?? ''}`);

    const isPublished = Published === undefined ? undefined : { true: true, false: false, '': false }[Published.toLowerCase()];
    if (Published !== undefined && isPublished === undefined) throw wrong('INVALID_VALUE', Published);

    const found = Object.entries(references).flatMap(([title, { field, isList, reason = 'INVALID_VALUE' }]) => {
      const text = row[title];
      if (text === undefined) return [];
      const before = [held?.[field] ?? []].flat();
      const ids = (isList ? text.split(';') : [text]).flatMap((part) => {
        const name = part.trim();
        const id = finders.get(title)!(name, before);
        if (name && !id) throw wrong(reason, name);
        return id ?? [];
      });
      return isSame(ids, before) ? [] : [[field, isList ? ids : ids[0]]];
    });

    const changes = {
      ...(!isSame(nameSource, held?.nameSource) && { nameSource }),
      ...(!isSame(period, held?.period) && { period }),
      ...((isPublished ?? !!held?.orgIsPublished) !== !!held?.orgIsPublished && { orgIsPublished: isPublished }),
      ...Object.fromEntries(found),
    };
    return { held, changes };
  });
}

function textsOf(name: Name): readonly string[] {
  return typeof name === 'string' ? [name] : Object.values(name ?? {});
}

function isSame(a: unknown, b: unknown): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}

/** Finds ids by a name in any language. Of several records with the same name, it prefers the one that the session has. */
function finderOf(named: readonly (readonly [id: string, name: Name])[]) {
  const ids = new Map<string, readonly string[]>();
  for (const [id, name] of named)
    for (const text of new Set([id, ...textsOf(name)].map((it) => it.trim().toLowerCase()))) ids.set(text, [...(ids.get(text) ?? []), id]);
  return (name: string, before: readonly string[]) => {
    const found = ids.get(name.toLowerCase()) ?? before.filter((id) => id === name);
    return found.find((id) => before.includes(id)) ?? found[0];
  };
}
