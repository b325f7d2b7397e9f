/*
 * Gives other tests an invitation to start from: it is entered as Olga, then read back from the
 * top of the grid, as the caller needs the whole record with its id.
 */
import { inviteApi, type InviteFields, type InviteJson } from '../../../src/repositories/invite/invite.api';
import type { SampleBackend } from '../../fixtures';

const blank: Omit<InviteFields, 'email'> = {
  ...{ firstName: '', lastName: '', locale: 'EN_US', ticket: null, category: null, jobTitle: '', companyName: '', location: '' },
  ...{ website: '', lectures: [], vendors: [], extVendors: [], course: 'HYBRID', isVip: false, extUserId: null },
};

/** Puts somebody on the list of those whom Olga invites to the Sample Expo, without sending the invitation. */
export async function invite(backend: SampleBackend, fields: Partial<InviteFields> & Pick<InviteFields, 'email'>): Promise<InviteJson> {
  const olga = await backend.as('olga');
  // Later spreads win, so the given fields replace the blank ones; the address has no default and
  // must be given.
  await backend.post(inviteApi.invite, { orgId: 'expo', ...blank, ...fields }, olga);
  const reply = await backend.post(inviteApi.grid, { orgId: 'expo', state: { skip: 0, take: 1, sort: [] } }, olga);
  if (!reply.success) throw new Error('no invitations');
  return reply.invites[0]!;
}
