import { readSheet } from 'read-excel-file/node';
import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { type Caller, refuse } from '../server/protocol';
import { csvCells, type Row, rowsOf } from './csv';
import { mainLocale, mainText } from './event-access';

/** The first bytes of the archive that an XLSX file is. */
const ARCHIVE = 'PK\u0003\u0004';

/** The rows of a CSV or XLSX file, given as a data URL. Its first line names the columns that it has, in any order. */
export async function readSpreadsheet<C extends string>(file: string, columns: readonly C[]): Promise<readonly Row<C>[]> {
  const bytes = Buffer.from(file.slice(file.indexOf(',') + 1), 'base64');
  return rowsOf(bytes.subarray(0, 4).toString('latin1') === ARCHIVE ? await xlsxCells(bytes) : csvCells(bytes), columns);
}

/** Texts in several languages, in a sheet that has one column for them. */
export function sheetTexts(caller: Caller, orgId: string) {
  const main = mainLocale(caller, orgId);
  const cellOf = mainText(caller, orgId);
  /** The texts once the cell says something else. Emptied, it removes the text that it showed, which may be in another language. */
  const changed = (texts: TranslatedTextJson | null | undefined, cell: string): TranslatedTextJson => {
    if (cell) return { ...texts, [main]: cell };
    const shown = cellOf(texts);
    return Object.fromEntries(Object.entries(texts ?? {}).filter(([, text]) => text !== shown));
  };
  return { cellOf, changed };
}

async function xlsxCells(file: Buffer): Promise<readonly (readonly string[])[]> {
  const rows = await readSheet(file).catch(() => {
    throw refuse('INVALID_CSV', undefined, 'This file cannot be read. Save it as an Excel workbook (XLSX) or as CSV.');
  });
  return rows.map((row) => row.map((cell) => (cell instanceof Date ? wallTime(cell) : String(cell ?? '').trim())));
}

/** As it is in the cell, which has no time zone: "2026-07-04 10:45". */
function wallTime(date: Date): string {
  return date.toISOString().slice(0, 16).replace('T', ' ');
}
