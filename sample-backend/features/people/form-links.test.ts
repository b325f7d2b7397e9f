/*
 * Asks for form links as different people and decodes each link back into its action, so that the
 * tests compare what a link does and not its encoded text.
 */
import { decodeHyperlink } from '../../../src/core/hyperlinks/hyperlink.api';
import { formLinkApi, type FormLinkType } from '../../../src/repositories/org-profile/form-link.api';
import { expect, test } from '../../fixtures';

test('organisers get links for others: to their form as speakers, or to edit the exhibitors that they work for', async ({ backend }) => {
  const link = async (reader: string, profileId: string, linkType: FormLinkType) => {
    const reply = await backend.post(formLinkApi.read, { linkType, orgId: 'expo', profileId }, await backend.as(reader));
    return reply.success ? decodeHyperlink(reply.link.split('/#/action/')[1]!).action : reply.reason;
  };
  expect([await link('olga', 'samPrf', 'SPEAKER'), await link('olga', 'veraPrf', 'EDIT_VENDOR')]).toEqual([
    { actionType: 'ORG', orgId: 'expo', actionTarget: 'ONBOARD' },
    { actionType: 'ORG_EDIT', orgId: 'expo', accountId: 'vera' },
  ]);
  // Sam is no organiser and is refused even for his own profile. Anna is on no exhibitor's staff,
  // so there is nothing to edit.
  expect([await link('sam', 'samPrf', 'SPEAKER'), await link('olga', 'annaPrf', 'EDIT_VENDOR')]).toEqual(['FORBIDDEN', 'NOT_FOUND']);
  // The profile must name an account and work for an exhibitor, or NOT_FOUND would come first.
  expect(await link('olga', 'person39Prf', 'EDIT_VENDOR')).toBe('BAD_REQUEST'); // there is no account behind the profile
});
