/*
 * Reads the profiles of people in an event, for its members.
 */
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { localeOf, present, readEach, rightsOf } from '../entities';
import { personId } from '../people';
import { on, refuse } from '../protocol';

on(orgProfileApi.read, ['LOGIN'], ({ orgId, profileIdList }, caller) => ({
  profileById: readEach(profileIdList, (id) => {
    // The key combines event and account, so the same id leads to a separate profile in each
    // event.
    const person = caller.world.person.get(personId(orgId, id));
    if (!person) throw refuse('NOT_FOUND');
    if (!rightsOf(caller, orgId).isMember) throw refuse('FORBIDDEN');
    return present(person, localeOf(caller), false);
  }),
}));
