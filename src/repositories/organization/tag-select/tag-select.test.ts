/*
 * Checks how tag selects are read from JSON and how trees of tags work out their short and long
 * forms. The cases share two fixtures, a forest three levels deep and a flat list, and pass them
 * through `tagSelects`, so parsing is covered along with the methods of the selects.
 */
import { log } from '@core/log/logger';
import { type TagSelectHierarchical, type TagSelectLeaf, tagSelects, type TagSelectSingle } from './tag-select';
import type { TagSelectJson } from './tag-select.api';

const trees: TagSelectJson = {
  type: 'LEAF',
  title: 'Products',
  nodes: [
    { tag: 'vehicles', code: '1', nodes: [{ tag: 'bikes', code: '1.1', nodes: [{ tag: 'cargo-bikes', code: '1.1.1' }] }] },
    { tag: 'software', code: '2', nodes: [{ tag: 'routing', code: '2.1' }] },
  ],
};
const multi: TagSelectJson = { type: 'MULTI', title: 'Topics', tags: ['ports', 'rail'] };
const read = (...json: TagSelectJson[]) => tagSelects(json);
/**
 * Builds a new select with a new `objectId` at each call, so a case that compares ids has to hold
 * on to one.
 */
const leaf = () => read(trees)[0] as TagSelectLeaf;

describe('tag selects', () => {
  it('leave out what cannot be read', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    const unknown = { ...multi, type: 'RANGE' } as unknown as TagSelectJson;
    const broken = { type: 'MULTI', title: 'Topics' } as TagSelectJson;
    // The unknown type throws in the `switch`, and the missing `tags` throw when the base
    // constructor spreads them. Each costs only its own select and one log entry, and the readable
    // ones keep their order.
    expect(read(multi, unknown, broken, trees).map((select) => select.title)).toEqual(['Topics', 'Products']);
    expect(error).toHaveBeenCalledTimes(2);
  });

  it('have a default only when one is named', () => {
    const single = { type: 'SINGLE', title: '', tags: ['a'], required: true } as const;
    const selects = read({ ...single, default: 'a' }, { ...single, default: '' }, single) as TagSelectSingle[];
    // An empty default counts as none, like a missing one.
    expect(selects.map((select) => select.defaultTag)).toEqual(['a', undefined, undefined]);
  });

  it('narrow the next level by the choice on the one before', () => {
    const [select] = read({
      type: 'HIERARCHICAL',
      levels: [
        { title: 'Country', tags: [['de', ['berlin', 'kiel']], 'lu'] },
        { title: 'City', tags: ['berlin', 'kiel'] },
      ],
    }) as TagSelectHierarchical[];
    const [country] = select!.levels;
    // `lu` is a plain string and so has nothing below it; `xx` is on no level and gets an empty
    // list too, not an error.
    expect(['de', 'lu', 'xx'].map((tag) => country!.subordinate(tag))).toEqual([['berlin', 'kiel'], [], []]);
    expect(select!.tags).toEqual(['de', 'lu', 'berlin', 'kiel']);
  });
});

describe('trees of tags', () => {
  it.each([
    [['cargo-bikes'], ['cargo-bikes'], ['cargo-bikes', 'vehicles', 'bikes']],
    [['cargo-bikes', 'vehicles', 'bikes'], ['cargo-bikes'], ['cargo-bikes', 'vehicles', 'bikes']],
    [['bikes', 'cargo-bikes'], ['cargo-bikes'], ['bikes', 'vehicles', 'cargo-bikes']],
    [['vehicles', 'unknown'], ['vehicles', 'unknown'], ['vehicles']],
  ])('know the short and the long form of %j', (tags, short, long) => {
    // For `bikes, cargo-bikes` the ancestors are `vehicles` and `bikes`, so the short form keeps
    // `cargo-bikes` alone. The long form takes each tag followed by its parents from the root down
    // and drops repeats, which gives `bikes, vehicles, cargo-bikes`.
    expect(leaf().toSelection(tags)).toEqual({ short, long });
  });

  it('can be limited to some of their leaves', () => {
    const select = leaf();
    const limited = select.constrained(['cargo-bikes', 'software', 'unknown']);
    // `software` has a node below it and is no leaf, so naming it keeps nothing, while the
    // ancestors of `cargo-bikes` stay without being named.
    expect(limited?.tags).toEqual(['vehicles', 'bikes', 'cargo-bikes']);
    expect(limited?.objectId).toBe(select.objectId);
    expect(select.constrained(['bikes', 'software'])).toBeUndefined();
  });
});
