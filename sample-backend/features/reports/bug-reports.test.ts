/*
 * Sends one bug report without and once with a login, then reads the page at /sample/ to check
 * that the report is listed with its markup turned into plain text.
 */
import { bugApi } from '../../../src/repositories/bug-report/bug.api';
import { clock, expect, test } from '../../fixtures';

test('a bug report is shown as text', async ({ backend, request }) => {
  const log = [{ level: 'WARN', date: clock.now(), message: '<b>a line</b>' }];
  const report = { log, startupTask: [], note: '<i>It is slow</i>', info: {} };
  expect(await backend.post(bugApi.report, report)).toMatchObject({ success: false });
  expect(await backend.post(bugApi.report, report, await backend.as('anna'))).toMatchObject({ success: true });
  const page = await (await request.get('/sample/')).text();
  // Exactly one match, as the refused post must leave nothing on the page.
  expect(page.match(/It is slow/g)).toHaveLength(1);
  expect(page).toContain('WARN &#60;b&#62;a line');
  expect(page).not.toContain('<i>');
});
