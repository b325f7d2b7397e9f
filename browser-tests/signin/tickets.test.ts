/*
 * Follows people who hold a ticket or an invitation from the mail, the code or the search into the
 * event. Most tests have the backend send a mail, read it with `newestMail`, open its link and
 * press on until the heading "Programme" shows that the event is open. `backend.control` changes
 * records or makes a request fail, and must run before the step that depends on it. What matters
 * throughout is whose address a ticket belongs to: who may see it, claim it or use it to sign up.
 */
import { invite } from '../../sample-backend/features/invitations/invitations.testing';
import type { Mail } from '../../sample-backend/server/backend';
import { decodeHyperlink, encodeHyperlink, toBase64Url } from '../../src/core/hyperlinks/hyperlink.api';
import { DEADLINE } from '../../src/core/requests/call';
import { authApi } from '../../src/core/session/auth.api';
import { inviteApi } from '../../src/repositories/invite/invite.api';
import { ticketAccessApi } from '../../src/repositories/ticket/ticket-access.api';
import { violations } from '../accessibility';
import { type App, expect, phone, type SampleBackend, test } from '../fixtures';

/**
 * Cuts everything up to and including "#/action/", so a link ending in "#/action/abc" gives "abc".
 * A mail without a link gives an empty string, and a link without that part comes back whole.
 */
const tokenOf = ({ link = '' }: Mail) => link.replace(/^.*#\/action\//, '');
const nina = { email: 'nina@sample.test' };

for (const [device, screen] of Object.entries({ 'a desktop': {}, 'a phone': phone }))
  test.describe(`on ${device}`, () => {
    test.use(screen);

    test('somebody searches a ticket by e-mail address, starts into the event, and is in it after a reload', async ({ app, backend }) => {
      const { page } = app;
      await app.open();
      await page.getByRole('button', { name: 'Join event or community' }).click();
      await page.getByLabel('Email address').fill(nina.email);
      await page.getByRole('button', { name: 'Search invitations' }).click();
      await expect(page.getByRole('heading', { name: 'We have found your ticket, and sent you an email!' })).toBeVisible();

      // The token is in the mail alone, so opening its link shows that the user can read the
      // address.
      await app.open((await backend.newestMail()).link);
      await page.getByRole('heading', { name: 'Your ticket was found' }).waitFor();
      await expect(page.getByText('Nina Caruana nina@sample.test')).toBeVisible();
      await page.getByRole('button', { name: 'Start into event' }).click();
      await page.getByRole('button', { name: 'Login', exact: true }).click();
      await page.getByLabel('Password', { exact: true }).fill('sample-password');
      await page.getByRole('button', { name: 'Login', exact: true }).click();
      await app.skipQuestions();

      const event = page.getByRole('heading', { name: 'Programme' });
      await event.waitFor();
      await page.reload();
      await event.waitFor();
      // Leaves the app for a plain file of the same site. The next open then starts the app anew
      // at its root, which must lead back into the event.
      await app.open('/favicon.svg');
      await app.open();
      await event.waitFor();
    });

    test('a search that fails says so, and never that an e-mail was sent', async ({ app, backend }) => {
      const { page } = app;
      const search = page.getByRole('button', { name: 'Search invitations' });
      await app.open('/#/ngx-signin/ticket/email');
      await page.getByLabel('Email address').fill(nina.email);
      // The search makes two requests, and each round lets one of them fail. A failure is used up
      // by the request that meets it: in the second round the first request succeeds again, and
      // after the loop the whole search does.
      for (const { url } of [ticketAccessApi.findNoAuth, ticketAccessApi.sendListEmail]) {
        await backend.control('fail', { path: url, status: 500 });
        // Listens before the click, since a quick answer could otherwise be missed. Waiting for it
        // also matters in the second round, where the alert of the first may still be on the
        // screen.
        const failure = page.waitForResponse(`**${url}`);
        await search.click();
        await failure;
        await expect(page.getByRole('alert')).toContainText('An internal error occurred');
        // The button must be idle again before the next round presses it.
        await expect(search).toHaveAttribute('aria-busy', 'false');
        await expect(page.getByLabel('Email address')).toHaveValue(nina.email);
      }
      await search.click();
      await expect(page.getByRole('heading', { name: 'We have found your ticket, and sent you an email!' })).toBeVisible();

      await backend.control('fail', { path: ticketAccessApi.findNoAuth.url, status: 500 });
      // The result screen takes what was searched for as base64url in its address. Here it is the
      // number of a ticket; further down it is an e-mail address.
      await app.open(`/#/ngx-signin/ticket/result/${toBase64Url('T1007')}`);
      await expect(page.getByRole('alert')).toContainText('An internal error occurred');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByRole('heading', { name: 'Your ticket was found' })).toBeVisible();
    });
  });

