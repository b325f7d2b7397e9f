/*
 * Follows people through the questions that precede an event, and through the same questions when
 * they edit their profile later. The first test runs on both a desktop and a phone and covers the
 * whole way: invitation, login, answers, going back, reloading, a refused join and a later change.
 * The others take up single points: logging out, the browser's history, unsaved answers and an
 * event closed to the user. Each moves with the visible buttons or `goBack`, and recognises its
 * question by the heading or a field.
 */
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

// Declares the test twice. The empty object leaves the configured browser as it is, while `phone`
// overrides its options.
for (const [device, screen] of Object.entries({ 'a desktop': {}, 'a phone': phone }))
  test.describe(`on ${device}`, () => {
    test.use(screen);

    test('an invitation leads through the questions into the event, and the answers can be changed later', async ({ app, backend }) => {
      const { page } = app;
      const title = page.getByRole('heading', { level: 1 });
      // Names match by substring unless `exact` is set, and "Login" is also part of "Login with
      // email and password".
      const button = (name: string) => page.getByRole('button', { name, exact: true });
      await app.open('/sample/');
      await page.getByRole('link', { name: 'An invitation to the Sample Expo' }).click();
      await button('Start now!').click();
      await button('Login with email and password').click();
      await page.getByLabel('Password', { exact: true }).fill('sample-password');
      await button('Login').click();

      await page.getByLabel('First name').fill('Antonina');
      await button('Next').click();
      await page.getByRole('searchbox', { name: 'Search exhibitor' }).fill('quay');
      await page.getByRole('checkbox', { name: 'Quayline' }).check();
      await button('Next').click();
      // Back has to be pressed on the question about the job. Without the wait, the click could
      // still meet the question before it.
      await page.getByLabel('Job title').waitFor();
      await button('Back').click();
      // The search is not repeated after the return, yet the ticked exhibitor is the first in the
      // list, where the user can find it.
      await expect(page.getByRole('checkbox').first()).toHaveAccessibleName('Quayline');
      await button('Next').click();
      await page.getByLabel('Job title').fill('Harbour pilot');
      await button('Next').click();
      await expect(title).toHaveText('What fits you best?');
      // The browser's own way back has to do the same as the Back button: show the question
      // before, with its answer.
      await page.goBack();
      await expect(page.getByLabel('Job title')).toHaveValue('Harbour pilot');

      // The page is reloaded at the job title but returns at "What fits you best?", the furthest
      // question reached so far. One step back then still finds the answer typed before the
      // reload.
      await page.reload();
      await expect(title).toHaveText('What fits you best?');
      await page.goBack();
      await expect(page.getByLabel('Job title')).toHaveValue('Harbour pilot');
      await button('Next').click();
      await page.getByText('Research').click();
      await button('Next').click();
      await expect(title).toHaveText('What I offer');
      const offer = page.getByRole('option', { name: 'Cargo bikes' });
      await offer.click();
      await button('Back').click();
      await expect(page.getByRole('radio', { name: 'Research' })).toBeChecked();
      await button('Next').click();
      await expect(offer).toHaveAttribute('aria-selected', 'true');

      // One refusal is prepared for the request that ends the questions. The first press on "Get
      // started" shows the alert and keeps the user there; the second, with nothing entered again,
      // goes through to the programme.
      await backend.control('fail', { path: orgProfileApi.join.url, reason: 'HYPERLINK_EXPIRED' });
      await app.skipUntil(button('Get started'));
      await expect(page.getByRole('link', { name: 'Privacy policy' })).toBeVisible();
      await button('Get started').click();
      await expect(page.getByRole('alert')).toHaveText('Link expired.');
      expect(await violations(page)).toEqual([]);
      await button('Get started').click();
      await expect(title).toHaveText('Programme');

      await app.open('/#/onboarding?orgId=expo&only=PROFILE');
      await expect(page.getByLabel('First name')).toHaveValue('Antonina');
      // Three saves lead past the name, the exhibitor and the job title to the fourth question,
      // where the choice made before joining has to be ticked.
      for (let step = 0; step < 3; step++) await button('Save').click();
      await expect(page.getByRole('radio', { name: 'Research' })).toBeChecked();
    });
  });

test('the questions say whose answers they are, and let somebody else use the device', async ({ app, page }) => {
  await app.signIn('nina');
  await app.open();
  await expect(page.getByText('nina@sample.test')).toBeVisible();
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.waitForURL(/ngx-signin/);
});

