import { strToU8, zipSync } from 'fflate';
import { escape } from '../../controls/overview';
import type { SentFile } from '../../server/send-file';

/** `rows` begin with the titles of the columns. */
export function spreadsheet(name: string, rows: readonly (readonly string[])[], format: string): SentFile {
  return format === 'XLSX'
    ? { name: `${name}.xlsx`, type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', content: xlsx(rows) }
    : { name: `${name}.csv`, type: 'text/csv; charset=utf-8', content: csv(rows) };
}

/** The first character tells Excel that the text is UTF-8. */
function csv(rows: readonly (readonly string[])[]): string {
  const cell = (text: string) => (/[",;\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
  return `\ufeff${rows.map((row) => `${row.map(cell).join(',')}\r\n`).join('')}`;
}

/** The least that a workbook has: one sheet of texts. */
function xlsx(rows: readonly (readonly string[])[]): Uint8Array {
  const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
  const [main, ofPackage] = ['spreadsheetml/2006/main', 'package/2006'].map((it) => `http://schemas.openxmlformats.org/${it}`);
  const links = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
  const part = (path: string, type: string) =>
    `<Override PartName="/${path}" ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.${type}+xml"/>`;
  const link = (type: string, target: string) =>
    `<Relationships xmlns="${ofPackage}/relationships"><Relationship Id="r1" Type="${links}/${type}" Target="${target}"/></Relationships>`;
  const cell = (text: string) => `<c t="inlineStr"><is><t xml:space="preserve">${escape(text)}</t></is></c>`;
  const sheet = rows.map((row) => `<row>${row.map(cell).join('')}</row>`).join('');
  const files = {
    '[Content_Types].xml':
      `<Types xmlns="${ofPackage}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>` +
      `${part('xl/workbook.xml', 'sheet.main')}${part('xl/sheet.xml', 'worksheet')}</Types>`,
    '_rels/.rels': link('officeDocument', 'xl/workbook.xml'),
    'xl/_rels/workbook.xml.rels': link('worksheet', 'sheet.xml'),
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${links}"><sheets><sheet name="Mivora" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/sheet.xml': `<worksheet xmlns="${main}"><sheetData>${sheet}</sheetData></worksheet>`,
  };
  return zipSync(Object.fromEntries(Object.entries(files).map(([path, xml]) => [path, strToU8(head + xml)])));
}
