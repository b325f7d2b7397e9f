/*
 * Checks how a form's value (`own`) takes in a stored value that has changed from `before` to
 * `next`. The first table calls merged alone. The second lets withStoredFiles put stored pictures
 * in place of their uploads before it merges, since merged would otherwise keep both as different
 * entries. merged relies on isSame to see who has changed what, and the first table also judges
 * its results by it, so the last table pins down what counts as equal.
 */
import { TranslatedText } from '../locale/translated-text.api';
import { TimedPeriod } from '../time/period.api';
import { FlagSet } from '../values/flag-set';
import { isSame, merged, withStoredFiles } from './merge';

const text = (json: Readonly<Record<string, string>>) => TranslatedText.fromJson(json);
/**
 * Entries of a list are matched by url here, so a photo with another title is still the same
 * entry, changed.
 */
const photo = (url: string, title = url) => ({ url, title });
const [a, b, c, d] = ['a', 'b', 'c', 'd'] as const;

// Order comes from the user's list if they have moved something, otherwise from the stored one;
// what only the other list has goes in behind its predecessor there. With own [c, a, b] and next
// [a, d, b, c], c has moved, so the order starts as [c, a, b], and d follows a: [c, a, d, b]. An
// entry without a predecessor goes to the front.
it.each<[string, { readonly before: unknown; readonly own: unknown; readonly next: unknown; readonly result: unknown }]>([
  ['untouched values follow', { before: 1, own: 1, next: 2, result: 2 }],
  ['what the user has changed stays', { before: 1, own: 3, next: 2, result: 3 }],
  [
    'each language',
    {
      before: text({ EN_US: 'Rain', DE_DE: 'Regen', FR_FR: 'Pluie' }),
      own: text({ EN_US: 'Heavy rain', DE_DE: 'Regen' }),
      next: text({ EN_US: 'Rain!', DE_DE: 'Schauer', FR_FR: 'Pluie', ES_ES: 'Lluvia' }),
      result: text({ EN_US: 'Heavy rain', DE_DE: 'Schauer', ES_ES: 'Lluvia' }),
    },
  ],
  [
    'a text that only one of both has begun',
    { before: text({}), own: text({ DE_DE: 'Regen' }), next: text({}), result: text({ DE_DE: 'Regen' }) },
  ],
  ['members of a set', { before: new Set([a, b]), own: new Set([a, c]), next: new Set([b, d]), result: new Set([d, c]) }],
  [
    'flags',
    { before: FlagSet.fromArray([a]), own: FlagSet.fromArray([a, b]), next: FlagSet.fromArray([c]), result: FlagSet.fromArray([b, c]) },
  ],
  ['both add to the same list', { before: [a], own: [a, b], next: [a, c], result: [a, b, c] }],
  ['one moves, the other adds', { before: [a, b, c], own: [c, a, b], next: [a, d, b, c], result: [c, a, d, b] }],
  ['the other moves, one adds', { before: [a, b, c], own: [a, d, b, c], next: [c, b, a], result: [c, b, a, d] }],
  ['both move: the user decides', { before: [a, b, c], own: [b, a, c], next: [c, b, a], result: [b, a, c] }],
  ['one adds in front', { before: [a, b], own: [c, a, b], next: [b], result: [c, b] }],
  [
    'different fields of the same entry, beside one that was removed',
    {
      before: [photo(a), photo(b), photo(c)],
      own: [photo(a, 'Quay'), photo(b), photo(c)],
      next: [photo(a), photo(c, 'Crane')],
      result: [photo(a, 'Quay'), photo(c, 'Crane')],
    },
  ],
  [
    'an entry that one changes and the other removes',
    { before: [photo(a)], own: [photo(a, 'Quay')], next: [], result: [photo(a, 'Quay')] },
  ],
  ['a list whose entries nothing tells apart', { before: [a, a], own: [a], next: [a, a, b], result: [a] }],
  [
    'fields of an object',
    { before: { min: 1, max: 5 }, own: { min: 2, max: 5 }, next: { min: 1, max: 9, step: 3 }, result: { min: 2, max: 9, step: 3 } },
  ],
])('merges %s', (_, { before, own, next, result }) => {
  const found = merged(own, before, next);
  // isSame ignores the order of sets but not of lists. The merged value stands in both arrays so
  // that a failure shows it.
  expect([found, isSame(found, result)]).toEqual([found, true]);
});

it.each([
  ['it alone', { own: [a, 'new'], next: [a, 'stored'], result: [a, 'stored'] }],
  ['what was added since', { own: [a, 'new', 'newer'], next: [a, 'stored'], result: [a, 'stored', 'newer'] }],
  ['what others have added after it', { own: [a, 'new'], next: [a, 'stored', c], result: [a, 'stored', c] }],
  ['nothing stored yet', { own: [a, 'new'], next: [a], result: [a, 'new'] }],
])('finds an uploaded picture that was sent without an answer: %s', (_, { own, next, result }) => {
  // Uploads carry their tempFileId one level down, in `file`. The stored picture differs from its
  // upload in url and title, so nothing in it points back to what was sent.
  const gallery = (urls: readonly string[]) => ({
    items: urls.map((url) => (url.startsWith('new') ? { ...photo(url), file: { tempFileId: url } } : photo(url, 'Quay'))),
  });
  // The same attempt, [a, new], was sent in each case. A picture called newer is missing from it,
  // so it is not taken for the stored one and stays an upload.
  const [mine, sent, before, stored] = [own, [a, 'new'], [a], next].map(gallery) as [object, object, object, object];
  expect(merged(withStoredFiles(mine, sent, before, stored), before, stored)).toEqual(gallery(result));
});

// Fields that are undefined are dropped before sizes are compared, so both objects with a url have
// one entry. Dates have no entries and are compared by their JSON, which differs here by a
// millisecond. Null is ruled out before its entries are asked for.
it.each<[unknown, unknown, boolean]>([
  [new Set([a, b]), new Set([b, a]), true],
  [[a, b], [b, a], false],
  [{ url: a, id: undefined }, { url: a }, true],
  [text({ EN_US: '' }), text({}), true],
  [TimedPeriod.fromDates(new Date(1), new Date(2)), TimedPeriod.fromDates(new Date(1), new Date(2)), true],
  [new Date(1), new Date(2), false],
  [null, {}, false],
])('compares %o with %o', (x, y, result) => {
  expect(isSame(x, y)).toBe(result);
});
