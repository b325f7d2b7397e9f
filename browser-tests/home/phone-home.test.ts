/*
 * These tests run the event's home on a phone, for participants, organisers, exhibitors and
 * visitors without a ticket. Most set up the sample event through the backend's control, enter as
 * one of these users, and then check which tiles and cards the home shows and where they lead.
 * Several leave the home and come back, to see that it is found as it was left. Changes made while
 * the page is open have to show up in it without a reload.
 */
import { DAY } from '../../src/core/time/time-units';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { favoriteApi, noChanges } from '../../src/repositories/favorite/favorite.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { type App, clock, expect, phone, test } from '../fixtures';

test.use(phone);

const HOME = '/#/m/org/expo/home';
/**
 * The name becomes a pattern that may match anywhere in the tile's accessible name, so a tile is
 * still found when its name holds more than the label.
 */
const tile = ({ page }: App, name: string) => page.getByRole('menuitem', { name: new RegExp(name) });

/**
 * A visitor gets in through a link, the others by signing in and opening the programme. Both end
 * at the programme, and waiting for its address keeps a test from moving on before the entry is
 * complete.
 */
async function enter(app: App, who: string): Promise<void> {
  if (who !== 'a visitor') await app.signIn(who);
  await app.open(who === 'a visitor' ? '/go/visitors' : '/#/m/org/expo/program/list');
  await app.page.waitForURL(/program\/list/);
}

for (const who of ['anna', 'olga', 'a visitor'])
  test(`the middle tab leads ${who} to every item of the event's menu`, async ({ app, page }) => {
    // The order of the entries matters: the labels are compared with the tiles one by one, so a
    // missing, additional or moved tile fails the test. The patterns are the addresses that the
    // tiles lead to.
    const menu = {
      Programme: /program\/list/,
      Participants: /participant/,
      Exhibitors: /vendor\/exibitors/,
      Sponsors: /vendor\/sponsors/,
      'Meet-up': /meet-up/,
      Discussions: /unconference\/now/,
      'Venue map': /map.*ground/,
      Products: /innovations/,
      Services: /products.*services/,
      News: /news/,
      'Networking tables': /networking-tables/,
      Proposals: /proposals/,
      'Practical info': /info\/info/,
    };
    await enter(app, who);
    await app.tab('Home').click();
    await expect(page.getByRole('menuitem')).toHaveText(Object.keys(menu));
    await expect(page.getByRole('article').first()).toBeVisible();
    await expect(app.userButton).toHaveCount(who === 'a visitor' ? 0 : 1);
    if (who === 'a visitor') expect(await violations(page)).toEqual([]);

    for (const [name, address] of Object.entries(menu)) {
      await tile(app, name).click();
      await expect(page).toHaveURL(address);
      await page.goBack(); // some of the screens have no tab bar
    }
  });

test('all tiles have their icons above the text where a long word needs that', async ({ app, backend, page }) => {
  // The language is set both in the account and in the browser's storage. The init script runs
  // before the page's own scripts, so the app finds the value when it starts.
  await backend.control('change', { kind: 'account', id: 'anna', fields: { locale: 'DE_DE' } });
  await page.addInitScript(() => localStorage.setItem('Mivora-locale', 'DE_DE'));
  await app.signIn('anna');
  await app.open(HOME);
  await tile(app, 'Dienstleistungen').waitFor();
  // Gives the distinct answers of all tiles to whether the icon ends above the text. [true] means
  // that all agree, while a mixture gives two values and a page without tiles gives an empty list,
  // so both of these fail the comparison.
  const places = async () => {
    const areAbove = await page.getByRole('menuitem').evaluateAll((tiles) =>
      tiles.map((tile) => {
        const [icon, text] = ['.badge', '.text'].map((part) => tile.querySelector(part)!.getBoundingClientRect());
        return icon!.bottom < text!.top;
      }),
    );
    return [...new Set(areAbove)];
  };
  await expect.poll(places).toEqual([true]);
  // With more width the long word fits beside its icon, and then no tile may have its icon above
  // the text.
  await page.setViewportSize({ width: 600, height: 844 });
  await expect.poll(places).toEqual([false]);
});

test('an event opens with its home, unless the organisers have chosen a tab that phones have', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open();
  await page.waitForURL(/expo\/program\/list/);
  // The sample event first opens with its programme. NOW_LIVE stands for a choice that phones have
  // no tab for, so the same steps now have to end at the home.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { menuConfig: { initial: { orgMenu: 'NOW_LIVE' } } } });
  await app.signIn('anna');
  await app.open();
  await page.waitForURL(/expo\/home/);
});

