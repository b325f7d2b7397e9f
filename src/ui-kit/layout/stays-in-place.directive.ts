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
    const top = () => this.button.getBoundingClientRect().top;
    const before = top();
    setTimeout(() => {
      const page = scrolledParent(this.button);
      // The row begins where the button was.
      const room = before - (page === document.scrollingElement ? 0 : page.getBoundingClientRect().top);
      page.scrollTop += Math.min(top() - before, Math.max(room, 0));
    }, DRAWN_AFTER);
  }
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
