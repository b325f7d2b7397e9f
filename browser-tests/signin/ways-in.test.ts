/*
 * Follows newcomers and signed-in users from a link, a sample page or a login page to the screen
 * they should reach. Many of the tests sign their own links with the shared `tokens` and open them
 * in the app, while the mails and the stored address are read from the backend. The first group
 * runs once for a desktop and once for a phone. The later tests stand alone and differ in who is
 * signed in when the link is opened.
 */
import { Tokens } from '../../sample-backend/server/tokens';
import { expect, phone, test } from '../fixtures';

const tokens = new Tokens('sample-password');

// Registers the six tests of the block for both devices, so twelve in all. The empty options of
// the desktop leave the configured browser as it is.
for (const [device, options] of Object.entries({ 'a desktop': {}, 'a phone': phone }))
  test.describe(`on ${device}`, () => {
    test.use(options);

    for (const [way, title] of [
      ['An invitation to the Sample Expo', 'You are invited'],
      ['The join code EXPO', 'You are invited'],
      ['The Harbour Summit', 'Join Harbour Summit'],
      ["A visitor's link", 'Programme'],
      ['Quayside Fairs', 'Quayside Fairs'],
    ] as const)
      test(`${way} leads newcomers into the app`, async ({ app, page }) => {
        await app.open('/sample/');
        // A string as name matches a part of the link's accessible name, so the link may say more
        // than `way`.
        await page.getByRole('link', { name: way }).click();
        await expect(page.getByRole('heading', { name: title, level: 1 })).toBeVisible();
      });

    test('the address for networking is changed, with an error for one in use', async ({ app, backend, page }) => {
      // The signed link is the destination that waits behind the form: "Continue" must end at the
      // programme of expo.
      const programme = tokens.signLink({ actionType: 'ORG', orgId: 'expo', actionTarget: 'LECTURES' }, {});
      await app.signIn('anna');
      await app.open(`/#/ngx-signin/primary-email/select?hyperlink=${programme}`);
      const address = page.getByLabel('Email address');
      // Waits until the app has put in the present address, so that it cannot overwrite what is
      // typed next.
      await expect(address).toHaveValue('anna@sample.test');
      await expect(page.getByRole('button', { name: 'Keep as primary' })).toBeVisible();

      const add = page.getByRole('button', { name: 'Add new primary email address' });
      await address.fill('ben@sample.test');
      await add.click();
      await expect(page.getByRole('alert')).toHaveText('This email address belongs to another account.');
      await address.fill('anna@work.test');
      await add.click();
      await expect(page.getByText('We have sent an email to anna@work.test')).toBeVisible();
      await page.getByRole('button', { name: 'Continue' }).click();
      await page.getByRole('heading', { name: 'Programme', level: 1 }).waitFor();

      // Leaves the app first. Going to an address that differs only after the `#` would not load
      // the page again, and the test wants a fresh start from the link.
      await app.open('/favicon.svg');
      await app.open((await backend.newestMail()).link);
      await page.getByRole('heading', { name: 'Programme', level: 1 }).waitFor();
      await app.open('/favicon.svg');
      await app.open('/#/ngx-signin/primary-email/select');
      await expect(address).toHaveValue('anna@work.test');
      // Going back to the earlier address takes another button than a new one, and no mail is
      // opened for it.
      await address.fill('anna@sample.test');
      await page.getByRole('button', { name: 'Use as primary email address' }).click();
      // This waits until the form is left. The login below asks the backend just once, so it must
      // not come before the change is stored.
      await expect(page).not.toHaveURL(/primary-email/);
      expect(await backend.login('anna')).toMatchObject({ email: 'anna@sample.test' });
    });
  });

test("an agency's page logs in with the agency's own provider", async ({ app, page }) => {
  await app.open('/#/ngx-signin/whitelabel/login/quayside');
  await page.getByRole('button', { name: 'Log in with Quayside ID' }).click();
  await page.getByRole('button', { name: 'Anna Wintermoor' }).click();
  await expect(app.userButton).toBeVisible();
});

test('the owner of a ticket proves the address that an invitation names', async ({ app, backend, page }) => {
  // With `interactive: false` and nobody signed in, the app sends a mail to `ownerEmail` before it
  // lets anybody join.
  const invitation = { actionType: 'ORG_INVITE', orgId: 'expo', ownerEmail: 'paul@sample.test', interactive: false } as const;
  await app.open(`/#/action/${tokens.signLink(invitation, {})}`);
  await page.getByRole('button', { name: 'Start now!' }).click();
  await expect(page.getByRole('heading', { name: 'We have sent you an email!' })).toBeVisible();
  expect(await backend.newestMail()).toMatchObject({ to: 'paul@sample.test' });
});

test("whoever opens a meeting's e-mail with another account learns for whom it is", async ({ app, page }) => {
  const meeting = { actionType: 'EVENT', eventId: 'meeting0', actionTarget: 'INVITATION' } as const;
  await app.signIn('sam');
  await app.open(`/#/action/${tokens.signLink(meeting, { to: 'anna@sample.test' })}`);
  // The locator has no name, so it also fails if the page shows more than one heading.
  await expect(page.getByRole('heading')).toContainText('for anna@sample.test, and you are logged in as sam@sample.test.');
  await expect(page.getByRole('button', { name: 'Log out' })).toBeVisible();
});

for (const [screen, orgId, to] of [
  ['Login', 'expo', undefined],
  ['Login', 'expo', 'ben@sample.test'],
  ['Create your account', 'expo', 'new@sample.test'],
  ['Join Harbour Summit', 'summit', undefined],
] as const)
  test(`"${screen}", opened by a link ${to ? `for ${to}` : `into ${orgId}`}, has the help of the organisers`, async ({ app, page }) => {
    await app.open(`/#/action/${tokens.signLink({ actionType: 'ORG', orgId, actionTarget: 'LECTURES' }, { to })}`);
    await expect(page.getByRole('heading', { name: screen, level: 1 })).toBeVisible();
    await expect(page.getByRole('link', { name: 'tickets@sample.test' })).toBeVisible();
  });

test('an invitation says who would join, and keeps waiting while somebody else logs in', async ({ app, page }) => {
  await app.signIn('ben');
  await app.open(`/#/action/${tokens.signLink({ actionType: 'ORG_INVITE', orgId: 'summit', interactive: true }, {})}`);
  await page.getByRole('button', { name: 'Continue as Ben Adeyami' }).waitFor();
  await page.getByRole('button', { name: 'Switch Account' }).click();
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Login with email and password' }).click();
  await page.getByLabel('Email address').fill('nina@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  // Without `exact`, "Login" would also match a button such as "Login with email and password".
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await page.getByRole('button', { name: 'Continue as Nina' }).click();
  // The organisation is still in the address after the change of user, which shows that the
  // invitation was not lost.
  await expect(page).toHaveURL(/onboarding\?orgId=summit/);
});

test('who is logged in as somebody else logs out, and is back at the invitation', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1002', fields: { email: 'somebody@sample.test' } }); // or Anna could join with it
  await app.signIn('anna');
  await app.open('/sample/');
  await page.getByRole('link', { name: 'An invitation to the Sample Expo' }).click();
  await page.getByRole('button', { name: 'Log out' }).waitFor(); // the app starts anew
  await expect(page.getByRole('heading')).toContainText(
    'This invitation is for nina@sample.test, and you are logged in as anna@sample.test.',
  );
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page.getByRole('heading', { name: 'You are invited' })).toBeVisible();
});
