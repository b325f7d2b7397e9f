/*
 * Tests the session page in a real browser: its content and links, the favourite star, its
 * messages when a session cannot be shown, the list beside it, the survey and the choice of
 * language. The usual path is to sign in, open an address, change a session or the event in the
 * backend, and wait for the open page to follow without a reload. The first group runs once in a
 * desktop and once in a phone window, so its steps must suit both. Later tests set a window size
 * where the layout matters.
 */
import type { Page } from '@playwright/test';
import { MINUTE } from '../../src/core/time/time-units';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { answersShown, type App, expect, pendingRequests, phone, type SampleBackend, test } from '../fixtures';

const title = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * Playwright applies exact to strings and ignores it for patterns. So 'OK' must be the whole name,
 * while /^Favourite/ accepts whatever follows.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Null in place of fields removes the session, after which its page says that it does not exist.
 */
const change = (backend: SampleBackend, id: string, fields: object | null) => backend.control('change', { kind: 'session', id, fields });

/**
 * On a phone 'list' becomes /#/m/org/expo/program/list, from a width of 768 on the same without
 * /m. The width is read at each call, so set the window size first.
 */
const open = (app: App, path: string) => app.open(`/#${app.page.viewportSize()!.width < 768 ? '/m' : ''}/org/expo/program/${path}`);

async function openSession(app: App, eventId: string): Promise<void> {
  await app.signIn('anna');
  await open(app, `lecture/${eventId}`);
}

for (const device of ['desktop', 'phone'] as const)
  test.describe(`on a ${device}`, () => {
    // Called inside the describe block, this holds for the phone's run of the tests and leaves the
    // desktop's alone.
    if (device === 'phone') test.use(phone);

    test('shows a session with its text, parts and people, and leads to its room, speakers and exhibitors', async ({ app }) => {
      const { page } = app;
      await openSession(app, 'session0');
      await expect(title(page)).toHaveText('Cold chains, warm cities');
      const details = page.getByRole('tab', { name: 'Details' });
      await details.click(); // a phone opens it with its chat
      await expect(page.getByText('Three cities tried it, two kept it.')).toBeVisible();
      // The speaker is counted once while the part is closed and twice when it is open, because
      // the part names her too.
      await expect(button(page, /^Amara Lindqvist/)).toHaveCount(1);
      await page.locator('summary', { hasText: 'What the meters say' }).press('Enter');
      await expect(button(page, /^Amara Lindqvist/)).toHaveCount(2);
      expect(await violations(page)).toEqual([]);

      for (const [name, address] of [
        [/^Main Stage$/, /map\/ground\?map=active-room!room0/],
        [/^Sam Kilbride Head/, /\/samPrf$/],
        [/^Quayline/, /\/exhibitor0$/],
      ] as const) {
        await button(page, name).click();
        await expect(page).toHaveURL(address);
        await page.goBack();
        // Waits until the session is back before the next round looks for its button.
        await expect(title(page)).toHaveText('Cold chains, warm cities');
      }

      // End moves the focus to the last tab, and Enter then opens it, so the attendees are reached
      // by keyboard alone.
      await details.press('End');
      await page.keyboard.press('Enter');
      await expect(page.getByRole('tabpanel', { name: 'Attendees' }).getByText('Mateo Olivarez')).toBeVisible();
      expect(await violations(page)).toEqual([]);
    });

    test('marks a session by its star, and takes the mark back when the backend refuses', async ({ app, backend }) => {
      const { page } = app;
      await openSession(app, 'session7');
      const star = button(page, /^Favourite/);
      // Makes the update fail, which the page reports in a dialog before the star goes back to
      // unpressed. The refusal is spent by that one call: the second click succeeds without
      // anything being reset.
      await backend.control('fail', { path: favoriteApi.update.url, reason: 'FORBIDDEN' });
      await star.click();
      await button(page, 'OK').click();
      await expect(star).toHaveAttribute('aria-pressed', 'false');

      await star.click();
      await expect(star).toHaveAttribute('aria-pressed', 'true');
      // The name is taken from the page because the list is searched for it after the session has
      // been left.
      const name = await title(page).innerText();
      await open(app, 'list');
      await page.getByRole(device === 'phone' ? 'button' : 'switch', { name: 'Favourites' }).click();
      await expect(page.getByRole('article', { name, exact: true })).toBeVisible();
      // Shows that the filter is at work: without it this session would be listed as well.
      await expect(page.getByRole('article', { name: 'Cold chains, warm cities', exact: true })).toBeHidden();
    });

    test('shows the seat of who comes by a link, and follows what the organisers do', async ({ app, backend }) => {
      const { page } = app;
      await app.withoutHeartbeat();
      await openSession(app, 'session1');
      await expect(button(page, /^(Participating|Joining online)/)).toBeVisible();

      // The offset makes this 09:00 UTC, and 45 minutes later the session ends at 09:45 UTC. The
      // page must show 10:00 to 10:45, the local time of that offset.
      const start = Date.parse('2041-03-11T10:00+01:00');
      await change(backend, 'session1', { period: { start, end: start + 45 * MINUTE }, orgRoomId: 'room1' });
      // \s also matches the narrow and no-break spaces that date formatting may put in, where a
      // plain space in the pattern would not.
      await expect(page.getByText(/10:00\s–\s10:45\sAM \| 11 March 2041/)).toBeVisible();
      await expect(button(page, 'Room Aspen')).toBeVisible();

      await change(backend, 'session1', { eventState: 'CANCELED' });
      await expect(title(page)).toHaveCSS('text-decoration-line', 'line-through');
      await change(backend, 'session1', null);
      await expect(page.getByText('This session does not exist')).toBeVisible();
    });

    test('says why a session cannot be shown', async ({ app }) => {
      const { page } = app;
      await openSession(app, 'session11'); // a draft
      await expect(page.getByText('You do not have access to this session')).toBeVisible();
      await button(page, 'Show the programme').click();
      await expect(page).toHaveURL(/program\/list$/);

      // Both calls are cut off, since a session could reach the page through either. This must
      // happen before the page is opened.
      for (const { url } of [lectureApi.read, lectureApi.list]) await page.route(`**${url}`, (route) => route.abort());
      await openSession(app, 'session2');
      await expect(page.getByText('The session could not be loaded.')).toBeVisible();
      // Nothing but the blockade is lifted here. The page has to try again by itself, as the test
      // neither reloads nor presses a button.
      await page.unrouteAll();
      await expect(title(page)).toHaveText('Cargo bikes after the pilot phase');
    });

    test('takes markup in a name for text, and a script for no survey', async ({ app, backend }) => {
      const { page } = app;
      // Read as HTML, this would create an image that fails to load and so runs its handler. Read
      // as text, it appears in the title letter by letter.
      const name = '<img src=x onerror=alert(1)>';
      const alerts: string[] = [];
      // Once there is a listener, Playwright leaves dialogs to it, and one left open would block
      // the page. So it notes the message and dismisses the dialog.
      page.on('dialog', (dialog) => void (alerts.push(dialog.message()), dialog.dismiss()));
      await change(backend, 'session0', { name: { EN_US: name }, orgSurveyUrl: 'javascript:alert(1)//polls' });
      await openSession(app, 'session0');
      await expect(title(page)).toHaveText(name);
      await expect(button(page, /^Participate/)).toBeVisible();
      // The title and the button above are awaited first, so the zero is counted on a finished
      // page. It covers the image, a frame and the button of the survey.
      await expect(page.locator('iframe, img[src=x]').or(button(page, 'Live poll'))).toHaveCount(0);
      expect(alerts).toEqual([]);
    });
  });

