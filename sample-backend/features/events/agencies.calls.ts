/*
 * Lets the administrators of an agency read and change it. Both calls go through agencyFor, which
 * finds the record and checks the account, and both answer through show, which decides what leaves
 * the server. A change is made as a new record, saved, and then shown with its sources.
 */
import { agencyApi, type AgencyJson } from '../../../src/repositories/agency/agency.api';
import { readEach } from '../../records/entities';
import { withPictures } from '../../records/media';
import { changed, present } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import type { Agency } from '../../world';

/** An agency is open to its administrators only. */
export function agencyFor({ account, world }: Caller, agencyId: string): Agency {
  const agency = world.agency.get(agencyId);
  if (!agency) throw refuse('NOT_FOUND');
  if (!agency.admins.includes(account.id)) throw refuse('FORBIDDEN');
  return agency;
}

/**
 * The whitelabel is taken out before anything else happens, so it is in no answer. The list of
 * administrators goes out only when the source is asked for.
 */
function show(caller: Caller, { whitelabel: _, ...agency }: Agency, source: boolean): AgencyJson {
  const { admins, ...shown } = present(agency, caller, source);
  return { ...shown, ...(source && { admins }) };
}

on(agencyApi.read, ['LOGIN'], ({ agencyIdList, source }, caller) => ({
  agencyById: readEach(agencyIdList, (id) => show(caller, agencyFor(caller, id), source)),
}));

on(agencyApi.update, ['LOGIN'], ({ agencyId, deletePhoto, ...fields }, caller) => {
  // The rights are checked on the record before the change, so administrators can take themselves
  // off the list and still get an answer.
  const agency = agencyFor(caller, agencyId);
  // Without these, nobody could change the agency any more, or write in it.
  if ([fields.admins, fields.locales].some((it) => it?.length === 0)) return refuse('BAD_REQUEST');
  // The deletion is spread last and so wins: a request with both a new photo and deletePhoto ends
  // with no photo.
  const updated = changed(agency, { ...withPictures(caller, fields, 'photo'), ...(deletePhoto && { photo: null }) });
  caller.backend.save('agency', updated);
  return { agency: show(caller, updated, true) };
});
