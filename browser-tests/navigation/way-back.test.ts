/*
 * Checks that going back on a phone returns to the right screen, in the right event and at the
 * right height. The long way is walked forward through the table, then back by the browser or by
 * the arrow in the header, with address and title compared at every stop. For this, the index in
 * the table has to match the position that the app keeps in the state of the history.
 */
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

test.use(phone);

/** Tabs, lists, what they hold, what belongs to that, and chats: their addresses and titles. */
const way = [
  ['/org/expo/home', 'Home'],
  ['/inbox/list', 'Chats'],
  ['/inbox/chat/PAIR-anna-ben', 'Ben Adeyami'],
  ['/inbox/chat/PAIR-anna-sam', 'Sam Kilbride'],
  ['/directory/list', 'Contacts'],
  ['/org/expo/home', 'Home'],
  ['/org/expo/vendor/exibitors', 'Exhibitors'],
  ['/org/expo/vendor/exhibitor/exhibitor1', 'Halvoro'],
  ['/org/expo/vendor/exhibitor/exhibitor0', 'Quayline'],
  ['/org/expo/products/innovations', 'Products'],
  ['/org/expo/products/innovations/product0', 'Cargo bike with a cold box'],
  ['/org/expo/program/list', 'Programme'],
  ['/org/expo/program/lecture/session7', 'Parcels by tram'],
  ['/org/expo/participants/pid/person0Prf', 'Amara Lindqvist'],
  ['/org/expo/program/lecture/session4', 'Lunch table: first year in a new city'],
  ['/org/expo/program/lecture/session1', 'Build a kerb plan in ninety minutes'],
  ['/org/expo/news/common', 'Posts'],
  ['/agenda/all', 'Calendar'],
  ['/agenda/event/meeting0', 'Coffee at the loading dock'],
  ['/org/expo/news/post/post6', 'Four in the morning, in eight seconds'],
] as const;

/**
 * A title in the way that equals one of these is reached by tapping that tab; the others, such as
 * 'Sam Kilbride', by their address.
 */
const tabs = ['Posts', 'Contacts', 'Home', 'Chats', 'Calendar'] as const;

for (const button of ['Back of the phone', 'the arrow'])
  test(`${button} retraces a long way, and shows nothing twice`, async ({ app, page }) => {
    const arrow = page.getByRole('banner').getByRole('button', { name: 'Back', exact: true });
    const expectPlace = async (place: number) => {
      const [address, title] = way[place]!;
      await expect(page).toHaveURL(`/#/m${address}`);
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
    };

    await app.signIn('anna');
    for (const [place, [address, title]] of way.entries()) {
      const tab = tabs.find((it) => it === title);
      // Only the first place loads the page. A later load would start the app again, where a
      // change of the hash keeps it running.
      if (!place) await app.open(`/#/m${address}`);
      else if (tab) await app.tab(tab).tap();
      else await page.evaluate((it) => void (location.hash = it), `/m${address}`);
      await expectPlace(place);
    }
    // The arrow may skip other visits of the same screen, as of another session.
    const position = () => page.evaluate(() => (history.state as { readonly position: number }).position);
    // Back of the phone must go down by exactly one: from 15 to 14. The arrow may land lower, say
    // on 11, and then the screen has to be the one of place 11, 'Programme'.
    for (let place = way.length - 1; place > 0; place = await position()) {
      const isArrow = button === 'the arrow' && (await arrow.isVisible()); // the tabs have none
      await (isArrow ? arrow.tap() : page.goBack());
      // Waits until the history has moved, as the position read next would otherwise be the old
      // one. It also makes sure that the loop comes to an end.
      await expect.poll(position).toBeLessThan(place);
      await expectPlace(isArrow ? await position() : place - 1);
    }
  });

test('the arrow stays in the event that somebody has switched to', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/m/org/expo/home');
  await page.getByRole('button', { name: 'Sample Expo' }).tap();
  await page.getByRole('button', { name: /^Kerbside Forum/ }).tap();
  await expect(page).toHaveURL(/org\/forum\/program/);
  await page.getByRole('banner').getByRole('button', { name: 'Back', exact: true }).tap();
  await expect(page).toHaveURL(/org\/forum\/home/);
  // One step leads out of the forum, so the arrow must have put its home in the place of the
  // programme instead of adding an entry.
  await page.goBack();
  await expect(page).toHaveURL(/org\/expo\/home/);
});

test('who comes back to a person, a session or a meeting finds it as they left it', async ({ app, page }) => {
  // Taken before the first page is opened, so that no request is missed.
  const pending = pendingRequests(page);
  const title = page.getByRole('heading', { level: 1 });
  await app.signIn('anna');
  await app.open('/#/m/org/expo/home');
  for (const [address, name] of [
    ['org/expo/participants/pid/person42Prf', 'Bread at six, books at nine'],
    ['org/expo/program/lecture/session18', 'Lotte Quistorp'],
    ['agenda/event/meeting2', 'Ben Adeyami'],
  ] as const) {
    await page.evaluate((it) => void (location.hash = it), `/m/${address}`);
    const item = page.getByRole('main').getByRole('button', { name }).last();
    // Without a box the result is NaN, which equals no real height, so the poll below goes on
    // until the item is back.
    const top = async () => Math.round((await item.boundingBox())?.y ?? NaN);
    await item.waitFor();
    // Content that arrives later above the item would push it down after its height was noted.
    await answersShown(page, pending); // also what is above
    await item.evaluate((it) => it.scrollIntoView({ block: 'center' }));
    const before = await top();
    await item.tap();
    // In a meeting, the tap on a person does not open the profile at once; it takes this second
    // button.
    if (address.startsWith('agenda')) await page.getByRole('button', { name: 'Profile', exact: true }).tap();
    await expect(title).toHaveText(name);
    await page.goBack();
    await expect.poll(top).toBe(before);
  }
});
