import { Directive, ElementRef, inject } from '@angular/core';

/** The fields of a new row are drawn after the next step of its form. In milliseconds; nobody presses twice that fast. */
const DRAWN_AFTER = 100;

/**
 * For a button that adds a row above itself. The page scrolls as far as the button moves, so that it stays under the pointer, and a second
 * press does not land on what has come.
 */
@Directive({ selector: 'button[mvStaysInPlace]', host: { '(click)': 'stay()' } })
export class StaysInPlaceDirective {
  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected stay(): void {
    const top = () => this.button.getBoundingClientRect().top;
    const before = top();
    setTimeout(() => {
      for (let parent = this.button.parentElement; parent; parent = parent.parentElement)
        if (isScrollable(parent)) parent.scrollTop += top() - before;
    }, DRAWN_AFTER);
  }
}

function isScrollable(element: Element): boolean {
  return element === document.scrollingElement || ['auto', 'scroll'].includes(getComputedStyle(element).overflowY);
}
