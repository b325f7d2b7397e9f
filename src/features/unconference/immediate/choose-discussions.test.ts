/*
 * Checks how the wall settles on a filter, orders and cuts its discussions, offers its buttons and
 * words a start time. The first table runs the three list functions on the same data, and the
 * second covers the texts.
 */
import { ReferenceDate } from '@core/time/reference-date';
import { chooseDiscussions, filterButtons, filterInForce, startText } from './choose-discussions';
import type { Discussion } from '../shared/discussions.service';

/**
 * A count above 0 also sets the phoneId, which is what makes a discussion popular.
 */
const discussion = (name: string, start: number, count = 0) =>
  ({
    lecture: { name, period: { start: new Date(start) } },
    chat: { phoneId: count ? 'call' : undefined },
    count,
  }) as unknown as Discussion;

const quiet = [discussion('a', 1), discussion('b', 4), discussion('c', 3), discussion('d', 2)];
const busy = [...quiet, discussion('two', 1, 2), discussion('five', 2, 5), discussion('later', 3, 2)];

// Among equal counts the later start wins: "later" (3) precedes "two" (1), both with 2 people.
// Among equal starts the given order stays, as the sort is stable: c before later, d before five.
it.each([
  ['POPULAR', busy, undefined, 'five later two', 'POPULAR NEW ALL'],
  ['ALL', quiet, undefined, 'b c d a', 'NEW ALL'],
  ['ALL', quiet, 'POPULAR', 'b c d a', 'NEW ALL'],
  ['NEW', quiet, 'NEW', 'b c d', 'NEW ALL'],
  ['ALL', busy, 'ALL', 'b c later d five a two', 'POPULAR NEW ALL'],
] as const)('shows the %s ones of %o when %s is chosen', (inForce, discussions, chosen, names, buttons) => {
  expect(filterInForce(discussions, chosen)).toBe(inForce);
  expect(chooseDiscussions(discussions, inForce).map(({ lecture }) => lecture.name)).toEqual(names.split(' '));
  const offered = filterButtons(discussions, inForce);
  expect(offered.map(({ filter }) => filter)).toEqual(buttons.split(' '));
  expect(offered.filter(({ isSelected }) => isSelected).map(({ filter }) => filter)).toEqual([inForce]);
});

it.each([
  [-5, '5 minutes ago'],
  [0.9, 'Just now'],
  [30, 'Starting soon'],
  [120, ''],
])('says of a start after %s minutes: %s', (minutes, text) => {
  expect(startText(new Date(minutes * 60_000), new ReferenceDate(new Date(0)), 'en')).toBe(text);
});
