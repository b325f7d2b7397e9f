import { refuse } from '../server/protocol';

type Row<C extends string> = Readonly<Partial<Record<C, string>>>;

/** The rows of a CSV file, given as a data URL. */
export function readCsv<C extends string>(file: string, columns: readonly C[]): readonly Row<C>[] {
  return csvRows(Buffer.from(file.slice(file.indexOf(',') + 1), 'base64'), columns);
}

/** The rows of a CSV file. Its first line names the columns that it has, in any order; they are separated by commas or semicolons. */
export function csvRows<C extends string>(file: Uint8Array, columns: readonly C[]): readonly Row<C>[] {
  const [head = '', ...lines] = textOf(file).match(/(?:"[^"]*"|[^"\r\n])+/g) ?? [];
  const separator = head.includes(';') ? ';' : ',';
  const labels = cells(head, separator);
  const unknown = labels.find((label) => !columns.includes(label as C));
  if (unknown !== undefined) throw refuse('INVALID_CSV', undefined, `No column: "${unknown}". There are ${columns.join(', ')}.`);
  return lines.map((line) => {
    const row = cells(line, separator);
    return Object.fromEntries(labels.map((label, i) => [label, row[i]])) as Row<C>;
  });
}

/** Without the mark that some programs put at the beginning. */
function textOf(file: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch {
    throw refuse('INVALID_CSV', undefined, 'This is not a text file in UTF-8.');
  }
}

function cells(line: string, separator: string): string[] {
  const found = line.matchAll(new RegExp(`(?<=^|${separator})(?:"((?:[^"]|"")*)"|([^${separator}]*))`, 'g'));
  return [...found].map(([, quoted, plain = '']) => (quoted?.replaceAll('""', '"') ?? plain).trim());
}