test('somebody without account chooses one of several tickets, and joins with it', async ({ app, backend }) => {
  const { page } = app;
  await backend.control('change', { kind: 'event', id: 'summit', fields: { onboardForm: [] } }); // some of them must be answered
  await backend.post(ticketAccessApi.sendListEmail, { email: 'tessa@sample.test' });
  await app.open((await backend.newestMail()).link);
  await page.getByRole('heading', { name: 'Your tickets were found' }).waitFor();
  await expect(page.getByRole('radio')).toHaveCount(2); // the third event is over
  await page.getByRole('radio', { name: 'Sample Expo' }).focus();
  // In a group of radio buttons the arrow key moves the focus and the choice together, so no Space
  // is needed.
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('radio', { name: 'Harbour Summit' })).toBeChecked();

  await page.getByRole('button', { name: 'Start into event' }).click();
  await page.getByRole('button', { name: 'Sign up' }).click();
  await page.getByLabel('Password', { exact: true }).fill('long enough');
  await page.getByRole('button', { name: 'Sign up' }).click();
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  // With two tickets to choose from, the heading alone would not tell which event has opened.
  await expect(page.getByRole('button', { name: 'Harbour Summit' })).toBeVisible();

  await app.logOut();
  await page.getByRole('heading', { name: 'Welcome' }).waitFor();
});

test('somebody joins with a ticket that a colleague has bought and passed on', async ({ app, backend }) => {
  const { page } = app;
  await backend.post(ticketAccessApi.sendListEmail, { email: 'paul@sample.test' });
  await app.open((await backend.newestMail()).link);
  await page.getByRole('button', { name: 'Start into event' }).click();
  await page.getByLabel('Email address').fill('dora@sample.test');
  await page.getByText('Your invitation is for paul@sample.test.').waitFor();
  // The notice names the invited address but must not claim that other addresses are refused,
  // because Dora goes on to join with this ticket. It is checked after the notice has appeared,
  // since a count of zero would also hold on a page that is still loading.
  await expect(page.getByText('It works only for an account with this address.')).toHaveCount(0);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await page.getByText('This ticket is for paul@sample.test, and you are logged in as dora@sample.test.').waitFor();
  await page.getByRole('button', { name: 'Continue as Dora Fairweather' }).click();
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();

  // T1006 is the ticket that was passed on. Searching for it by number shows that Dora's joining
  // has used it up.
  await app.open(`/#/ngx-signin/ticket/result/${toBase64Url('T1006')}`);
  await expect(page.getByText('Already in use')).toBeVisible();
});

