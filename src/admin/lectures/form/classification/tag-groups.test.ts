/*
 * Checks how tags are grouped, how a choice is read level by level, and how a new choice changes
 * the set. All cases share three groups: a plain list, seas with their ports, and an untitled
 * group that is not to count as one.
 */
import { tagSelects } from '@repositories/organization/tag-select/tag-select';
import { type SteppedSelect, stepsOf, tagGroups, withStep, withTags } from './tag-groups';

/**
 * Two seas have ports below them, while "inland" has none. The second level lists all ports,
 * whichever sea they belong to.
 */
const selects = tagSelects([
  { type: 'SINGLE', title: 'Level', tags: ['easy', 'hard'], required: false },
  {
    type: 'HIERARCHICAL',
    levels: [
      { title: 'Sea', tags: [['north', ['bremen', 'hull']], ['baltic', ['kiel']], 'inland'] },
      { title: 'Port', tags: ['bremen', 'hull', 'kiel'] },
    ],
  },
  { type: 'MULTI', title: '', tags: ['quiet'] },
]);
/**
 * Only the first two groups are chosen from in steps; the cast tells the compiler so.
 */
const [level, port] = selects as unknown as readonly [SteppedSelect, SteppedSelect];
const set = (...tags: string[]) => new Set(tags);

describe('the groups of tags', () => {
  it('leave a field for all tags that are in none', () => {
    // "quiet" is in the untitled group only, so it ends up among the others along with "new", in
    // the order given.
    const groups = tagGroups(selects, ['easy', 'kiel', 'quiet', 'new']);
    expect(groups.map(({ tags }) => tags)).toEqual([level.tags, port.tags, ['quiet', 'new']]);
    // With no tag left over, no group is added, and the untitled one is gone.
    expect(tagGroups(selects, ['easy'])).toHaveLength(2);
  });

  // Each row has the group, the tags chosen before, the step with its new tag, and the tags
  // expected after. A step without a tag clears the choice.
  it.each<[string, SteppedSelect, ReadonlySet<string>, [number, string?], string[]]>([
    ['one tag takes the place of all others of its group', level, set('easy', 'hard', 'new'), [0, 'hard'], ['new', 'hard']],
    ['none', level, set('easy', 'new'), [0], ['new']],
    ['a port', port, set('easy', 'north'), [1, 'hull'], ['easy', 'north', 'hull']],
    ['another sea, without the port of the one before', port, set('north', 'hull', 'easy'), [0, 'baltic'], ['easy', 'baltic']],
    ['no sea, and so no port', port, set('north', 'hull'), [0], []],
    ['a sea, while a port was chosen without one', port, set('kiel'), [0, 'north'], ['north']],
  ])('take %s', (_, select, chosen, [index, tag], expected) => {
    // Spreading the set checks the order too: the tags that stay come first, then those of the
    // group.
    expect([...withStep(select, chosen, index, tag)]).toEqual(expected);
  });

  it('offer on a lower level what lies below the choice above', () => {
    // Reduces each step to the number of tags on offer and the chosen one.
    const steps = (...tags: string[]) => stepsOf(port, set(...tags)).map(({ tags, chosen }) => [tags.length, chosen]);
    expect(steps('north', 'hull')).toEqual([[3, 'north'], [2, 'hull']]); // prettier-ignore
    expect(steps('north', 'kiel')).toEqual([[3, 'north'], [2, undefined]]); // prettier-ignore
    expect(steps('kiel')).toEqual([[3, undefined], [0, undefined]]); // prettier-ignore
  });

  it('change only their own tags', () => {
    expect([...withTags(level, set('easy', 'new'), ['hard'])]).toEqual(['new', 'hard']);
  });
});
