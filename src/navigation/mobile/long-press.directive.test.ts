/*
 * Sends hand-made touch and mouse events to an element with the directive and checks what it
 * emits. The first table covers the verdict at the end of a press, which rests on the time stamps
 * of the events; the second covers the timer that runs while the finger is still down.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LongPressDirective } from './long-press.directive';

@Component({
  imports: [LongPressDirective],
  template: `<p mobileLongPress (longPress)="presses = presses + 1" (held)="isHeld = true"></p>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PressedComponent {
  presses = 0;
  isHeld = false;
}

// The limits themselves do not count as long: 500 ms is too short, and a move by 12 and 16 px is
// exactly 20 px, hence too far.
it.each([
  { what: 'a finger that rests', isLong: true },
  { what: 'one that rests 500 ms only', ms: 500, isLong: false },
  { what: 'one that moves 19 px', x: 19, isLong: true },
  { what: 'one that moves 20 px', x: 12, y: 16, isLong: false },
  { what: 'one that has scrolled the page', cancelable: false, isLong: false },
  { what: 'two fingers', fingers: 2, isLong: false },
  { what: 'a mouse', mouse: {}, isLong: false },
  { what: 'a mouse with Shift', mouse: { shiftKey: true }, isLong: true },
  { what: 'its other button with Shift', mouse: { shiftKey: true, button: 2 }, isLong: false },
])('$what is a long press: $isLong', async ({ ms = 501, x = 0, y = 0, cancelable = true, fingers = 1, mouse, isLong }) => {
  const fixture = TestBed.createComponent(PressedComponent);
  await fixture.whenStable();
  const send = (type: string, timeStamp: number, point: MouseEventInit, touches = 0) => {
    // A plain event gets the touch fields by assignment. The directive tells the two kinds apart
    // by whether `changedTouches` exists.
    const event = mouse
      ? new MouseEvent(type, { ...mouse, ...point, cancelable })
      : Object.assign(new Event(type, { cancelable }), { touches: { length: touches }, changedTouches: [point] });
    // `timeStamp` is read-only on events, so an own property has to cover it. This lets a press
    // last 501 ms without any waiting.
    fixture.nativeElement.firstChild.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
    return event;
  };

  // Two fingers arrive as two events, with 1 and then 2 touches, and the second one cancels the
  // press that the first began.
  for (let touches = 1; touches <= fingers; touches++) send(mouse ? 'mousedown' : 'touchstart', 0, { clientX: 0, clientY: 0 }, touches);
  const end = send(mouse ? 'mouseup' : 'touchend', ms, { clientX: x, clientY: y });
  const { presses, isHeld } = fixture.componentInstance;
  // `held` is expected although no real time has passed: when the timer is still pending, the
  // directive emits it at the end of the press.
  expect([presses, isHeld, end.defaultPrevented]).toEqual([Number(isLong), isLong, isLong]);
});

it.each([
  ['a finger that rests', [], true],
  ['one that scrolls the page', ['pointercancel'], false],
  ['one that is lifted early', ['touchend'], false],
])('tells of %s while it is down: %s', async (_, events, isTold) => {
  // Has to come before the touch, which is when the directive sets its timer.
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(PressedComponent);
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement.firstChild;
  const point = { touches: { length: 1 }, changedTouches: [{ clientX: 0, clientY: 0 }] };
  for (const type of ['touchstart', ...events]) element.dispatchEvent(Object.assign(new Event(type), point));
  // Exactly the delay of the timer, so it fires unless one of the events has stopped it.
  vi.advanceTimersByTime(500);
  expect(fixture.componentInstance.isHeld).toBe(isTold);
  vi.useRealTimers();
});
