const TAG = /<[a-z](?:"[^"]*"|'[^']*'|[^'">])*>/gi;
const VALUE_OR_STYLE = /"[^"]*"|'[^']*'|(?<![-\w])style(?=\s*=)/gi;
const OWN_PICTURE = /(?<=^<img\b.*\ssrc=["']?)(?=\/(?!\/))/is;

/**
 * A rendered e-mail for a frame inside the app. The app's security policy also holds there: it allows style sheets with the page's `nonce`,
 * but no `style` attribute. `finishPage` applies those. The pictures of the backend come from its `server`.
 */
export function pageForFrame(html: string, nonce: string, server: string): string {
  return html
    .replace(TAG, (tag) =>
      tag.replace(VALUE_OR_STYLE, (it) => (it.toLowerCase() === 'style' ? 'data-style' : it)).replace(OWN_PICTURE, () => server),
    )
    .replace(/<style\b/gi, `<style nonce="${nonce}"`);
}

/** Applies the styles of elements. Links look like links, but lead nowhere. The page shows at its full height, so it needs no scroll bar. */
export function finishPage(page: Document): void {
  page.documentElement.style.overflowY = 'hidden';
  for (const element of page.querySelectorAll<HTMLElement>('[data-style]')) element.style.cssText = element.dataset['style']!;
  for (const link of page.links) link.tabIndex = -1;
  for (const press of ['click', 'auxclick']) page.addEventListener(press, (event) => event.preventDefault());
}
