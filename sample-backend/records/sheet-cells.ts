import readWorkbook from 'read-excel-file/node';
import { ARCHIVE, textOfCell } from '../../src/core/files/sheet-text';
import { DAY } from '../../src/core/time/time-units';

type Cells = readonly (readonly string[])[];

interface SheetCells {
  /** Empty for a text file. */
  readonly name: string;
  /** Also the empty ones. */
  readonly rows: Cells;
}

/** The sheets of a workbook (XLSX), or the only one of a text file (CSV). Undefined if it is neither. */
export async function sheetCells(file: Uint8Array): Promise<readonly SheetCells[] | undefined> {
  const bytes = Buffer.from(file);
  if (bytes.subarray(0, 4).toString('latin1') !== ARCHIVE) {
    const rows = csvCells(textOf(file));
    return rows && [{ name: '', rows }];
  }
  const sheets = await readWorkbook(bytes).catch(() => undefined);
  const textIn = (cell: unknown) => (cell instanceof Date ? wallTime(cell) : textOfCell(String(cell ?? '').trim()));
  const filled = sheets?.filter(({ data }) => Array.isArray(data)); // a chart has none
  return filled?.map(({ sheet, data }) => ({ name: sheet, rows: data.map((row) => row.map(textIn)) }));
}

/** What Excel counts days from. */
const EPOCH = Date.UTC(1899, 11, 30);

/** "46207.4479" and "46207,4479": a time whose cell has the format of a number. */
export function timeOfNumber(text: string): string | undefined {
  return /^\d{5}([.,]\d+)?$/.test(text) ? wallTime(new Date(EPOCH + Number(text.replace(',', '.')) * DAY)) : undefined;
}

/**
 * As it is in the cell, which has no time zone: "2026-07-04 10:45", or "10:45" if it has no day. Excel keeps days as fractions, which miss the
 * minute by a hair.
 */
function wallTime(date: Date): string {
  const seconds = Math.round(date.getTime() / 1000);
  const [day, time] = new Date(seconds * 1000).toISOString().slice(0, 16).split('T');
  return seconds * 1000 < EPOCH + DAY ? `${time}` : `${day} ${time}`;
}

/** Excel saves CSV as UTF-8 only if asked to. */
function textOf(file: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch {
    // Without `stream`, Node 20 reads Latin-1, which has no "€" and no "–".
    return new TextDecoder('windows-1252').decode(file, { stream: true });
  }
}

/** Separated by semicolons where Excel writes decimal commas, and by tabs in some other programs. */
function csvCells(file: string): Cells | undefined {
  if (file.includes('\0')) return undefined;
  // Some programs tell Excel the separator.
  const text = file.replace(/^sep=.(?=[\r\n])/i, '');
  const [head = ''] = text.trimStart().split(/[\r\n]/, 1);
  const separator = [';', '\t'].find((it) => head.includes(it)) ?? ',';
  const cell = new RegExp(`(?:"([^"]*(?:""[^"]*)*)"|([^${separator}\\r\\n]*))(${separator}|\\r\\n?|\\n|$)`, 'g');
  const rows: string[][] = [[]];
  for (const [, quoted, plain = '', end] of text.matchAll(cell)) {
    rows.at(-1)!.push(textOfCell((quoted?.replaceAll('""', '"') ?? plain).trim()));
    if (end !== separator) rows.push([]);
  }
  return rows;
}
