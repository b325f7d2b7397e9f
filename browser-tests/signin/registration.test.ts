/*
 * Follows people from their first visit, or a forgotten password, to a login, by way of the
 * e-mails that the sample backend has sent. The helpers find buttons, headings and the password
 * field by their exact labels, and openMail() continues in the newest e-mail. Registration and
 * password reset run on a desktop and on a phone. The other tests cover failed sending, a
 * speaker's invitation, and links that are used up or too old.
 */
import { authApi } from '../../src/core/session/auth.api';
import { DAY } from '../../src/core/time/time-units';
import { newSpeaker } from '../../src/repositories/org-profile/new-speaker';
import { orgProfileApi, speakerFormInvitation } from '../../src/repositories/org-profile/org-profile.api';
import { type App, clock, expect, phone, type SampleBackend, test } from '../fixtures';

const button = (app: App, name: string) => app.page.getByRole('button', { name, exact: true });
const heading = (app: App, name: string) => app.page.getByRole('heading', { name, level: 1 });
const password = (app: App) => app.page.getByLabel('Password', { exact: true });

/** Opens the link in the newest e-mail, as its recipient would. */
async function openMail(app: App, backend: SampleBackend, to: string, subject: string): Promise<void> {
  // Looks at the newest e-mail alone, so it has to be called after the expected one was sent and
  // before another follows. The match on recipient and subject notices a mix-up.
  const mail = await backend.newestMail();
  expect(mail).toMatchObject({ to, subject });
  // Leaves the app first. Between addresses that differ only after the #, a browser does not load
  // the page again, whereas a link from an e-mail starts the app afresh.
  await app.open('/favicon.svg');
  await app.open(mail.link);
}

// Registers both tests below once per device. The empty options leave the desktop at the defaults
// of the test run.
for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('registers with a password, proves the e-mail address, and is logged in', async ({ app, backend }) => {
      const email = 'ada@sample.test';
      await app.open();
      await button(app, 'Sign up').click();
      await heading(app, 'Create your account').waitFor();
      // Pressed while the address is still empty, to see the message about it.
      await button(app, 'Sign up').click();
      await expect(app.page.getByText('You must enter a value')).toBeVisible();
      await app.page.getByLabel('Email address').fill(email);
      await button(app, 'Sign up').click();

      await heading(app, 'Sign up with email').waitFor();
      // The address has come along from the page before and need not be typed again.
      await expect(app.page.getByLabel('Email address')).toHaveValue(email);
      await password(app).fill('engine');
      await button(app, 'Sign up').click();
      await expect(heading(app, 'We have sent you an email!')).toBeVisible();
      await openMail(app, backend, email, 'Please confirm your e-mail address');
      await app.skipQuestions();
      await expect(heading(app, 'Join event or community')).toBeVisible();
      // A reload shows that the login is stored, and does not just live in the memory of the page.
      await app.page.reload();
      await expect(app.userButton).toBeVisible();
    });

    test('chooses a new password when the old one is forgotten, and is logged in', async ({ app, backend }) => {
      const email = 'anna@sample.test';
      await app.open();
      await button(app, 'Log in').click();
      await app.page.getByLabel('Email address').fill(email);
      await button(app, 'Login with email and password').click();
      await button(app, "Can't remember your password?").click();
      await heading(app, "Can't remember your password?").waitFor();
      await expect(app.page.getByLabel('Email address')).toHaveValue(email);
      await button(app, 'Change password').click();
      await expect(heading(app, 'We have sent you an email!')).toBeVisible();
      await openMail(app, backend, email, 'Choose a new password');
      await heading(app, 'New password').waitFor();
      // Four characters are too few, so the button is missing; the fifth, in 'looms', brings it
      // up.
      await password(app).fill('loom');
      await expect(button(app, 'Change password')).toBeHidden();
      await password(app).fill('looms');
      // On the phone the password is changed, but the answer is a 504. The user has to end up
      // logged in all the same, although the page has not heard of the success.
      if (device === 'phone') await backend.control('fail', { path: authApi.usePasswordReset.url, isCarriedOut: true, status: 504 });
      await button(app, 'Change password').click();
      if (device === 'phone') await app.tab('Chats').click();
      await expect(app.userButton).toBeVisible();
    });
  });

