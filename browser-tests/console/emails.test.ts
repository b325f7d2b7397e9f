/*
 * Tests the texts of an event's e-mails: editing with variables, the preview, a test mail, saving,
 * and the colour used for the branding. The first test goes through them in one long session,
 * where text that is not saved yet has to survive a change of e-mail, the preview and a refused
 * save. The second serves the app with a backend address on another host and checks that the
 * preview and its picture still load.
 */
import { withSettings } from '../../scripts/pages';
import { customEmailApi, emailPreviewPath } from '../../src/repositories/custom-email/custom-email.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { expect, test } from '../fixtures';

test('an organiser changes the text of an e-mail, looks at it, and gets a test', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/email-configurations/emails');
  // Only the visible field counts, and it is looked up at each use, so the same locator follows to
  // whichever e-mail is open.
  const subject = page.getByLabel('Subject (English)', { exact: true }).filter({ visible: true });
  await expect(subject).toHaveValue('{event_name}: Please introduce yourself');
  await subject.fill('Who are you, {nam}?');
  await expect(page.getByText('EN Unknown variable name: nam')).toBeVisible();
  const save = page.getByRole('button', { name: 'Save' });
  await save.click();
  const question = page.getByRole('dialog', { name: 'Save this change?' });
  await expect(question).toContainText('This email does not know {nam}.');
  // Cancelling keeps the text with the unknown variable from being saved, and the test goes on
  // with a corrected one.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await subject.fill('Who are you, ?');
  // End and one step left put the caret just before the question mark. The variable goes in at the
  // caret, which turns 'Who are you, ?' into 'Who are you, {name}?'.
  await subject.press('End');
  await subject.press('ArrowLeft');
  await page.getByRole('button', { name: 'Variables' }).filter({ visible: true }).first().click();
  await page.getByRole('menuitem', { name: 'Recipient’s name' }).click();
  await expect(subject).toHaveValue('Who are you, {name}?');
  await page.getByRole('button', { name: 'Invitation reminder' }).click();
  await expect(subject).toHaveValue('We look forward to seeing you at {event_name}');
  // Nothing has been saved yet, so coming back to this e-mail shows that its draft was kept.
  await page.getByRole('button', { name: 'Form for speakers', exact: true }).click();
  await expect(subject).toHaveValue('Who are you, {name}?');

  await backend.control('fail', { path: emailPreviewPath, status: 500 });
  await page.getByRole('button', { name: 'Preview' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Try again' }).click();
  const frame = dialog.locator('iframe');
  const heading = frame.contentFrame().getByRole('heading');
  // The preview uses the unsaved draft and fills {name} with the organiser's own name.
  await expect(heading).toHaveText('Who are you, Olga Sternfeld?');
  // Without allow-scripts in this list, the browser runs no scripts inside the previewed e-mail.
  await expect(frame).toHaveAttribute('sandbox', 'allow-same-origin');
  // Infinity is never less than the wide value, so the poll below keeps waiting until the frame
  // has a size again.
  const width = async () => (await frame.boundingBox())?.width ?? Infinity; // it has none while it is drawn anew
  const wide = await width();
  await dialog.getByRole('radio', { name: 'Mobile' }).click();
  await expect.poll(width).toBeLessThan(wide);
  await dialog.getByRole('radio', { name: 'DE', exact: true }).click();
  // Only the English subject was edited, so the German one still has its earlier text.
  await expect(heading).toHaveText('Sample Expo: Bitte stellen Sie sich vor');

  const send = dialog.getByRole('button', { name: 'Send test email to yourself' });
  await backend.control('fail', { path: customEmailApi.sendSample.url, reason: 'FORBIDDEN' });
  await send.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await send.click();
  await expect(page.getByText('Test email sent to olga@sample.test')).toBeVisible();
  // The test mail comes in the language chosen in the preview, here German.
  expect(await backend.newestMail()).toMatchObject({ to: 'olga@sample.test', subject: 'Sample Expo: Bitte stellen Sie sich vor' });
  await dialog.getByRole('button', { name: 'Close' }).first().click();

  await backend.control('fail', { path: customEmailApi.change.url, reason: 'FORBIDDEN' });
  await save.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(subject).toHaveValue('Who are you, {name}?');
  await save.click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await page.reload();
  await expect(subject).toHaveValue('Who are you, {name}?');

  await app.open('/#/org/expo/admin/email-configurations/branding');
  await page.getByLabel('Primary colour').fill('#7a3e9d');
  await save.click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  // The body holds just the colour that was changed, so a save does not write other settings back.
  expect((await backend.calls(organizationApi.update)).at(-1)!.body).toEqual({ orgId: 'expo', branding: { primaryColor: '#7a3e9d' } });
});

test('the preview also comes from a backend on another server, with its pictures', async ({ app, page, serverUrl }) => {
  // Both routes must be in place before the app is opened, because the page gets its backend
  // address from this first document.
  await page.route('/', async (route) => {
    const response = await route.fetch();
    const settings = { 'backend-server': 'https://backend.test', 'push-stream': '' };
    await route.fulfill({ response, body: withSettings(await response.text(), settings) });
  });
  await page.route('https://backend.test/**', async (route) =>
    route.fulfill({ response: await route.fetch({ url: route.request().url().replace('https://backend.test', serverUrl) }) }),
  );
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/email-configurations/emails');
  await page.getByRole('button', { name: 'Preview' }).click();
  const email = page.getByRole('dialog').locator('iframe').contentFrame();
  await expect(email.getByRole('heading')).toHaveText('Sample Expo: Please introduce yourself');
  const logo = email.getByRole('img', { name: 'Sample Expo' });
  await expect(logo).toHaveAttribute('src', /^https:\/\/backend\.test\//);
  // The right address does not prove that the picture arrived: naturalWidth stays 0 until the
  // image has loaded.
  await expect.poll(() => logo.evaluate((it: HTMLImageElement) => it.naturalWidth)).toBeGreaterThan(0);
});
