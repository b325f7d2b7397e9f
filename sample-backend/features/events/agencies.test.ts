import { type AgencyChanges, agencyApi } from '../../../src/repositories/agency/agency.api';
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
  expect(await update({ admins: ['olga'] })).toMatchObject({ success: true });
  expect(await read(agnes)).toMatchObject({ agencyById: { townway: { reason: 'FORBIDDEN' } } });
  const left = await read(olga);
  expect(left).toMatchObject({ agencyById: { townway: { model: { agencyTagLabelsSource, timezone: 'Europe/Berlin' } } } });
  expect(left.success && left.agencyById['townway']).not.toHaveProperty('model.photo', expect.any(String));
});
