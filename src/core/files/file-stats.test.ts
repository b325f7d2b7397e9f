/*
 * Checks how sizes are rounded and given a unit, and how a name leads to an extension and a
 * colour.
 */
import { fileColor, fileExtension, fileSize } from './file-stats';

// Below 10, two significant digits remain; from 10 on, whole numbers. Gigabytes are the last unit,
// so 12,000 are not converted further.
it.each([
  [20, '0.02 kB'],
  [1536, '1.5 kB'],
  [345_678, '338 kB'],
  [2 * 1024 ** 2, '2 MB'],
  [3000 * 1024 ** 2, '2.9 GB'],
  [12_000 * 1024 ** 3, '12,000 GB'],
])('shows %i bytes as %s', (bytes, text) => {
  expect(fileSize(bytes, 'en-US')).toBe(text);
});

it('tells the kind of a file by the end of its name', () => {
  expect([fileExtension('Prices.2026.PDF'), fileExtension('README')]).toEqual(['pdf', '']);
  expect(fileColor('Prices.PDF')).toBe(fileColor('slides.pdf'));
  expect(fileColor('pdf')).toBe(fileColor('README'));
  expect(fileColor('a.pdf')).not.toBe(fileColor('a.xlsx'));
});
