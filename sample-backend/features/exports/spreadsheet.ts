/*
 * Turns records into a table and sends it as CSV or as an Excel workbook. Each column has a key,
 * from which its title comes, and a function that reads its value from a record. Titles and rows
 * are built once, for both formats.
 */
import writeXlsxFile from 'write-excel-file/node';
import type { SpreadsheetFormat } from '../../../src/core/files/org-export.api';
import { textCell } from '../../../src/core/files/sheet-text';
import type { Columns } from '../../records/columns';
import { localeOf } from '../../records/present';
import { columnTitle } from '../../records/sheet-titles';
import type { Caller } from '../../server/protocol';
import type { SentFile } from '../../server/send-file';

/** A row for each record, under the titles of the columns in the caller's language. */
export async function spreadsheet<R>(
  caller: Caller,
  name: string,
  records: readonly R[],
  columns: Columns<R>,
  format: ReturnType<typeof SpreadsheetFormat.toJson>,
): Promise<SentFile> {
  const titles = Object.keys(columns).map((it) => columnTitle(it, localeOf(caller)));
  // A column without a reader, or a value that is null or undefined, becomes an empty text, so the
  // cells stay in line with the titles.
  const rows = records.map((record) => Object.values(columns).map((read) => read?.(record, caller) ?? ''));
  if (format === 'CSV') return { name: `${name}.csv`, type: 'text/csv; charset=utf-8', content: csv([titles, ...rows]) };
  // The longest text counts, up to 50, plus 2: a longest text of 12 gives 14, one of 80 gives 52.
  // The title is in the list too, so there is a length even without records.
  const widths = titles.map((title, i) =>
    Math.min(50, Math.max(...[title, ...rows.map((row) => row[i]!)].map((it) => `${it}`.length)) + 2),
  );
  const content = await writeXlsxFile([titles.map((value) => ({ value, fontWeight: 'bold' as const })), ...rows], {
    columns: widths.map((width) => ({ width })),
    stickyRowsCount: 1,
  }).toBuffer();
  return { name: `${name}.xlsx`, type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', content };
}

/** The first character tells Excel that the text is UTF-8. */
function csv(rows: readonly (readonly (string | number | boolean)[])[]): string {
  // Quotes only where a separator, a quote or a line break needs it: 5" pipe becomes "5"" pipe".
  const cell = (text: string) => (/[",;\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
  return `\ufeff${rows.map((row) => `${row.map((it) => cell(textCell(`${it}`))).join(',')}\r\n`).join('')}`;
}
