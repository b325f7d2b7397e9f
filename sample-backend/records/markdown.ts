import { escape } from '../controls/overview';

/** Of all markup it knows only paragraphs. */
export function renderMarkdown(text?: string | null): string {
  return (text ?? '')
    .split(/\n{2,}/)
    .filter(Boolean)
    .map((it) => `<p>${escape(it)}</p>`)
    .join('');
}
