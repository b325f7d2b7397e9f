/*
 * Runs neighboursOf on short lists in which each letter is a person, including somebody who is not
 * in the list and a list without people.
 */
import { OrgProfileId } from '@core/ids/org-ids';
import { neighboursOf } from './neighbours';

/**
 * Equal names must give identical ids, because neighboursOf looks them up with indexOf.
 */
const id = (name: string) => OrgProfileId.make('expo', name);

it.each([
  ['a', 'abcd', undefined, 'b', false],
  ['b', 'abcd', 'a', 'c', false],
  ['c', 'abcd', 'b', 'd', true],
  ['d', 'abcd', 'c', undefined, true],
  ['x', 'abcd', undefined, 'a', false],
  ['x', 'a', undefined, 'a', true],
  ['x', '', undefined, undefined, true],
])('knows who is beside %s in "%s"', (current, found, previous, next, isNearEnd) => {
  const neighbours = neighboursOf(id(current), [...found].map(id));
  expect([neighbours.previous?.profileId, neighbours.next?.profileId, neighbours.isNearEnd]).toEqual([previous, next, isNearEnd]);
});
