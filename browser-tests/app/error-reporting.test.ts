import { expect, test } from '../fixtures';

test('reports errors and visits without secrets, IP addresses, and the names of what is pressed', async ({ page, serverUrl }) => {
  await page.route(`${serverUrl}/?*`, async (route) => {
    const response = await route.fetch();
    const project = `${serverUrl.replace('//', '//0123456789abcdef0123456789abcdef@')}/1`;
    const body = (await response.text()).replace('data-mivora-sentry=""', `data-mivora-sentry="${project}"`);
    await route.fulfill({ response, body });
  });
  const reports: string[] = [];
  await page.route('**/api/1/envelope/**', (route) => {
    reports.push(`${route.request().postDataBuffer()}`);
    return route.fulfill({ json: {} });
  });

  const token = 'secret'.padEnd(43, '-0');
  await page.goto(`/?code=${token}#/ngx-signin/login/fixed/${token}`);
  await page.getByRole('heading', { name: 'Login' }).waitFor();
  await page.getByLabel('Language').click();
  await page.evaluate(() => void setTimeout(() => { throw new Error('broken'); })); // prettier-ignore
  for (const type of ['event', 'span', 'replay_event']) await expect.poll(() => reports.join()).toContain(`{"type":"${type}"`);
  expect(reports.join()).toContain('broken');
  expect(reports.join()).toContain('"category":"ui.click"');
  for (const secret of [token, '[aria-label=', '"infer_ip":"auto"', '{{auto}}']) expect(reports.join()).not.toContain(secret);
});
