/*
 * Checks the e-mail texts of an event through the backend's own interface: who may read and change
 * them, how they are merged and filled, and what the preview page makes of them. Anna stands for
 * somebody who may not organise the event, Olga for its organiser.
 */
import {
  CustomEmail,
  customEmailApi,
  type EmailPreviewParams,
  emailPreviewPath,
} from '../../../src/repositories/custom-email/custom-email.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { expect, test } from '../../fixtures';

const orgId = 'expo';
const form = { orgId, customEmail: CustomEmail.SPEAKER_FORM_INVITATION };
/**
 * `{nobody}` has no value and has to stay as written; `*you*` and `&` show whether the text is
 * rendered and escaped.
 */
const texts = { subject: { EN_US: 'Who are you, {name}?' }, body: { EN_US: 'Tell {event_name} about *you* & {nobody}.' } };

test('an event’s own texts are sent, and the built-in ones where it has none', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // All three requests are done before the loop starts, so the change is refused before Olga reads
  // the texts below.
  for (const reply of [
    await backend.post(customEmailApi.read, form, anna),
    await backend.post(customEmailApi.change, { ...form, ...texts }, anna),
    await backend.post(customEmailApi.sendSample, { ...form, ...texts, locale: 'EN_US' }, anna),
  ])
    expect(reply).toMatchObject({ reason: 'FORBIDDEN' });
  // Olga passes the check of organisers, so this refusal comes from the kind, which has no
  // built-in e-mail.
  expect(await backend.post(customEmailApi.read, { orgId, customEmail: CustomEmail.TEST }, olga)).toMatchObject({ reason: 'NOT_FOUND' });

  const built = { templateSubject: { DE_DE: '{event_name}: Bitte stellen Sie sich vor' } };
  expect(await backend.post(customEmailApi.read, form, olga)).toMatchObject({ ...built, subject: {}, body: {} });
  await backend.post(customEmailApi.change, { ...form, ...texts }, olga);
  expect(await backend.post(customEmailApi.read, form, olga)).toMatchObject({ ...built, ...texts });

  // A real mail uses the stored texts, here with the name of the profile.
  await backend.post(orgProfileApi.sendForm, { orgId, profileId: 'samPrf', customEmailId: CustomEmail.SPEAKER_FORM_INVITATION }, olga);
  const sent = { subject: 'Who are you, Sam Kilbride?', text: 'Tell Sample Expo about *you* & {nobody}.' };
  expect(await backend.newestMail()).toMatchObject({ to: 'sam@sample.test', ...sent });
  // The texts have no German, so the built-in German subject remains after the merge.
  await backend.post(customEmailApi.sendSample, { ...form, ...texts, locale: 'DE_DE' }, olga);
  expect(await backend.newestMail()).toMatchObject({ to: 'olga@sample.test', subject: 'Sample Expo: Bitte stellen Sie sich vor' });
});

test('a preview has the event’s branding, and its texts without markup of their own', async ({ backend, request }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // With the header and the mark in the footer both off, the page must not have a single image.
  const branding = { primaryColor: '#123456', textLeft: { EN_US: 'Yours, <b>Olga</b>' }, headerVisible: false };
  await backend.post(organizationApi.update, { orgId, branding, isPoweredByVisible: false }, olga);
  const params: EmailPreviewParams = { ...form, ...texts, accountId: 'olga', locale: 'EN_US', device: 'mobile' };
  // The token goes into a field of the form, without the word `Bearer`, which the route adds
  // again.
  const post = (as: typeof olga, data = JSON.stringify(params)) =>
    request.post(emailPreviewPath, { form: { orgId, jwt: as.authorization.replace('Bearer ', ''), data } });
  expect((await post(anna)).status()).toBe(403);
  // `{` is not valid JSON, so the parameters are refused although Olga may see the preview.
  expect((await post(olga, '{')).status()).toBe(400);
  const page = await (await post(olga)).text();
  expect(page).toContain('Who are you, Olga Sternfeld?');
  expect(page).toContain('Tell Sample Expo about <b>you</b> &amp; {nobody}.');
  expect(page).toContain('#123456');
  expect(page).toContain('Yours, &lt;b&gt;Olga');
  expect(page).not.toContain('<img');
  // With the header back, the portrait of the reader comes first in it.
  await backend.post(organizationApi.update, { orgId, branding: { headerVisible: true } }, olga);
  expect(await (await post(olga)).text()).toContain('<img src="/sample/pictures/olga/portrait.svg"');
});
