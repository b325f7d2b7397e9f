/*
 * Checks `vCard` by reading its text back with an independent parser.
 */
import ICAL from 'ical.js';
import { vCard } from './vcf-implementation.service';

// Covers umlauts, an empty first name, characters that need escaping, and names too long for one
// line.
it.each([
  ['Jörg', 'Groß'],
  ['', 'Böhm'],
  ['Anna; Maria', 'O\\Neil, jun.\nBremen'],
  ['Friederike-Änne'.repeat(5), 'Schößler-Größenwähler'.repeat(4)],
])('another program reads the name "%s" "%s"', (firstName, lastName) => {
  const text = vCard({ firstName, lastName });
  const card = new ICAL.Component(ICAL.parse(text));
  expect(card.getFirstPropertyValue('n')).toEqual([lastName, firstName, '', '', '']);
  // ical.js keeps the backslash that version 3.0 demands here.
  expect(String(card.getFirstPropertyValue('fn')).replace('\\;', ';')).toBe(`${firstName} ${lastName}`.trim());
  // The limit counts bytes, not characters: `ö` takes two in UTF-8.
  expect(Math.max(...text.split('\r\n').map((line) => new TextEncoder().encode(line).length))).toBeLessThanOrEqual(75);
});
