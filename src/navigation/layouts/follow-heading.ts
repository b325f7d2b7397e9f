import { afterEveryRender, ElementRef, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';

const appName = $localize`:@@app.name:Mivora`;

/**
 * Names the page after the heading of the screen and the event, and leads the focus there when the screen changes, so that a
 * screen reader says where the user is. Called where the component that frames the screens is constructed.
 */
export function followHeading(event: () => string | undefined = () => undefined): void {
  const title = inject(Title);
  const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let current: Element | null = null;

  afterEveryRender({
    read: () => {
      const heading = frame.querySelector('h1');
      title.setTitle([heading?.textContent.trim(), event(), appName].filter(Boolean).join(' – '));

      const target = heading ?? frame.querySelector('main');
      if (!target || target === current) return;
      current = target;
      if (mayMoveFocus()) focus(target);
    },
  });
}

/** Not on the first screen, where reading begins at the top, and not away from what the user works with. */
function mayMoveFocus(): boolean {
  const { activeElement } = document;
  const isAtWork = !!activeElement?.closest('main, [role=dialog]') && !activeElement.matches('main');
  return !!navigator.userActivation?.hasBeenActive && !isAtWork;
}

function focus(element: HTMLElement): void {
  element.tabIndex = -1;
  element.style.outline = 'none'; // there is nothing to press
  element.focus({ preventScroll: true });
}
