/*
 * Checks the texts of events and what happens to them when the event's languages change. One test
 * follows the registration help from Markdown to HTML, and one makes sure that the last organiser
 * and the last language cannot be removed. The longest writes one name into four places and reads
 * it back under three sets of languages.
 */
import { orgTextApi } from '../../../src/repositories/org-text/org-text.api';
import { orgEmailApi } from '../../../src/repositories/email-template/email-template.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { roomApi } from '../../../src/repositories/room/room.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { expect, test } from '../../fixtures';

test('organisers write the help for those who register; readers get it as HTML', async ({ backend }) => {
  const [olga, anna] = [await backend.as('olga'), await backend.as('anna')];
  // The angle brackets in the German text must come out escaped, not as a tag.
  const changes = { orgId: 'expo', registerHelp: { EN_US: '**Ask** us', DE_DE: 'Fragen Sie <uns>' } };
  expect(await backend.post(orgTextApi.update, changes, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgTextApi.update, changes, olga)).toMatchObject({
    orgText: { registerHelpSource: changes.registerHelp, termsAndConditions: '/sample/terms', loginOrgSubscription: 'TICKET' },
  });
  // This call has no headers, as the help is needed by people who cannot log in yet.
  expect(await backend.post(orgTextApi.read, { orgIdList: ['expo'], locale: 'DE_DE', source: false })).toMatchObject({
    orgTextById: { expo: { model: { registerHelp: '<p>Fragen Sie &lt;uns&gt;</p>' } } },
  });
});

test('an event keeps at least one organiser and one language', async ({ backend }) => {
  const olga = await backend.as('olga');
  for (const changes of [{ admins: [] }, { locales: [] }])
    expect(await backend.post(organizationApi.update, { orgId: 'expo', ...changes }, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('a language that an event no longer has is read by nobody, in lists, pages and e-mails, until it comes back', async ({ backend }) => {
  const [olga, anna] = [await backend.as('olga'), await backend.as('anna')];
  const orgId = 'expo';
  // All three languages are written once, before the event's languages change. What the rounds
  // below read differs only by the event's settings.
  const name = { EN_US: 'Old', ES_ES: 'Viejo', DE_DE: 'Neu' };
  await backend.post(organizationApi.update, { orgId, name }, olga);
  await backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', name, editAuthor: { accountId: 'olga', isOrganiser: true } }, olga);
  const room = { orgId, name, pubName: {}, color: null, capacity: null, mapUrl: null, geoPt: null, video: null };
  const created = await backend.post(roomApi.create, room, olga);
  if (!created.success) throw new Error(created.reason);
  // The fallback is German, but in the last round the event has no German, and the preview must
  // then pass over it too.
  const email = { targetGroup: 'ORG', orgId, fromDisplayName: {}, sections: [], fallbackLocale: 'DE_DE', seed: 1 } as const;
  // Reads the name in four places. The event and the e-mail take the language from the request's
  // locale, the exhibitors and rooms from the accept-language header, so both ways are covered.
  const namesIn = async (locale: 'EN_US' | 'ES_ES') => {
    const reader = { ...anna, 'accept-language': locale.slice(0, 2) };
    const event = await backend.post(organizationApi.read, { orgIdList: [orgId], locale, source: false });
    const vendors = await backend.post(vendorApi.list, { orgId, limit: 60, cursor: null }, reader);
    const rooms = await backend.post(roomApi.list, { orgId }, reader);
    const preview = await backend.post(orgEmailApi.preview, { ...email, locale, subjectLine: name }, olga);
    // A failed reply puts false into the list, which equals none of the expected names. The new
    // room is taken to be the last in the list.
    return [
      event.success && event.organizationById[orgId]?.success && event.organizationById[orgId].model.name,
      vendors.success && vendors.vendors.find(({ vendorId }) => vendorId === 'exhibitor0')?.name,
      rooms.success && rooms.orgRooms.at(-1)?.name,
      preview.success && preview.subjectLine.value,
    ];
  };
  // Each row has the event's languages, then what English and Spanish readers get. Without their
  // own language they get the first of the event's languages that has a text: in the last row
  // there is no French name, so Spanish readers get the English 'Old'. English is gone in the
  // first row and back in the second with its old text, so removing a language must not delete its
  // texts.
  for (const [locales, english, spanish] of [
    [['DE_DE', 'FR_FR'], 'Neu', 'Neu'],
    [['DE_DE', 'EN_US'], 'Old', 'Neu'],
    [['FR_FR', 'EN_US'], 'Old', 'Old'],
  ] as const) {
    await backend.post(organizationApi.update, { orgId, locales }, olga);
    expect([await namesIn('EN_US'), await namesIn('ES_ES')]).toEqual([Array(4).fill(english), Array(4).fill(spanish)]);
  }
});
