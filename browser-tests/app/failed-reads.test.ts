/// <reference lib="dom" />
import type { Call } from '../../src/core/requests/call';
import { catalogApi } from '../../src/repositories/catalog/catalog.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { contactApi, orgContactApi } from '../../src/repositories/contact/contact.api';
import { craftConfigApi } from '../../src/repositories/craft-config/craft-config.api';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { formatApi } from '../../src/repositories/format/format.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureFormApi } from '../../src/repositories/lecture-form/lecture-form.api';
import { mapSearchApi } from '../../src/repositories/map/map.api';
import { markConfigApi } from '../../src/repositories/mark-config/mark-config.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { phoneTrackApi } from '../../src/repositories/phone/phone.api';
import { productApi } from '../../src/repositories/product/product.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { spotApi } from '../../src/repositories/spot/spot.api';
import { vendorAnalyticsApi } from '../../src/repositories/vendor/vendor-analytics.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { answersShown, expect, pendingRequests, test } from '../fixtures';
import { screens } from '../screens';

/**
 * The general notice: most rows expect it, and some tests below check that it stays away where a
 * more fitting message is shown.
 */
const notice = 'Some of this page could not be loaded. We keep trying.';
const failedList = 'The list could not be loaded.';

/**
 * One read that fails on one screen, with the texts that must be there, must be absent, and must
 * come once the read works again.
 */
interface Row {
  /**
   * Starts at the slash, as the test puts `/#` before it.
   */
  readonly address: string;
  readonly user: string;
  /** The read that fails. */
  readonly call: Pick<Call<object, object>, 'url'>;
  /** What the page says of it. */
  readonly says?: string;
  /** What it must not claim meanwhile. */
  readonly claim: string;
  /** What is there when the backend works again. */
  readonly content: string;
}

/**
 * `claim` and `content` are compared as whole texts. With `productApi.vendorList` failing, "0 /
 * 10" would pass off an unknown number as zero, where the truth is "7 / 10". In the last row the
 * claim is the general notice itself, because a list that reports its own failure must not be
 * joined by a second message. "Notifications" is both claim and content: it has to be missing
 * until the chats can be read.
 */
const rows: readonly Row[] = [
  { address: '/org/expo/unconference/now', user: 'anna', call: chatApi.blurbs, claim: 'Start discussion', content: 'Room is full' },
  { address: '/org/expo/unconference/now', user: 'anna', call: phoneTrackApi.list, claim: 'Nobody is there', content: 'Room is full' },
  { address: '/inbox/profile/GROUP-elmsund', user: 'anna', call: groupApi.read, claim: 'Member', content: 'Administrator' },
  {
    address: '/org/expo/vendor/exhibitor/exhibitor0',
    user: 'vera',
    call: productApi.vendorList,
    claim: '0 / 10',
    content: '7 / 10',
  },
  { address: '/org/expo/program/list', user: 'anna', call: orgProfileApi.read, claim: 'No sessions', content: 'Cold chains, warm cities' },
  { address: '/org/expo/program/list', user: 'anna', call: chatApi.list, claim: 'Notifications', content: 'Notifications' },
  {
    address: '/org/expo/program/lecture/session0',
    user: 'olga',
    call: enrollmentApi.checkInCount,
    claim: '0 / 800 Checked in',
    content: '3 / 800 Checked in',
  },
  {
    address: '/org/expo/admin/product/list',
    user: 'olga',
    call: productApi.readSource,
    claim: 'Nothing here yet',
    content: 'Unpublished',
  },
  {
    address: '/org/expo/admin/lecture/list',
    user: 'olga',
    call: lectureFormApi.read,
    says: failedList,
    claim: notice,
    content: 'Cold chains, warm cities',
  },
];

