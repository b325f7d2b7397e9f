import type { Page } from '@playwright/test';
import { Tokens } from '../../sample-backend/server/tokens';
import { hyperlinkApi } from '../../src/core/hyperlinks/hyperlink-calls.api';
import { authApi } from '../../src/core/session/auth.api';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { type App, expect, phone, test } from '../fixtures';

const nina = 'nina@sample.test'; // is in no event yet
const session = '/org/expo/program/lecture/session12';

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
  readonly to: string;
}

const doors: readonly Door[] = [
  { at: session, press: 'Participate', to: session },
  { at: session, press: 'Log in', by: 'anna@sample.test', to: session },
  { at: session, press: 'Participants', to: '/org/expo/participants/list' },
  { at: '/org/expo/participants/list/speakers', to: '/org/expo/participants/list/speakers' },
  { at: '/m/org/expo/program/list', press: 'Chats', isPhone: true, to: '/m/inbox' },
  { at: '/go/post/expo/post6', press: 'Register', isElsewhere: true, to: '/org/expo/news/post/post6' },
  { at: '/go/vendor/expo/exhibitor1', press: 'Log in', isElsewhere: true, to: '/org/expo/vendor/exhibitor/exhibitor1' },
];

/** Puts a visitor's session into the storage: entering by the link would load the page twice more. */
async function visit(page: Page): Promise<void> {
  const way = { orgId: 'expo', configId: 'visitors', tickets: ['visitor'], registrationOption: 'MIVORA' };
  const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 's', ...way });
  await page.goto('/favicon.svg');
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, JSON.stringify({ jwt })] as const);
}

/** Opens a link as from another program. */
async function openLink({ page }: App, link = '', isElsewhere = false): Promise<void> {
  await page.goto('/favicon.svg');
  if (isElsewhere) await page.evaluate(() => localStorage.clear());
  await page.goto(link);
}

async function answer(app: App): Promise<void> {
  await app.page.waitForURL(/onboarding\?orgId=expo/);
  await app.skipQuestions();
}

const expectPlace = ({ page }: App, place: string) => expect.poll(() => page.url().split('#')[1]).toMatch(new RegExp(`^${place}`));

test.beforeEach(({ backend }) => {
  const menuConfig = { items: [{ ref: { orgMenu: 'PARTICIPANTS' }, isOrgAnonBlocked: true }] };
  return backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [], menuConfig } });
});

for (const { at, press, by = nina, isPhone, isElsewhere, to } of doors)
  test.describe(isPhone ? 'on a phone' : 'on a desktop', () => {
    if (isPhone) test.use(phone);

    test(`${press ? `"${press}" at ` : ''}${at} leads ${by} there${isElsewhere ? ' on another device' : ''}`, async ({
      app,
      backend,
      page,
    }) => {
      if (!at.startsWith('/go/')) await visit(page);
      await app.open(at.startsWith('/go/') ? at : `/#${at}`);
      if (press)
        await page
          .getByRole('button', { name: press })
          .or(page.getByRole('link', { name: press }))
          .first()
          .click();
      await page.getByLabel('Email address').fill(by);
      await page.getByRole('button', { name: /^(Continue|Login by email)$/ }).click();
      await page.getByRole('heading', { name: 'We have sent you an email!' }).waitFor();
      const mail = await backend.newestMail();
      expect(mail.to).toBe(by);
      await openLink(app, mail.link, isElsewhere);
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
  const entrance = await backend.post({ ...hyperlinkApi.ofAddress, url: '/go/visitors' }, {});
  await backend.post(authApi.sendLoginLink, { email: nina, hyperlink: entrance.success ? entrance.hyperlink : '' });
  const { link } = await backend.newestMail();
  await openLink(app, link);
  await app.page.waitForURL(/onboarding\?orgId=expo/);
  await openLink(app, link);
  await answer(app);
  await expectPlace(app, '/org/expo/program');
});

test('a page of the console that was opened before the login opens after it', async ({ app, page }) => {
  const settings = '/org/expo/admin/general/settings';
  await app.open(`/#${settings}`);
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Email address').fill('olga@sample.test');
  await page.getByRole('button', { name: 'Login with email and password' }).click();
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expectPlace(app, settings);
});
