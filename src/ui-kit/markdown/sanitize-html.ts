import { completeLinkElements } from '@core/links/link-elements';
import createPurifier, { type DOMPurify } from 'dompurify';

/** The elements that stand for an address which was written in a text, each with the attribute that has it. */
const addressElements = { 'kiv-chat-link': 'link', 'kiv-chat-email': 'email' } as const;

const textTags = [
  ...Object.keys(addressElements),
  ...['p', 'div', 'br', 'hr', 'blockquote', 'pre', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'ul', 'ol', 'li', 'dl', 'dt', 'dd'],
  ...['a', 'span', 'b', 'strong', 'i', 'em', 'u', 'ins', 's', 'strike', 'del', 'sub', 'sup', 'small', 'mark', 'code'],
  ...['table', 'caption', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td'],
];
const textAttributes = [...Object.values(addressElements), 'class', 'href', 'title', 'lang', 'dir', 'start', 'colspan', 'rowspan'];

interface AllowList {
  readonly purifier: DOMPurify;
  /** Any other class could take on a style of the app, such as that of an overlay that covers the window. */
  readonly classes: readonly string[];
}

const textAllowList: AllowList = {
  purifier: purifierFor(
    [...textTags, 'figure', 'figcaption', 'img', 'video', 'audio', 'source'],
    [...textAttributes, 'src', 'alt', 'width', 'height', 'poster', 'controls'],
  ),
  classes: ['clamp-here'],
};

/** What people write loads nothing from elsewhere, so that they do not learn when and where it is read. */
const personalAllowList: AllowList = { purifier: purifierFor(textTags, textAttributes), classes: ['clamp-here', 'highlight'] };

/** Returns the absolute URL of a link, or undefined for one that must not be opened. */
type AddressOf = (link: string) => string | undefined;

/**
 * Sanitises HTML written by others. A link that must not be opened becomes plain text, and each element that stands for an address gets a
 * link inside. A text of a participant or an exhibitor has no pictures.
 */
export function sanitizeHtml(html: string, addressOf: AddressOf, isPersonal = false): DocumentFragment {
  return sanitize(html, isPersonal ? personalAllowList : textAllowList, addressOf);
}

/** The same for a chat message: without pictures and headings. */
export function sanitizeMessage(html: string, addressOf: AddressOf): DocumentFragment {
  const content = sanitize(html, personalAllowList, addressOf);
  rename(content, 'h2, h3, h4, h5, h6', 'p');
  return content;
}

/** Reads its lists once, as a chat has many messages to sanitise. */
function purifierFor(tags: string[], attributes: string[]): DOMPurify {
  const purifier = createPurifier(window);
  purifier.setConfig({
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: attributes,
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  });
  return purifier;
}

function sanitize(html: string, { purifier, classes }: AllowList, allowed: AddressOf): DocumentFragment {
  const content = purifier.sanitize(withKnownLinks(html), { RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment();
  const addressOf = (link: string) => {
    const address = allowed(link);
    return address && /^(https?|mailto|tel):/i.test(address) ? address : undefined;
  };

  for (const element of content.querySelectorAll('[class]')) {
    element.className = classes.filter((name) => element.classList.contains(name)).join(' ');
    if (!element.className) element.removeAttribute('class');
  }
  for (const link of content.querySelectorAll('a')) {
    const address = addressOf(link.getAttribute('href') ?? '');
    if (address) link.href = address;
    else link.replaceWith(...link.childNodes);
  }
  for (const [name, attribute] of Object.entries(addressElements)) {
    for (const element of content.querySelectorAll(name)) {
      const target = element.getAttribute(attribute);
      const address = target && addressOf(attribute === 'email' ? `mailto:${target}` : target);
      // There are no links within links.
      if (address && !element.closest('a') && !element.querySelector('a')) {
        const link = element.ownerDocument.createElement('a');
        link.href = address;
        link.append(...element.childNodes);
        element.append(link);
      } else {
        element.replaceWith(...element.childNodes);
      }
    }
  }
  // The only h1 is the screen's own: it names the page.
  rename(content, 'h1', 'h2');
  // A wide table scrolls, also by keyboard.
  for (const table of content.querySelectorAll('table')) table.tabIndex = 0;
  return content;
}

/** Messages and long texts have different elements for links. What they share is the attribute `link`. */
function withKnownLinks(html: string): HTMLElement {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  completeLinkElements(body);
  rename(body, '[link]:not([href]):not(kiv-chat-link)', 'kiv-chat-link', 'link');
  return body;
}

function rename(content: ParentNode, selector: string, name: string, attribute?: string): void {
  for (const element of content.querySelectorAll(selector)) {
    const renamed = element.ownerDocument.createElement(name);
    if (attribute) renamed.setAttribute(attribute, element.getAttribute(attribute)!);
    renamed.append(...element.childNodes);
    element.replaceWith(renamed);
  }
}