for (const [device, screen] of Object.entries({ 'a desktop': {}, 'a phone': phone }))
  test.describe(`somebody who takes part already, on ${device}`, () => {
    test.use(screen);

    test('adds the ticket that they have bought since', async ({ app, backend }) => {
      const { page } = app;
      // Turns another ticket of the same event into one of Anna's, with a category of its own. She
      // takes part already, so the search now finds a second ticket for her.
      const further = { email: 'anna@sample.test', firstName: 'Anna', lastName: 'Wintermoor', tickets: ['business'] };
      await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1007', fields: further });
      await app.signIn('anna');
      // A function, because the same search runs before and after the claim.
      const search = () => app.open(`/#/ngx-signin/ticket/result/${toBase64Url(further.email)}`);
      await search();
      await expect(page.getByRole('radio', { name: 'Business' })).toBeChecked();
      await page.getByRole('button', { name: 'Start into event' }).click();
      // A second ticket is not taken silently: the app asks first, and the accessibility check
      // runs while that question is on the screen.
      await page.getByText('You are already using a different ticket').waitFor();
      expect(await violations(page)).toEqual([]);
      await page.getByRole('button', { name: 'Claim this ticket' }).click();
      await page.getByText('Your ticket has been added.').waitFor();
      await page.getByRole('heading', { name: 'Programme' }).waitFor();
      await search();
      // Two, one for the ticket she came with and one for the ticket just claimed.
      await expect(page.getByText('Already in use')).toHaveCount(2);
    });

    test('reads that a ticket is for somebody else, and enters without it', async ({ app, backend }) => {
      const { page } = app;
      await backend.post(ticketAccessApi.sendListEmail, { email: 'paul@sample.test' });
      // Kept, because the same link is opened twice: before Anna enters and after.
      const { link } = await backend.newestMail();
      await app.signIn('anna');
      await app.open(link);
      const owner = page.getByText('This ticket is for paul@sample.test, and you are logged in as anna@sample.test.');
      await owner.waitFor();
      await page.getByRole('button', { name: 'Start into event' }).click();
      await page.getByRole('button', { name: 'Claim this ticket' }).waitFor();
      // The notice must still be there beside the offer to claim, where the decision is made.
      await owner.waitFor();
      await page.getByRole('button', { name: 'Start into event without it' }).click();
      await page.getByRole('heading', { name: 'Programme' }).waitFor();
      await app.open(link);
      await page.getByRole('heading', { name: 'Your ticket was found' }).waitFor();
      // Entering without the ticket must leave it free for Paul. The heading is awaited first, or
      // the count of zero could hold before the ticket is shown.
      await expect(page.getByText('Already in use')).toHaveCount(0);

      await page.getByRole('button', { name: 'Log out' }).click();
      await page.getByRole('button', { name: 'Start into event' }).waitFor();
      // The notice compares the ticket with the account that is logged in, so it has to go when
      // nobody is. The start button stays, as the ticket is still free.
      await expect(owner).toBeHidden();
    });

    test('keeps the ticket of a colleague, who reads that before signing up', async ({ app, backend }) => {
      const { page } = app;
      // Marks Paul's ticket as taken by Anna's profile, as if she had joined with it.
      const fields = { isUsed: true, isJoined: true, profileId: 'annaPrf' };
      await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1006', fields });
      await backend.post(ticketAccessApi.sendListEmail, { email: 'paul@sample.test' });
      await app.open((await backend.newestMail()).link);
      await page.getByText('Somebody takes part in this event with this ticket.').waitFor();
      // A ticket in use offers no start. What remains is the login, which is filled in with the
      // address of the ticket.
      await expect(page.getByRole('button', { name: 'Start into event' })).toHaveCount(0);
      expect(await violations(page)).toEqual([]);
      await page.getByRole('button', { name: 'Log in', exact: true }).click();
      await expect(page.getByLabel('Email address')).toHaveValue('paul@sample.test');
    });
  });

test('the link of an old e-mail sends a new one', async ({ app, backend }) => {
  const { page } = app;
  await backend.post(ticketAccessApi.sendListEmail, nina);
  // Armed after the mail has been sent, so that opening its link meets it. It answers with a
  // reason instead of a status, and that reason brings up the offer of a new link. It is used up
  // by then, so the second link finds the ticket.
  await backend.control('fail', { path: ticketAccessApi.findNoAuth.url, reason: 'HYPERLINK_EXPIRED' });
  await app.open((await backend.newestMail()).link);
  await expect(page.getByRole('heading', { name: 'This link has already been used or has expired' })).toBeVisible();
  await page.getByRole('button', { name: 'Send a new link' }).click();
  await page.getByRole('heading', { name: 'We have found your ticket, and sent you an email!' }).waitFor();
  await app.open((await backend.newestMail()).link);
  await expect(page.getByRole('heading', { name: 'Your ticket was found' })).toBeVisible();
});

