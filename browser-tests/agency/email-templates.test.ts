/*
 * Follows e-mail templates from the list: an organiser sends one to the participants of an event,
 * and an agency removes its own. The sample backend collects sent mails in an outbox, whose length
 * shows whether a step has sent anything. Refusals are set up before the click that meets them,
 * and the same dialog then has to succeed at the second attempt.
 */
import { agencyEmailTemplateApi, orgEmailApi } from '../../src/repositories/email-template/email-template.api';
import { expect, test } from '../fixtures';

// The backend needs it for its first preview. On a busy machine it loads for longer than the app waits for an answer.
test.beforeAll(() => import('mjml'));

test('an organiser sends an e-mail after a question, and each person gets it once', async ({ app, backend, page, request }) => {
  // Asks the backend directly, past the page, so the result does not depend on what the app
  // displays.
  const outbox = async (): Promise<readonly unknown[]> => (await request.get('/sample/outbox')).json();
  // The template was written when the event's e-mails had another colour.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { branding: { primaryColor: '#abc123' } } });
  await app.signIn('olga');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'emailCampaigns'));
  await app.open('/#/org/expo/admin/general/settings');
  await page.getByRole('link', { name: 'Email campaigns' }).click();
  const row = page.getByRole('row', { name: 'How to get here' });
  // Counts the times of day in the row. Sending adds a second one to that of the last edit, which
  // shows that the list has been updated without a reload.
  const times = row.getByText(/\d:\d\d/);
  await expect(times).toHaveCount(1); // of the last edit

  await row.getByRole('button', { name: 'Send How to get here' }).click();
  const question = page.getByRole('dialog', { name: 'Send “How to get here”?' });
  await expect(question).toContainText(/Recipients: all participants of the event \(\d+\)/);
  // The refused attempt has to leave the question open with a message, and the outbox empty. The
  // second click then sends for real.
  await backend.control('fail', { path: orgEmailApi.send.url, reason: 'FORBIDDEN' });
  await question.getByRole('button', { name: 'Send now' }).click();
  await expect(question.getByRole('alert')).toBeVisible();
  expect(await outbox()).toHaveLength(0);
  await question.getByRole('button', { name: 'Send now' }).click();
  await expect(question).toBeHidden();
  await expect(times).toHaveCount(2);
  // Remembered for the second sending below, after which the outbox must have exactly this length:
  // those who have the e-mail get no other copy.
  const sent = (await outbox()).length;
  expect(sent).toBeGreaterThan(10);
  // The colour set at the start has to appear in the first mail, so the branding is applied when
  // the e-mail is sent.
  expect(await (await request.get('/sample/outbox/0')).text()).toContain('#abc123');

  await row.getByRole('button', { name: 'Send How to get here' }).click();
  // Their number would count those who do not get it again.
  await expect(question).toContainText(/Recipients: all participants of the event\. This email was already sent, on .*\d:\d\d/);
  await question.getByRole('button', { name: 'Send now' }).click();
  await expect(question).toBeHidden();
  expect(await outbox()).toHaveLength(sent);

  await page.getByRole('button', { name: 'New template' }).click();
  await page.getByLabel('Template name').fill('Later');
  await page.getByLabel('Subject (English)', { exact: true }).fill('Later');
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  // The template has a name and a subject but no content, so the button leads to an explanation
  // instead of the question, and from there into the editor.
  await page.getByRole('button', { name: 'Send Later' }).click();
  await page.getByRole('dialog', { name: '“Later” cannot be sent yet' }).getByRole('button', { name: 'Open it' }).click();
  await expect(page.getByLabel('Template name')).toHaveValue('Later');
});

test.describe('in another time zone', () => {
  test.use({ timezoneId: 'UTC', viewport: { width: 1280, height: 720 } });

  test('the buttons of a row do not cover when the e-mail was sent', async ({ app, page }) => {
    await app.signIn('olga');
    await page.evaluate(() => localStorage.setItem('Mivora-features', 'emailCampaigns'));
    await app.open('/#/org/expo/admin/email-campaigns/list');
    // Both times carry their zone here, which makes the row wider. Waiting for them also ensures
    // that the table is filled before it is measured.
    await expect(page.getByRole('row', { name: 'Before you go on stage' }).getByText('(GMT')).toHaveCount(2);
    // The difference is the part of the table that is reached only by scrolling sideways. Zero
    // means that the row fits.
    expect(await page.locator('mv-admin-table .scroll').evaluate((it) => it.scrollWidth - it.clientWidth)).toBe(0);
  });
});

test('an agency deletes templates after a question, and sends none', async ({ app, backend, page }) => {
  await app.signIn('agnes');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'emailTemplateView'));
  await app.open('/#/agency/townway/none/company');
  await page.getByRole('link', { name: 'Email templates' }).click();
  // The row has to be awaited first: a count of zero buttons would also be met by a list that has
  // not loaded yet.
  await expect(page.getByRole('row', { name: 'Welcome to an event' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Send / })).toHaveCount(0);

  for (const name of ['Thank you for coming', 'Welcome to an event']) {
    await page.getByRole('button', { name: `Remove ${name}` }).click();
    const question = page.getByRole('dialog');
    // Set anew in each round, since the refusal before was used up by the first click on Delete.
    await backend.control('fail', { path: agencyEmailTemplateApi.remove.url, reason: 'FORBIDDEN' });
    await question.getByRole('button', { name: 'Delete' }).click();
    await expect(question.getByRole('alert')).toBeVisible();
    await question.getByRole('button', { name: 'Delete' }).click();
    await expect(question).toBeHidden();
    await expect(page.getByRole('row', { name })).toBeHidden();
  }
  await page.getByRole('button', { name: 'New template' }).click();
  await expect(page.getByRole('dialog').getByLabel('Template name')).toBeVisible();
});