test('keeps its place while the attendees are shown', async ({ app }) => {
  const { page } = app;
  await page.setViewportSize({ width: 1440, height: 720 });
  // Starts before the sign-in so that it sees the requests from the beginning. The test waits on
  // it before measuring, since content that arrives late would shift the tabs.
  const pending = pendingRequests(page);
  await app.signIn('olga');
  await open(app, 'lecture/session1');
  const details = page.getByRole('tab', { name: 'Details' });
  await details.waitFor();
  await answersShown(page, pending);
  await page.getByRole('tabpanel').evaluate((panel) => panel.scrollIntoView({ block: 'end' }));
  const place = await details.boundingBox();
  await page.getByRole('tab', { name: 'Attendees' }).click();
  await expect(page.getByRole('tabpanel').getByRole('listitem').first()).toBeVisible();
  await details.click();
  await expect(page.getByText('Language', { exact: true })).toBeVisible();
  // Position and size must match exactly. The attendees may take less height than the details, and
  // the page must not lose its scroll position over that.
  expect(await details.boundingBox()).toEqual(place);
});

test.describe('the list beside a session', () => {
  const sideList = (page: Page) => page.getByRole('region', { name: 'Sessions' });
  const selected = (page: Page) => sideList(page).locator('[aria-current]');

  test('stays as it is while the user hops, and leads back to the programme', async ({ app }) => {
    const { page } = app;
    await page.setViewportSize({ width: 1440, height: 700 });
    await app.signIn('olga');
    await open(app, 'list');
    await button(page, 'Cold chains, warm cities').click();
    await expect(selected(page)).toHaveText('Cold chains, warm cities');
    // Puts the list into a state other than its first one, so that a list built anew after the hop
    // would give itself away by its heading.
    await button(page, 'Show all').click();
    await expect(sideList(page).getByRole('heading', { name: 'All sessions' })).toBeVisible();
    await page.getByText('Presented by').scrollIntoViewIfNeeded();
    // The session's video goes on in a small window, for which the list makes room.
    await page.getByRole('region', { name: 'Cold chains, warm cities' }).getByRole('button', { name: 'Close' }).click();

    const next = button(page, 'Build a kerb plan in ninety minutes');
    await next.hover(); // scrolls to it, and waits until it stands still
    // The handle is bound to this very card. If the list were rendered afresh, the old node would
    // have no box, and undefined would not equal the place noted here.
    const [card, place] = [await next.elementHandle(), await next.boundingBox()];
    // Returns a handle to a live array in the page, which goes on filling after this call. Its
    // length is read at the end.
    const skeletons = await page.evaluateHandle(() => {
      const seen: Element[] = [];
      // Looks for placeholders after every change to the document, so even one that is gone before
      // the next expectation is caught. It must be in place before the click.
      new MutationObserver(() => seen.push(...document.querySelectorAll('.mv-bone'))).observe(document, { subtree: true, childList: true });
      return seen;
    });
    await next.click();

    await expect(title(page)).toHaveText('Build a kerb plan in ninety minutes');
    await expect(title(page)).toBeInViewport();
    await expect(selected(page)).toHaveText('Build a kerb plan in ninety minutes');
    await expect(sideList(page).getByRole('heading', { name: 'All sessions' })).toBeVisible();
    expect((await card?.boundingBox())?.y).toBe(place?.y);
    expect(await skeletons.evaluate(({ length }) => length)).toBe(0);

    await sideList(page).getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL(/program\/list$/);
  });

  test('shows the session of a link, however late or past it is', async ({ app }) => {
    const { page } = app;
    await openSession(app, 'session13');
    await expect(selected(page)).toBeInViewport();
    // The session is well down the list, yet in view without any scrolling by the test.
    await expect(sideList(page).getByRole('heading', { name: 'Upcoming' })).toBeVisible();

    await open(app, 'lecture/session2');
    await expect(selected(page)).toHaveText('Cargo bikes after the pilot phase');
    await expect(selected(page)).toBeInViewport();
    await button(page, 'Hide past').click();
    // Hiding past sessions applies to the open one too: it leaves the list while its page stays.
    await expect(selected(page)).toHaveCount(0);
  });

  test('opens over the session in a narrow window, until one is chosen', async ({ app }) => {
    const { page } = app;
    // At 900 the window is too narrow for a list beside the session, but still above 768, so the
    // desktop address is used.
    await page.setViewportSize({ width: 900, height: 700 });
    await openSession(app, 'session13');
    await button(page, 'Sessions').click();
    await expect(selected(page)).toBeInViewport();
    // Leaves out the current session, as choosing that would not change the address. Of the others
    // the last one is taken.
    await sideList(page).getByRole('article').getByRole('button').and(page.locator(':not([aria-current])')).last().click();
    await expect(sideList(page)).toBeHidden();
    await expect(page).not.toHaveURL(/session13$/);
  });
});

