/*
 * Checks which categories a programme gets, in which order and with how many cards. A programme is
 * written as a word with one letter for each session: `item` makes the sessions, and `shown`
 * writes the categories back in the same letters.
 */
import { Period } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { EventState } from '@repositories/event/event-readers';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import { highlightCategories } from './highlight-categories';

/**
 * Each session lasts 10 and `shown` sets the present to 25, so that `r` runs from 20 to 30, `p` is
 * over and `u` is to come. As `c` has the times of `r`, only its state can keep it from running.
 */
const starts = { p: 0, r: 20, c: 20, u: 40 };

/** One letter a session: past, running, cancelled or upcoming. A capital is a highlight. */
function item(letter: string): ProgramItem {
  const start = starts[letter.toLowerCase() as keyof typeof starts];
  const period = Period.fromJson({ start, end: start + 10 });
  const eventState = letter === 'c' ? EventState.CANCELED : undefined;
  // Capitals sort before small letters, so `'P' < 'a'` is true.
  return { lecture: { name: letter, period, eventState, orgIsHighlight: letter < 'a' } } as ProgramItem;
}

// In `Prruuuuu` the running `rr` lead and the upcoming ones follow, cut to three, which leaves no
// place for the highlight `P`. In `PUuuUuu` the highlights `PUU` lead, and both `U` are then
// missing from the upcoming ones, as they are shown already.
it.each([
  ['pp', ''],
  ['rrrrrrrr', 'Running rrrrrrr'],
  ['pPPPPPPPP', 'Highlights PPPPPPP'],
  ['puuuuuuuu', 'Upcoming uuuuuuu'],
  ['Prruuuuu', 'Running rr, Upcoming uuu'],
  ['rrrrrruuuu', 'Running rrrr, Upcoming uuu'],
  ['PUuuUuu', 'Highlights PUU, Upcoming uuu'],
  ['UU', 'Highlights UU'],
  ['PRr', 'Running Rr, Highlights P'],
  ['cu', 'Upcoming u'],
])('shows of the programme %s: %s', (program, expected) => {
  expect(shown(program)).toBe(expected);
});

it('treats highlights as any other session while the event has none', () => {
  expect(['PpUu', 'PRr', 'P'].map((program) => shown(program, false))).toEqual(['Upcoming Uu', 'Running Rr', '']);
});

function shown(program: string, isHighlightEnabled = true): string {
  const categories = highlightCategories([...program].map(item), new ReferenceDate(new Date(25)), { isHighlightEnabled });
  return categories.map(({ categoryTitle, items }) => `${categoryTitle} ${items.map(({ lecture }) => lecture.name).join('')}`).join(', ');
}
