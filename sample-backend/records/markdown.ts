import { messageMarkup } from '../../src/repositories/chat/message-markup';

const address = /(<kiv-chat-(?:link|email) [^>]*>)[^<]*(<\/kiv-chat-\w+>)/.source;
const namedAddress = new RegExp(String.raw`\[([^\]]+)\]\((?:mailto:)?${address}\)`, 'g');
const namedNumber = /\[([^\]]+)\]\((tel:[+\d]+)\)/g;

/** Renders a long text as messages are rendered, in plain paragraphs and lists, and with links that have a name: `[us](https://…)`. */
export function renderMarkdown(text?: string | null): string {
  return (text ?? '')
    .split(/\n{2,}/)
    .filter(Boolean)
    .map((it) => messageMarkup(it).replace(/<\/?div.*?>| class="msg_p"/g, ''))
    .map((it) => it.replace(namedAddress, (_, name: string, start: string, end: string) => `${start}${name.replace(/<.*?>/g, '')}${end}`))
    .map((it) => it.replace(namedNumber, '<a href="$2">$1</a>'))
    .join('');
}
