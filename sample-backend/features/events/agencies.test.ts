/*
 * Checks who may read and change an agency, and whom the server tells when administrators or
 * organisers change. The first test hands the agency from one administrator to another and looks
 * at it from both sides. The second adds and removes a person and listens on that person's channel
 * after each step.
 */
import { type AgencyChanges, agencyApi } from '../../../src/repositories/agency/agency.api';
import { channelApi } from '../../../src/core/push/channel.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { expect, test } from '../../fixtures';

test('an agency is open to its administrators, of whom one always stays', async ({ backend }) => {
  const [agnes, olga] = [await backend.as('agnes'), await backend.as('olga')];
  const read = (headers: Record<string, string>) => backend.post(agencyApi.read, { agencyIdList: ['townway'], source: true }, headers);
  const update = (changes: AgencyChanges, headers = agnes) => backend.post(agencyApi.update, { agencyId: 'townway', ...changes }, headers);
  expect(await read(olga)).toMatchObject({ agencyById: { townway: { reason: 'FORBIDDEN' } } });
  expect(await update({ timezone: 'Europe/Lisbon' }, olga)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update({ admins: [] })).toMatchObject({ reason: 'BAD_REQUEST' });

  const agencyTagLabelsSource = { camp: { EN_US: 'Camp', DE_DE: 'Lager' } };
  expect(await update({ agencyTagLabelsSource, deletePhoto: true })).toMatchObject({ agency: { agencyTagLabels: { camp: 'Camp' } } });
  // The sender is not in the new list, so this update is the last one she can make.
  expect(await update({ admins: ['olga'] })).toMatchObject({ success: true });
  expect(await read(agnes)).toMatchObject({ agencyById: { townway: { reason: 'FORBIDDEN' } } });
  const left = await read(olga);
  // The labels come from the accepted update. The time zone is still the old one, which shows that
  // the refused update left no trace.
  expect(left).toMatchObject({ agencyById: { townway: { model: { agencyTagLabelsSource, timezone: 'Europe/Berlin' } } } });
  // The photo may be missing or null after the deletion, but it must not be a string.
  expect(left.success && left.agencyById['townway']).not.toHaveProperty('model.photo', expect.any(String));
});

test('new and former administrators and organisers hear that they are', async ({ backend }) => {
  const [agnes, olga, dora] = [await backend.as('agnes'), await backend.as('olga'), await backend.as('dora')];
  const news = async () => ((await backend.post(channelApi.heartbeat, { progressId: '' }, dora)).channel ?? []).map(({ type }) => type);
  await news(); // begins the session
  // The first round adds dora and the second removes her, and she must hear of both.
  for (const admins of [['agnes', 'dora'], ['agnes']]) {
    await backend.post(agencyApi.update, { agencyId: 'townway', admins }, agnes);
    expect(await news()).toContain('FILOFAX_CHANGE');
    // Olga stays in the list in both rounds, as she would otherwise lose the right to make the
    // next update.
    await backend.post(organizationApi.update, { orgId: 'expo', admins: ['olga', ...admins] }, olga);
    expect(await news()).toContain('FILOFAX_CHANGE');
  }
  // An update that leaves the organisers alone must not tell her anything. This also needs each
  // heartbeat to bring only what is new since the one before.
  await backend.post(organizationApi.update, { orgId: 'expo', name: { EN_US: 'Expo' } }, olga);
  expect(await news()).not.toContain('FILOFAX_CHANGE');
});
