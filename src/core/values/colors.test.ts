/*
 * Checks which texts count as hex colours, how their channels are read and where light colours
 * begin.
 */
import { hexToRgb, isHexColor, isLightColor } from './colors';

// The greys 187 and 188 have a luminance of about 0.497 and 0.503, on either side of the limit of
// 0.5.
it.each([
  ['#1877f2', [24, 119, 242], false],
  ['#1877F2cc', [24, 119, 242], false],
  ['#cfe4ff', [207, 228, 255], true],
  ['#bbbbbb', [187, 187, 187], false],
  ['#bcbcbc', [188, 188, 188], true],
  ['#abc', [170, 187, 204], false],
  ['#fff', [255, 255, 255], true],
])('reads %s', (color, rgb, isLight) => {
  expect(isHexColor(color)).toBe(true);
  expect(hexToRgb(color)).toEqual(rgb);
  expect(isLightColor(color)).toBe(isLight);
});

it.each(['', '#', '#abcd', 'aabbcc', '#ggg', '#aabbcc;', 'white'])('takes "%s" for no colour', (text) => {
  expect(isHexColor(text)).toBe(false);
  expect(isLightColor(text)).toBe(false);
});
