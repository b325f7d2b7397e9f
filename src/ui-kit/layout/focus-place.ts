/** The middle column of the screen, or the whole screen where it has no columns. */
export function contentOfScreen(): HTMLElement | null {
  return document.querySelector('main layout-lib-content-container > .content:not([inert])') ?? document.querySelector('main');
}

/** Puts the focus on an element that need not be a control. The Tab key goes on from there. With `isShown`, the page scrolls there. */
export function focusPlace(target: HTMLElement | null | undefined, isShown = false): void {
  if (!target) return;
  if (target.tabIndex < 0 && !target.hasAttribute('tabindex')) {
    target.tabIndex = -1;
    target.style.outline = 'none';
    // Otherwise a click on the target would take the focus from its scrolling ancestor, which needs it for keyboard scrolling.
    target.addEventListener('blur', () => target.removeAttribute('tabindex'), { once: true });
  }
  target.focus({ preventScroll: !isShown });
}
