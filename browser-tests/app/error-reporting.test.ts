/*
 * Catches what the page would send to Sentry and searches it for things that must or must not be
 * there. `reportsOf` has to run before the page is opened, since it changes the document that is
 * served. The tests then visit screens, throw an error on purpose and wait for the reports before
 * they look for secrets.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../fixtures';

/** Switches error reporting on for the page, and returns what it reports from then on. */
async function reportsOf(page: Page, serverUrl: string): Promise<readonly string[]> {
  await page.route(
    ({ pathname }) => pathname === '/',
    async (route) => {
      const response = await route.fetch();
      // Builds a Sentry address with a made-up key before the host and project 1 at the end, hence
      // the path `/api/1/envelope/` below.
      const project = `${serverUrl.replace('//', '//0123456789abcdef0123456789abcdef@')}/1`;
      // Relies on the attribute being empty in the served page; otherwise nothing is replaced.
      const body = (await response.text()).replace('data-mivora-sentry=""', `data-mivora-sentry="${project}"`);
      await route.fulfill({ response, body });
    },
  );
  // The caller gets this same array, which keeps filling as reports arrive.
  const reports: string[] = [];
  await page.route('**/api/1/envelope/**', (route) => {
    reports.push(`${route.request().postDataBuffer()}`);
    return route.fulfill({ json: {} });
  });
  return reports;
}

/**
 * Thrown from a timer, the error stays uncaught in the page. Thrown directly, it would reject
 * `evaluate` and end the test.
 */
const breakDown = (page: Page) => page.evaluate(() => void setTimeout(() => { throw new Error('broken'); })); // prettier-ignore

test('reports errors and visits without secrets, IP addresses, and the names of what is pressed', async ({ page, serverUrl }) => {
  const reports = await reportsOf(page, serverUrl);
  const token = 'secret'.padEnd(43, '-0');
  await page.goto(`/?code=${token}#/ngx-signin/login/fixed/${token}`);
  await page.getByRole('heading', { name: 'Login' }).waitFor();
  await page.getByLabel('Language').click();
  await breakDown(page);
  // Reports arrive with a delay, and the search for secrets below would prove nothing until all
  // three kinds are there.
  for (const type of ['event', 'span', 'replay_event']) await expect.poll(() => reports.join()).toContain(`{"type":"${type}"`);
  expect(reports.join()).toContain('broken');
  expect(reports.join()).toContain('"category":"ui.click"');
  for (const secret of [token, '[aria-label=', '"infer_ip":"auto"', '{{auto}}']) expect(reports.join()).not.toContain(secret);
});

test('records on which page an error came, but not the addresses that people have written there', async ({ app, page, serverUrl }) => {
  const reports = await reportsOf(page, serverUrl);
  await app.signIn('ben');
  await app.open('/#/inbox/chat/PAIR-ben-person37');
  await page.getByRole('link', { name: 'https://weserbote.test/stellen/disposition', exact: true }).waitFor();
  await app.open('/#/org/expo/participants/participant/annaPrf');
  await page.getByRole('link', { name: 'anna@sample.test' }).waitFor();
  await breakDown(page);
  await expect.poll(() => reports.join()).toContain('kiv-chat-link');
  expect(reports.join()).toContain(`"data":{"href":"${serverUrl}/#/inbox/chat/`);
  const addresses = ['weserbote.test', 'anna@sample.test', 'elmsund.test'];
  // Compares the addresses that were found, so a failure names those that leaked.
  expect(addresses.filter((it) => reports.join().includes(it))).toEqual([]);
});
