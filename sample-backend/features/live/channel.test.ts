/*
 * Checks that a device and its badge outlast an attempt by another account to remove it.
 */
import { channelApi } from '../../../src/core/push/channel.api';
import { expect, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';

test('nobody ends the push notifications of somebody else', async ({ backend, request }) => {
  const anna = await backend.as('anna');
  // The session id is found only inside Anna's token, so that is read here.
  const { sessionId } = new Tokens('sample-password').read(anna.authorization.replace('Bearer ', ''))!;
  await backend.post(channelApi.createFcm, { endpoint: 'phone', isApp: true, agencyId: null, fcmProjectId: null }, anna);
  await backend.post(channelApi.update, { badge: 3 }, anna);
  // Ben gives his own accountId with Anna's session, so only the recorded owner can stop him.
  const reply = await backend.post(channelApi.deleteFcm, { accountId: 'ben', sessionId }, await backend.as('ben'));
  expect(reply).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await (await request.get('/sample/devices')).json()).toEqual([{ accountId: 'anna', isApp: true, badge: 3 }]);
});
