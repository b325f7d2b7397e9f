/*
 * Lets two people change the same record and checks that neither loses work unasked. The other
 * person's change goes straight to the backend while the organiser has the form open, and the body
 * of the last update request then shows what was really saved. Texts and the list of admins change
 * on the open page as soon as the other person saves; for the group and the e-mails the difference
 * comes out on saving. Forms and e-mails are listed in tables from which one test per entry is
 * made.
 */
import type { Page } from '@playwright/test';
import { agencyEventApi } from '../../src/repositories/agency-event/agency-event.api';
import { CustomEmail, customEmailApi } from '../../src/repositories/custom-email/custom-email.api';
import { orgEmailTemplateApi } from '../../src/repositories/email-template/email-template.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { pageApi } from '../../src/repositories/page/page.api';
import { productApi } from '../../src/repositories/product/product.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { expect, openRow, type SampleBackend, test } from '../fixtures';

/** Who opens which form, and a text in it: its label, and where the record has it. */
const texts = [
  ['olga', 'org/expo/admin/general/settings', '', 'Event name', ['event', 'expo', 'name'], organizationApi],
  ['olga', 'org/expo/admin/pages', 'Getting here', 'Title', ['page', 'info', 'title'], pageApi],
  ['olga', 'org/expo/admin/lecture/list', 'A loading bay for every street', 'Title', ['session', 'session9', 'name'], lectureApi],
  ['olga', 'org/expo/admin/vendor/list', 'Halvoro', 'Description', ['exhibitor', 'exhibitor1', 'description'], vendorApi],
  ['olga', 'org/expo/admin/people/list', 'Kilbride', 'Position', ['person', 'expo-samPrf', 'jobTitle'], orgProfileApi],
  ['agnes', 'agency/townway/none/events-overview', 'Sample Expo', 'Location', ['event', 'expo', 'location'], agencyEventApi],
  ['olga', 'org/expo/products/innovations/product0', 'Edit product', 'Name', ['product', 'product0', 'name'], productApi],
  ['vera', 'ngx-form/exhibitor/expo/exhibitor0', 'Edit description', 'Text', ['exhibitor', 'exhibitor0', 'description'], vendorApi],
] as const;

// The first entry, for example, opens the settings, types into “Event name (English)” and changes
// `nameSource` of the event `expo`. Each `update` endpoint serves to find the request that the
// form sent.
for (const [user, address, opener, label, [kind, id, name], { update }] of texts)
  test(`Two people edit the texts of the same ${kind} at ${address}, and both changes stay`, async ({ app, backend, page }) => {
    await app.signIn(user);
    await app.open(`/#/${address}`);
    // What opens a form is a table row on some screens and a button on others, and `or` takes
    // whichever is there. An empty `opener` means that the form is already on the screen.
    if (opener) await openRow(page.getByRole('row', { name: opener }).or(page.getByRole('button', { name: opener })));
    const field = (language: string) => page.getByLabel(`${label} (${language})`, { exact: true }).first();
    await field('English').fill('Ours');
    // The other person changes both languages of the field and also a subtitle, which this user
    // never touches. The record has these texts under names ending in `Source`, while the update
    // request uses the bare name.
    const others = { [`${name}Source`]: { EN_US: 'Theirs', DE_DE: 'Ihres' }, subtitleSource: { EN_US: 'Theirs' } };
    await backend.control('change', { kind, id, fields: others });
    // German was not edited here, so it takes over the new text. Seeing that first proves that the
    // change has arrived; only then does it mean something that the unsaved English text is still
    // there.
    await expect(field('German')).toHaveValue('Ihres');
    await expect(field('English')).toHaveValue('Ours');
    await page.getByRole('button', { name: 'Save', exact: true }).first().click();
    await page.getByRole('button', { name: 'Save mine' }).click();
    const sent = async () => (await backend.calls(update)).at(-1)?.body;
    // The merge goes by language: “Ours” wins in English, where both have typed, and “Ihres” stays
    // in German.
    await expect.poll(sent).toMatchObject({ [name]: { EN_US: 'Ours', DE_DE: 'Ihres' } });
    // Sending a field that was not edited could overwrite what the other person has put there, so
    // it has to be left out.
    expect(await sent()).not.toHaveProperty('subtitle');
  });

test('An organiser reads what the members have made of a text of their group before it is replaced', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/groups');
  await openRow(page.getByRole('row', { name: 'Elmsund delegation' }));
  const dialog = page.getByRole('dialog', { name: 'Edit group' });
  await dialog.getByLabel('Description').fill('Ours');
  // Only members get a message of it.
  const change = { groupId: 'elmsund', description: 'Theirs' };
  expect(await backend.post(groupApi.update, change, await backend.as('anna'))).toMatchObject({ success: true });
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog').last().getByText('Theirs', { exact: true })).toBeVisible();
  // The one call is the member's own. The organiser's save has to wait for an answer to the
  // question, and becomes the last call after “Save mine”.
  expect(await backend.calls(groupApi.update)).toHaveLength(1);
  await page.getByRole('button', { name: 'Save mine' }).click();
  await expect.poll(async () => (await backend.calls(groupApi.update)).at(-1)?.body).toMatchObject({ description: 'Ours' });
});

