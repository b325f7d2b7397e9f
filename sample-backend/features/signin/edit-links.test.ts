import { orgEditLinkApi } from '../../../src/core/session/org-edit-link.api';
import { DAY } from '../../../src/core/time/time-units';
import { searchApi } from '../../../src/repositories/search/search.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { claimsIn } from '../../server/tokens';
import { clock, expect, SampleBackend, test } from '../../fixtures';

const orgId = 'expo';
const vendorId = 'exhibitor1';

/** Opens the link that `to` gets. */
async function useLink(backend: SampleBackend, to: string, who: { readonly jwt?: string } = {}) {
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: [to] }, await backend.as('olga'));
  const { link = '' } = await backend.newestMail();
  const hyperlink = link.split('/action/')[1]!;
  const reply = await backend.post(orgEditLinkApi.use, { hyperlink, ...who });
  if (!reply.success) throw new Error(reply.reason);
  return { ...reply, hyperlink, headers: { authorization: `Bearer ${reply.jwt}` } };
}

const edit = (backend: SampleBackend, { jwt, headers }: Awaited<ReturnType<typeof useLink>>) => {
  const editAuthor = { accountId: claimsIn(jwt)?.accountId ?? '', isOrganiser: false };
  return backend.post(vendorApi.update, { orgId, vendorId, editAuthor, phone: '1' }, headers);
};

for (const to of ['office@quay.test', 'olga@sample.test'])
  test(`whoever has the edit link of ${to} edits that exhibitor, and sees nothing else of the event`, async ({ backend }) => {
    const guest = await useLink(backend, to);
    expect(await edit(backend, guest)).toMatchObject({ vendor: { phone: '1' } });
    const own = await backend.post(searchApi.vendorQuery, { orgId, limit: 50, cursor: null }, guest.headers);
    expect(own.success && own.vendors.map((it) => it.vendorId)).toEqual([vendorId]);
    expect(await backend.post(vendorApi.list, { orgId, limit: 50, cursor: null }, guest.headers)).toMatchObject({
      reason: 'AUTH_INSUFFICIENT_SCOPE',
    });

    clock.set(clock.now() + 31 * DAY);
    expect(await backend.post(orgEditLinkApi.use, { hyperlink: guest.hyperlink })).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  });

test('an addressee who is logged in stays so, and edits the exhibitor from its page', async ({ backend }) => {
  const login = await backend.login('ben');
  const ben = await useLink(backend, 'ben@sample.test', { jwt: login.success ? login.jwt : '' });
  expect(claimsIn(ben.jwt)).toMatchObject({ scope: ['LOGIN', 'LOGIN_PASSWORD'], accountId: 'ben' });
  expect(await edit(backend, ben)).toMatchObject({ vendor: { iAmAdmin: true } });
  const other = await backend.post(vendorApi.readSource, { orgId, vendorIdList: ['exhibitor0'] }, ben.headers);
  expect(other).toMatchObject({ vendorById: { exhibitor0: { reason: 'FORBIDDEN' } } });
});
