import { DestroyRef, Directive, ElementRef, inject, output, Renderer2 } from '@angular/core';

export interface PressSample {
  readonly event: TouchEvent | MouseEvent;
  readonly point: { readonly x: number; readonly y: number };
  readonly timestamp: number;
}

const MIN_MS = 500;
const MAX_PX = 20;

/** Emits when the finger is lifted after a long press, and suppresses the click. With a mouse, hold Shift to try it. */
@Directive({
  selector: '[mobileLongPress]',
  host: {
    '(pointercancel)': 'stopTimer()', // the page scrolls
    '(touchend)': 'end($event)',
    '(mousedown)': 'begin($event, $event.shiftKey && $event.button === 0)',
    '(mouseup)': '$event.shiftKey && $event.button === 0 ? end($event) : null',
  },
})
export class LongPressDirective {
  readonly longPress = output<readonly [start: PressSample, end: PressSample]>();

  /** Emits while the finger is still down, as soon as the press is long. */
  readonly held = output<PressSample>();

  private start?: PressSample;
  /** Undefined once it has run. */
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    const begin = (event: TouchEvent) => this.begin(event, event.touches.length === 1);
    // Passive, or the browser would wait for it before it scrolls.
    inject(Renderer2).listen(inject(ElementRef).nativeElement, 'touchstart', begin, { passive: true });
    inject(DestroyRef).onDestroy(() => this.stopTimer());
  }

  protected begin(event: TouchEvent | MouseEvent, counts: boolean): void {
    const start = counts ? sample(event) : undefined;
    this.start = start;
    this.stopTimer();
    if (!start) return;
    this.timer = setTimeout(() => {
      this.timer = undefined;
      this.held.emit(start);
    }, MIN_MS);
  }

  protected end(event: TouchEvent | MouseEvent): void {
    const [start, end, isUntold] = [this.start, sample(event), !!this.timer];
    this.start = undefined;
    this.stopTimer();
    if (!start || !event.cancelable) return; // the page has scrolled
    const distance = Math.hypot(end.point.x - start.point.x, end.point.y - start.point.y);
    if (end.timestamp - start.timestamp <= MIN_MS || distance >= MAX_PX) return;
    event.preventDefault();
    if (isUntold) this.held.emit(start); // a busy phone hears of the finger's end first
    this.longPress.emit([start, end]);
  }

  protected stopTimer(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}

function sample(event: TouchEvent | MouseEvent): PressSample {
  const { clientX: x, clientY: y } = 'changedTouches' in event ? event.changedTouches[0]! : event;
  return { event, point: { x, y }, timestamp: event.timeStamp };
}
