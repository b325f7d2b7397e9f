/*
 * Sends made-up touches into a list that carries the directive and compares the directions it
 * emits with the expected ones. create() renders the list and returns a touch() helper along with
 * the array that the template fills, so a test plays a touchstart, then a touchend, and reads the
 * result.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type SwipeDirection, SwipeDirective } from './swipe.directive';

@Component({
  imports: [SwipeDirective],
  template: `
    <ul kivSwipe (swipeDir)="swipes.push($event)">
      <li></li>
      <input type="range" />
    </ul>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class SwipedComponent {
  readonly swipes: SwipeDirection[] = [];
}

async function create() {
  const fixture = TestBed.createComponent(SwipedComponent);
  await fixture.whenStable();
  const list = fixture.nativeElement.querySelector('ul') as HTMLElement;
  const touch = (type: 'touchstart' | 'touchend', clientX = 0, clientY = 0, timeStamp = 0, on = list.firstElementChild!) => {
    // It has to bubble, because the directive listens on the list while the touch lands on a
    // child.
    const event = Object.assign(new Event(type, { bubbles: true }), { changedTouches: [{ clientX, clientY }] });
    // timeStamp has only a getter on events, so assigning it would throw; an own property hides
    // that getter.
    Object.defineProperty(event, 'timeStamp', { value: timeStamp });
    on.dispatchEvent(event);
  };
  return { list, touch, swipes: fixture.componentInstance.swipes };
}

// The limits are strict: 91 across and 30 down passes as 91 > 3 * 30, while 90 and 30 does not.
it.each([
  { right: -31, down: 10, swipe: 'LEFT' },
  { right: 91, down: 30, swipe: 'RIGHT' },
  { right: 5, down: -40, swipe: 'UP' },
  { right: 5, down: 40, swipe: 'DOWN' },
  { right: 30, down: 0, why: 'too short' },
  { right: 90, down: 30, why: 'aslant' },
  { right: 90, down: 0, time: 1000, why: 'too slow' },
  { right: 90, down: 0, scrolled: 'scrollLeft' as const, why: 'the row scrolled along' },
  { right: 90, down: 0, scrolled: 'scrollTop' as const, swipe: 'RIGHT' },
])('a finger moved $right px to the right and $down px down: $swipe $why', async ({ right, down, time, scrolled, swipe }) => {
  const { list, touch, swipes } = await create();
  touch('touchstart');
  // Must happen between the touches, as the directive compares scroll positions at start and end.
  if (scrolled) list[scrolled] = 20;
  touch('touchend', right, down, time);
  touch('touchend', 2 * right, 2 * down, time); // another finger
  expect(swipes).toEqual(swipe ? [swipe] : []);
});

it('a finger that moves a slider does not swipe', async () => {
  const { list, touch, swipes } = await create();
  touch('touchstart', 0, 0, 0, list.lastElementChild!);
  touch('touchend', 90, 0, 0, list.lastElementChild!);
  expect(swipes).toEqual([]);
});
