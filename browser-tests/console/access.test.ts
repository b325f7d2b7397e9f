/*
 * Tests the organiser's access page of the event expo: access times, the join code, and links for
 * visitors without an account. A test opens one card through openCard, changes it and checks the
 * result, in two cases also on a second browser page, where the change has to arrive without a
 * reload. Failures are set with backend.control before the request they are meant for, so that
 * order must stay.
 */
import { anonConfigApi } from '../../src/repositories/anon-config/anon-config.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { App, expect, saveAnyway, test } from '../fixtures';

/** Opens the page as an organiser, and returns one of its cards. */
async function openCard(app: App, title: string) {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/access');
  // The locator is looked up again at each use, so the returned card stays usable after the page
  // has drawn it anew.
  return app.page.locator('mv-settings-card').filter({ has: app.page.getByRole('heading', { name: title }) });
}

/**
 * Fits only a save that goes through at once, as it waits for the exact text 'Saved'. Where a
 * refusal or a question is expected, the tests click the button themselves.
 */
async function save(card: Awaited<ReturnType<typeof openCard>>) {
  await card.getByRole('button', { name: 'Save' }).click();
  await expect(card.getByText('Saved', { exact: true })).toBeVisible();
}

test('Participants with early access get in on their day, and not before', async ({ app, backend, browser, page }) => {
  const olga = new App(await browser.newPage(), backend);
  const times = await openCard(olga, 'Access times');
  await times.getByLabel('Day', { exact: true }).fill('19/6/2026');
  await times.getByRole('button', { name: 'Add early access' }).click();
  // No ticket category is chosen yet, so this first save must be refused.
  await times.getByRole('button', { name: 'Save' }).click();
  await expect(times.getByText('must be selected')).toBeVisible();
  await times.getByRole('combobox', { name: 'Ticket Category' }).click();
  await olga.page.getByRole('option', { name: 'Visitor' }).click();
  await times.getByRole('button', { name: 'Save' }).click();
  // This has to come between the click and the wait for 'Saved', which is why save() is not used
  // here.
  await saveAnyway(olga.page);
  await expect(times.getByText('Saved', { exact: true })).toBeVisible();

  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  // Only the general day, 19 June, was typed and the early Access Date was left alone, yet Anna is
  // told 18 June: the early entry counts for her.
  await expect(page.getByText('It opens for you on')).toContainText('18 Jun');
  // Anna's page stays open and is not reloaded, so the new date must reach it by itself.
  await times.getByLabel('Access Date', { exact: true }).fill('17/6/2026');
  await times.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Network is now open!')).toBeVisible(); // only for three seconds
});

test('The access code belongs to one event', async ({ app, backend }) => {
  // Another event gets HARBOUR first. Typing 'harbour' below must still collide with it, so upper
  // and lower case make no difference.
  const codes = { orgId: 'summit', conferenceCode: 'HARBOUR', personalCodeLength: 6 };
  await backend.post(organizationApi.updateCode, codes, await backend.as('olga'));
  const code = await openCard(app, 'Join code');
  await code.getByLabel('Join code for the event').fill('harbour');
  await code.getByRole('button', { name: 'Save' }).click();
  await expect(code.getByRole('alert')).toContainText('Another event has this code');
  await code.getByLabel('Join code for the event').fill('fair');
  await save(code);
  await expect(code.getByLabel('Join code for the event')).toHaveValue('FAIR');
});

test('A link lets visitors without an account in until it is deleted', async ({ app, browser, page }) => {
  const links = await openCard(app, 'Links for visitors without an account');
  // Looked up at each use: after 'Add link' the last row is the new one.
  const row = links.getByRole('row').last();
  await links.getByRole('button', { name: 'Add link' }).click();
  // The keyboard types into whatever has the focus, so the focus must be in the new row before the
  // name is typed.
  await expect(row.getByRole('textbox')).toBeFocused();
  await page.keyboard.type('Press');
  await save(links);

  const address = await row.getByText('/go/').textContent();
  const visitor = await browser.newPage();
  await visitor.goto(address!);
  // The visitor must really be in before the link is removed, or the message about the closed
  // event would prove nothing.
  await visitor.getByRole('article').first().waitFor();

  await row.getByRole('button', { name: 'Remove Press' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await save(links);
  await visitor.getByText('This event is no longer open to visitors without an account.').waitFor();
  await visitor.goto(address!);
  await expect(visitor.getByRole('heading', { name: 'Link invalid.' })).toBeVisible();
});

test('A card says when it could not be loaded, and offers to save what was typed when its page is left', async ({ app, backend, page }) => {
  // The high count keeps the list failing however often the page asks for it, so the alert stays
  // for the check.
  await backend.control('fail', { path: anonConfigApi.list.url, reason: 'FORBIDDEN', times: 1000 });
  const links = await openCard(app, 'Links for visitors without an account');
  await expect(links.getByRole('alert')).toContainText('could not be loaded');
  await app.tryAgain(anonConfigApi.list, links);
  await expect(links.getByRole('button', { name: 'Add link' })).toBeVisible();

  const code = page.getByLabel('Join code for the event');
  await code.fill('fair');
  const leave = async () => {
    await page.getByRole('link', { name: 'Branding' }).click();
    await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Save' }).click();
  };
  // This refusal covers one request: the first leave() fails and keeps 'fair' as typed, the second
  // one saves it.
  await backend.control('fail', { path: organizationApi.updateCode.url, reason: 'FORBIDDEN' });
  await leave();
  await expect(page.getByText('You do not have permission to change this.')).toBeVisible();
  await expect(code).toHaveValue('fair');
  await leave();
  await page.waitForURL(/graphics/);
  await page.goBack();
  // The capitals show that this is the stored code and no longer the typed text.
  await expect(code).toHaveValue('FAIR');
});
