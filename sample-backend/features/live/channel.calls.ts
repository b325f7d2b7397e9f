/*
 * Keeps one device for each login session in backend.devices, where createFcm adds it, update sets
 * its badge and deleteFcm removes it.
 */
import { channelApi } from '../../../src/core/push/channel.api';
import { on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';

on(channelApi.heartbeat, ['LOGIN'], (_, { backend }) => ({ time: clock.now(), ...backend.version }));

on(channelApi.createFcm, ['LOGIN'], ({ endpoint, isApp }, { account, claims, backend }) => {
  if (!endpoint || !claims?.sessionId) return refuse('BAD_REQUEST');
  // Registering again in the same session replaces the device and sets its badge back to 0.
  backend.devices.set(claims.sessionId, { accountId: account.id, isApp: !!isApp, badge: 0 });
  return {};
});

on(channelApi.deleteFcm, ['LOGIN'], ({ accountId, sessionId = '' }, { account, backend }) => {
  // The recorded owner counts before the accountId in the request, which anybody could fill in
  // with their own.
  const owner = backend.devices.get(sessionId)?.accountId ?? accountId;
  if (owner !== account.id) return refuse('FORBIDDEN');
  backend.devices.delete(sessionId);
  return {};
});

on(channelApi.update, ['LOGIN'], ({ badge }, { claims, backend }) => {
  if (!Number.isInteger(badge) || badge < 0) return refuse('BAD_REQUEST');
  const sessionId = claims?.sessionId ?? '';
  const device = backend.devices.get(sessionId);
  // A session without a device is no error.
  if (device) backend.devices.set(sessionId, { ...device, badge });
  return {};
});
