/*
 * Browser tests for saving while the backend's answers are lost or late. The first aborts a form's
 * request, later replays it to the backend itself, and expects the form to finish without another
 * press. The second holds back the first request of a change while a second change is made, and
 * the third holds back the call that opens a discussion. `changes` lists, for each user, the
 * screen, the call and how to alter it; each entry becomes one step. The steps of a test share a
 * page, so each removes its routes before the next begins.
 */
import type { Page, Request } from '@playwright/test';
import { as, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { SECOND } from '../../src/core/time/time-units';
import { accountApi } from '../../src/repositories/account/account.api';
import { ballotApi } from '../../src/repositories/ballot/ballot.api';
import { vendorBoothRosterApi } from '../../src/repositories/booth-roster/vendor-booth-roster.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { favoriteNoteApi } from '../../src/repositories/favorite/favorite-note.api';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { answersShown, expect, pendingRequests, test } from '../fixtures';

const error = (page: Page) => page.getByText(/Network connection failed|We could not confirm whether/).filter({ visible: true });
const save = (page: Page) =>
  page
    .getByRole('button', { name: /^(Save|Send)\b/ })
    .filter({ visible: true })
    .first();

test('what is done after the connection was cut off ends like any other save', async ({ app, backend, page }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const lunch = await anna.arrange();
  const poll = await ben.arrange({ periodCollection: { periods: [inHours(30), inHours(40)] } });
  const dialog = page.getByRole('dialog');
  const rows = [
    { address: '/settings/account', call: accountApi.update, change: () => page.getByLabel('Last name').fill('Winter') },
    { address: '/inbox/edit-group/elmsund', call: groupApi.update, change: () => dialog.getByLabel('Group name').fill('Winter') },
    {
      address: `/agenda/event/${lunch}`,
      press: 'Change place',
      call: eventApi.location,
      change: () => dialog.getByRole('textbox').fill('Winter'),
    },
    // The last vote, which closes the poll.
    {
      address: `/agenda/event/${poll}`,
      press: 'Vote',
      call: ballotApi.vote,
      change: () => dialog.getByRole('radio', { name: 'Yes' }).first().click(),
    },
    {
      who: 'vera',
      address: booth,
      press: 'Edit contact information',
      call: vendorApi.update,
      change: () => dialog.getByLabel('General phone number').fill('+49 555 7'),
    },
  ];
  // Rows without `who` run as whoever signed in last, so the row that signs in somebody else has
  // to stay at the end.
  await app.signIn('anna');

  for (const { who, address, press, call, change } of rows)
    await test.step(address, async () => {
      if (who) await app.signIn(who);
      await app.openScreen(address);
      if (press) await page.getByRole('button', { name: press, exact: true }).click();
      await change();
      const requests: Request[] = [];
      // While this route stands, the backend never sees the change; the test keeps the request to
      // deliver it later.
      await page.route(`**${call.url}`, (route) => {
        requests.push(route.request());
        return route.abort();
      });
      await save(page).click();
      await expect(error(page)).toBeVisible();

      // The route has to go before the replay: otherwise whatever the app itself still sends to
      // this address would go on being aborted.
      await page.unrouteAll();
      const [request] = requests;
      // The page's own request, with the same headers and body, now arrives after all. Nothing is
      // pressed after it, so the app has to find out by itself that the change is stored, take the
      // message away and close the dialog.
      await page.request.post(request!.url(), { headers: await request!.allHeaders(), data: request!.postDataBuffer()! });
      await expect(error(page)).toHaveCount(0);
      await expect(dialog).toHaveCount(0);
    });
});

interface Change {
  readonly address: string;
  readonly press?: string | RegExp;
  readonly call: { readonly url: string };
  /** Without a button to save, each change is sent by itself. */
  readonly sendsItself?: boolean;
  readonly change: (page: Page, text: string) => Promise<unknown>;
}

/**
 * The first test uses this too, although it stands above: its body runs only after the whole
 * module has been loaded.
 */
const booth = '/org/expo/vendor/exhibitor/exhibitor0';
/**
 * Fills the labelled field, or the first text box if no label is given. `last` takes whichever of
 * dialog and main area comes later in the document, so an open dialog that follows the main area
 * wins.
 */
const type = (label?: string | RegExp) => (page: Page, text: string) => {
  const scope = page.getByRole('dialog').or(page.getByRole('main')).last();
  return (label ? scope.getByLabel(label) : scope.getByRole('textbox')).first().fill(text);
};

const changes: Readonly<Record<string, Readonly<Record<string, Change>>>> = {
  anna: {
    'the last name': { address: '/settings/account', call: accountApi.update, change: type('Last name') },
    "a group's name": { address: '/inbox/edit-group/elmsund', call: groupApi.update, change: type('Group name') },
    'a private note': { address: booth, press: 'Add a note', call: favoriteNoteApi.update, change: type() },
    votes: {
      address: '/agenda/event/meeting2',
      press: /^Vote$|^Change my votes$/,
      call: ballotApi.vote,
      // A vote has no text, so the two texts are mapped to two answers: 'Winter' votes No,
      // 'Summer' votes Yes. The two requests then differ, as the test demands.
      change: (page, text) =>
        page
          .getByRole('radio', { name: text === 'Winter' ? 'No' : 'Yes' })
          .first()
          .click(),
    },
    'other times': {
      address: '/agenda/event/meeting0',
      press: 'Propose another time',
      call: eventApi.proposeTimes,
      // The text is ignored. The second click still has to change what is proposed, because the
      // test compares the two request bodies.
      change: (page) =>
        page
          .getByRole('button', { name: /Make suggestion$/ })
          .last()
          .click(),
    },
    'a favourite': {
      address: booth,
      call: favoriteApi.update,
      sendsItself: true,
      change: (page) =>
        page
          .getByRole('button', { name: /^Favou?rite/ })
          .first()
          .click(),
    },
  },
  olga: { "the event's name": { address: '/org/expo/admin/general/settings', call: organizationApi.update, change: type(/^Event name/) } },
  vera: {
    "an exhibitor's description": { address: booth, press: 'Edit description', call: vendorApi.update, change: type() },
    'hours for meetings': {
      address: '/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH',
      call: vendorBoothRosterApi.update,
      sendsItself: true,
      change: (page) => page.getByRole('button', { name: '12:00 PM, slot 2', exact: true }).click(),
    },
  },
};

for (const [who, rows] of Object.entries(changes))
  test(`${who}: what was saved last stays, also if the backend is slow with what was saved before`, async ({ app, page }) => {
    // The clock is replaced before the app starts, so that the timers the app sets are under the
    // test's control.
    await page.clock.install();
    const pending = pendingRequests(page);
    await app.signIn(who);
    for (const [name, { address, press, call, sendsItself, change }] of Object.entries(rows))
      await test.step(name, async () => {
        await app.openScreen(address);
        if (press) await page.getByRole('button', { name: press }).first().click();
        let answer = () => {};
        // The function given to a promise runs at once, so `answer` is the real release function
        // before the route can be reached.
        const held = new Promise<void>((resolve) => (answer = resolve));
        const sent: (string | null)[] = [];
        await page.route(`**${call.url}`, async (route) => {
          // `push` returns the new length, so only the first request is held and a later one would
          // pass at once. If the app sent the second change too early, it would overtake the
          // first, and the older text would be stored last.
          if (sent.push(route.request().postData()) === 1) await held;
          return route.continue();
        });
        await change(page, 'Winter');
        if (!sendsItself) await save(page).click();
        await page.clock.runFor(4 * SECOND);
        await expect.poll(() => sent.length).toBe(1);
        // Forms are given 29 seconds in all, 4 and then 25, after which the user must have been
        // told. Changes that send themselves are not checked for a message here.
        if (!sendsItself) {
          await page.clock.runFor(25 * SECOND);
          await expect(error(page).first()).toBeVisible();
        }
        await change(page, 'Summer');
        if (!sendsItself) await save(page).click();
        await page.clock.runFor(4 * SECOND);
        // Still one request, although the second change is made and its delay has passed: the app
        // has to keep it back until the first is answered.
        expect(sent, `${name}: the second waits`).toHaveLength(1);

        answer();
        await expect.poll(() => sent.length).toBe(2);
        // Different bodies prove that the second request carries the later change and is no
        // repetition of the first.
        expect(sent[1]).not.toBe(sent[0]);
        await answersShown(page, pending);
        await expect(error(page)).toHaveCount(0);
        await page.unrouteAll({ behavior: 'ignoreErrors' });
      });
  });

test('a slow backend opens a discussion once, and the dialog closes as usual', async ({ app, backend, page }) => {
  const { url } = lectureApi.createImmediate;
  await page.clock.install();
  await app.signIn('anna');
  await app.openScreen('/org/expo/unconference/now');
  await page.getByRole('button', { name: 'Start new discussion' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('Night trains');

  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  // The backend gets the request only once it is released. The fetch is made by Playwright and not
  // by the page, so it goes out even if the page has stopped waiting.
  await page.route(`**${url}`, (route) => held.then(async () => route.fulfill({ response: await route.fetch() })));
  // The wait starts before the click and is awaited after it; started later, it could miss the
  // request.
  const sent = page.waitForRequest(`**${url}`);
  await dialog.getByRole('button', { name: 'OK' }).click();
  await sent;
  await page.clock.runFor(35 * SECOND);
  const doubt = dialog.getByText('We could not confirm whether');
  await expect(doubt).toBeVisible();
  answer();
  await expect(dialog).toHaveCount(0);
  // The dialog has closed without a second press, and the backend must have been called just once:
  // the app may look for the result, but not send the discussion again.
  expect(await backend.calls({ url })).toHaveLength(1);
});
