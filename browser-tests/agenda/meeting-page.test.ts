/*
 * Takes a meeting from the vote to its cancellation with organiser and invitee side by side, each
 * in a browser of their own. Every step of the organiser is checked on the other page without a
 * reload, and the invitee's answer is checked on hers. The steps build on each other: a time must
 * be chosen before there is an invitation to accept.
 */
import type { Page } from '@playwright/test';
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

test('the organiser decides on the time, moves and cancels a meeting, which an invitee can only answer', async ({
  app,
  backend,
  browser,
}) => {
  const { page } = app;
  const sam = new App(await browser.newPage(), backend);
  for (const [it, name] of [[sam, 'sam'] as const, [app, 'anna'] as const]) {
    await it.signIn(name);
    await it.open('/#/agenda/event/meeting2');
  }
  // The pattern is anchored at both ends and lists five names, so five matches mean the full set
  // and none means no right to organise.
  const forOrganisers = (it: Page) =>
    it.getByRole('button', { name: /^(Edit meeting|Change time|Change place|Remove picture|Cancel meeting)$/ });

  await page.getByRole('button', { name: /^Choose Thu, 18 Jun/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Choose time' }).click();
  await expect(forOrganisers(page)).toHaveCount(5);
  // Waiting for the invitation first gives the zero count below a page that has really loaded.
  await expect(sam.page.getByText('Please answer this invitation!')).toBeVisible();
  await expect(forOrganisers(sam.page)).toHaveCount(0);

  const accept = sam.page.getByRole('button', { name: 'Accept', exact: true });
  await backend.control('fail', { path: eventApi.rsvp.url, status: 503 });
  await accept.click();
  await sam.page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // The first attempt ended in a 503 and an error dialog; the same button has to work for the
  // second.
  await accept.click();
  await expect(page.getByRole('button', { name: /^Sam Kilbride/ })).toContainText('Accepted');

  await page.getByRole('button', { name: 'Change place' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('Under the crane');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(sam.page.getByText('Under the crane')).toBeVisible();

  await page.getByRole('button', { name: 'Cancel meeting' }).click();
  expect(await violations(page)).toEqual([]);
  // The button on the page has the same name, so the search is limited to the dialog that
  // confirms.
  await dialog.getByRole('button', { name: 'Cancel meeting' }).click();
  for (const it of [page, sam.page]) await expect(it.getByText('Meeting cancelled')).toBeVisible();
  await expect(forOrganisers(page)).toHaveCount(0);
});
