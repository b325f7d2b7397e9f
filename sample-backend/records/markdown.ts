import { messageMarkup } from '../../src/repositories/chat/message-markup';

/** Renders a long text as messages are rendered, in plain paragraphs and lists. */
export function renderMarkdown(text?: string | null): string {
  return (text ?? '')
    .split(/\n{2,}/)
    .filter(Boolean)
    .map((it) => messageMarkup(it).replace(/<\/?div.*?>| class="msg_p"/g, ''))
    .join('');
}
