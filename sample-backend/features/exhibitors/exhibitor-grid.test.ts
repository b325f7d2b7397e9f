/*
 * Sends grid requests to the sample backend through `backend.post` and compares the exhibitor
 * names, or the refusal, that come back. Each check gives only the part of the grid state it is
 * about; `names` lays it over `all` and unwraps the reply, and `where` builds the filter part. The
 * expected names come from the sample rows, so renaming an exhibitor there or changing its
 * category can break a check here.
 */
import type { GridFilter, GridState } from '../../../src/repositories/grid/grid-state.api';
import { vendorGridApi } from '../../../src/repositories/vendor/vendor-grid.api';
import { expect, test } from '../../fixtures';

const all: GridState = { skip: 0, take: 50, sort: [] };

test('organisers page, sort and filter the exhibitors, also those that are not published', async ({ backend }) => {
  const names = async (state: Partial<GridState>, locale: 'EN_US' | 'DE_DE' = 'EN_US', user = 'olga') => {
    // `state` is spread last, so `{ take: 3 }` keeps `skip: 0` and the empty sort.
    const reply = await backend.post(vendorGridApi, { orgId: 'expo', state: { ...all, ...state }, locale }, await backend.as(user));
    // A refusal comes back as its bare reason, so one helper serves both the lists and the error
    // checks.
    return reply.success ? reply.vendors.map(({ adminNameSource }) => adminNameSource?.EN_US) : reply.reason;
  };
  const where = (...filters: GridFilter['filters']) => ({ filter: { logic: 'and', filters } as const });

  // In the sample rows vera is an admin of Quayline, and even so she may not list the exhibitors.
  expect(await names({}, 'EN_US', 'vera')).toBe('FORBIDDEN');
  // An edit waits for the organisers.
  expect(await names({ take: 3 })).toEqual(['Norrvik', 'Amberhaul Capital', 'Bollardine']);
  // Skerrow Yard is the one row with `isDraft`.
  expect(await names(where({ field: 'isPublished', operator: 'eq', value: false }))).toHaveLength(1);
  const german = where({ field: 'displayName:DE_DE', operator: 'contains', value: 'nacht' });
  // The filter finds the German name "Tisch der Nachtschicht", whatever the case, but `names`
  // returns the English admin name.
  expect(await names(german, 'DE_DE')).toEqual(['Night shift table']);
  const sponsors = where({ field: 'sponsor', operator: 'isnotempty', value: null });
  // Both are silver partners. Descending order puts silver before gold, and within silver the
  // names run alphabetically.
  expect(await names({ ...sponsors, sort: [{ field: 'sponsor', dir: 'desc' }], take: 2 })).toEqual(['Kerbside Studio', 'Kistlund']);
  expect(await names({ sort: [{ field: 'secret', dir: 'asc' }] })).toBe('BAD_REQUEST');
});
