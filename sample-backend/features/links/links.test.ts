/*
 * Checks links from both ends: it signs some itself and has the backend accept, resolve or refuse
 * them, and it decodes one that the backend has made.
 */
import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { decodeHyperlink, type HyperlinkAction } from '../../../src/core/hyperlinks/hyperlink.api';
import { authApi } from '../../../src/core/session/auth.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { expect, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';

/**
 * The password has to be the one the test backend signs with, or its links would be refused as
 * invalid.
 */
const tokens = new Tokens('sample-password');

test('accepts a contact by link, and knows the way to a setting', async ({ backend }) => {
  const accept = async (action: HyperlinkAction) =>
    backend.post(contactApi.accept, { code: tokens.signLink(action, {}) }, await backend.as('nina'));
  expect(await accept({ actionType: 'CONTACT_REQUEST', profileId: 'olgaPrf' })).toMatchObject({
    contact: { accountId: 'olga', isOwn: true },
  });
  // The signature is good, but a link of another kind must not be accepted as a contact.
  expect(await accept({ actionType: 'BLOCK', blockId: 'olga' })).toMatchObject({ reason: 'HYPERLINK_UNSUPPORTED' });

  const find = (target: string) => backend.post({ ...hyperlinkApi.ofAddress, url: `/go/help/expo/admin/${target}` }, {});
  const found = await find('NETWORK_LOGO');
  const link = found.success ? decodeHyperlink(found.hyperlink) : undefined;
  expect(link?.action).toEqual({ actionType: 'ORG_ADMIN', orgId: 'expo', actionTarget: 'NETWORK_LOGO' });
  // Just the targets listed in `linkTargets.ORG_ADMIN` lead anywhere.
  expect(await find('NOTHING')).toMatchObject({ reason: 'NOT_FOUND' });
});

test('tells where a login link leads to, also when it was used up', async ({ backend }) => {
  const hyperlink = tokens.signLink({ actionType: 'ORG', orgId: 'expo', actionTarget: 'START' }, {});
  await backend.post(authApi.sendLoginLink, { email: 'anna@sample.test', hyperlink });
  // The mail's link wraps the signed one, which is where the login leads afterwards.
  const link = (await backend.newestMail()).link!.split('/action/')[1]!;
  await backend.post(authApi.useMagicLink, { hyperlink: link, locale: 'EN_US', timezone: 'Europe/Berlin' });
  expect(await backend.post(hyperlinkApi.unchain, { hyperlink: link })).toMatchObject({ hyperlink });
  // The inner link is the end of the chain, so there is no next one.
  expect(await backend.post(hyperlinkApi.unchain, { hyperlink })).toMatchObject({ reason: 'NOT_FOUND' });
  // Replacing the last 43 characters keeps the length and the readable part, but the signature no
  // longer fits.
  expect(await backend.post(hyperlinkApi.unchain, { hyperlink: `${link.slice(0, -43)}${'x'.repeat(43)}` })).toMatchObject({
    reason: 'HYPERLINK_INVALID',
  });
});
