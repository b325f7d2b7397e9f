import { Directive, output } from '@angular/core';

export type SwipeDirection = 'UP' | 'DOWN' | 'LEFT' | 'RIGHT';

/** Tells when a finger was swept over the element, unless something scrolled along with it. */
@Directive({ selector: '[kivSwipe]' })
export class SwipeDirective {
  readonly swipeDir = output<SwipeDirection>();
}
