/*
 * Runs `countFitting` on rows of item widths, with an ellipsis 40 px wide.
 */
import { countFitting } from './count-fitting';

it.each([
  { widths: [100, 100, 100], room: 300, fitting: 3, why: 'nothing is hidden, so no ellipsis' },
  { widths: [100, 100, 100], room: 299, fitting: 2, why: 'the ellipsis has room beside two' },
  { widths: [100, 100, 100, 50], room: 300, fitting: 2, why: 'the last one does not overtake' },
  { widths: [100, 100, 95, 5], room: 300, fitting: 4, why: 'all fit, though the third leaves no room for an ellipsis' },
  { widths: [100, 100], room: 120, fitting: 0, why: 'only the ellipsis has room' },
  { widths: [], room: 0, fitting: 0, why: 'nothing there' },
])('of $widths in $room px, $fitting fit: $why', ({ widths, room, fitting }) => {
  // For a room of 299, the running ends plus the ellipsis are 140, 240 and 340, so two fit.
  expect(countFitting(widths, room, 40)).toBe(fitting);
});
