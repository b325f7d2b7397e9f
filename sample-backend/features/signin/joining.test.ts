import { orgProfileApi, type JoinDetails } from '../../../src/repositories/org-profile/org-profile.api';
import { enrollmentApi } from '../../../src/repositories/enrollment/enrollment.api';
import { expect, test } from '../../fixtures';

const orgId = 'expo';
const auth = { conferenceCode: 'EXPO' };

test('users say who they are when they join, but give themselves no rights', async ({ backend }) => {
  const nina = await backend.as('nina');
  const anna = await backend.as('anna');
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, anna)).toMatchObject({
    profile: { firstName: 'Anna' },
    constraint: { isExisting: true, course: 'HYBRID' },
  });
  expect(await backend.post(orgProfileApi.prefillLink, { orgId, auth: {} })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({
    profile: { firstName: 'Nina', isFirstRun: true },
    constraint: { isExisting: false },
    vendors: { isSelfSelect: false },
  });
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, await backend.as('vera'))).toMatchObject({
    vendors: { isSelfSelect: true, current: ['exhibitor0'] },
  });

  const details = { bio: { EN_US: 'Likes trams' }, keywords: ['routing'], writein: { 'own-offer': 'Trams' }, isLocal: true };
  const rights = { isVip: true, isSpeaker: true, note: 'Let me in', profileId: 'anna' };
  const joined = await backend.post(orgProfileApi.join, { orgId, auth, category: 'town', ...details, ...rights }, nina);
  const profile = {
    profileId: 'nina',
    bio: 'Likes trams',
    keywords: ['routing'],
    writein: { 'own-offer': 'Trams' },
    category: 'town',
    isFirstRun: false,
  };
  expect(joined).toMatchObject({ profile });
  expect(joined).toMatchObject({ profile: expect.not.objectContaining({ isVip: true }) });
  expect(joined).toMatchObject({ profile: expect.not.objectContaining({ isSpeaker: true }) });

  const change = (category: string) => backend.post(orgProfileApi.join, { orgId, auth, category }, nina);
  expect(await change('research')).toMatchObject({ profile: { category: 'research' } });
  await backend.control('change', { kind: 'event', id: orgId, fields: { onboardForm: [{ kind: 'OnboardFormCategory' }] } });
  expect(await change('town')).toMatchObject({ profile: { category: 'research' } });

  expect(await backend.post(orgProfileApi.leave, { orgId }, nina)).toMatchObject({ success: true });
  expect(await backend.post(orgProfileApi.leave, { orgId }, nina)).toMatchObject({ reason: 'NOT_FOUND' });
});

test('a join is refused whose answers the event does not offer', async ({ backend }) => {
  const nina = await backend.as('nina');
  const wrong: readonly JoinDetails[] = [
    { category: 'press' },
    { keywords: ['chess'] },
    { keywords: ['routing', 'data', 'kerb', 'night'] },
    { keywords: ['routing', 'data', 'kerb'], writein: { 'own-offer': 'Trams' } },
    { writein: { hobby: 'Trams' } },
    { writein: { 'own-offer': 'Trams, buses, ferries and everything else' } },
    { visit: [[1999, 'JAN', 1]] },
    { vendors: ['exhibitor1'] },
    { enroll: ['session0'] },
  ];
  for (const details of wrong) {
    const refused = await backend.post(orgProfileApi.join, { orgId, auth, ...details }, nina);
    expect([details, refused]).toMatchObject([details, { reason: 'BAD_REQUEST' }]);
  }
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ constraint: { isExisting: false } });
});

test('people get seats in the meetings that they choose as they join', async ({ backend }) => {
  const ben = await backend.as('ben');
  const joined = await backend.post(orgProfileApi.join, { orgId: 'summit', auth: {}, enroll: ['summit4'], isLocal: true }, ben);
  expect(joined).toMatchObject({ profile: { profileId: 'ben' } });
  const seat = { orgId: 'summit', eventId: 'summit4', profileId: 'ben' };
  expect(await backend.post(enrollmentApi.status, seat, await backend.as('olga'))).toMatchObject({ enrollmentState: 'ENROLLED' });
});
