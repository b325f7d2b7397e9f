/*
 * Follows events of an agency through the list and the form: created, published, edited by an
 * organiser, approved and deleted. openEvent is the common way from a row of the list into the
 * form. Some tests need a second person, who either gets a browser page of their own or acts
 * through requests to the backend. The bodies of the recorded calls show what the form sends,
 * beyond what it displays.
 */
import type { Page } from '@playwright/test';
import { agencyEventApi } from '../../src/repositories/agency-event/agency-event.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

const list = '/#/agency/townway/none/events-overview';

/**
 * Waits for the Cancel button before it returns the form, so that callers find its content and not
 * just an empty dialog. The locator matches by name and stays valid after the form is closed and
 * opened again.
 */
async function openEvent(page: Page, name: string) {
  await page.getByRole('row', { name }).click();
  const form = page.getByRole('dialog', { name: `Event ${name}` });
  await form.getByRole('button', { name: 'Cancel' }).waitFor();
  return form;
}

test('An agency creates an event, publishes it, and its organiser opens it', async ({ app, backend, browser, page }) => {
  await app.signIn('agnes');
  await app.open(list);
  await page.getByRole('button', { name: 'New event' }).click();
  const form = page.getByRole('dialog', { name: 'New event' });
  // The empty form may not be saved; the focus goes to the missing title, into which the keyboard
  // then types.
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByLabel('Title (English)', { exact: true })).toBeFocused();
  await page.keyboard.type('Night Market');
  await form.getByLabel('Title (German)', { exact: true }).fill('Nachtmarkt');
  await form.getByRole('group', { name: 'Date and time' }).getByRole('button', { name: 'Add' }).click();
  await form.getByRole('combobox', { name: 'Event formats' }).fill('Trade');
  await page.getByRole('option', { name: 'Trade fair' }).click();
  await form.getByRole('combobox', { name: 'Event organisers' }).fill('Olga');
  await page.getByRole('option', { name: 'Olga Sternfeld' }).click();
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  // Saving in this question stores the event unpublished, which is why the switch is still to be
  // clicked below.
  await page.getByRole('dialog', { name: 'Publish before saving?' }).getByRole('button', { name: 'Save', exact: true }).click();
  await expect(form).toBeHidden();

  const stored = await openEvent(page, 'Night Market');
  await expect(stored.getByLabel('Title (German)', { exact: true })).toHaveValue('Nachtmarkt');
  for (const text of ['Trade fair', 'Olga Sternfeld', 'Agnes Thorvald']) await expect(stored.getByText(text)).toBeVisible();
  await stored.getByRole('switch', { name: 'Published' }).click();
  const send = stored.getByRole('button', { name: 'Send them an edit link' });
  await send.click();
  await page
    .getByRole('dialog', { name: /^Send an edit link/ })
    .getByRole('button', { name: 'Send' })
    .click();
  await expect(page.getByText('have been sent the edit link')).toBeVisible();
  // The recipients are identified by user id, not by the displayed name. The message on the page
  // is awaited first, so the call has been recorded by now.
  expect((await backend.calls(agencyEventApi.sendForm)).at(-1)?.body).toMatchObject({ recipients: ['olga'] });
  // No contact has this address, so the field offers to add it. Such a person is written to when
  // the event is saved, and until then the button for the edit link is gone.
  await stored.getByRole('combobox', { name: 'Event organisers' }).fill('lina@sample.test');
  await page.getByRole('option', { name: 'Add lina@sample.test' }).click();
  await expect(stored.getByText('as soon as the event is saved')).toBeVisible();
  await expect(send).toBeHidden();
  await stored.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(stored).toBeHidden();

  // A page made by the browser has its own context, with separate storage, so Olga and Agnes are
  // signed in at the same time.
  const olga = new App(await browser.newPage(), backend);
  await olga.signIn('olga');
  await olga.open();
  await olga.page.getByRole('button', { name: 'Open or join an event' }).click();
  await olga.page
    .getByRole('dialog', { name: 'Select network' })
    .getByRole('button', { name: /^Night Market/ })
    .click();
  // The id of the new event is made at creation, so only its form can be checked: 32 letters,
  // digits or underscores.
  await expect(olga.page).toHaveURL(/\/org\/\w{32}\//);

  await openEvent(page, 'Night Market');
  await stored.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await page.getByRole('dialog', { name: 'Delete Night Market?' }).getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('row', { name: 'Night Market' })).toBeHidden();
});

