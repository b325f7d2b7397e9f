/** The first bytes of the archive that an XLSX file is. */
export const ARCHIVE = 'PK\u0003\u0004';

/** Spreadsheet programs run a text that begins like this. Phone numbers and negative ones do no harm. */
const formula = /^'*\s*(?:[=@]|[+-](?![\d\s()+.,/-]*$))/;

/** A text as a cell of a text file, whose apostrophe says that it is no formula. */
export function textCell(text: string): string {
  return formula.test(text) ? `'${text}` : text;
}

/** The other way round. A program may have saved the text file as a workbook. */
export function textOfCell(cell: string): string {
  return cell.startsWith("'") && formula.test(cell) ? cell.slice(1) : cell;
}

/** The content of a text file (CSV) with the texts themselves in its cells. */
export function withTexts(content: string): string {
  return content.replace(/"[^"]*(?:""[^"]*)*"|[^",;\t\r\n][^,;\t\r\n]*/g, (cell) =>
    cell.startsWith('"') ? `"${textOfCell(cell.slice(1, -1))}"` : textOfCell(cell),
  );
}

/** The same for a file, for a backend that takes its cells as they are. A workbook stays as it is. */
export async function fileWithTexts(file: File): Promise<File> {
  if (charactersOf(await file.slice(0, ARCHIVE.length).arrayBuffer()) === ARCHIVE) return file;
  const content = charactersOf(await file.arrayBuffer());
  const texts = withTexts(content);
  return texts === content ? file : new File([Uint8Array.from(texts, (it) => it.charCodeAt(0))], file.name, { type: file.type });
}

/** One for each byte, as Excel saves text files in several encodings. */
function charactersOf(bytes: ArrayBuffer): string {
  return Array.from(new Uint8Array(bytes), (byte) => String.fromCharCode(byte)).join('');
}
