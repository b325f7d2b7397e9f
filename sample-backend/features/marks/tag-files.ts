import { uploadedFile } from '../../records/media';
import { openSheet } from '../../records/sheet';
import { sheetFaults } from '../../records/sheet-faults';
import { type Caller, refuse } from '../../server/protocol';
import { codeAbove, type TagList } from './marks.data';

type Labels = TagList['labelsSource'];

/**
 * Opens an uploaded sheet of tags. Its columns are `tag` and the event's languages, as in EN_US, and further ones. `labelOf` reads a row's tag
 * with its texts. Of the `held` labels, those stay that no column is for.
 */
async function openTags(caller: Caller, orgId: string, tempFileId: string, held: Labels, ...further: readonly string[]) {
  const { content } = uploadedFile(caller, tempFileId);
  if (typeof content === 'string') throw refuse('NOT_FOUND');
  const locales = caller.world.event.get(orgId)?.locales ?? [];
  const [mainLocale = 'EN_US'] = locales;
  const sheet = await openSheet(caller, content, [...further, 'tag', ...locales], 'INVALID_CSV');
  const labelOf = (row: (typeof sheet.rows)[number]) => {
    const { tag = '', ...cells } = row.cells;
    if (!tag) row.missing('tag');
    row.recordOf(tag);
    const before = held[tag];
    const typed = locales.flatMap((locale) => (locale in cells ? [[locale, cells[locale]!] as const] : []));
    const texts = Object.entries({ ...before, ...Object.fromEntries(typed) }).filter(([, text]) => text);
    // Other languages are enough for a tag that was there before the event had this one.
    const isNew = !before || mainLocale in before;
    if (!cells[mainLocale] && (isNew || !texts.length)) row.missing(mainLocale);
    return [tag, Object.fromEntries(texts)] as const;
  };
  return { sheet, labelOf };
}

export async function readTagFile(caller: Caller, orgId: string, tempFileId: string, held: Labels): Promise<Labels> {
  const { sheet, labelOf } = await openTags(caller, orgId, tempFileId, held);
  return Object.fromEntries(sheet.read(labelOf));
}

/** Reads marks, whose column `code` says where in its tree each belongs. Those of other catalogues are `taken`. */
export async function readMarkFile(caller: Caller, orgId: string, tempFileId: string, held: Labels, taken: ReadonlySet<string>) {
  const { sheet, labelOf } = await openTags(caller, orgId, tempFileId, held, 'code');
  const codes = new Set(['']);
  const rows = sheet.read((row) => {
    const label = labelOf(row);
    const [tag] = label;
    const code = row.cells['code'] ?? '';
    if (!code) row.missing('code');
    else if (codes.has(code)) row.wrong(sheetFaults.twice(code));
    else if (!codes.has(codeAbove(code))) row.wrong(sheetFaults.noCodeAbove(code, codeAbove(code)));
    if (taken.has(tag)) row.wrong(sheetFaults.ofOtherCatalogue(tag));
    codes.add(code);
    return { label, code, tag };
  });
  const labelsSource: Labels = Object.fromEntries(rows.map(({ label }) => label));
  return { tags: rows.map(({ code, tag }) => ({ code, tag })), labelsSource };
}
