/*
 * Walks through a request for more rights at the Google page: the page lists what is asked, a
 * spoilt session token is refused, and consent with a valid one stores the provider.
 */
import { accountApi } from '../../../src/repositories/account/account.api';
import { expect, test } from '../../fixtures';

test('a provider gives more rights only to an account that is logged in', async ({ backend, request }) => {
  const asNina = await backend.as('nina');
  const jwt = asNina.authorization.replace('Bearer ', '');
  const open = (params: object) =>
    request.get('/ext/google/login', { params: { incremental: true, contact: true, calendar: false, ...params }, maxRedirects: 0 });

  const page = await (await open({ jwt })).text();
  expect(page).toContain('Your contacts');
  expect(page).not.toContain('Your calendar');
  const email = 'nina@sample.test';
  // The address belongs to a real account, so only the spoilt token can cause the 403. The empty
  // list that follows shows that nothing was stored.
  expect((await open({ jwt: `${jwt}x`, email })).status()).toBe(403);
  expect(await backend.post(accountApi.listProviders, {}, asNina)).toMatchObject({ providers: [] });
  expect((await open({ jwt, email })).headers()['location']).toBe('/#/settings/permission');
  expect(await backend.post(accountApi.listProviders, {}, asNina)).toMatchObject({ providers: [{ loginVia: 'GOOGLE', email }] });
});