test('A submitted edit becomes official only when it is approved, and what is typed stays meanwhile', async ({ app, backend, page }) => {
  await app.signIn('agnes');
  await app.open(list);
  const form = await openEvent(page, 'Harbour Summit');
  const [website, subtitle] = [form.getByLabel('Website (English)'), form.getByLabel('Subtitle (English)')];
  // The organiser's edit is selected at first and has a website, while the official version has
  // none. The two values of this field tell which version the form shows.
  await expect(form.getByRole('radio', { name: /^Last edited by Olga Sternfeld/ })).toBeChecked();
  await expect(website).toHaveValue('https://summit.sample.test/en');
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  await form.getByRole('radio', { name: 'Official version' }).click();
  await expect(website).toHaveValue('');
  await subtitle.fill('Ships and quays');
  // Somebody else changes the event while the subtitle is being typed. The untouched location has
  // to follow at once, and the typed subtitle has to stay although the same field was changed.
  const others = { locationSource: { EN_US: 'Quay 3' }, descriptionSource: { EN_US: 'Boats', DE_DE: 'Boote' } };
  await backend.control('change', { kind: 'event', id: 'summit', fields: others });
  await expect(form.getByLabel('Location (English)')).toHaveValue('Quay 3');
  await expect(subtitle).toHaveValue('Ships and quays');

  await backend.control('fail', { path: agencyEventApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  // The question appears because both sides changed the subtitle. After the refusal, the second
  // Save goes through without asking again, so the decision is kept along with the text.
  await page.getByRole('button', { name: 'Save mine' }).click();
  await expect(form.getByRole('alert')).toBeVisible();
  await expect(subtitle).toHaveValue('Ships and quays');
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(form).toBeHidden();
  // Only the subtitle is sent, merged by language: the English text is the typed one instead of
  // “Boats”, and the German “Boote” comes from the other change. The location is absent, since it
  // was not edited here.
  expect((await backend.calls(agencyEventApi.update)).at(-1)?.body).toEqual({
    ...{ agencyId: 'townway', orgId: 'summit' },
    description: { EN_US: 'Ships and quays', DE_DE: 'Boote' },
  });

  await openEvent(page, 'Harbour Summit');
  await form.getByRole('button', { name: 'Approve' }).click();
  await expect(form).toBeHidden();
  await expect(page.getByRole('row', { name: 'Harbour Summit' })).toContainText('No');
  await openEvent(page, 'Harbour Summit');
  // The website of the submitted edit is now the official one. Its value also shows that the form
  // is filled, without which the missing choice of versions below would prove nothing.
  await expect(website).toHaveValue('https://summit.sample.test/en');
  await expect(form.getByRole('radio', { name: 'Official version' })).toBeHidden();
  await form.getByRole('button', { name: 'Open event' }).click();
  await expect(page).toHaveURL(/org\/summit/);
});

test('an administrator sees who organises the published event of a customer, and is told how to open it', async ({
  app,
  backend,
  page,
}) => {
  // The only organiser is a person other than the administrator, which leads to the dialog that
  // explains how to open the event.
  const content = {
    ...{ name: { EN_US: 'Woodworking Fair' }, description: {}, text: {}, textIsMarkdown: true, occurs: [], openingHours: {}, location: {} },
    ...{ building: {}, url: {}, ticket: {}, video: {}, gallery: [], admins: ['person12'], agencyTags: [], isPublic: true, note: '' },
    ...{ priority: 0, banner: null, teaser: null },
  };
  await backend.post(agencyEventApi.create, { agencyId: 'townway', ...content }, await backend.as('agnes'));
  await app.signIn('agnes');
  await app.open('/#/agency/townway/expo/events-overview');
  await page.getByRole('button', { name: 'Open Woodworking Fair' }).click();
  await page.getByRole('dialog', { name: 'You do not organise Woodworking Fair' }).getByRole('button', { name: 'Edit event' }).click();
  const organisers = page.getByRole('dialog', { name: 'Event Woodworking Fair' }).locator('form-contact-multiselect');
  // Demands two words after “Remove”, so the organiser has to appear with a full name; a bare id
  // such as “person12” would not match.
  await expect(organisers.getByRole('button', { name: /^Remove \S+ \S+/ })).toBeVisible();
  await organisers.getByRole('combobox').fill('yas'); // she takes part in the event from which the administrator has come
  await expect(page.getByRole('option')).toHaveText('No matches');
});
