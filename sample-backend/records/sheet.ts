import { isDeepStrictEqual } from 'node:util';
import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import type { SystemTexts } from '../world/words';
import { type Caller, type Refusal, refuse } from '../server/protocol';
import { mainLocale, mainText } from './event-access';
import { localeOf, type Translate, translate } from './present';
import { sheetCells } from './sheet-cells';
import { sheetFaults as faults } from './sheet-faults';
import { isMonthFirst, readSheetTime } from './sheet-time';
import { columnTitle, columnTitles } from './sheet-titles';

/** More than that many nobody reads at once. */
const SHOWN_FAULTS = 20;
const SHOWN_NAMES = 12;
/** So many rows may be titles and notes before one names the columns. */
const HEAD_ROWS = 20;
/** Columns that only exported sheets have. */
type Exported = 'ID' | 'Status';
const EXPORTED: readonly string[] = ['ID', 'Status'] satisfies readonly Exported[];

/**
 * Opens a workbook (XLSX) or a text file (CSV), given as its content or as a data URL. One of its first rows names the columns that it has, in
 * any order. `reason` is that of a refusal, unless all faults have another one in common.
 */
export async function openSheet<C extends string>(
  caller: Caller,
  file: Uint8Array | string,
  columns: readonly C[],
  reason = 'INVALID_VALUE',
): Promise<Sheet<C>> {
  const invalid = (text: SystemTexts) => refused(caller, 'INVALID_CSV', [text]);
  const sheets = await sheetCells(typeof file === 'string' ? Buffer.from(file.slice(file.indexOf(',') + 1), 'base64') : file);
  if (!sheets?.length) throw invalid(faults.unreadable);
  const names = columns.map((it) => [it, [it, ...Object.values(columnTitles(it))].map(keyOf)] as const);
  const tables = sheets.map(({ name, rows }) => {
    const heads = rows.slice(0, HEAD_ROWS).map((row) => row.map((label) => names.find(([, titles]) => titles.includes(keyOf(label)))?.[0]));
    const known = heads.map((labels) => labels.filter(Boolean).length);
    const most = Math.max(0, ...known);
    const top = most ? known.indexOf(most) : rows.findIndex((row) => row.some(Boolean));
    const isFilled = rows.slice(top + 1).some((row) => row.some(Boolean));
    return { name, rows, top, labels: heads[top] ?? [], known: isFilled ? most : 0 };
  });
  const table = tables.find(({ known }) => known > 1) ?? tables.find(({ known }) => known) ?? tables[0]!;
  const { rows, top, labels } = table;
  const head = rows[top] ?? [];
  const unknown = head.filter((label, i) => label && !labels[i]);
  if (unknown.length)
    throw invalid(faults.noColumns(unknown.join(', '), columns.map((it) => columnTitle(it, localeOf(caller))).join(', ')));
  const double = labels.find((label, i) => label && labels.indexOf(label) < i);
  if (double) throw invalid(faults.columnTwice(head[labels.indexOf(double)]!));
  const alike = tables.filter((it) => it === table || (it.known && isDeepStrictEqual(it.labels, labels)));
  if (alike.length > 1) throw invalid(faults.severalSheets(alike.map(({ name }) => name).join(', ')));

  const marks = columns.filter((it) => EXPORTED.includes(it));
  const below = rows.slice(top + 1).map((row, i) => {
    const cells = labels.flatMap((label, column) => (label ? [[label, row[column] ?? ''] as const] : []));
    // An emptied cell removes something. But other people's sheets leave empty what they do not know.
    const canEmpty = !marks.length || cells.some(([label, text]) => text && marks.includes(label));
    return { number: top + i + 2, cells: Object.fromEntries(cells.filter(([, text]) => text || canEmpty)) as Row<C>['cells'] };
  });
  const filled = below.filter(({ cells }) => Object.values(cells).some(Boolean));
  if (!filled.length) throw invalid(faults.noRows);
  const titles = new Map(labels.flatMap((label, i) => (label ? [[label as string, head[i]!]] : [])));
  return new Sheet(caller, filled, titles, isMonthFirst(rows.flat()), reason);
}

function refused(caller: Caller, reason: string, texts: readonly SystemTexts[]): Refusal<string> {
  return refuse(reason, undefined, texts.map(translate(caller)).join('\n'));
}

/** Somebody may write "Email" for "E-mail". */
function keyOf(label: string): string {
  return label.toLowerCase().replaceAll('-', '');
}

interface Change<R, F> {
  /** The record that the row is about. Undefined if it is new. */
  readonly held: R | undefined;
  readonly fields: F;
}

