import { agencyApi } from '../../../src/repositories/agency/agency.api';
import { readEach } from '../../records/entities';
import { localeOf, present } from '../../records/present';
import { on, refuse } from '../../server/protocol';

/** Only for the agency's members. */
on(agencyApi.read, ['LOGIN'], ({ agencyIdList, source }, caller) => ({
  agencyById: readEach(agencyIdList, (id) => {
    const agency = caller.world.agency.get(id);
    if (!agency) throw refuse('NOT_FOUND');
    if (!agency.admins.includes(caller.account.id)) throw refuse('FORBIDDEN');
    const { nameSource, photo } = agency;
    return present({ agencyId: id, mtime: 0, nameSource, photo }, localeOf(caller), source);
  }),
}));