test('keeps the answers in a survey while its session changes, and closes and opens it', async ({ app, backend }) => {
  const { page } = app;
  await openSession(app, 'session21');
  // contentFrame reaches into the survey's frame. The tick lives in that document alone, so a
  // frame that was loaded again would lose it.
  const answer = page.getByTitle('Live poll').contentFrame().getByLabel('Cargo bikes');
  await answer.check();
  await change(backend, 'session21', { name: { EN_US: 'Forty vans' } });
  // The new title proves that the change has arrived. Checked any earlier, the answer would still
  // be there in any case.
  await expect(title(page)).toHaveText('Forty vans');
  await expect(answer).toBeChecked();
  const tab = page.waitForEvent('popup'); // for sites that refuse the frame
  await page.getByRole('link', { name: 'Open in a new tab' }).click();
  await expect((await tab).getByLabel('Cargo bikes')).toBeVisible();

  await button(page, 'Close').click();
  await expect(page.locator('iframe')).toBeHidden();
  // Closing returns the focus to the button that opens the survey, which is what lets the Enter
  // below open it again.
  await expect(button(page, 'Live poll')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(answer).toBeVisible();
});

test.describe('in German', () => {
  test.use({ locale: 'de-DE' });

  test('shows the session in English as soon as the event has no German any more, and the reverse', async ({ app, backend }) => {
    // Replaces the event's whole list of languages, so a language left out is withdrawn from it.
    const languages = (locales: readonly string[]) => backend.control('change', { kind: 'event', id: 'expo', fields: { locales } });
    await app.signIn('ben');
    await open(app, 'lecture/session0');
    await expect(title(app.page)).toHaveText('Kühlketten, warme Städte');
    await languages(['EN_US']);
    await expect(title(app.page)).toHaveText('Cold chains, warm cities');
    // English comes first in the list, yet German is shown again: the browser's language decides,
    // not the order.
    await languages(['EN_US', 'DE_DE']);
    await expect(title(app.page)).toHaveText('Kühlketten, warme Städte');
  });
});
