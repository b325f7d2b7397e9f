import { refuse } from '../server/protocol';

/** The rows of a CSV file, given as a data URL. Its first line names the columns that it has, in any order. */
export function readCsv<C extends string>(file: string, columns: readonly C[]): readonly Partial<Record<C, string>>[] {
  const text = Buffer.from(file.slice(file.indexOf(',') + 1), 'base64').toString();
  const [labels = [''], ...rows] = (text.replace('\ufeff', '').match(/(?:"[^"]*"|[^"\r\n])+/g) ?? []).map(cells);
  const unknown = labels.find((label) => !columns.includes(label as C));
  if (unknown !== undefined) throw refuse('INVALID_CSV', undefined, `No column: "${unknown}". There are ${columns.join(', ')}.`);
  return rows.map((row) => Object.fromEntries(labels.map((label, i) => [label, row[i]])) as Partial<Record<C, string>>);
}

function cells(line: string): string[] {
  const found = line.matchAll(/(?<=^|[,;])(?:"((?:[^"]|"")*)"|([^,;]*))/g);
  return [...found].map(([, quoted, plain = '']) => (quoted?.replaceAll('""', '"') ?? plain).trim());
}
