import { refuse } from '../server/protocol';

export type Row<C extends string> = Readonly<Partial<Record<C, string>>>;

/** The rows of a CSV file. Its first line names the columns that it has, in any order; they are separated by commas or semicolons. */
export function csvRows<C extends string>(file: Uint8Array, columns: readonly C[]): readonly Row<C>[] {
  return rowsOf(csvCells(file), columns);
}

/** The rows below the first, which names the columns. Columns without a name and empty rows are left out. */
export function rowsOf<C extends string>([head = [], ...lines]: readonly (readonly string[])[], columns: readonly C[]): readonly Row<C>[] {
  const labels = head.map((label) => columns.find((it) => keyOf(it) === keyOf(label)));
  const unknown = head.find((label, i) => label && !labels[i]);
  if (unknown || !labels.some((it) => it))
    throw refuse('INVALID_CSV', undefined, `No column: "${unknown ?? ''}". There are ${columns.join(', ')}.`);
  const rows = lines.map((line) => labels.flatMap((label, i) => (label ? [[label, line[i] ?? '']] : [])));
  return rows.filter((row) => row.some(([, cell]) => cell)).map((row) => Object.fromEntries(row) as Row<C>);
}

/** Somebody may write "Email" for "E-mail". */
function keyOf(label: string): string {
  return label.toLowerCase().replaceAll('-', '');
}

export function csvCells(file: Uint8Array): readonly (readonly string[])[] {
  const lines = textOf(file).match(/(?:"[^"]*"|[^"\r\n])+/g) ?? [];
  const separator = lines[0]?.includes(';') ? ';' : ',';
  return lines.map((line) => cells(line, separator));
}

/** Without the mark that some programs put at the beginning. */
function textOf(file: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch {
    throw refuse('INVALID_CSV', undefined, 'This is neither an Excel workbook (XLSX) nor a text file in UTF-8.');
  }
}

function cells(line: string, separator: string): string[] {
  const found = line.matchAll(new RegExp(`(?<=^|${separator})(?:"((?:[^"]|"")*)"|([^${separator}]*))`, 'g'));
  return [...found].map(([, quoted, plain = '']) => (quoted?.replaceAll('""', '"') ?? plain).trim());
}
