import { csvRows } from '../../records/csv';
import { uploadedFile } from '../../records/media';
import { type Caller, refuse } from '../../server/protocol';
import { codeAbove, type TagList } from './marks.data';

type Row = Readonly<Partial<Record<string, string>>> & { readonly tag: string };

/**
 * The tags in an uploaded CSV file, with their labels. Its columns are `tag` and the event's languages, as in EN_US, and further ones.
 * Refuses a file in which something is missing or comes twice, and says what. Of the `held` labels, those stay that no column is for.
 */
export function readTagFile(
  caller: Caller,
  orgId: string,
  tempFileId: string,
  held: TagList['labelsSource'],
  ...further: readonly string[]
) {
  const { content } = uploadedFile(caller, tempFileId);
  if (typeof content === 'string') throw refuse('NOT_FOUND');
  const locales = caller.world.event.get(orgId)?.locales ?? [];
  const [mainLocale = 'EN_US'] = locales;
  const rows = csvRows(content, [...further, 'tag', ...locales]).map((row): Row => {
    const { tag } = row;
    if (!tag) throw wrong(`A row has no tag: ${Object.values(row).filter(Boolean).join(', ')}`);
    return { ...row, tag };
  });
  if (!rows.length) throw wrong('The file has no tags.');
  const labels = rows.map((row) => {
    const before = held[row.tag];
    const typed = locales.flatMap((locale) => (locale in row ? [[locale, row[locale]!] as const] : []));
    const texts = Object.entries({ ...before, ...Object.fromEntries(typed) }).filter(([, text]) => text);
    // Other languages are enough for a tag that was there before the event had this one.
    const isNew = !before || mainLocale in before;
    if (!row[mainLocale] && (isNew || !texts.length)) throw wrong(`"${row.tag}" has no text in ${mainLocale}.`);
    return [row.tag, Object.fromEntries(texts)] as const;
  });
  checkOnce(rows.map(({ tag }) => tag));
  const labelsSource: TagList['labelsSource'] = Object.fromEntries(labels);
  return { rows, labelsSource };
}

/** The rows of a file of marks, whose column `code` says where in its tree each belongs. */
export function readMarkFile(caller: Caller, orgId: string, tempFileId: string, held: TagList['labelsSource']) {
  const { rows, labelsSource } = readTagFile(caller, orgId, tempFileId, held, 'code');
  const codes = new Set(['']);
  const tags = rows.map(({ code, tag }) => {
    if (!code) throw wrong(`"${tag}" has no code.`);
    if (codes.has(code)) throw wrong(`The code "${code}" is in the file twice.`);
    if (!codes.has(codeAbove(code))) throw wrong(`"${tag}" has the code "${code}", but no row above it has "${codeAbove(code)}".`);
    codes.add(code);
    return { code, tag };
  });
  return { tags, labelsSource };
}

function checkOnce(tags: readonly string[]): void {
  const double = tags.find((tag, i) => tags.indexOf(tag) !== i);
  if (double) throw wrong(`"${double}" is in the file twice.`);
}

export const wrong = (explanation: string) => refuse('INVALID_CSV', undefined, explanation);
