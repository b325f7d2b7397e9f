/*
 * Checks that a set of flags drops duplicates, keeps its order and is not changed by its own
 * operations. The cases share one set, so an operation that did change it would disturb the others
 * too.
 */
import { FlagSet } from './flag-set';

describe('FlagSet', () => {
  // The second "a" is dropped, and the first keeps its place.
  const ab = FlagSet.fromArray<string>(['a', 'b', 'a']);

  it('holds each flag once, in order', () => {
    expect(ab.toArray()).toEqual(['a', 'b']);
    // `toBe` asks for the very same array, not for an equal copy.
    expect(ab.toArray()).toBe(ab.toArray());
    expect(ab.size()).toBe(2);
  });

  it.each([
    ['union with a set', ab.union(FlagSet.fromArray(['c', 'a'])), ['a', 'b', 'c']],
    ['union with an array', ab.union(['c']), ['a', 'b', 'c']],
    ['difference', ab.difference(['a', 'c']), ['b']],
    ['toggled on', ab.withToggled('c', true), ['a', 'b', 'c']],
    ['toggled off', ab.withToggled('a', false), ['b']],
  ])('answers a new set: %s', (_, actual, expected) => {
    expect(actual.toArray()).toEqual(expected);
    // The original must still be as it was after each operation.
    expect(ab.toArray()).toEqual(['a', 'b']);
  });

  it('stays the same set when there is nothing to toggle', () => {
    // Again the same object, so that a change can be told by identity.
    expect(ab.withToggled('a', true)).toBe(ab);
    expect(ab.withToggled('c', false)).toBe(ab);
  });

  it('compares without regard to order', () => {
    expect(ab.equals(FlagSet.fromArray(['b', 'a']))).toBe(true);
    // The same size with another flag, and below it a subset of another size: `equals` needs both
    // of its conditions.
    expect(ab.equals(FlagSet.fromArray(['a', 'c']))).toBe(false);
    expect(ab.equals(FlagSet.fromArray(['a', 'b', 'c']))).toBe(false);
    expect(ab.isSubset(FlagSet.fromArray(['c', 'b', 'a']))).toBe(true);
  });

  it('contains some of no flags never, and all of them always', () => {
    expect([ab.containsSome([]), ab.containsEvery([])]).toEqual([false, true]);
    expect([ab.containsSome(['c', 'b']), ab.containsEvery(['c', 'b'])]).toEqual([true, false]);
  });
});