test('opens a running session, and is found again as it was left', async ({ app, page }) => {
  // The low window makes the home scroll, without which coming back to the same place would prove
  // nothing.
  await page.setViewportSize({ width: 390, height: 520 });
  await app.signIn('anna');
  await app.open(HOME);
  await expect(page.getByRole('main').getByRole('heading', { level: 2 })).toContainText(['Running', 'Upcoming']);
  const card = page.getByRole('article').nth(2);
  await card.scrollIntoViewIfNeeded();
  await card.getByRole('heading').click();
  await page.waitForURL(/program\/lecture/);
  await page.goBack();
  // At least nine tenths of the card must be visible, so a home that starts at its top again does
  // not pass by showing just an edge.
  await expect(card).toBeInViewport({ ratio: 0.9 });

  await tile(app, 'Practical info').click();
  await page.waitForURL(/info\/info/);
  await app.tab('Home').click();
  await expect(tile(app, 'Practical info')).toBeInViewport();
});

test('shows what the user has kept and the top speakers, and is found again as it was left', async ({ app, backend, page }) => {
  const starred = { addLectures: ['session0'], addProducts: [['innovations', 'product4']] } as const;
  const anna = await backend.as('anna');
  await backend.post(favoriteApi.update, { orgId: 'expo', limit: 9, ...noChanges, ...starred }, anna);
  const full = { chatIdArray: ['LECTURE-expo-session5'], isLocal: true };
  await backend.post(enrollmentApi.enroll, { add: full, confirmed: false }, anna);
  await app.signIn('anna');
  await app.open(HOME);
  const favorites = page.locator('kiv-favorite-display-lib-favorite-display-view').getByRole('button');
  // Sessions are here for the user's seat, not for a star.
  await expect(favorites).toContainText(['Sam Kilbride', 'Nadia Petrenko', 'Ingrid Solheim', 'Build a kerb plan', 'Shared parcel locker']);
  // A list given to toContainText only has to match some of the entries in the right order and
  // lets others pass between them. What must be absent, or there exactly once, therefore needs a
  // count of its own.
  await expect(favorites.filter({ hasText: 'Cold chains' })).toHaveCount(0);
  await expect(favorites.filter({ hasText: 'On waitlist' })).toHaveCount(1);
  // 10:00 at +02:00 is 08:00 UTC, and the card has to say 10:00. The check thus relies on the page
  // showing times at that offset in June.
  const period = { start: Date.parse('2027-06-16T10:00+02:00'), end: Date.parse('2027-06-16T11:00+02:00') };
  await backend.control('change', { kind: 'session', id: 'session1', fields: { period } });
  await expect(favorites.filter({ hasText: 'Build a kerb plan' })).toContainText('16 Jun 2027, 10:00');
  // These changes reach the open page one after the other: the card first swaps its details for
  // the new ones, and disappears when the session is cancelled.
  await backend.control('change', { kind: 'session', id: 'session1', fields: { course: 'ONLINE' } });
  await expect(favorites.filter({ hasText: 'Build a kerb plan' })).toContainText('Online');
  await backend.control('change', { kind: 'session', id: 'session1', fields: { eventState: 'CANCELED' } });
  await expect(favorites.filter({ hasText: 'Build a kerb plan' })).toHaveCount(0);

  const speakers = page.locator('kiv-speaker-list-lib-speaker-list-view');
  const clara = speakers.getByRole('button', { name: 'Clara Vogtland' });
  // One entry from each list is opened and left again. The name is read before the tap, since it
  // is what the heading of the next screen is compared with.
  for (const item of [favorites.last(), clara]) {
    const name = (await item.locator('.name').textContent())!;
    await item.scrollIntoViewIfNeeded();
    await item.tap();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    await page.goBack();
    await expect(item).toBeInViewport({ ratio: 0.9 });
  }
  await speakers.getByRole('button', { name: 'View all' }).tap();
  await page.waitForURL(/participants\/list\/speakers/);
});

test('has its menu while the programme cannot be loaded, and says when there is no such event', async ({ app, backend, page }) => {
  // Only the list of sessions fails, so the test shows that the menu does not depend on it.
  await backend.control('fail', { path: lectureApi.list.url, reason: 'BAD_REQUEST' });
  await app.signIn('anna');
  await app.open(HOME);
  await expect(page.getByText('The programme could not be loaded.')).toBeVisible();
  await expect(tile(app, 'Programme')).toBeVisible();

  await app.open('/#/m/org/nowhere/home');
  await expect(page.getByText('This event does not exist.')).toBeVisible();
});