/** Opens the invitation of somebody without account, by the ticket that belongs to their address. */
async function openInvitation(app: App, backend: SampleBackend): Promise<void> {
  // The mail has to come first, because the token in its link is what the request below presents
  // as proof of the address.
  await backend.post(ticketAccessApi.sendListEmail, { email: 'tessa@sample.test' });
  const orgAccess = { accessType: 'TICKET', orgTicketId: 'expo-MIVORA-T1005' } as const;
  const invitation = await backend.post(ticketAccessApi.createHyperlinkNoAuth, {
    orgId: 'expo',
    orgAccess,
    authLink: tokenOf(await backend.newestMail()),
  });
  // The check of `success` gives access to the hyperlink. Should the request be refused, the
  // address ends in "false", and the caller fails at its first step on the page.
  await app.open(`/#/action/${invitation.success && invitation.hyperlink}`);
}

test('an invitation by e-mail makes the account, and says why when it cannot', async ({ app, backend }) => {
  const { page } = app;
  await openInvitation(app, backend);
  const start = page.getByRole('button', { name: 'Start now!' });
  // Armed after the invitation has been opened, and used up by the first press. The second press
  // on the same page then makes the account.
  await backend.control('fail', { path: authApi.registerHyperlink.url, reason: 'RATE_LIMIT_EXCEEDED' });
  await start.click();
  await expect(page.getByRole('alert')).toHaveText('Rate limit exceeded, please try again later');
  await start.click();
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
});

test('an invitation whose account is made late leads into the event without another press', async ({ app, backend, page }) => {
  // Must come before the app loads, so that the timers it sets belong to the clock that the test
  // moves.
  await page.clock.install();
  await openInvitation(app, backend);
  // Holds back the answer to the registration until the returned function is called.
  const answer = await app.hold(authApi.registerHyperlink);
  const sent = page.waitForRequest(`**${authApi.registerHyperlink.url}`);
  await page.getByRole('button', { name: 'Start now!' }).click();
  // The clock may move only once the request is on its way. Run earlier, the time would pass
  // before the app had begun to wait for an answer.
  await sent;
  await page.clock.runFor(DEADLINE);
  await expect(page.getByRole('alert')).toContainText('We could not confirm whether this was done.');
  // Nothing is pressed after this: the late answer alone has to take the user from the alert into
  // the event.
  answer();
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
});

test('an invitation whose account is made although the answer is lost leads to the login, and then into the event', async ({
  app,
  backend,
}) => {
  const { page } = app;
  await openInvitation(app, backend);
  const start = page.getByRole('button', { name: 'Start now!' });
  // The backend makes the account and yet answers 504. To the app this looks the same as a
  // registration that did not happen, so it may only say that it does not know.
  await backend.control('fail', { path: authApi.registerHyperlink.url, isCarriedOut: true, status: 504 });
  await start.click();
  await expect(page.getByRole('alert')).toContainText('We could not confirm whether this was done.');
  // The account exists by now, so this press has to end at the login, with the address of the
  // invitation filled in.
  await start.click();
  await page.getByRole('heading', { name: 'Login', level: 1 }).waitFor();
  await expect(page.getByLabel('Email address')).toHaveValue('tessa@sample.test');
  await page.getByRole('button', { name: /^Login by email/ }).click();
  await page.getByRole('heading', { name: 'We have sent you an email!' }).waitFor();
  await app.open((await backend.newestMail()).link);
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  // Two presses, but one registration on the backend's record.
  expect(await backend.calls(authApi.registerHyperlink)).toHaveLength(1);
});

test('who only knows the number of a ticket has to prove its address first', async ({ app, backend }) => {
  const { page } = app;
  await app.open('/#/ngx-signin/ticket/email');
  await page.getByRole('button', { name: 'Enter join code' }).click();
  // The field for join codes takes the number of a ticket as well.
  await page.getByLabel('Enter join code').fill('T1006');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Verify ticket email' }).click();
  // A number can be guessed or read off somebody's ticket, so the screen gives away only the first
  // letter and the domain. The full address is found in the mail's token alone.
  await expect(page.getByText('your ticket email address p***@sample.test')).toBeVisible();
  expect(decodeHyperlink(tokenOf(await backend.newestMail()))).toMatchObject({ to: 'paul@sample.test' });
});

