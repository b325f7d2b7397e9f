/*
 * Checks the organisers' table of people by posting requests as two different users: who is
 * refused, which columns can be sorted by, and how filter, order and paging work together. The
 * full sorted list is fetched first and then serves as the yardstick for a page cut out of it.
 */
import { orgProfileGridApi } from '../../../src/repositories/org-profile/org-profile-grid.api';
import { firstPage, type GridState } from '../../../src/repositories/grid/grid-state.api';
import { expect, test } from '../../fixtures';

test('organisers page, sort and filter the people of their event', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Gives the reason as a plain string when the request is refused, and otherwise the reply with a
  // list of last names, so that both outcomes can be compared directly. The given state overrides
  // single settings of the first page.
  const grid = async (state: Partial<GridState>, who = olga) => {
    const reply = await backend.post(orgProfileGridApi, { orgId: 'expo', state: { ...firstPage, ...state } }, who);
    return reply.success ? { ...reply, names: reply.orgProfiles.map((it) => it.lastName ?? '') } : reply.reason;
  };
  const speakers: GridState['filter'] = { logic: 'and', filters: [{ field: 'isSpeaker', operator: 'eq', value: true }] };

  expect(await grid({}, anna)).toBe('FORBIDDEN');
  expect(await grid({ sort: [{ field: 'password', dir: 'asc' }] })).toBe('BAD_REQUEST');

  const all = await grid({ filter: speakers, sort: [{ field: 'lastName', dir: 'desc' }] });
  expect(all).toMatchObject({ more: false });
  // The match above has already failed for a string, so this only narrows the type for the lines
  // below.
  if (typeof all === 'string') return;
  // With at least 11 speakers, skipping 5 and taking 3 is sure to leave some over, which the last
  // check needs for its more: true.
  expect(all.total).toBeGreaterThan(10);
  // The note may be an empty string, so its presence is tested against undefined. It is one of the
  // fields that only organisers get.
  expect(all.orgProfiles.every((it) => it.isSpeaker && it.note !== undefined)).toBe(true);
  // The names are copied before sorting, because sort works in place and would otherwise change
  // the very list it is compared with.
  expect(all.names).toEqual([...all.names].sort((a, b) => b.localeCompare(a)));
  expect(await grid({ filter: speakers, sort: [{ field: 'lastName', dir: 'desc' }], skip: 5, take: 3 })).toMatchObject({
    names: all.names.slice(5, 8),
    total: all.total,
    more: true,
  });
});
