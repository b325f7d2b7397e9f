/*
 * Serves organisers one page of an event's people, which peopleGrid filters and sorts.
 */
import { orgProfileGridApi } from '../../../src/repositories/org-profile/org-profile-grid.api';
import { on } from '../../server/protocol';
import { checkOrganiser } from '../../records/event-access';
import { showPerson } from './people-access';
import { peopleGrid } from './people-grid';

on(orgProfileGridApi, ['LOGIN'], ({ orgId, state }, caller) => {
  checkOrganiser(caller, orgId);
  const { page, rest } = peopleGrid(caller, orgId, state);
  // The level 'source' adds the fields that organisers edit, and rest carries the totals of the
  // grid.
  return { orgProfiles: page.map((it) => showPerson(caller, it, 'source')), ...rest };
});
