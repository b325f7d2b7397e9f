import { matchRuns, searchWords } from './search-text';

it.each([
  ['Cargo bikes', '', 'Cargo bikes'],
  ['Cargo bikes', ' BIKE  car ', '[Car]go [bike]s'],
  ['Banana', 'ana', 'B[anana]'],
  ['Große Straße, Zoë', 'strasse zoe', 'Große [Straße], [Zoë]'],
  ['Zoe\u0308 und Zoe', 'zoë', '[Zoe\u0308] und [Zoe]'],
  ['C++ (a.b)', '++ (a.', 'C[++] [(a.]b)'],
  ['🚲 <b>bike</b>', 'b>', '🚲 <[b>]bike</[b>]'],
])('marks in "%s" the words of "%s"', (text, query, marked) => {
  const runs = matchRuns(text, searchWords(query));
  expect(runs.map((run) => (run.isMatch ? `[${run.text}]` : run.text)).join('')).toBe(marked);
});
