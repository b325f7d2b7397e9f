import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { readEach, rightsOf } from '../entities';
import { on, refuse } from '../protocol';

on(orgProfileApi.read, ['LOGIN'], ({ orgId, profileIdList }, caller) => ({
  profileById: readEach(profileIdList, (id) => {
    const person = [...caller.world.person.values()].find((it) => it.eventId === orgId && (it.accountId ?? it.id) === id);
    if (!person) throw refuse('NOT_FOUND');
    if (!rightsOf(caller, orgId).isMember) throw refuse('FORBIDDEN');
    return { profileId: id, mtime: 0, tickets: person.tickets, category: person.category };
  }),
}));
