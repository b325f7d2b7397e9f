/*
 * Drives the contact list and a single chat through a real browser, from adding a person to
 * writing to them and narrowing a chat to one kind of message. Each test signs in, opens a route
 * by its hash and then acts on roles and labels as a user would. The two locator helpers take the
 * page as an argument, so the desktop test and the phone tests share them. Accessibility is
 * measured in the middle of a flow, while an error, a search result or a filter is on screen.
 */
import type { Page } from '@playwright/test';
import { contactApi } from '../../src/repositories/contact/contact.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

const title = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * Limited to the markdown of a message inside the main area, so the same words in a chat list or
 * in the text field don't count. `hasText` accepts a part of the text.
 */
const message = (page: Page, text: string) => page.getByRole('main').locator('kiv-chat-lib-blurb-markdown').filter({ hasText: text });

test('outside any event, somebody is added by e-mail address, found by typing, and written to', async ({ app, page }) => {
  await app.signIn('nina');
  await app.open('/#/inbox/list');
  const header = page.getByRole('button', { name: 'Open my contacts popup' });
  const contacts = page.getByRole('dialog', { name: 'Contacts' });
  await header.click();
  await contacts.getByText('No contacts yet').waitFor();
  // A locator that matches several buttons makes a click fail, so the last one in document order
  // is named.
  await contacts.getByRole('button', { name: 'Add contact' }).last().click();

  const form = page.getByRole('dialog', { name: 'New contact' });
  const email = form.getByRole('textbox', { name: 'Email address' });
  await form.getByRole('textbox', { name: 'Last name' }).fill('Adeyami');
  // This address carries the name of the user who is signed in, and the form has to refuse it.
  await email.fill('nina@sample.test');
  await form.getByRole('button', { name: 'Add contact' }).click();
  await expect(form.getByRole('alert')).toContainText('This address cannot be added');
  expect(await violations(page)).toEqual([]);
  // The second attempt fills in nothing but the address, so the last name has to survive the
  // refusal.
  await expect(form.getByRole('textbox', { name: 'Last name' })).toHaveValue('Adeyami');
  await email.fill('ben@sample.test');
  await email.press('Enter');
  await expect(page.getByText('Added to contacts')).toBeVisible();
  await expect(form).toBeHidden();

  await header.click();
  // `page.keyboard` types into whatever has the focus. Without this wait the first letters could
  // go elsewhere.
  await expect(contacts.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type('ade');
  expect(await violations(page)).toEqual([]);
  await contacts.getByRole('button', { name: 'Ben Adeyami' }).click();
  await expect(contacts).toBeHidden();
  await expect(title(page)).toHaveText('Ben Adeyami');
  await page.getByRole('main').getByRole('textbox').fill('Hello Ben');
  await page.keyboard.press('Enter');
  await expect(message(page, 'Hello Ben')).toBeVisible();
  // `toBeHidden` also passes when nothing matches, so these two checks mean something only after
  // the message has been seen.
  await expect(page.getByLabel('Sending')).toBeHidden();
  await expect(page.getByLabel('Not sent')).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('contacts are found by their letter, and stay at their place', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/directory/list');
    const last = page.getByRole('button', { name: 'Ida Winterberg' });
    await page.getByRole('button', { name: 'Ben Adeyami' }).waitFor();
    // Shows that the list really has to scroll. Otherwise the tap on the letter below would prove
    // nothing.
    await expect(last).not.toBeInViewport();
    // Without `exact`, "W" would match each button with a w anywhere in its name, "Ida Winterberg"
    // among them.
    await page.getByRole('button', { name: 'W', exact: true }).tap();
    await last.tap();
    await expect(title(page)).toHaveText('Ida Winterberg');
    await page.goBack();
    // A list that started again from its top would fail here, since this button is out of view
    // there.
    await expect(last).toBeInViewport();

    const search = page.getByRole('banner').getByRole('button', { name: 'Search' });
    await search.tap();
    await expect(page.getByRole('searchbox')).toBeFocused();
    await page.keyboard.type('el');
    const found = page.getByRole('main').getByRole('button', { name: /^El/ });
    // An array asks for exactly these entries in this order: one person and one group among the
    // buttons that begin with "El".
    await expect(found).toHaveText([/^Elena Brandtner/, /^Elmsund delegation.*members/]);
    await search.tap();

    await page.getByRole('radio', { name: 'Groups' }).tap();
    await expect(title(page)).toHaveText('Groups');
    await page.getByRole('button', { name: 'Night logistics table 7 members' }).tap();
    await expect(title(page)).toHaveText('Night logistics table');
  });

  test('a contact is added once the backend agrees', async ({ app, backend, page }) => {
    await app.signIn('anna');
    await app.open('/#/directory/list');
    await page.getByRole('button', { name: 'Add contact' }).tap();
    const add = page.getByRole('banner').getByRole('button', { name: 'Add' });
    const email = page.getByRole('textbox', { name: 'Email address' });
    await email.fill('vera');
    await expect(add).toBeDisabled();
    await email.fill('vera@sample.test');
    // With no `times` given, the failure is used up by one request. The first tap meets it, and
    // the second gets through with the address that stayed in the field.
    await backend.control('fail', { path: contactApi.manage.url, reason: 'FORBIDDEN' });
    await add.tap();
    await expect(page.getByRole('alert')).toBeVisible();
    await expect(email).toHaveValue('vera@sample.test');
    await add.tap();
    await expect(title(page)).toHaveText('Contacts');
    await page.getByRole('button', { name: 'Search' }).tap();
    await expect(page.getByRole('searchbox')).toBeFocused();
    await page.keyboard.type('vera');
    await expect(page.getByRole('button', { name: 'Vera Halloran vera@sample.test' })).toBeVisible();
  });

  test('a chat shows only its pictures, until the user writes', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-person13');
    // The menu is opened anew for each filter, so a choice can follow another without any clean-up
    // between them.
    const choose = async (filter: string) => {
      await page.getByRole('banner').getByRole('button', { name: 'More' }).tap();
      await page.getByRole('button', { name: 'Filter messages' }).tap();
      await page.getByRole('button', { name: filter }).tap();
    };
    // The message has to be there before the filter is chosen, or its absence afterwards could
    // just mean that the chat is still loading.
    await message(page, 'And the band?').waitFor();
    await choose('Pictures only');
    await expect(message(page, 'And the band?')).toBeHidden();
    // Something has to remain, as a chat that lost all its messages would pass the check above
    // too.
    await expect(page.getByText('Where we were at this time yesterday')).toBeVisible();
    expect(await violations(page)).toEqual([]);

    await choose('Links only');
    await expect(page.getByText('No links')).toBeVisible();
    await page.getByRole('button', { name: 'Show all messages' }).tap();
    await expect(message(page, 'And the band?')).toBeVisible();

    await choose('Files only');
    await expect(page.getByText('No files')).toBeVisible();
    // A text isn't a file, so under "Files only" the new message would be invisible to its own
    // author. Sending it has to end the filter.
    await page.getByRole('main').getByRole('textbox').fill('Are they waterproof?');
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(message(page, 'Are they waterproof?')).toBeVisible();
    await expect(page.getByText('No files')).toBeHidden();
  });
});
