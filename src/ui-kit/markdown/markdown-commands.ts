import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { markdownDialect as dialect } from '@core/values/markdown-dialect';

export const Markdown = stringEnum('Markdown', [
  'BOLD',
  'ITALIC',
  'UNDERLINE',
  'STRIKETHROUGH',
  'LIST_UNORDERED',
  'LIST_ORDERED',
  'BLOCKQUOTE_MULTI',
  'BLOCKQUOTE_SINGLE',
  'INDENT_DECREASE',
  'INDENT_INCREASE',
  'MAIL_LINK',
  'PHONE_LINK',
  'EXTERNAL_LINK',
  'NONE',
]);
export type Markdown = EnumValue<typeof Markdown>;

/** The text of a textarea and its selection; equal start and end mean a caret. */
export interface TextareaSelection {
  readonly inputText: string;
  readonly selectionStart: number;
  readonly selectionEnd: number;
}

/** Applies a format, or removes it where it is applied already. */
export function format(selection: TextareaSelection, kind: Markdown): TextareaSelection {
  const { bullet, number, quote, longQuote, indent } = dialect;
  switch (kind) {
    case Markdown.BOLD:
      return toggleMarker(selection, dialect.bold, $localize`:@@markdown_lib.input_placeholder.bold:bold text`);
    case Markdown.ITALIC:
      return toggleMarker(selection, dialect.italic, $localize`:@@markdown_lib.input_placeholder.italic:italic text`);
    case Markdown.UNDERLINE:
      return toggleMarker(selection, dialect.underline, $localize`:@@markdown_lib.input_placeholder.underline:underline`);
    case Markdown.STRIKETHROUGH:
      return toggleMarker(selection, dialect.strikethrough, $localize`:@@markdown_lib.input_placeholder.strikethrough:strikethrough`);
    case Markdown.LIST_UNORDERED:
      return editRows(selection, (row) => indentOf(row) + togglePrefix(unindented(row), bullet, number));
    case Markdown.LIST_ORDERED:
      return editRows(selection, (row) => indentOf(row) + togglePrefix(unindented(row), number, bullet));
    case Markdown.BLOCKQUOTE_SINGLE:
      return editRows(selection, (row) => togglePrefix(unindented(row), quote, longQuote));
    case Markdown.BLOCKQUOTE_MULTI:
      return editRows(selection, (row, i) =>
        i ? without(unindented(row), longQuote, quote) : togglePrefix(unindented(row), longQuote, quote),
      );
    case Markdown.INDENT_INCREASE:
      return editRows(selection, (row) => quoteOf(row) + indent + without(row, quoteOf(row)));
    case Markdown.INDENT_DECREASE:
      return editRows(selection, (row) => quoteOf(row) + without(without(row, quoteOf(row)), indent));
    case Markdown.EXTERNAL_LINK:
      return insertLink(selection, $localize`:@@markdown_lib.input_placeholder.link:link title`, '', 'https://www.example.com');
    case Markdown.MAIL_LINK:
      return insertLink(selection, 'Maria Brandt', 'mailto:', 'maria.brandt@example.com');
    case Markdown.PHONE_LINK:
      return insertLink(selection, '+49 30 23125 000', 'tel:+', '493023125000');
    case Markdown.NONE:
      return selection;
  }
}

/** Enter in a list begins the next item, or ends the list if the item is empty. Undefined where Enter needs no special handling. */
export function continueList(selection: TextareaSelection): TextareaSelection | undefined {
  const { inputText, selectionStart, selectionEnd } = selection;
  const [start, end] = rowsOf(inputText, selectionStart);
  const [, beginning = '', text = ''] = listItem.exec(inputText.slice(start, end)) ?? [];
  if (!beginning || selectionStart < start + beginning.length) return undefined;
  const isEmpty = selectionStart === selectionEnd && !text.trim();
  return isEmpty ? replace(inputText, start, end, '') : insertText(selection, `\n${beginning}`);
}

/** Puts a text in place of what is selected, with the caret behind it, or with a part of it selected. */
export function insertText(selection: TextareaSelection, text: string, selected?: readonly [from: number, to: number]): TextareaSelection {
  return replace(selection.inputText, selection.selectionStart, selection.selectionEnd, text, selected);
}

/** Several rows are one quote together, also when it is taken off. */
export function quoteAt({ inputText, selectionStart, selectionEnd }: TextareaSelection): Markdown {
  const rows = inputText.slice(...rowsOf(inputText, selectionStart, selectionEnd));
  return rows.includes('\n') || rows.startsWith(dialect.longQuote) ? Markdown.BLOCKQUOTE_MULTI : Markdown.BLOCKQUOTE_SINGLE;
}

/** The kind of list in which the selection begins. */
export function listAt({ inputText, selectionStart }: TextareaSelection): Markdown {
  const [, beginning] = listItem.exec(inputText.slice(...rowsOf(inputText, selectionStart))) ?? [];
  if (!beginning) return Markdown.NONE;
  return beginning.endsWith(dialect.bullet) ? Markdown.LIST_UNORDERED : Markdown.LIST_ORDERED;
}

const listItem = new RegExp(`^((?:${dialect.indent})*(?:${dialect.bullet}|${dialect.number}))(.*)`);

