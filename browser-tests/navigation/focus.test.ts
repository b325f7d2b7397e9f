/*
 * Follows the focus through the app: into a screen, back to the card that opened it, and away from
 * elements that disappear. The tests for lists run once per device, with the cards from one shared
 * table. Another group holds back a script to show that navigation works before it has arrived and
 * that the focus is still right afterwards. The last test replaces the page content with its own
 * markup, to check the choice of a new place for the focus apart from any real screen.
 */
import { expect, phone, test } from '../fixtures';

/**
 * Pairs of a path and the name of a card in that list. The path gets its prefix in the test below.
 */
const lists = {
  desktop: [
    ['program/list', 'Three cities, three time zones'],
    ['participants/list/participants', 'Yasmin Aydiner'],
    ['vendor/exibitors', 'Cargonest'],
    ['products/innovations', 'Cargo bike with a cold box'],
  ],
  phone: [
    ['program/list', 'Cold chains, warm cities'], // speakers come late, make the cards higher, and could push one further down out of sight
    ['participants/list/participants', 'Emil Ferreiro'], // below the first screen
    ['directory/list', 'Ben Adeyami'],
    ['inbox/list', 'Night logistics table'],
  ],
} as const;
for (const device of ['desktop', 'phone'] as const)
  test.describe(`on a ${device}`, () => {
    test.use(device === 'phone' ? phone : {});

    test('who comes back to a list is on the card that they had opened', async ({ app, page }) => {
      const heading = page.getByRole('heading', { level: 1 });
      await app.signIn('anna');
      await app.open('/#/org/expo/home');
      for (const [list, name] of lists[device]) {
        // Changing the hash keeps the running app and its history, where a fresh load would start
        // over. The path program/list becomes /org/expo/program/list, and inbox/list becomes
        // /m/inbox/list.
        await page.evaluate((hash) => (location.hash = hash), /directory|inbox/.test(list) ? `/m/${list}` : `/org/expo/${list}`);
        const card = page.getByRole('main').getByRole('button', { name }).first();
        await card.press('Enter');
        await expect(heading).toContainText(name);
        // The heading must have the focus before the way back, or the card could pass simply by
        // never having lost it.
        await expect(heading).toBeFocused();
        await page.goBack();
        await expect(card).toBeFocused();
        await expect(card).toBeInViewport();
      }
    });
  });

test.describe('while the code that follows the focus is loading', () => {
  let release: () => void;

  test.beforeEach(async ({ app, page }) => {
    // The function given to a promise runs at once, so release is set before the route below can
    // see its first request.
    const released = new Promise<void>((resolve) => (release = resolve));
    await page.route('**/*.js', async (route) => {
      const response = await route.fetch();
      // Scripts are recognised by a selector in their text, because their file names do not tell.
      // The others go through without waiting, so the app itself can start.
      if ((await response.text()).includes('main :is(button, a')) await released;
      await route.fulfill({ response });
    });
    await app.signIn('anna');
    await app.open('/#/org/expo/program/list');
  });

  test('a card is opened, and has the focus after the way back', async ({ page }) => {
    const card = page.getByRole('main').getByRole('button', { name: 'Three cities, three time zones' }).first();
    await card.press('Enter');
    // Checked before the release: the screen has to open without the script that is held back. The
    // focus on the heading is expected only after it.
    await expect(page.getByRole('heading', { level: 1 })).toContainText('Three cities');
    release();
    await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
    await page.goBack();
    await expect(card).toBeFocused();
  });

  test('another display is chosen, and keeps the focus', async ({ page }) => {
    await page.getByRole('searchbox').focus();
    await page.getByRole('radio', { name: 'Line Up View' }).press('Enter');
    await expect(page).toHaveURL(/program\/line-up/);
    release();
    await expect(page.getByRole('radio', { name: 'Line Up View' })).toBeFocused();
  });
});

test('the next of several is read out, and the focus goes on from where it was chosen', async ({ app, keyboard, page }) => {
  const [main, heading] = [page.getByRole('main'), page.getByRole('heading', { level: 1 })];
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  await keyboard.use(main.getByRole('region', { name: 'Sessions' }).getByRole('button', { name: 'Lunch break' }));
  await keyboard.hears('Lunch break');
  await expect(heading).toBeFocused();
  await page.goBack();
  await keyboard.hears('Cold chains, warm cities');
  await expect(main.getByRole('region', { name: 'Sessions' }).getByRole('button', { name: 'Lunch break' })).toBeFocused();

  await page.evaluate(() => (location.hash = '/org/expo/participants/list/participants'));
  await main.getByRole('button', { name: 'Yasmin Aydiner' }).first().press('Enter');
  await expect(heading).toHaveText('Yasmin Aydiner');
  const next = main.getByRole('button', { name: 'Next person' });
  await keyboard.use(next);
  // Excludes the person before and the title of the list, so that the text read in the next step
  // belongs to the new person.
  await expect(heading).not.toHaveText(/Yasmin Aydiner|Participants/);
  await keyboard.hears((await heading.textContent())!);
  // Unlike a card, this button stays on the screen and keeps the focus, so it can be pressed again
  // for the person after that.
  await expect(next).toBeFocused();
  await page.goBack();
  await keyboard.hears('Yasmin Aydiner');
  await expect(next).toBeFocused();
});

test('the focus of what disappears goes to the nearest mark or heading, and never to a neighbour', async ({ app, page }) => {
  await app.open();
  await page.getByRole('button', { name: 'Log in' }).press('Enter');
  await expect(page.getByLabel('Email address')).toBeFocused();
  await page.evaluate(() => {
    const main = document.querySelector('main')!;
    main.replaceChildren(main.querySelector('h1')!); // another heading would be that of a new screen
    main.insertAdjacentHTML(
      'beforeend',
      `<section><h2>Seat</h2><button>Reserve</button><p mvFocusHome>Reserved</p></section>
      <section><h2>Address</h2><div><button>Save</button></div></section>
      <section><h2>People</h2><ul><li><h3>Anna</h3><button>Call</button></li><li><h3>Ben</h3><button>Remove</button></li></ul></section>
      <section id="weather"><h2>Weather</h2><button>Hide</button></section>`,
    );
  });
  // Each case has the name of a button, what happens to it, and the text that should get the
  // focus. Reserve goes to the marked paragraph and Save to the heading of its section. Remove
  // takes the heading Ben along with its list item, so People is next, not Anna. Hide makes its
  // whole section inert, heading included, which leaves the main heading Login.
  const cases: readonly [string, (button: HTMLButtonElement) => void, string][] = [
    ['Reserve', (button) => button.remove(), 'Reserved'],
    ['Save', (button) => (button.disabled = true), 'Address'],
    ['Remove', (button) => button.parentElement!.remove(), 'People'],
    ['Hide', (button) => (button.parentElement!.inert = true), 'Login'],
  ];
  for (const [name, change, home] of cases) {
    const button = page.getByRole('button', { name, exact: true });
    await button.focus();
    await button.evaluate(change);
    await page.evaluate(() => document.dispatchEvent(new Event('focusout'))); // Angular has not rendered anything
    // The name is passed as the message, so a failure tells which of the cases it was.
    await expect(page.getByRole('main').getByText(home, { exact: true }), name).toBeFocused();
  }
});
