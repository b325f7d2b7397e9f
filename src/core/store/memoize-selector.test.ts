/*
 * Checks the cache around selector factories by comparing the selectors it returns and counting
 * the factory's calls: the same arguments must give the same selector until the limit pushes it
 * out.
 */
import { OrgEventId } from '../ids/org-ids';
import { memoizeSelector } from './memoize-selector';

describe('memoizeSelector', () => {
  it('makes one selector for each argument', () => {
    const byId = memoizeSelector({ nargs: 1, arg: 'object', limit: 5 }, (id: OrgEventId) => () => id);
    expect(byId(OrgEventId.make('org', 'a'))).toBe(byId(OrgEventId.make('org', 'a')));
    expect(byId(OrgEventId.make('org', 'a'))).not.toBe(byId(OrgEventId.make('org', 'b')));

    // Objects are compared by identity, and each array literal is a new object, so equal contents
    // still miss the cache.
    const byIds = memoizeSelector({ nargs: 1, arg: 'object', limit: 5 }, (ids: readonly string[]) => () => ids);
    expect(byIds(['a'])).not.toBe(byIds(['a']));
  });

  it('tells two arguments apart', () => {
    const select = memoizeSelector({ nargs: 2, arg: 'string', limit: 5 }, (a: string, b: string) => () => a + b);
    expect(select('a', 'b')).toBe(select('a', 'b'));
    expect(select('a', 'b')).not.toBe(select('b', 'a'));
    expect(select('ab', '')()).toBe('ab');
    expect(select('a', 'c')()).toBe('ac');
  });

  it('forgets the argument that was not used for longest', () => {
    const factory = vi.fn((id: string) => () => id);
    const select = memoizeSelector({ nargs: 1, arg: 'string', limit: 2 }, factory);
    // The second 'a' makes 'b' the least recently used, so 'c' evicts 'b' and the last 'a' is a
    // hit. Asking for 'b' again then costs the fourth call.
    ['a', 'b', 'a', 'c', 'a'].forEach((id) => select(id));
    expect(factory.mock.calls.flat()).toEqual(['a', 'b', 'c']);
    select('b');
    expect(factory).toHaveBeenCalledTimes(4);
  });
});
