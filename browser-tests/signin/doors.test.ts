/*
 * Tests that people who log in or register arrive at the place they wanted. Most of the cases are
 * rows of `doors`, run by one loop: it opens an address, presses something, enters an e-mail,
 * follows the link from the newest mail and compares the final place. The remaining tests cover a
 * copied link, a login link used twice, a login by password and questions left halfway.
 * `beforeEach` gives the event an empty form, so a test that needs questions has to set them
 * afterwards.
 */
import type { Page } from '@playwright/test';
import { Tokens } from '../../sample-backend/server/tokens';
import { hyperlinkApi } from '../../src/core/hyperlinks/hyperlink-calls.api';
import { authApi } from '../../src/core/session/auth.api';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { App, expect, phone, test } from '../fixtures';

const nina = 'nina@sample.test'; // is in no event yet
const session = '/org/expo/program/lecture/session12';

/**
 * One way into the event, from the address opened first to the place reached at the end. The
 * optional flags can only be true or left out, which keeps the rows short.
 */
interface Door {
  /** What opens first. Addresses of the app are those of a visitor. */
  readonly at: string;
  /** Without it, the screen asks by itself. */
  readonly press?: string;
  /** By default Nina, who then has questions to answer. */
  readonly by?: string;
  readonly isPhone?: true;
  /** The link in the e-mail is opened on another device. */
  readonly isElsewhere?: true;
  /** Newcomers need an invitation. */
  readonly isClosed?: true;
  /**
   * The beginning of the expected address after the `#`, not the whole of it.
   */
  readonly to: string;
}

/**
 * Each row becomes a test of its own, whose title is built from its fields, so two rows must
 * differ in `press`, `at`, `by` or `isElsewhere`.
 */
const doors: readonly Door[] = [
  { at: session, press: 'Participate', to: session },
  { at: session, press: 'Log in', by: 'anna@sample.test', to: session },
  { at: session, press: 'Log in', by: 'dora@sample.test', isClosed: true, to: '/org/expo/closed-down/membership-required' },
  { at: session, press: 'Participants', to: '/org/expo/participants/list' },
  { at: '/m/org/expo/participants/pid/person39Prf', press: 'Register', isPhone: true, to: '/m/org/expo/participants/pid/person39Prf' },
  { at: '/org/expo/participants/list/speakers', to: '/org/expo/participants/list/speakers' },
  { at: '/m/org/expo/program/list', press: 'Chats', isPhone: true, to: '/m/inbox' },
  { at: '/go/post/expo/post6', press: 'Register', isElsewhere: true, to: '/org/expo/news/post/post6' },
  { at: '/go/vendor/expo/exhibitor1', press: 'Log in', isElsewhere: true, to: '/org/expo/vendor/exhibitor/exhibitor1' },
];

/** Puts a visitor's session into the storage: entering by the link would load the page twice more. */
async function visit(page: Page): Promise<void> {
  const way = { orgId: 'expo', configId: 'visitors', tickets: ['visitor'], registrationOption: 'MIVORA' };
  const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 's', ...way });
  // Storage belongs to an origin, so a page of the server has to be open before the session can be
  // written. A picture serves for this without starting the app.
  await page.goto('/favicon.svg');
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, JSON.stringify({ jwt })] as const);
}

/** Opens a link as from another program. */
async function openLink({ page }: App, link = '', isElsewhere = false): Promise<void> {
  // If only the hash differed, `goto` would not load the page again. Going to a picture first
  // makes the app start anew.
  await page.goto('/favicon.svg');
  // Without the storage there is no session and no remembered place, so the link alone must lead
  // to the goal.
  if (isElsewhere) await page.evaluate(() => localStorage.clear());
  await page.goto(link);
}

async function answer(app: App): Promise<void> {
  // The questions come only after the login has been dealt with, so skipping has to wait for their
  // address.
  await app.page.waitForURL(/onboarding\?orgId=expo/);
  await app.skipQuestions();
}

/**
 * The place is used as the start of a regular expression: "/org/expo/program" also accepts
 * "/org/expo/program/list", and callers may pass patterns such as "(/m)?". Polling allows for
 * redirects on the way.
 */
const expectPlace = ({ page }: App, place: string) => expect.poll(() => page.url().split('#')[1]).toMatch(new RegExp(`^${place}`));

// Blocking the participants in the menu for visitors is what makes "Participants" ask for a login.
// Returning the promise makes the test wait until the event has been changed.
test.beforeEach(({ backend }) => {
  const menuConfig = { items: [{ ref: { orgMenu: 'PARTICIPANTS' }, isOrgAnonBlocked: true }] };
  return backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [], menuConfig } });
});

for (const { at, press, by = nina, isPhone, isElsewhere, isClosed, to } of doors)
  test.describe(isPhone ? 'on a phone' : 'on a desktop', () => {
    if (isPhone) test.use(phone);

    test(`${press ? `"${press}" at ` : ''}${at} leads ${by} there${isElsewhere ? ' on another device' : ''}`, async ({
      app,
      backend,
      page,
    }) => {
      if (isClosed) await backend.control('change', { kind: 'conferenceCode', id: 'EXPO', fields: null });
      // Addresses below `/go/` are opened without any session, as links from outside; the others
      // need a visitor who is already in the event.
      if (!at.startsWith('/go/')) await visit(page);
      await app.open(at.startsWith('/go/') ? at : `/#${at}`);
      // The same words may be on a button or on a link, and more than once on the page, so the
      // first match of either kind is taken.
      if (press)
        await page
          .getByRole('button', { name: press })
          .or(page.getByRole('link', { name: press }))
          .first()
          .click();
      await page.getByLabel('Email address').fill(by);
      // The name of the button depends on which sign-in screen the row has led to.
      await page.getByRole('button', { name: /^(Continue|Login by email)$/ }).click();
      await page.getByRole('heading', { name: 'We have sent you an email!' }).waitFor();
      const mail = await backend.newestMail();
      expect(mail.to).toBe(by);
      await openLink(app, mail.link, isElsewhere);
      // Only this account has questions to answer. For the others, waiting for the onboarding
      // address would run into a timeout.
      if (by === nina) await answer(app);
      await expectPlace(app, to);
    });
  });