// The ticket belongs to the expo. An invitation to the expo that names Paul as its owner shows his
// address in full; the same invitation for the summit says nothing about this ticket, so the
// address stays masked.
for (const [orgId, shown] of Object.entries({ expo: 'paul@sample.test', summit: 'p***@sample.test' }))
  test(`who came with an invitation to ${orgId} reads the address of the expo ticket as ${shown}`, async ({ app, page }) => {
    const link = encodeHyperlink({ actionType: 'ORG_INVITE', orgId, ownerEmail: 'paul@sample.test', interactive: true }, 'x'.repeat(43));
    await app.open(`/#/ngx-signin/ticket/email/validate/${toBase64Url('expo-MIVORA-T1006')}?hyperlink=${link}`);
    await expect(page.getByText(`your ticket email address ${shown}`)).toBeVisible();
  });

test('a join code leads into its event, and an unknown one nowhere', async ({ app }) => {
  const { page } = app;
  await app.signIn('nina');
  await app.open('/#/ngx-signin/ticket/code');
  await page.getByLabel('Enter join code').fill('nothing');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('heading', { name: 'Code not found' })).toBeVisible();
  await expect(page.getByText('There is no event with the code “nothing”.')).toBeVisible();
  await page.getByRole('button', { name: 'Back', exact: true }).click();

  // Going back must keep the code, so that a typing error can be corrected instead of typed again.
  await expect(page.getByLabel('Enter join code')).toHaveValue('nothing');
  await page.getByLabel('Enter join code').fill('expo');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Join', exact: true }).click();
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
});

test('an invitation shows its event even if that is not public, and outlives a change of language', async ({ app, backend }) => {
  const { page } = app;
  // Changed before the page opens: the invitation has to be enough to show an event that is not
  // public.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  // In capitals, although the id of the event is "expo": the code is accepted in either case.
  await app.open('/join/EXPO');
  await page.getByText('Sample Expo').waitFor();
  await page.getByLabel('Language').selectOption('Deutsch');
  // The label itself is translated, so its German name shows that the change is complete. Only
  // then does it mean something that the event is still there.
  await page.getByLabel('Sprache').waitFor();
  await page.getByText('Sample Expo').waitFor();
});

test('the personal code of an invitation says whom it is for before anybody signs up', async ({ app, backend, page }) => {
  const { personalCode } = await invite(backend, { email: 'ada@sample.test' });
  await app.open('/#/ngx-signin/ticket/code');
  // The template makes text of the code, as `fill` takes only strings.
  await page.getByLabel('Enter join code').fill(`${personalCode}`);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Join', exact: true }).click();
  // The code reveals for whom it is, but not the whole address, since whoever types it has not
  // proved to be that person.
  await expect(page.getByText('This code is an invitation for a***@sample.test.')).toBeVisible();
});

test('who is invited in German gets the app and the account in German', async ({ app, backend, page }) => {
  const { inviteId } = await invite(backend, { email: 'ada@sample.test', locale: 'DE_DE' });
  // Sending needs the session of a user, here Olga, and picks the one invitation made above by its
  // id.
  await backend.post(inviteApi.send, { orgId: 'expo', selection: { mode: 'PICKED', ids: [inviteId] } }, await backend.as('olga'));
  await expect(() => backend.newestMail()).toPass(); // it is sent after the answer
  await app.open((await backend.newestMail()).link);
  await page.getByRole('button', { name: 'Jetzt starten' }).click();
  // The request follows the press, so the record is polled. The list is compared as a whole, which
  // also means that there is exactly one registration.
  await expect.poll(() => backend.calls(authApi.registerHyperlink)).toMatchObject([{ body: { locale: 'DE_DE' } }]);
  // Accepts "de" as well as a form with a region, such as "de-DE".
  await expect(page.locator('html')).toHaveAttribute('lang', /^de/);
});