test('asks visitors for their ticket, also at a tab that is closed to them', async ({ app, backend, page }) => {
  const items = [{ ref: { orgMenu: 'PARTICIPANTS' }, isOrgAnonBlocked: true }];
  await backend.control('change', { kind: 'event', id: 'expo', fields: { menuConfig: { items } } });
  await enter(app, 'a visitor');
  // Both buttons are locators, which look for their element when they are used. They can therefore
  // be made before the home is open, and still work after the reload at the end of each round.
  for (const button of [page.getByRole('button', { name: 'Activate ticket' }), tile(app, 'Participants')]) {
    await app.open(HOME);
    await expect(page.getByRole('heading', { name: 'No activated ticket' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Buy ticket' })).toBeHidden();
    await button.click();
    await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
    await page.reload(); // closes the dialog
  }
  // Opening the closed screen by its address has to ask for the ticket as well, with the programme
  // behind the dialog instead of the participants.
  await app.open('/#/m/org/expo/participants/list/speakers');
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
  await expect(page).toHaveURL(/program\/list/);
});

test('lets visitors choose their language wherever they land, and again at home', async ({ app, page }) => {
  await enter(app, 'a visitor');
  // This address lacks the phone's /m and is not the home, so it stands for any place where a link
  // may drop a visitor.
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  await page.getByRole('combobox', { name: 'Language' }).selectOption('Español');
  await expect(page.locator('html')).toHaveAttribute('lang', 'es');
  await expect(page).toHaveURL(/exhibitor1/);
  await app.open(HOME);
  // The field now has its Spanish label, which also shows that the first choice has outlasted the
  // change of screen.
  await page.getByRole('combobox', { name: 'Idioma' }).selectOption('Deutsch');
  // The name must match exactly, because the English Programme contains Programm and would pass
  // before the language has changed.
  await expect(page.getByRole('menuitem', { name: 'Programm', exact: true })).toBeVisible();
  await expect(page).toHaveURL(/expo\/home/);
});

test('leads visitors to the shop where there is one, and to a login for whoever has a ticket', async ({ app, backend, page, context }) => {
  const sellTickets = (isEnabled: boolean) =>
    backend.control('change', { kind: 'event', id: 'expo', fields: { ticketingConfig: { isEnabled } } });
  await sellTickets(false);
  // The route belongs to the whole context, since the shop opens in a page of its own that a route
  // on the first page would not cover.
  await context.route('https://tickets.sample.test/*', (route) => route.fulfill({ body: 'Shop' }));
  await app.open('/go/trade');
  await app.tab('Home').click();
  // The visitor's access configuration has its own shop URL; registering opens the event's shop.
  for (const [name, path] of Object.entries({ 'Buy ticket': 'trade-en', 'Activate ticket': 'en' })) {
    // The wait begins before the click, as a page that opens at once would otherwise be missed.
    const shop = context.waitForEvent('page');
    await page.getByRole('button', { name }).click();
    await expect(await shop).toHaveURL(`https://tickets.sample.test/${path}`);
  }

  // With ticketing on, the same button leads to the app's own shop in the same page, so no new
  // page is awaited here.
  await sellTickets(true);
  await page.reload();
  await page.getByRole('button', { name: 'Activate ticket' }).click();
  await expect(page).toHaveURL(/ngx-shop\/expo/);

  // The login goes through the form instead of the fixture, because the test is about getting back
  // to the home afterwards.
  await app.open(HOME);
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByRole('button', { name: 'Login with email and password' }).click();
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Your personal favorites' })).toBeVisible();
  await expect(page).toHaveURL(/expo\/home/);
});

test('leads organisers to the console of an event with tickets', async ({ app, backend, page }) => {
  const card = page.getByRole('button', { name: 'Open event administration console' });
  await backend.control('change', { kind: 'event', id: 'expo', fields: { ticketingConfig: { isEnabled: false } } });
  await app.signIn('olga');
  await app.open(HOME);
  // The tile shows that the home is drawn. Without this wait, the card would also count as hidden
  // on a page that is still empty.
  await expect(tile(app, 'Programme')).toBeVisible();
  await expect(card).toBeHidden();
  await backend.control('change', { kind: 'event', id: 'expo', fields: { ticketingConfig: { isEnabled: true } } });
  await card.click();
  await expect(page.getByRole('heading', { name: 'Event Administration' })).toBeVisible();
});

test('reminds exhibitors of their profiles, also before the event opens', async ({ app, backend, page }) => {
  const cards = page.getByRole('main').getByRole('button', { name: /(company|personal) profile/ });
  const expected = [/Quayline.*Edit company profile/, /Hey, Vera.*Complete personal profile/];
  await app.signIn('vera');
  // Storage belongs to an origin, so this needs the page that signing in has left open, and it
  // comes before the home is opened.
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'profileEdit'));
  await app.open(HOME);
  await expect(cards).toHaveText(expected);

  // Moves the opening to one day after the tests' clock. The app has to leave the home for the
  // exhibitor's screen by itself, and the home must then keep the same two cards beside the notice
  // about the opening.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { openingDate: { general: clock.now() + DAY } } });
  await page.waitForURL(/exhibitor0/);
  await app.tab('Home').click();
  await expect(page.getByText('It opens for you on')).toBeVisible();
  await expect(cards).toHaveText(expected);
  await cards.first().click();
  await page.waitForURL(/vendor\/sponsor\/exhibitor0/);
});