// The URL of the call belongs in the title, since some addresses occur twice and Playwright does
// not accept two tests of the same name in a file.
for (const { address, user, call, says = notice, claim, content } of rows)
  test(`${address} says that a part is missing, claims nothing of it, and completes itself: ${call.url}`, async ({
    app,
    backend,
    page,
  }) => {
    // Ordered before the sign-in, so that even the first read fails, and often enough to outlast
    // the repeated attempts of the page.
    await backend.control('fail', { path: call.url, status: 500, times: 1000 });
    await app.signIn(user);
    await app.open(`/#${address}`);
    await expect(page.getByText(says)).toBeVisible();
    // Checked after the notice has appeared, since a page that is still empty would claim nothing
    // either.
    await expect(page.getByText(claim, { exact: true })).toHaveCount(0);
    // The page is not reloaded, so it has to repeat the read by itself.
    await backend.control('reset', {});
    await expect(page.getByText(content, { exact: true }).first()).toBeVisible();
    await expect(page.getByText(says)).toHaveCount(0);
  });

// Here the call succeeds but its records lack their content, which the page must not take for a
// complete answer. What it can still show, such as the name in the first row, has to remain.
for (const [address, call, kept, content] of [
  ['/org/expo/vendor/exibitors', vendorApi.read, 'Amberhaul Capital', 'Leasing and early investment'],
  ['/org/expo/vendor/exhibitor/exhibitor0', organizationApi.read, '', 'Small electric vans and cargo bikes'],
] as const)
  test(`${address} says that records came without their content, and completes itself: ${call.url}`, async ({ app, page }) => {
    await page.route(`**${call.url}`, async (route) => {
      const text = await (await route.fetch()).text();
      // Renaming the key leaves valid JSON with all records in place, while nothing is found under
      // `model` any more.
      await route.fulfill({ contentType: 'application/json', body: text.replaceAll('"model":{', '"other":{') });
    });
    await app.signIn('anna');
    await app.open(`/#${address}`);
    await expect(page.getByText(notice)).toBeVisible();
    if (kept) await expect(page.getByText(kept)).toBeVisible();
    // Waits for handlers that are still running, so that none is cut off halfway. Later reads get
    // the real answers.
    await page.unrouteAll({ behavior: 'wait' });
    await expect(page.getByText(content).first()).toBeVisible();
    await expect(page.getByText(notice)).toHaveCount(0);
  });

test('a lost connection is said once, also in a Wi-Fi that wants a login first', async ({ app, context, page }) => {
  const lost = page.getByText('No network connection. Some of this may be out of date.');
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await app.userButton.waitFor();
  await context.setOffline(true);
  await expect(lost).toBeVisible();
  // A lost connection explains the failed reads, so the general notice must not appear beside it.
  await expect(page.getByText(notice)).toHaveCount(0);
  await context.setOffline(false);
  await expect(lost).toHaveCount(0);
  // Such a Wi-Fi answers every call with status 200 and a login page. The browser counts as
  // online, so the app has to notice it by the HTML that comes in place of JSON.
  await page.route('**/api/**', (route) => route.fulfill({ contentType: 'text/html', body: '<title>Welcome to our Wi-Fi</title>' }));
  // Opens another list, so that there is something new to read through this network.
  await app.open('/#/org/expo/participants/list/participants');
  await expect(lost).toBeVisible();
  await page.unrouteAll();
  await expect(lost).toHaveCount(0);
});

// The texts are compared exactly because the short one is also the beginning of the long one.
for (const [user, address, says] of [
  ['', '/', 'No network connection'],
  ['anna', '/onboarding', 'No network connection'],
  ['', '/ngx-shop/expo', 'No network connection. Some of this may be out of date.'],
] as const)
  test(`${address} says that the connection is lost to who only looks`, async ({ app, context, page }) => {
    if (user) await app.signIn(user);
    await app.open(`/#${address}`);
    // Waits for the element to be attached rather than visible, as it may have nothing to show
    // yet. It has to be there before the connection goes, for afterwards nothing more can be
    // loaded.
    await page.locator('mv-failed-reads').waitFor({ state: 'attached' });
    await context.setOffline(true);
    await expect(page.getByText(says, { exact: true })).toBeVisible();
    await context.setOffline(false);
    await expect(page.getByText(says, { exact: true })).toHaveCount(0);
  });