test('Two people change the same list, and both changes stay', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  const card = page.locator('mv-settings-card', { has: page.getByRole('heading', { name: 'Permissions' }) });
  await card.getByRole('button', { name: 'Remove Nadia Petrenko' }).click();
  // The whole list is replaced: it still has `person11`, whom this user has just removed on the
  // page, and gains `ben`. The removal and the addition must both survive.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { admins: ['olga', 'agnes', 'person11', 'ben'] } });
  await expect(card.getByRole('button', { name: /^Remove Ben/ })).toBeVisible();
  await card.getByRole('button', { name: 'Save' }).click();
  const agree = page.getByRole('dialog', { name: 'Save this change?' }).getByRole('button', { name: 'Save' });
  await agree.waitFor();
  // While the question is open, there is one more.
  const read = page.waitForResponse((it) => it.url().endsWith(organizationApi.read.url));
  await backend.control('change', { kind: 'event', id: 'expo', fields: { admins: ['olga', 'agnes', 'person11', 'ben', 'sam'] } });
  // Without this wait the question could be answered before the page has heard of the fifth admin,
  // and the case would not be tested.
  await read;
  await agree.click();
  // The user had agreed to a list that is now out of date, so nothing is sent, and both the save
  // and the question have to be gone through again.
  await expect(card.getByText('Nothing has been saved yet.')).toBeVisible();
  await card.getByRole('button', { name: 'Save' }).click();
  await agree.click();
  await expect(card.getByText('Saved', { exact: true })).toBeVisible();
  // `toEqual` allows no further fields or names: `person11` is gone through this user, `ben` and
  // `sam` are there through the other one.
  expect((await backend.calls(organizationApi.update)).at(-1)?.body).toEqual({ orgId: 'expo', admins: ['olga', 'agnes', 'ben', 'sam'] });
});

/** No message tells of their changes. */
const emails = [
  {
    address: '/org/expo/admin/email-campaigns/list',
    open: (page: Page) => openRow(page.getByRole('row', { name: 'How to get here' })),
    save: async (backend: SampleBackend, text: string) => {
      // Both languages get the same text, so “Unserer” beside “Theirs again” in the expected
      // request shows that the merge went language by language.
      const change = { orgId: 'expo', emailId: 'arrival', subjectLine: { EN_US: text, DE_DE: text } };
      await backend.post(orgEmailTemplateApi.update, change, await backend.as('agnes'));
    },
    read: orgEmailTemplateApi.read,
    update: orgEmailTemplateApi.update,
    sent: { subjectLine: { EN_US: 'Theirs again', DE_DE: 'Unserer' } },
  },
  {
    address: '/org/expo/admin/email-configurations/emails',
    open: (page: Page) => page.getByRole('button', { name: 'Invitation', exact: true }).click(),
    save: async (backend: SampleBackend, text: string) => {
      const [customEmail, texts] = [CustomEmail.ORG_INVITATION, { EN_US: text, DE_DE: text }];
      await backend.post(customEmailApi.change, { orgId: 'expo', customEmail, subject: texts, body: texts }, await backend.as('agnes'));
    },
    read: customEmailApi.read,
    update: customEmailApi.change,
    sent: { subject: { EN_US: 'Theirs again', DE_DE: 'Unserer' }, body: { EN_US: 'Theirs again', DE_DE: 'Theirs again' } },
  },
];

for (const { address, open, save, read, update, sent } of emails)
  test(`An e-mail opens at ${address} as somebody else has saved it, and what they save meanwhile stays`, async ({
    app,
    backend,
    page,
  }) => {
    await app.signIn('olga');
    await app.open(`/#${address}`);
    const subject = (language: string) => page.getByLabel(`Subject (${language})`, { exact: true }).filter({ visible: true });
    await open(page);
    // The first version must have been loaded before the other person saves; otherwise the second
    // opening would not show whether an old copy is used again.
    await expect(subject('English')).not.toHaveValue('');
    await save(backend, 'Theirs');
    await app.openScreen(address);
    await open(page);
    await expect(subject('English')).toHaveValue('Theirs');

    // The form now holds “Theirs” while the backend has “Theirs again”, and the page has not been
    // told.
    await save(backend, 'Theirs again');
    await subject('German').fill('Unserer');
    const press = page.getByRole('button', { name: 'Save', exact: true }).filter({ visible: true });
    // `save` uses the same endpoint under another account, so the calls are narrowed to this
    // user's; the last call overall could be the other person's.
    const last = async () => (await backend.calls(update)).findLast(({ accountId }) => accountId === 'olga')?.body;
    // Saving reads the record first in order to compare. When that read fails, no update may
    // follow, as it could overwrite changes that nobody has seen.
    await backend.control('fail', { path: read.url, status: 500 });
    await press.click();
    await expect(page.getByText('Network connection failed')).toBeVisible();
    expect(await last(), 'what could not be read is not overwritten').toBeUndefined();
    // Counted after the failed attempt, so the difference covers the second one alone: one read
    // before the question and none after the answer.
    const before = (await backend.calls(read)).length;
    await press.click();
    await page.getByRole('button', { name: 'Save mine' }).click();
    await expect.poll(last).toMatchObject(sent);
    expect((await backend.calls(read)).length - before, 'how often it was read').toBe(1);
  });
