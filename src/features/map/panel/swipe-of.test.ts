/*
 * Pins both limits of `swipeOf`: 64 px at leisure, or 24 px in less than 300 ms.
 */
import { swipeOf } from './swipe-of';

it.each([
  ['far', -64, 2000, 'UP'],
  ['far', 64, 2000, 'DOWN'],
  ['quickly', 24, 299, 'DOWN'],
  ['slowly', 63, 300, undefined],
  ['hardly', -23, 50, undefined],
])('a finger that moved %s, %d px in %d ms: %s', (_, clientY, timeStamp, swipe) => {
  expect(swipeOf({ clientY: 0, timeStamp: 0 }, { clientY, timeStamp })).toBe(swipe);
});