class Sheet<C extends string> {
  readonly rows: readonly Row<C>[];
  /** What the rows so far are about. */
  readonly seen = new Set<string>();
  /** By their texts, as many rows can have the same one. */
  readonly faults = new Map<string, { readonly reason: string; readonly text: SystemTexts; readonly rows: Set<number> }>();

  constructor(
    readonly caller: Caller,
    rows: readonly Pick<Row<C>, 'number' | 'cells'>[],
    /** What this sheet calls its columns. */
    private readonly titles: ReadonlyMap<string, string>,
    readonly monthFirst: boolean | undefined,
    readonly reason: string,
  ) {
    this.rows = rows.map(({ number, cells }) => new Row(this, number, cells));
  }

  titleOf(column: string): string {
    return this.titles.get(column) ?? columnTitle(column, localeOf(this.caller));
  }

  /** What `read` makes of each row. If it finds a fault in any, the import is refused, and the organiser reads about all of them. */
  read<T>(read: (row: Row<C>) => T): readonly T[] {
    const results = this.rows.map(read);
    const found = [...this.faults.values()];
    if (!found.length) return results;
    const reasons = new Set(found.map(({ reason }) => reason));
    const texts = found.slice(0, SHOWN_FAULTS).map(({ rows, text }) => faults.inRows([...rows], text));
    const more = found.length - texts.length;
    throw refused(this.caller, reasons.size === 1 ? [...reasons][0]! : this.reason, more ? [...texts, faults.more(more)] : texts);
  }

  /** What the rows change. Records that say it already are left out. */
  changes<R extends object, F extends object>(read: (row: Row<C>) => Change<R, F>): readonly Change<R, Partial<F>>[] {
    return this.read(read)
      .map(({ held, fields }) => ({ held, fields: newFields(held, fields) }))
      .filter(({ held, fields }) => !held || Object.keys(fields).length);
  }
}

class Row<C extends string> {
  constructor(
    private readonly sheet: Sheet<C>,
    readonly number: number,
    /** Without those that change nothing. */
    readonly cells: Readonly<Partial<Record<C, string>>>,
  ) {}

  wrong(text: SystemTexts, reason = this.sheet.reason): void {
    const fault = this.sheet.faults.get(text.EN_US) ?? { reason, text, rows: new Set() };
    this.sheet.faults.set(text.EN_US, fault);
    fault.rows.add(this.number);
  }

  missing(column: string, reason?: string): void {
    this.wrong(faults.missing(this.sheet.titleOf(column)), reason);
  }

  /** The record that the row is about: the only one of the first group that has any. A row about a new one needs a name of its own. */
  recordOf<R extends { readonly id: string }>(name: string, ...groups: readonly (readonly R[])[]): R | undefined {
    const found = groups.find((it) => it.length) ?? [];
    const [record] = found;
    const key = record?.id ?? name.toLowerCase();
    if (found.length > 1) this.wrong(faults.several(name));
    else if (this.sheet.seen.has(key)) this.wrong(faults.twice(name || key));
    if (key) this.sheet.seen.add(key);
    return record;
  }

  /** What the cells say of the record's fields. A column that is exported can be imported, too, so each has a line. */
  fields<F extends object>(byColumn: Readonly<Record<Exclude<C, Exported>, F>>): F {
    return Object.assign({}, ...Object.values(byColumn)) as F;
  }

  /** Undefined, as if the sheet had no such column, if the cell is empty. */
  isTrue(column: C): boolean | undefined {
    const text = this.cells[column];
    if (!text) return undefined;
    const answer = [no, yes].findIndex((words) => words.includes(text.toLowerCase()));
    if (answer < 0) this.wrong(faults.noBoolean(text, this.sheet.titleOf(column)));
    return answer === 1;
  }

  /** NaN, and a fault, if the cell has no time. Of an hour that comes twice, the first after `after` is meant, as for an end its start. */
  time(column: C, orgId: string, after?: number): number | undefined {
    const text = this.cells[column];
    if (text === undefined) return undefined;
    const instant = readSheetTime(text, this.sheet.monthFirst, this.sheet.caller.world, orgId, after);
    if (typeof instant === 'number') return instant;
    const fault = instant === 'SKIPPED' ? faults.skippedTime : /^\d\d?:\d\d/.test(text) ? faults.noDay : faults.noTime;
    if (text) this.wrong(fault(text, this.sheet.titleOf(column)), 'INVALID_DATETIME');
    else this.missing(column, 'INVALID_DATETIME');
    return NaN;
  }

  /** The id of what the cell names. Null if it is empty. */
  id(column: C, names: Names, before?: string | null, reason?: string): string | null | undefined {
    const text = this.cells[column];
    if (text === undefined || text === before) return text;
    return text ? this.find(text, column, names, reason) : null;
  }

