import { fileColor, fileExtension, fileSize } from './file-stats';

it.each([
  [800, '800 bytes'],
  [12_354, '12 kB'],
  [999_499, '999 kB'],
  [999_500, '1 MB'],
  [1_234_567, '1.2 MB'],
  [54_000_000, '54 MB'],
  [12e12, '12,000 GB'],
])('shows %i bytes as %s', (bytes, text) => {
  expect(fileSize(bytes, 'en-US')).toBe(text);
});

it('tells the kind of a file by the end of its name', () => {
  expect([fileExtension('Prices.2026.PDF'), fileExtension('README')]).toEqual(['pdf', '']);
  expect(fileColor('Prices.PDF')).toBe(fileColor('slides.pdf'));
  expect(fileColor('pdf')).toBe(fileColor('README'));
  expect(fileColor('a.pdf')).not.toBe(fileColor('a.xlsx'));
});