test('whoever is logged in joins the event of a copied link, and then sees what it names', async ({ app }) => {
  await app.signIn('nina');
  await app.open('/go/post/expo/post6');
  await answer(app);
  await expectPlace(app, '/org/expo/news/post/post6');
});

test('a login link that is opened again leads on to the questions', async ({ app, backend }) => {
  // Asks the backend for the link object of a public address, so that the login mail carries the
  // event as its goal.
  const entrance = await backend.post({ ...hyperlinkApi.ofAddress, url: '/go/visitors' }, {});
  await backend.post(authApi.sendLoginLink, { email: nina, hyperlink: entrance.success ? entrance.hyperlink : '' });
  const { link } = await backend.newestMail();
  await openLink(app, link);
  await app.page.waitForURL(/onboarding\?orgId=expo/);
  // Opened again before any question is answered: the login has already happened, and the link
  // must still lead to the questions.
  await openLink(app, link);
  await answer(app);
  await expectPlace(app, '/org/expo/program');
});

for (const [by, place] of [
  ['olga@sample.test', '/org/expo/admin/general/settings'],
  ['vera@sample.test', '/ngx-form/exhibitor/expo/exhibitor0'],
] as const)
  test(`${place} that was opened before the login opens after it`, async ({ app, page }) => {
    // The place needs a login, so the app has to keep it while the user goes through the password
    // form.
    await app.open(`/#${place}`);
    await page.getByRole('button', { name: 'Log in' }).click();
    await page.getByLabel('Email address').fill(by);
    await page.getByRole('button', { name: 'Login with email and password' }).click();
    await page.getByLabel('Password', { exact: true }).fill('sample-password');
    await page.keyboard.press('Enter');
    await expectPlace(app, place);
  });

for (const [device, screen, address] of [
  ['a desktop', {}, session],
  ['a phone', phone, `/m${session}`],
] as const)
  test.describe(`on ${device}`, () => {
    test.use(screen);

    // Interrupts the way twice: the tab with the e-mail's link closes too early, and later the
    // page is left at the third question. Each time the first tab has to pick up the session, the
    // answers given and the place wanted.
    test('whoever leaves the questions of an event goes on with them, and then sees what they wanted', async ({
      app,
      backend,
      context,
      page,
    }) => {
      // Gives "Question 1" of kind `OnboardFormText`, "Question 2" of kind `OnboardFormVisitDays`
      // and "Question 3" of kind `OnboardFormText`.
      const onboardForm = ['Text', 'VisitDays', 'Text'].map((kind, i) => ({ kind: `OnboardForm${kind}`, title: `Question ${i + 1}` }));
      await backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm } });
      await visit(page);
      await app.open(`/#${address}`);
      await page.getByRole('button', { name: 'Participate' }).first().click();
      await page.getByLabel('Email address').fill(nina);
      await page.getByRole('button', { name: /^(Continue|Login by email)$/ }).click();
      await page.getByRole('heading', { name: 'We have sent you an email!' }).waitFor();
      await app.open(`/#${address}`);

      // The e-mail's link opens in another tab, which is closed before it has come to the questions.
      const tab = await context.newPage();
      // The call is held before the link is opened, so the second tab cannot get past it and is
      // closed in that state.
      await new App(tab, backend).hold(authApi.useOrgAnonLink);
      await tab.goto((await backend.newestMail()).link!);
      // The first tab learns of the login in the other one and offers to reload; from here on it
      // carries the new session.
      await page.getByRole('dialog').getByRole('button', { name: 'Reload' }).click();
      await tab.close();
      await app.skipUntil(page.getByRole('heading', { name: 'Question 1' }));
      await page.getByLabel('Free text').fill('For the boats');
      const next = page.getByRole('button', { name: 'Next' });
      await next.click();
      await page.getByRole('button', { name: '18 Jun' }).click();
      await next.click();
      const title = page.getByRole('heading', { level: 1 });
      await expect(title).toHaveText('Question 3');
      // Both the bare start address and the place wanted must return to the question that is still
      // open, not to the first one.
      for (const way of ['/', `/#${address}`]) {
        await openLink(app, way);
        await expect(title).toHaveText('Question 3');
      }
      // The browser's own way back and the button on the page are both tried, and each must show
      // the earlier answer.
      await page.goBack();
      await expect(page.getByRole('button', { name: '18 Jun' })).toHaveAttribute('aria-pressed', 'true');
      await page.getByRole('button', { name: 'Back' }).click();
      await expect(page.getByLabel('Free text')).toHaveValue('For the boats');
      await app.skipUntil(page.getByRole('button', { name: 'Get started' }));
      await page.getByRole('button', { name: 'Get started' }).click();
      await expectPlace(app, address);
      // With the questions finished, the start address leads into the event. The optional "/m"
      // lets one pattern serve both devices.
      await openLink(app, '/');
      await expectPlace(app, '(/m)?/org/expo/');
    });
  });
