/*
 * Answers whitelabel lookups by agency id, where the source form is given only to an admin of that
 * agency.
 */
import { whitelabelApi } from '../../../src/repositories/whitelabel/whitelabel.api';
import { readEach } from '../../records/entities';
import { present } from '../../records/present';
import { on, refuse } from '../../server/protocol';

on(whitelabelApi.read, ['NONE'], ({ agencyIdList, source }, caller) => ({
  whitelabelById: readEach(agencyIdList, (id) => {
    const agency = caller.world.agency.get(id);
    if (!agency?.whitelabel) throw refuse('NOT_FOUND');
    // Claims may be absent here, so the admin check has to cope without an account id.
    if (source && !agency.admins.includes(caller.claims?.accountId ?? '')) throw refuse('FORBIDDEN');
    return present(agency.whitelabel, caller, source, agency.id);
  }),
}));