test('a logout between the questions asks once about the answers', async ({ app, page }) => {
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=expo');
  await page.getByLabel('First name').fill('Antonina');
  const next = page.getByRole('button', { name: 'Next', exact: true });
  await next.click();
  // Makes sure that the second click on Next answers the exhibitor question. Two clicks in a row
  // could both fall on the first one.
  await page.getByRole('searchbox', { name: 'Search exhibitor' }).waitFor();
  await next.click();
  await page.getByLabel('Job title').fill('Harbour pilot');
  await page.getByRole('button', { name: 'Log out' }).click();
  const question = page.getByRole('dialog', { name: 'Log out now?' });
  await expect(question).toContainText('Your answers for the event that you are about to join will be lost. What you have typed');
  await question.getByRole('button', { name: 'Log out' }).click();
  // The dialog is answered once. If anything asked again, the sign-in page wouldn't be reached and
  // this wait would time out.
  await page.waitForURL(/ngx-signin/);
});

test('the event takes the place of its questions in the history', async ({ app, backend }) => {
  const { page } = app;
  // Has to happen before the app loads the event, so that its own form adds no questions to those
  // that `skipQuestions` passes.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [] } });
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await app.open('/#/onboarding?orgId=expo');
  await app.skipQuestions();
  await expect(page).toHaveURL(/org\/expo/);
  // One step back leads to the inbox, not to the questions. The event must therefore replace their
  // entry in the history, or a user going back would land in a finished form.
  await page.goBack();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Inbox');
});

test('a profile is changed answer by answer, and can be left at any of them', async ({ app }) => {
  const { page } = app;
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const title = page.getByRole('heading', { level: 1 });
  const edit = async () => {
    await app.userButton.click();
    await button('Edit Profile').click();
  };
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await edit();
  await page.getByLabel('First name').fill('Annika');
  await button('Save').click();
  await expect(title).toHaveText('Do you work for an exhibitor?');
  // The save is confirmed on the question that follows, as saving also moves on.
  await expect(page.locator('mv-tag')).toHaveText('Saved');
  expect(await violations(page)).toEqual([]);
  await button('Save').click();
  const saved = page.locator('mv-tag', { hasText: 'Saved' });
  await expect(saved).toBeVisible();
  await page.getByLabel('Job title').fill('Harbour pilot');
  // "Saved" must vanish as soon as something new is typed, since it would otherwise vouch for an
  // answer that has not been sent.
  await expect(saved).toBeHidden();
  await button('Save').click();
  await page.getByText('Research').click();
  await expect(saved).toBeHidden();
  // "Research" has been chosen but not saved, so closing asks first. Name and job title were saved
  // one by one and are not affected by Discard.
  await button('Close').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Discard' }).click();
  await expect(title).toHaveText('Inbox');

  await edit();
  // Editing resumes at the question that was left, also after a reload. The discarded choice is
  // gone, while the saved job title is still there one step back.
  await expect(title).toHaveText('What fits you best?');
  await page.reload();
  await expect(title).toHaveText('What fits you best?');
  await expect(page.getByRole('radio', { name: 'Research' })).not.toBeChecked();
  await button('Back').click();
  await expect(page.getByLabel('Job title')).toHaveValue('Harbour pilot');
  // Nothing has changed since the last save, so Close leads straight to the inbox without a
  // dialog.
  await button('Close').click();
  await expect(title).toHaveText('Inbox');

  await edit();
  await page.getByRole('button', { name: 'All questions' }).click();
  await page.getByRole('menuitem', { name: 'What is your name?' }).click();
  await page.getByLabel('First name').fill('Anneke');
  // Leaving through the browser's history needs the same protection for the unsaved name as the
  // Close button.
  await page.goBack();
  await page.getByRole('dialog').getByRole('button', { name: 'Discard' }).click(); // once
  await expect(title).toHaveText('Inbox');
});

test('somebody without an invitation reads why the event is closed to them', async ({ app }) => {
  const { page } = app;
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=summit');
  // No level is given, and the assertion needs exactly one match: a second heading on this page
  // would fail the test.
  await expect(page.getByRole('heading')).toHaveText('You need an invitation or a ticket of your own for this event.');
  expect(await violations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Go Home' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Inbox');
});
