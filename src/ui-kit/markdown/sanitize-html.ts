import DOMPurify, { type Config } from 'dompurify';

const allowList = {
  ALLOWED_TAGS: [
    ...['p', 'div', 'br', 'hr', 'blockquote', 'pre', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'ul', 'ol', 'li', 'dl', 'dt', 'dd'],
    ...['a', 'span', 'b', 'strong', 'i', 'em', 'u', 'ins', 's', 'strike', 'del', 'sub', 'sup', 'small', 'mark', 'code'],
    ...['table', 'caption', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td'],
    ...['figure', 'figcaption', 'img', 'video', 'audio', 'source'],
  ],
  ALLOWED_ATTR: [
    'class',
    'href',
    'title',
    'lang',
    'dir',
    'start',
    'colspan',
    'rowspan',
    'src',
    'alt',
    'width',
    'height',
    'poster',
    'controls',
  ],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
} satisfies Config;

/** Any other class could take on a style of the app, such as that of an overlay that covers the window. */
const ownClasses = ['clamp-here'];

/**
 * Sanitises HTML written by others. `addressOf` returns the absolute URL of a link, or undefined for a link that must not be opened;
 * such a link becomes plain text.
 */
export function sanitizeHtml(html: string, addressOf: (link: string) => string | undefined): DocumentFragment {
  const content = DOMPurify.sanitize(html, { ...allowList, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment();

  for (const element of content.querySelectorAll('[class]')) {
    element.className = ownClasses.filter((name) => element.classList.contains(name)).join(' ');
    if (!element.className) element.removeAttribute('class');
  }
  for (const link of content.querySelectorAll('a')) {
    const address = addressOf(link.getAttribute('href') ?? '');
    if (address) link.href = address;
    else link.replaceWith(...link.childNodes);
  }
  // The only h1 is the screen's own: it names the page.
  for (const heading of content.querySelectorAll('h1')) {
    const lower = heading.ownerDocument.createElement('h2');
    lower.append(...heading.childNodes);
    heading.replaceWith(lower);
  }
  // A wide table scrolls, also by keyboard.
  for (const table of content.querySelectorAll('table')) table.tabIndex = 0;
  return content;
}
