/*
 * Pairs a touchstart with the next touchend on the element and emits the direction of the movement
 * between them, if it has a clear one. Both events are reduced to the same kind of snapshot, and
 * direction() decides from the two alone.
 */
import { Directive, ElementRef, inject } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { filter, fromEvent, map, type Observable, switchMap, take } from 'rxjs';

export type SwipeDirection = 'UP' | 'DOWN' | 'LEFT' | 'RIGHT';

/** Emits when the user swipes over the element, unless the gesture scrolled something or moved a slider. */
@Directive({ selector: '[kivSwipe]' })
export class SwipeDirective {
  /**
   * Has to stay above swipeDir, whose initializer already reads it through touches().
   */
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * A further touchstart replaces the one that waits for its end, and take(1) ignores the ends of
   * other fingers until the next start.
   */
  readonly swipeDir = outputFromObservable(
    this.touches('touchstart').pipe(
      filter(({ isOnSlider }) => !isOnSlider),
      switchMap((start) =>
        this.touches('touchend').pipe(
          take(1),
          map((end) => direction(start, end)),
        ),
      ),
      filter((it) => it !== undefined),
    ),
  );

  private touches(type: 'touchstart' | 'touchend'): Observable<Touched> {
    // Passive, so the browser can scroll without waiting for the listener; preventDefault() would
    // have no effect here.
    return fromEvent<TouchEvent>(this.element, type, { passive: true }).pipe(map(touched));
  }
}

interface Touched {
  readonly x: number;
  readonly y: number;
  readonly time: number;
  readonly isOnSlider: boolean;
  /** The scroll positions of the touched element and its ancestors. */
  readonly scrolledX: string;
  readonly scrolledY: string;
}

function touched({ changedTouches, target, timeStamp }: TouchEvent): Touched {
  const around: Element[] = [];
  for (let element = target as Element | null; element; element = element.parentElement) around.push(element);
  // The positions are joined to strings because two arrays would never be equal by ===.
  return {
    x: changedTouches[0]!.clientX,
    y: changedTouches[0]!.clientY,
    time: timeStamp,
    isOnSlider: target instanceof HTMLInputElement && target.type === 'range',
    scrolledX: around.map(({ scrollLeft }) => scrollLeft).join(),
    scrolledY: around.map(({ scrollTop }) => scrollTop).join(),
  };
}

function direction(start: Touched, end: Touched): SwipeDirection | undefined {
  if (end.time - start.time >= 1000) return undefined;
  const right = end.x - start.x;
  const down = end.y - start.y;
  // At most one axis can be clear, so the order of the two checks below does not matter.
  const isClear = (along: number, across: number) => Math.abs(along) > 30 && Math.abs(along) > 3 * Math.abs(across);
  if (isClear(right, down) && start.scrolledX === end.scrolledX) return right < 0 ? 'LEFT' : 'RIGHT';
  if (isClear(down, right) && start.scrolledY === end.scrolledY) return down < 0 ? 'UP' : 'DOWN';
  return undefined;
}
