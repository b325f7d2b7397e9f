/*
 * Checks the arithmetic behind the viewer's gestures with plain numbers instead of DOM events. The
 * model turns fingers and wheel into a shift and a scale, `restingPlace` corrects what a gesture
 * leaves behind, and the tracker decides which fingers count.
 */
import { PinchZoomModel, restingPlace } from './pinch-zoom-model';
import { TwoTouchTracker } from './two-touch-tracker';

describe('PinchZoomModel', () => {
  // A turn multiplies or divides by 1.1, so ten give 2.594. Growing ends at 5 and shrinking at
  // 0.5, but each limit holds in its own direction only: 8 shrinks to 7.273, and 0.1 grows to
  // 0.11. Direction 0 shrinks.
  it.each([
    { from: 1, steps: 10, direction: 1, scale: 2.594 },
    { from: 1, steps: 17, direction: 1, scale: 5 },
    { from: 8, steps: 1, direction: 1, scale: 5 },
    { from: 8, steps: 1, direction: -1, scale: 7.273 },
    { from: 1, steps: 7, direction: -1, scale: 0.513 },
    { from: 1, steps: 9, direction: 0, scale: 0.5 },
    { from: 0.1, steps: 1, direction: 1, scale: 0.11 },
  ])('$steps turns of the wheel in direction $direction lead from $from to $scale', ({ from, steps, direction, scale }) => {
    const model = new PinchZoomModel();
    model.setScale(from);
    for (let i = 0; i < steps; i++) model.zoom(direction);
    expect(model.scale).toBeCloseTo(scale, 3);
  });

  it('moves with the middle of two fingers, and grows with their distance', () => {
    const model = new PinchZoomModel();
    model.setScale(4);
    model.start2(0, 0, 100, 0);
    // The distance doubles from 100 to 200, so 4 becomes 8, beyond the wheel's limit; the middle
    // moves from (50, 0) to (50, 10).
    model.move2(-50, 10, 150, 10);
    expect(model.copy()).toEqual({ dx: 0, dy: 10, scale: 8 });
    model.stop();
    model.start(0, 0);
    model.move(5, -5);
    expect(model.copy()).toEqual({ dx: 5, dy: 5, scale: 8 });
  });

  it('keeps the size while the fingers are together', () => {
    const model = new PinchZoomModel();
    model.start2(0, 0, 4, 0);
    // A distance of 4 is too short to measure by, else the scale would be 10. The 40 reached here
    // becomes the measure, so 80 then gives 2.
    model.move2(0, 0, 40, 0);
    expect(model.copy()).toEqual({ dx: 18, dy: 0, scale: 1 });
    model.move2(0, 0, 80, 0);
    expect(model.scale).toBe(2);
  });

  it('refuses moves of a gesture that has not begun', () => {
    const model = new PinchZoomModel();
    expect(() => model.move(1, 1)).toThrow();
    model.start(0, 0);
    expect(() => model.move2(0, 0, 1, 1)).toThrow();
    model.stop();
    model.stop();
  });
});

describe('restingPlace', () => {
  const picture = { width: 400, height: 200 };
  const screen = { width: 400, height: 600 };

  // At scale 4 the picture is 1600 wide on a screen of 400, so dx may reach (1600 - 400) / 2 =
  // 600. Shrinking from 10 to 5 halves dx too.
  it.each([
    ['a small picture goes back to the middle', { dx: 90, dy: -700, scale: 1 }, { dx: 0, dy: 0, scale: 1 }],
    ['a large one stays where it fills the screen', { dx: -150, dy: 0, scale: 2 }, { dx: -150, dy: 0, scale: 2 }],
    ['its edge does not come into the screen', { dx: 900, dy: 80, scale: 4 }, { dx: 600, dy: 80, scale: 4 }],
    ['one that is too large shrinks around the middle', { dx: 800, dy: 0, scale: 10 }, { dx: 400, dy: 0, scale: 5 }],
    ['one that was pinched away fills the screen again', { dx: 10, dy: 10, scale: 0.01 }, { dx: 0, dy: 0, scale: 1 }],
  ])('%s', (_, dropped, resting) => {
    const { dx, dy, scale } = restingPlace(dropped, picture, screen, 1);
    // Adding 0 turns -0 into 0, which `toEqual` tells apart.
    expect({ dx: dx + 0, dy: dy + 0, scale }).toEqual(resting);
  });
});

describe('TwoTouchTracker', () => {
  it('follows two fingers, ignores a third, and remembers that there were two', () => {
    const touches = new TwoTouchTracker();
    expect([touches.start(7, 1, 1), touches.start(8, 2, 2), touches.start(9, 3, 3)]).toEqual([true, true, false]);
    expect([touches.move(8, 5, 6), touches.move(9, 0, 0), touches.stop(9)]).toEqual([true, false, false]);
    expect(touches.stop(7)).toBe(true);
    // Finger 8 takes the first place with its last position. `nMax` stays 2 until no finger is
    // left, which lets the viewer tell a pinch from a swipe.
    expect(touches).toMatchObject({ identifier0: 8, x0: 5, y0: 6, n: 1, nMax: 2 });
    expect(touches.stop(8)).toBe(true);
    expect(touches).toMatchObject({ n: 0, nMax: 0 });
    expect(touches.move(8, 0, 0)).toBe(false);
  });
});