test('where an ad blocker drops a call, the page says so in place of promises', async ({ app, page }) => {
  // An aborted request ends without any answer, as a blocked one does, while the other calls go
  // through.
  await page.route(`**${vendorAnalyticsApi.search.url}`, (route) => route.abort());
  await app.signIn('olga');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  await expect(page.getByText('An ad blocker or your network may be stopping it.')).toBeVisible();
  await expect(page.getByText(notice)).toHaveCount(0);
});

/** What most screens only look up: the names of people, rooms, exhibitors, … */
const lookups: readonly Pick<Call<object, object>, 'url'>[] = [
  ...[roomApi.list, roomApi.read, formatApi.list, spotApi.read, mapSearchApi.query],
  ...[contactApi.read, orgContactApi.read, orgProfileApi.read, enrollmentApi.list, chatApi.blurbs, phoneTrackApi.list],
  ...[vendorApi.read, productApi.vendorList, catalogApi.list, markConfigApi.read, craftConfigApi.read],
];
/**
 * The slash at the end is required, so `/org/expo/info/info` fits but `/org/expo` alone does not.
 */
const looksUp = /^\/(org\/expo|inbox|agenda|ngx-form)\//;
/**
 * Finds texts that begin with a zero or a word of absence. The word boundary matters: "0 / 10" and
 * "No sessions" fit, "10 / 10", "09:00" and "Notifications" do not.
 */
const nothing = /^(0|none)\b|^(no|nobody|nothing|not available)\b/i;

for (const who of ['anna', 'olga'])
  test(`no screen of ${who} says that there is nothing where it could not be read`, async ({ app, backend, page }) => {
    // Leaves out screens that exist just for phones, need preparation or lie outside the areas
    // above.
    const addresses = screens[who]!.flatMap((it) => (it.only === 'phone' || it.prepare || !looksUp.test(it.address) ? [] : it.address));
    const loading = pendingRequests(page);
    /** Opens a screen, and returns its texts that speak of nothing. */
    const claimsAt = async (address: string): Promise<readonly string[]> => {
      await app.openScreen(address);
      // A refused address ends on the page headed "Widgets", where the texts would say nothing
      // about the screen in question.
      await expect(page.getByRole('heading', { level: 1 })).not.toHaveText(['Widgets']);
      // An answer can lead to further requests once it is drawn, so one wait for quiet could end
      // too early. Each round pauses for 50 ms before it waits again.
      for (let pauses = 0; pauses < 3; pauses++) {
        await page.waitForTimeout(50);
        await answersShown(page, loading);
      }
      // `innerText` leaves out hidden text and separates table cells by tabs, so each cell is
      // tested on its own.
      const texts = await page.evaluate(() => document.body.innerText.split(/[\n\t]/));
      return texts.map((it) => it.trim()).filter((it) => nothing.test(it));
    };
    await app.signIn(who);
    // Opens one screen while the reads still work and drops its result, so that the failures begin
    // after the app has started.
    await claimsAt('/org/expo/info/info');
    for (const { url } of lookups) await backend.control('fail', { path: url, status: 500, times: 100_000 });
    // Collects the claims of every screen first, because they can be judged only when the backend
    // works again.
    const claims = new Map<string, readonly string[]>();
    for (const address of addresses) claims.set(address, await claimsAt(address));

    // Some of it is true.
    await backend.control('reset', {});
    // Starts again without the failures, so that the claims are compared with what the screens
    // really have to say.
    await page.reload();
    for (const [address, found] of claims) {
      // Screens that claimed nothing need no second visit.
      if (found.length) await app.openScreen(address);
      // A claim that is still shown now was true. One that has gone, such as "No sessions" above a
      // list that has since filled, was false. `expect.soft` goes on after a failure, so one run
      // names all false claims, and the set checks a repeated text once.
      for (const text of new Set(found)) await expect.soft(page.getByText(text, { exact: true }).first(), address).toBeVisible();
    }
  });
