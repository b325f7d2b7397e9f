/*
 * Runs the connect pages and the list call against each other: refused attempts must leave the
 * list as it was, and accepted ones must show up in it.
 */
import { connectionApi } from '../../../src/repositories/connection/connection.api';
import { expect, test } from '../../fixtures';

test('organisers connect accounts of video services, and nobody else', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  const list = async () =>
    (await backend.post(connectionApi.list, { orgId: 'expo' }, olga)) as { readonly connections?: readonly object[] };
  const connect = (accountId: string, password: string, name = 'new@sample.test') =>
    request.post(`/ext/zoom/login?locale=EN_US&orgId=expo&accountId=${accountId}`, { form: { name, password } });

  expect(await backend.post(connectionApi.list, { orgId: 'expo' }, await backend.as('anna'))).toMatchObject({ reason: 'FORBIDDEN' });
  const before = (await list()).connections!.length;
  expect((await connect('olga', 'wrong')).status()).toBe(403);
  expect((await connect('anna', 'sample-password')).status()).toBe(403);
  // Without an account id there is no address to check the password against.
  expect((await connect('', '')).status()).toBe(403);
  expect((await list()).connections).toHaveLength(before);

  expect((await connect('olga', 'sample-password')).status()).toBe(200);
  // The same name again renews the connection, so the list grows by one and not by two.
  expect((await connect('olga', 'sample-password')).status()).toBe(200);
  const { connections } = await list();
  expect(connections).toHaveLength(before + 1);
  // An exact comparison, which would fail if id or orgId were sent along.
  expect(connections!.at(-1)).toEqual({ connectionId: expect.any(String), connectionType: 'ZOOM', name: 'new@sample.test', isOk: true });
});