  /** The ids of those that the cell names, separated by ";", or by commas or lines if these are in none of the names. */
  ids(column: C, names: Names, before: readonly string[] = [], reason?: string): readonly string[] | undefined {
    const isKnown = (it: string) => before.includes(it) || !!names.find(it).length;
    const named = this.cells[column]?.split(';').flatMap((text) => {
      const parts = text.split(/[,\n]/).map((it) => it.trim());
      return !isKnown(text.trim()) && parts.some(isKnown) ? parts : [text.trim()];
    });
    return named?.flatMap((it) => (before.includes(it) ? it : (it && this.find(it, column, names, reason)) || []));
  }

  private find(text: string, column: C, names: Names, reason?: string): string | undefined {
    const ids = names.find(text);
    if (ids.length > 1) this.wrong(faults.several(text), reason);
    if (!ids.length) this.wrong(faults.unknown(text, this.sheet.titleOf(column), names.list), reason);
    return ids[0];
  }
}

/** Spreadsheet programs write them in the user's language. */
const yes = ['true', 'wahr', 'vrai', 'verdadero', 'verdadeiro', 'yes', 'ja', 'oui', 'sí', 'sim', 'x', '1'];
const no = ['false', 'falsch', 'faux', 'falso', 'no', 'nein', 'non', 'não', '0'];

export type Name = string | TranslatedTextJson | null | undefined;

/** What the cells of a column can name: records by their ids, which may have several names. */
export class Names {
  readonly find: (text: string) => readonly string[];
  private readonly shown: ReadonlyMap<string, string>;

  constructor(records: readonly (readonly [id: string, name: Name])[], say: Translate) {
    const find = finder(records, ([id, name]) => [id, ...(typeof name === 'string' ? [name] : Object.values(name ?? {}))]);
    this.find = (text) => [...new Set(find(text).map(([id]) => id))];
    this.shown = new Map(records.map(([id, name]) => [id, typeof name === 'string' ? name : say(name)]));
  }

  /** How exported sheets name a record: by its id, if its name is missing, leads to others as well, or looks like several. */
  cellOf(id: string): string {
    const name = this.shown.get(id);
    return name && !name.includes(';') && this.find(name).length === 1 ? name : id;
  }

  /** Empty if there are too many to read. */
  get list(): string {
    return this.shown.size > SHOWN_NAMES ? '' : [...this.shown.values()].join(', ');
  }
}

/** Finds records by any of their names, in capitals or not, and however many spaces are between the words. */
export function finder<R>(records: readonly R[], namesOf: (record: R) => readonly (string | null | undefined)[]) {
  const found = new Map<string, R[]>();
  for (const record of records)
    for (const name of new Set(namesOf(record).map((it) => nameKey(it ?? '')))) {
      const others = found.get(name);
      if (others) others.push(record);
      else found.set(name, [record]);
    }
  return (name?: string): readonly R[] => (name && found.get(nameKey(name))) || [];
}

function nameKey(name: string): string {
  return name.trim().replace(/\s+/g, ' ').toLowerCase();
}

/** Those fields that a record does not have yet. A text in several languages may be named without the "Source" of the record's field. */
export function newFields<F extends object>(held: object | undefined, fields: F): Partial<F> {
  const before: Readonly<Record<string, unknown>> = { ...held };
  const isNew = ([field, value]: readonly [string, unknown]) =>
    value !== undefined && !isSame(value, before[`${field}Source`] ?? before[field]);
  return Object.fromEntries(Object.entries(fields).filter(isNew)) as Partial<F>;
}

function isSame(a: unknown, b: unknown): boolean {
  return (isEmpty(a) && isEmpty(b)) || isDeepStrictEqual(a, b);
}

function isEmpty(value: unknown): boolean {
  return !value || (typeof value === 'object' && !Object.keys(value).length);
}

/** Texts in several languages, in a sheet that has one column for them. */
export function sheetTexts(caller: Caller, orgId: string) {
  const main = mainLocale(caller, orgId);
  const cellOf = mainText(caller, orgId);
  /** The texts after an import. An emptied cell removes the text that it showed, which may be in another language. */
  const changed = (texts: TranslatedTextJson | null | undefined, cell: string | undefined): TranslatedTextJson | undefined => {
    if (cell === undefined) return undefined;
    const shown = cellOf(texts);
    if (cell === shown) return texts ?? {};
    return cell ? { ...texts, [main]: cell } : Object.fromEntries(Object.entries(texts ?? {}).filter(([, text]) => text !== shown));
  };
  return { cellOf, changed };
}
