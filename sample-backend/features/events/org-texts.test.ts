import { orgTextApi } from '../../../src/repositories/org-text/org-text.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { expect, test } from '../../fixtures';

test('organisers write the help for those who register; readers get it as HTML', async ({ backend }) => {
  const [olga, anna] = [await backend.as('olga'), await backend.as('anna')];
  const changes = { orgId: 'expo', registerHelp: { EN_US: '**Ask** us', DE_DE: 'Fragen Sie <uns>' } };
  expect(await backend.post(orgTextApi.update, changes, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgTextApi.update, changes, olga)).toMatchObject({
    orgText: { registerHelpSource: changes.registerHelp, termsAndConditions: '/sample/terms', loginOrgSubscription: 'TICKET' },
  });
  expect(await backend.post(orgTextApi.read, { orgIdList: ['expo'], locale: 'DE_DE', source: false })).toMatchObject({
    orgTextById: { expo: { model: { registerHelp: '<p>Fragen Sie &lt;uns&gt;</p>' } } },
  });
});

test('an event keeps at least one organiser and one language', async ({ backend }) => {
  const olga = await backend.as('olga');
  for (const changes of [{ admins: [] }, { locales: [] }])
    expect(await backend.post(organizationApi.update, { orgId: 'expo', ...changes }, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
});
