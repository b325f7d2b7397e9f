import { escape } from '../controls/overview';

/** Supports only paragraphs. */
export function renderMarkdown(text?: string | null): string {
  return (text ?? '')
    .split(/\n{2,}/)
    .filter(Boolean)
    .map((it) => `<p>${escape(it)}</p>`)
    .join('');
}