const rowBeginnings = [dialect.indent, dialect.bullet, dialect.number, dialect.longQuote, dialect.quote].join('|');
const markers = `\\n${dialect.markers}`;

/** Splits a text into runs of markup, which is captured, and of text: only the latter can be bold. */
const runs = new RegExp(`((?:^(?:${rowBeginnings})+|[${markers}])+)|[^${markers}]+`, 'gm');

function toggleMarker({ inputText, selectionStart, selectionEnd }: TextareaSelection, marker: string, placeholder: string) {
  // Markup at the ends of the selection stays outside, so that a marker there is found.
  const texts = [...inputText.slice(selectionStart, selectionEnd).matchAll(runs)].filter(([, markup]) => !markup);
  const [first, last] = [texts[0], texts.at(-1)];
  const start = selectionStart + (first?.index ?? 0);
  const end = last ? selectionStart + last.index + last[0].length : selectionEnd;
  const selected = inputText.slice(start, end);

  const distance = distanceOf(marker, inputText, start, end);
  if (distance) {
    const isInterruption = (run: string) => run.length > 2 && run.startsWith(marker) && run.endsWith(marker);
    const text = selected.replace(runs, (run, markup) => (markup && isInterruption(run) ? run.slice(1, -1) : run));
    const [before, after] = [inputText.slice(start - distance + 1, start), inputText.slice(end, end + distance - 1)];
    const from = before.length;
    return replace(inputText, start - distance, end + distance, before + text + after, [from, from + text.length]);
  }
  const closing = selected ? 0 : closingLength(marker, inputText, end);
  if (closing) return replace(inputText, end, end + closing, inputText.slice(end, end + closing));
  const text = selected ? selected.replace(runs, (run, markup) => (markup ? run : marker + run + marker)) : marker + placeholder + marker;
  return replace(inputText, start, end, text, [1, text.length - 1]);
}

/** The distance between the text and its marker on both sides; other markers can lie between, as in "*_text_*". */
function distanceOf(marker: string, inputText: string, start: number, end: number): number | undefined {
  for (let distance = 1; ; distance++) {
    const character = inputText[start - distance];
    if (!character || character !== inputText[end + distance - 1] || !dialect.markers.includes(character)) return undefined;
    if (character === marker) return distance;
  }
}

/** How far behind a caret at the end of a formatted text its marker closes it; 0 elsewhere. Other markers can lie between. */
function closingLength(marker: string, inputText: string, caret: number): number {
  const isOpen = inputText.slice(rowsOf(inputText, caret)[0], caret).split(marker).length % 2 === 0;
  const length = inputText.indexOf(marker, caret) + 1 - caret;
  return isOpen && length > 0 && [...inputText.slice(caret, caret + length)].every((it) => dialect.markers.includes(it)) ? length : 0;
}

/** Selected text becomes the link's label, so that only the URL remains to be typed. */
function insertLink(selection: TextareaSelection, title: string, scheme: string, address: string): TextareaSelection {
  const text = selection.inputText.slice(selection.selectionStart, selection.selectionEnd);
  const link = `[${text || title}](${scheme}${address})`;
  const toType = text || scheme === 'tel:+' ? address : title;
  const from = link.lastIndexOf(toType);
  return insertText(selection, link, [from, from + toType.length]);
}

/** Changes the selected rows and selects them whole. A caret keeps its place in the text of its row. */
function editRows({ inputText, selectionStart, selectionEnd }: TextareaSelection, edit: (row: string, index: number) => string) {
  const [start, end] = rowsOf(inputText, selectionStart, selectionEnd);
  const text = inputText.slice(start, end).split('\n').map(edit).join('\n');
  const caret = Math.max(selectionStart - start + text.length - (end - start), 0);
  return replace(inputText, start, end, text, selectionStart === selectionEnd ? [caret, caret] : [0, text.length]);
}

/** From the start of the first row to the end of the last one that the range touches. */
function rowsOf(text: string, from: number, to = from): [start: number, end: number] {
  const end = text.indexOf('\n', to);
  return [text.slice(0, from).lastIndexOf('\n') + 1, end < 0 ? text.length : end];
}

function replace(
  inputText: string,
  start: number,
  end: number,
  text: string,
  [from, to]: readonly [from: number, to: number] = [text.length, text.length],
): TextareaSelection {
  return {
    inputText: inputText.slice(0, start) + text + inputText.slice(end),
    selectionStart: start + from,
    selectionEnd: start + Math.max(from, to),
  };
}

function togglePrefix(text: string, prefix: string, other: string): string {
  return text.startsWith(prefix) ? without(text, prefix) : prefix + without(text, other);
}

/** Takes off the first of the prefixes that the text has. */
function without(text: string, ...prefixes: readonly string[]): string {
  return text.slice(prefixes.find((prefix) => text.startsWith(prefix))?.length);
}

function unindented(row: string): string {
  return row.slice(indentOf(row).length);
}

function indentOf(row: string): string {
  return new RegExp(`^(?:${dialect.indent})*`).exec(row)?.[0] ?? '';
}

function quoteOf(row: string): string {
  return [dialect.longQuote, dialect.quote].find((prefix) => row.startsWith(prefix)) ?? '';
}
