/*
 * Runs letterRows over names labelled by filingLetter, and turns each row into one string: its
 * bracketed letter if it has one, else the name.
 */
import { filingLetter } from '@core/values/search-text';
import { letterRows } from './letter-rows';

it('begins each letter once, in the order of the entries', () => {
  const entries = ['1st Floor', 'Álvarez', 'Amsel', 'Zoë', '~Captain'].map((name) => ({ name, label: filingLetter(name) }));
  const rows = letterRows(entries).map((row) => (row.letter === undefined ? row.entry.name : `[${row.letter}]`));
  expect(rows).toEqual(['[#]', '1st Floor', '~Captain', '[A]', 'Álvarez', 'Amsel', '[Z]', 'Zoë']);
});
