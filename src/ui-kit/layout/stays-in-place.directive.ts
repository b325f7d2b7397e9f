import { Directive, ElementRef, inject } from '@angular/core';

/** The fields of a new row are drawn after the next step of its form. In milliseconds; nobody presses twice that fast. */
const DRAWN_AFTER = 100;

/**
 * For a button that adds a row above itself. The page scrolls as far as the button moves, so that it stays under the pointer, and a second
 * press does not land on what has come. Where that would take the new row out of view, it scrolls less.
 */
@Directive({ selector: 'button[mvStaysInPlace]', host: { '(click)': 'stay()' } })
export class StaysInPlaceDirective {
  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected stay(): void {
    const { top } = this.button.getBoundingClientRect();
    const before = top + scrolledBy(this.button);
    setTimeout(() => {
      const page = scrolledParent(this.button);
      const growth = this.button.getBoundingClientRect().top + scrolledBy(this.button) - before;
      // The row begins where the button was.
      const room = top - (page === document.scrollingElement ? 0 : page.getBoundingClientRect().top);
      page.scrollTop += Math.min(growth, Math.max(room, 0));
    }, DRAWN_AFTER);
  }
}

/** Whoever has gone on to another field meanwhile has scrolled as well, and is not taken back. */
function scrolledBy(element: Element | null): number {
  return element ? element.scrollTop + scrolledBy(element.parentElement) : 0;
}

function scrolledParent(element: Element): Element {
  const root = document.scrollingElement ?? document.documentElement;
  let parent = element.parentElement;
  while (parent && parent !== root && !isScrolled(parent)) parent = parent.parentElement;
  return parent ?? root;
}

function isScrolled(element: Element): boolean {
  return element.scrollHeight > element.clientHeight && ['auto', 'scroll'].includes(getComputedStyle(element).overflowY);
}