test('says that an e-mail was sent only when it was', async ({ app, backend }) => {
  // Without times, the failure applies to one request: the first click shows the alert, and the
  // second one succeeds.
  await backend.control('fail', { path: authApi.sendPasswordReset.url, status: 500 });
  await app.open('/#/ngx-signin/login-link/send?email=anna@sample.test');
  await button(app, 'Change password').click();
  await expect(app.page.getByRole('alert')).toContainText('An internal error occurred');
  await button(app, 'Change password').click();
  await expect(heading(app, 'We have sent you an email!')).toBeVisible();

  await backend.control('fail', { path: authApi.sendPasswordReset.url, status: 500 });
  // Waits for the end of the request before, since a click on a busy button might not send
  // anything.
  await expect(button(app, 'Resend password reset')).toHaveAttribute('aria-busy', 'false');
  await button(app, 'Resend password reset').click();
  await expect(app.page.getByRole('alert')).toContainText('An internal error occurred');
});

test('a speaker signs up by the e-mail from the organisers, and finds the profile that they have begun', async ({ app, backend }) => {
  const { page } = app;
  const olga = await backend.as('olga');
  const speaker = newSpeaker('expo', { firstName: 'Ada', lastName: 'Weaver', email: 'ada@sample.test' });
  const created = await backend.post(orgProfileApi.create, speaker, olga);
  const profileId = created.success ? created.profile.profileId : '';
  // Sends the speaker the form by e-mail. Its link is what newestMail() returns next, so no other
  // e-mail may be sent in between.
  await backend.post(orgProfileApi.sendForm, { orgId: 'expo', profileId, customEmailId: speakerFormInvitation }, olga);

  await app.open((await backend.newestMail()).link);
  await heading(app, 'Create your account').waitFor();
  // Deliberately not the invited address: the page has to point out the difference and offer to
  // put the right one in.
  await app.page.getByLabel('Email address').fill('ada@home.test');
  await expect(page.getByText('Your invitation is for ada@sample.test.')).toBeVisible();
  await button(app, 'Use this address').click();
  await button(app, 'Sign up').click();
  await password(app).fill('engine');
  await button(app, 'Sign up').click();
  // The names come from the profile that was created through the backend above. The speaker has
  // typed neither of them.
  await expect(page.getByLabel('First name')).toHaveValue('Ada');
  await expect(page.getByLabel('Last name')).toHaveValue('Weaver');
  await app.skipQuestions();
  await expect(heading(app, 'Programme')).toBeVisible();
});

test('who confirms an address twice reads so, and after a week gets a new link, also by logging in', async ({ app, backend }) => {
  const [email, expired] = ['ada@sample.test', 'This link has already been used or has expired'];
  await backend.post(authApi.register, { email, password: 'engine', hyperlink: null, locale: 'EN_US', timezone: 'Europe/Berlin' });
  // Moves the clock of the sample backend instead of waiting. The e-mail was sent before this
  // line, so its link is a week old when it is opened.
  clock.set(clock.now() + 7 * DAY);
  await app.open((await backend.newestMail()).link);
  await heading(app, expired).waitFor();
  await button(app, 'Send a new link').click();
  await heading(app, 'We have sent you an email!').waitFor();

  // The address in the path fills in the form, which is why just the password is typed.
  await app.open(`/#/ngx-signin/login/password/${email}`);
  await password(app).fill('engine');
  await button(app, 'Login').click();
  await button(app, 'Resend verification email').click();
  await heading(app, 'We have sent you an email!').waitFor();
  await openMail(app, backend, email, 'Please confirm your e-mail address');
  await app.skipQuestions();
  await heading(app, 'Join event or community').waitFor(); // the way back through the questions would end the next page load
  // No e-mail has been sent since, so this opens the same link a second time, now with a session.
  await openMail(app, backend, email, 'Please confirm your e-mail address');
  await expect(heading(app, 'You are already logged in')).toBeVisible();
});
