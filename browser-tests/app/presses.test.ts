/*
 * Checks on a desktop and on a phone what presses set off. The first test puts
 * `allowOnlyInPresses` into the page, walks through the rows of `actions`, and compares what the
 * page has asked for with what the row needs. The second one goes through `openers` and presses
 * each twice, slowly and quickly, to see that the second press does not close what the first has
 * opened.
 */
import type { Page } from '@playwright/test';
import { expect, phone, test } from '../fixtures';
import { allowOnlyInPresses, asked, type Guarded } from '../presses';

/**
 * Rows give names alone; a name may belong to a control of any of these roles.
 */
const roles = ['button', 'menuitem', 'tab', 'link'] as const;

/**
 * One row of the table: a screen, the presses that lead to the request, and the request itself.
 * The presses run in order, and the whole row must end in exactly one request.
 */
interface Action {
  readonly needs: Guarded;
  readonly at: string;
  /** The names of what to press, one after the other. */
  readonly press: readonly (string | RegExp)[];
  /**
   * Left out where the row holds for both devices.
   */
  readonly only?: 'desktop' | 'phone';
  /** Comes before the first press. */
  readonly prepare?: (page: Page) => Promise<unknown>;
}

const chat = '/inbox/chat/PAIR-anna-ben';
const notes = '/inbox/chat/PAIR-anna-anna';
const amara = '/org/expo/participants/participant/person0Prf';
const place = 'Hall 3, gate 7';

/** What opens menus, sheets and dialogs, each in a way of its own. */
const openers: readonly Pick<Action, 'at' | 'press' | 'only'>[] = [
  { at: '/org/expo/news/post/post4', press: [/^(Post menu|More)$/] },
  { at: '/agenda/event/meeting0', press: [place] },
  { at: chat, press: ['Add to the chat'], only: 'phone' },
  { at: chat, press: ['New chat'], only: 'desktop' },
  { at: '/org/expo/unconference/now', press: ['What is this?'], only: 'phone' },
  { at: '/org/expo/home', press: [/^Sample Expo/] },
];

/**
 * Written into `session1` at the start of the first test, for the row that presses `Enter session`
 * on that lecture.
 */
const call = { phone: 'EVERYONE', phoneType: 'URL', phoneProvider: { url: 'https://calls.test/kerbs' } };

/**
 * Sends the address as a message, which gives the row something of that name to press.
 */
async function writeAddress(page: Page): Promise<void> {
  await page.getByRole('textbox').last().fill('nobody@harbour.test');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Send' }).click();
}

/** On a phone, it is below the message. */
const openMessageMenu = (page: Page) =>
  page
    .getByRole('button', { name: /^Message menu/ })
    .last()
    .press('Enter');

/** The invitation below the e-mail grows with each answer, last with what else is on its day, and moves the e-mail away from a press. */
const untilInvitationShown = (page: Page) => page.getByText('appointment on this day').waitFor();

