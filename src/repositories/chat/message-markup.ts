import { escapeHtml } from '@core/values/escape-html';
import { markdownDialect as dialect } from '@core/values/markdown-dialect';

// The sample backend uses this file too, so that a message looks the same while it is being sent and after it has arrived.

/** A message as HTML: what was typed is escaped, our markup becomes elements, and addresses become links. */
export function messageMarkup(text: string): string {
  return blocks(text.split(/\r\n?|\n/), true);
}

const oneEmoji = String.raw`\p{Extended_Pictographic}[\p{Emoji_Modifier}\uFE0F]?[\u{E0020}-\u{E007F}]*`;
const emoji = new RegExp(String.raw`\p{Regional_Indicator}{2}|[0-9#*]\uFE0F?\u20E3|${oneEmoji}(?:\u200D${oneEmoji})*`, 'gu');

/** Messages of emoji only are larger than others, most of all those of up to three. */
export function messageFontSize(text: string): number {
  const found = text.match(emoji);
  if (!found || found.join('') !== text.replace(/\s/g, '')) return 1;
  return found.length <= 3 ? 2.5 : 1.5;
}

type BlockType = 'TEXT' | 'LIST' | 'QUOTE' | 'LONG_QUOTE';

const listItem = new RegExp(`^((?:${dialect.indent})*)(${dialect.bullet}|${dialect.number})(.*)`);
const DEEPEST_LIST = 5;

function blocks(rows: readonly string[], canQuote: boolean): string {
  const found: { readonly type: BlockType; readonly rows: string[] }[] = [];
  for (const row of rows) {
    const last = found.at(-1);
    const type = typeOf(row, canQuote, last?.type);
    const text = type === 'QUOTE' ? row.slice(dialect.quote.length) : row;
    if (canQuote && row.startsWith(dialect.longQuote)) found.push({ type, rows: [row.slice(dialect.longQuote.length)] });
    else if (type === last?.type) last.rows.push(text);
    else found.push({ type, rows: [text] });
  }
  return found.map((block) => blockHtml(block.type, block.rows)).join('');
}

function typeOf(row: string, canQuote: boolean, before?: BlockType): BlockType {
  if (canQuote && row.startsWith(dialect.longQuote)) return 'LONG_QUOTE';
  if (canQuote && row.startsWith(dialect.quote)) return 'QUOTE';
  // A long quote ends at an empty row.
  if (before === 'LONG_QUOTE' && row.trim()) return before;
  return listItem.test(row) ? 'LIST' : 'TEXT';
}

function blockHtml(type: BlockType, rows: readonly string[]): string {
  if (type === 'QUOTE' || type === 'LONG_QUOTE') return `<blockquote>${blocks(rows, false)}</blockquote>`;
  if (type === 'LIST') return `<div class="msg_div">${listHtml(rows)}</div>`;
  const text = rows.join('\n').trim();
  return text && `<div class="msg_div"><p class="msg_p">${text.split('\n').map(rowHtml).join('<br>')}</p></div>`;
}

function listHtml(rows: readonly string[]): string {
  let html = '';
  const open: string[] = [];
  for (const row of rows) {
    const [, indent = '', beginning = '', text = ''] = listItem.exec(row) ?? [];
    const tag = beginning === dialect.bullet ? 'ul' : 'ol';
    const depth = Math.min(indent.length / dialect.indent.length, open.length, DEEPEST_LIST - 1) + 1;
    while (open.length > depth || (open.length === depth && open.at(-1) !== tag)) html += `</li></${open.pop()}>`;
    if (open.length === depth) {
      html += '</li>';
    } else {
      html += `<${tag}>`;
      open.push(tag);
    }
    html += `<li>${rowHtml(text)}`;
  }
  while (open.length) html += `</li></${open.pop()}>`;
  return html;
}

const formats: Readonly<Record<string, string>> = {
  [dialect.bold]: 'b',
  [dialect.italic]: 'i',
  [dialect.underline]: 'u',
  [dialect.strikethrough]: 's',
};
const startOfWord = String.raw`(?<![\p{L}\p{N}])`;
const url = String.raw`${startOfWord}(?:https?:\/\/|www\.)[\p{L}\p{N}][^\s<>"]*`;
const email = String.raw`${startOfWord}[\p{L}\p{N}][\p{L}\p{N}._%+-]{0,63}@(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}`;
const special = new RegExp(`(?<url>${url})|(?<email>${email})|[${Object.keys(formats).join('')}]`, 'giu');

function rowHtml(row: string): string {
  const html: string[] = [];
  /** The markers that have no counterpart yet, and their places in `html`. */
  const open: { readonly marker: string; readonly at: number }[] = [];
  let end = 0;
  special.lastIndex = 0;
  for (let match = special.exec(row); match; match = special.exec(row)) {
    const text = match.groups?.['url'] ? withoutPunctuation(match[0]) : match[0];
    if (match.index > end) html.push(escapeHtml(row.slice(end, match.index)));
    end = special.lastIndex = match.index + text.length;
    if (match.groups?.['url']) html.push(linkHtml(text));
    else if (match.groups?.['email']) html.push(`<kiv-chat-email email="${escapeHtml(text)}">${escapeHtml(text)}</kiv-chat-email>`);
    else addMarker(text, row[match.index - 1], row[end]);
  }
  return html.join('') + escapeHtml(row.slice(end));

  /** A marker counts only at the edge of a word: 2*3*4 and names_like_this stay as they are. */
  function addMarker(marker: string, before = ' ', after = ' '): void {
    const opener = open.findIndex((it) => it.marker === marker);
    if (opener >= 0 && isEdge(after, before) && open[opener]!.at < html.length - 1) {
      html[open[opener]!.at] = `<${formats[marker]}>`;
      html.push(`</${formats[marker]}>`);
      open.length = opener;
      return;
    }
    if (isEdge(before, after)) {
      if (opener >= 0) open.splice(opener, 1);
      open.push({ marker, at: html.length });
    }
    html.push(marker);
  }
}

function isEdge(outside: string, inside: string): boolean {
  return !/[\p{L}\p{N}]/u.test(outside) && !/\s/.test(inside);
}

function linkHtml(text: string): string {
  const link = /^www\./i.test(text) ? `https://${text}` : text;
  return `<kiv-chat-link link="${escapeHtml(link)}">${escapeHtml(text)}</kiv-chat-link>`;
}

/** Punctuation after an address belongs to the sentence, and so does a bracket that was opened before it. */
function withoutPunctuation(address: string): string {
  let unopened = address.split(')').length - address.split('(').length;
  let end = address.length;
  for (; end; end--) {
    const last = address[end - 1]!;
    if (last === ')' && unopened > 0) unopened--;
    else if (!`.,;:!?'*_+~]}`.includes(last)) break;
  }
  return address.slice(0, end);
}
