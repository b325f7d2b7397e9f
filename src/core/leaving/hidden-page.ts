/** Holds what was on the page while nobody may read it. */
const store = document.createElement('div');

/** The class of a dialog that shows over a hidden page, also if it has opened before. */
export const OVER_HIDDEN_PAGE = 'mv-over-hidden-page';

/** Where the user's fields are: in the document, or out of it while the page is hidden. */
export function pageRoot(): Document | Element {
  return store.hasChildNodes() ? store : document;
}

/**
 * Takes the page out of the document, with what is open over it. What opens from now on shows. Returns what brings the page back as it
 * was, with what was typed. `isOver`: nobody will bring it back.
 */
export function hidePage(title: string, isOver = false): () => void {
  const { title: titleBefore, activeElement: focused } = document;
  const parts = [
    [document.body, 'body > :not(.cdk-overlay-container, script, style)'],
    [document.querySelector('.cdk-overlay-container'), `.cdk-overlay-container > :not(:has(.${OVER_HIDDEN_PAGE}))`],
  ] as const;
  const hidden = parts.map(([parent, selector]) => {
    const elements = [...document.querySelectorAll(selector)];
    const all = elements.flatMap((it) => [it, ...it.querySelectorAll('*')]);
    // Elements lose these with their place in the document.
    const scrolled = all.filter((it) => it.scrollTop || it.scrollLeft).map((it) => [it, it.scrollLeft, it.scrollTop] as const);
    const popovers = all.filter((it): it is HTMLElement => it.hasAttribute('popover') && it.matches(':popover-open'));
    return { parent, elements, scrolled, popovers };
  });
  const places = hidden.map(({ elements }) => {
    const place = document.createElement('div');
    place.append(...elements);
    return place;
  });
  if (!isOver) store.append(...places);
  document.title = title;

  return () => {
    places.forEach((place, i) => {
      const { parent, scrolled, popovers } = hidden[i]!;
      parent?.prepend(...place.childNodes); // without what was closed meanwhile
      place.remove();
      // eslint-disable-next-line no-restricted-properties -- browsers without it have none that was open
      popovers.filter((it) => it.isConnected).forEach((it) => it.showPopover());
      scrolled.forEach(([element, left, top]) => element.scrollTo({ left, top, behavior: 'instant' }));
    });
    document.title = titleBefore;
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  };
}