/** Everything that browsers allow only during a press, apart from buttons that ask for it themselves. */
const actions: Readonly<Record<string, readonly Action[]>> = {
  anna: [
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Files'] },
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Camera'], only: 'phone' },
    { needs: 'file dialog', at: chat, press: ['Add to the chat', 'Photos and videos'], only: 'phone' },
    { needs: 'clipboard', at: chat, press: ['Copy text'], prepare: openMessageMenu },
    { needs: 'clipboard', at: notes, press: ['nobody@harbour.test'], prepare: writeAddress },
    { needs: 'new tab', at: '/inbox/chat/PAIR-anna-person13', press: [/Open email$/], only: 'phone', prepare: untilInvitationShown },
    { needs: 'file dialog', at: '/agenda/event/meeting4', press: ['Add picture'] },
    { needs: 'clipboard', at: '/agenda/event/meeting0', press: [place, 'Copy'] },
    { needs: 'new tab', at: '/agenda/event/meeting0', press: [place, 'Guide me there'] },
    { needs: 'new tab', at: '/org/expo/program/lecture/session5', press: ['Room Aspen'] },
    { needs: 'new tab', at: '/org/expo/program/lecture/session1', press: ['Enter session'] },
    { needs: 'clipboard', at: '/org/expo/news/post/post4', press: [/^(Post menu|More)$/, 'Copy link'] },
    { needs: 'sound', at: amara, press: ['Play'], only: 'desktop' },
    { needs: 'sound', at: amara, press: ['Files', 'Play'], only: 'phone' },
    { needs: 'sound', at: '/org/expo/vendor/exhibitor/exhibitor1', press: ['Play the video'] },
    { needs: 'compass', at: '/org/expo/map/site', press: ['Show my position'] },
  ],
  olga: [
    { needs: 'clipboard', at: amara, press: ['Copy speaker link'] },
    { needs: 'file dialog', at: '/org/expo/news', press: ['Photo'], only: 'desktop' },
    { needs: 'file dialog', at: '/m/org/expo/news/list', press: ['Photo'], only: 'phone' },
  ],
};

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    // Position and permission are set beforehand, so that `Show my position` is not held up by a
    // question from the browser.
    test.use({ ...options, permissions: ['geolocation'], geolocation: { longitude: 8.75, latitude: 53.1 } });

    for (const [who, rows] of Object.entries(actions))
      test(`what ${who} may do only during a press waits for nothing`, async ({ app, backend, page }) => {
        await backend.control('change', { kind: 'session', id: 'session1', fields: call });
        // Comes before the login, since an init script takes effect only in pages that load after
        // it was added.
        await page.addInitScript(allowOnlyInPresses);
        await app.signIn(who);
        // A row without `only` takes the current device as its default and passes the check below.
        // A row for `phone` is skipped on the desktop, and the other way round.
        for (const { needs, at, press, only = device, prepare } of rows) {
          if (only !== device) continue;
          await test.step(press.join(', '), async () => {
            await app.openScreen(at);
            await prepare?.(page);
            for (const name of press) {
              // `exact` applies to names given as text. Playwright ignores it for patterns, so
              // those bring their own `^` and `$`.
              const controls = roles.map((role) => page.getByRole(role, { name, exact: true }));
              // Joins the four locators into one that matches any of the roles, then takes the
              // last visible match. An entry in a menu that opened over the page usually comes
              // later in the document than a control of the same name below it. Without `last`,
              // two matches would make the click fail.
              await controls
                .reduce((all, it) => all.or(it))
                .filter({ visible: true })
                .last()
                .click();
            }
            // Kept outside the polled function, so that what several rounds report adds up. The
            // list only grows: once a wrong or surplus request is in it, it can no longer equal
            // the one that is needed.
            const heard: string[] = [];
            const listen = async () => {
              heard.push(...(await asked(page)));
              return heard;
            };
            await expect.poll(listen).toEqual([needs]);
          });
        }
      });

    test('a double press leaves open what it opens', async ({ app, page }) => {
      await app.signIn('anna');
      const opened = page.locator('.cdk-overlay-backdrop');
      for (const { at, press, only = device } of openers) {
        if (only !== device) continue;
        await test.step(at, async () => {
          await app.openScreen(at);
          const opener = page.getByRole('button', { name: press[0] }).filter({ visible: true }).last();
          // Looks one frame and 50 ms after the press, when a mistaken closing would have begun;
          // at once, the backdrop would still be there in either case. The count of one also rules
          // out a second copy on top.
          const expectOpen = async () => {
            await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 50))));
            await expect(opened).toHaveCount(1);
            await expect(opened).toHaveClass(/showing/);
          };
          await opener.click();
          await expect(opened).toBeVisible();
          // The second half of a double press, made by hand once the backdrop is up. The pointer
          // has not moved since the click, so the press lands on whatever now covers the opener.
          await page.mouse.down({ clickCount: 2 });
          await page.mouse.up({ clickCount: 2 });
          await expectOpen();
          await page.keyboard.press('Escape');
          // The quick double press needs a page with nothing open, or it would hit the backdrop
          // instead of the opener.
          await expect(opened).toHaveCount(0);
          await opener.dblclick(); // faster than the page
          await expectOpen();
        });
      }
    });
  });
