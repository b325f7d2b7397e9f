/*
 * Checks which words are dropped before a first match, with the marked runs written in square
 * brackets.
 */
import { matchRuns } from '@core/values/search-text';
import { nearMatch } from './near-match';

// In the first row 26 characters precede the match, and cuts at 5, 8 and 16 leave 10. The last row
// has 22, but no space to cut at.
it.each([
  ['Head of freight and urban logistics', 'logistics', '...and urban [logistics]'],
  ['Head of freight and urban logistics', 'freight', 'Head of [freight] and urban logistics'],
  ['Head of freight and urban logistics', 'harbour', 'Head of freight and urban logistics'],
  ['Plans urban and rural freight', 'freight', 'Plans urban and rural [freight]'], // 29 letters
  ['Donaudampfschifffahrtsgesellschaft', 'gesell', 'Donaudampfschifffahrts[gesell]schaft'],
])('shows "%s" for "%s"', (text, word, shown) => {
  const runs = nearMatch(matchRuns(text, [word]));
  expect(runs.map((it) => (it.isMatch ? `[${it.text}]` : it.text)).join('')).toBe(shown);
});
