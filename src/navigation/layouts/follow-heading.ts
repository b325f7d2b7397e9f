import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { MenuNewsService } from '../menu/menu-news.service';

const appName = $localize`:@@app.name:Mivora`;

/**
 * Sets the page title from the number of unread chats, the screen's heading and the event, as "(3) Programme – Expo", and focuses the
 * heading when the screen changes, so that a screen reader announces it. Must be called in the injection context of the layout component.
 */
export function followHeading(event: () => string | undefined = () => undefined): void {
  const title = inject(Title);
  const unread = inject(MenuNewsService).chats;
  const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let current: Element | null = null;

  afterEveryRender({
    read: () => {
      const heading = frame.querySelector('h1');
      const name = [heading?.textContent.trim(), event(), appName].filter(Boolean).join(' – ');
      title.setTitle(unread.value ? `(${unread.value}) ${name}` : name);

      const target = heading ?? frame.querySelector('main');
      if (!target || target === current) return;
      current = target;
      if (mayMoveFocus()) focus(target);
    },
  });
}

/** Focus is not moved on the first screen, where reading begins at the top, nor away from an element that the user is using. */
function mayMoveFocus(): boolean {
  const { activeElement } = document;
  // A panel that is closing is inert, but the browser takes the focus from it only with a later frame.
  const isAtWork = !!activeElement?.closest('main, [role=dialog]') && !activeElement.matches('main, [inert] *');
  return (navigator.userActivation?.hasBeenActive ?? true) && !isAtWork; // Firefox 115 does not know
}

function focus(element: HTMLElement): void {
  element.tabIndex = -1;
  element.style.outline = 'none'; // the heading is not interactive
  element.focus({ preventScroll: true });
}
