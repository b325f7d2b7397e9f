import { escapeHtml, unescapeHtml } from '../../src/core/values/escape-html';
import { messageMarkup } from '../../src/repositories/chat/message-markup';

const address = /(<kiv-chat-(?:link|email) [^>]*>)[^<]*(<\/kiv-chat-\w+>)/.source;
const namedAddress = new RegExp(String.raw`\[([^\]]+)\]\((?:mailto:)?${address}\)`, 'g');
const namedNumber = /\[([^\]]+)\]\((tel:[+\d]+)\)/g;
const linkOfMessage = /<kiv-chat-(link|email) \w+="([^"]*)">(.*?)<\/kiv-chat-\w+>/g;

/** Writes a link whose name is HTML. */
type WriteLink = (address: string, name: string) => string;

/** Unlike in messages, the address is encoded, and left out as the name. */
const linkElement: WriteLink = (address, name) =>
  `<kiv-markdown-link link="${encodeURIComponent(address)}">${name === escapeHtml(address) ? '' : name}</kiv-markdown-link>`;

/** Renders a long text as messages are rendered, in plain paragraphs and lists, and with links that have a name: `[us](https://…)`. */
export function renderMarkdown(text?: string | null, writeLink = linkElement): string {
  return (text ?? '')
    .split(/\n{2,}/)
    .filter(Boolean)
    .map((it) => messageMarkup(it).replace(/<\/?div.*?>| class="msg_p"/g, ''))
    .map((it) => it.replace(namedAddress, (_, name: string, start: string, end: string) => `${start}${name.replace(/<.*?>/g, '')}${end}`))
    .map((it) => it.replace(namedNumber, '<kiv-chat-link link="$2">$1</kiv-chat-link>'))
    .join('')
    .replace(linkOfMessage, (_, kind: string, address: string, name: string) =>
      writeLink((kind === 'email' ? 'mailto:' : '') + unescapeHtml(address), name),
    );
}
