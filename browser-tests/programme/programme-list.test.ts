/*
 * Covers the list of sessions on a desktop and on a phone: what it shows at first, search,
 * filters, favourites, time zones, updates, scrolling and errors. The class holds the steps that
 * differ between the devices, so that the tests read the same for both, and a fresh object is made
 * before each test. Expected counts come from the backend's sample rows, and expected days and
 * times from the shared clock. Tests that change sessions or events do so mostly before opening
 * the page; those about updates do it while the list is shown.
 */
import type { Page } from '@playwright/test';
import { TZDate } from '@date-fns/tz';
import { addDays, format, startOfDay } from 'date-fns';
import { expoSessions, forumSessions } from '../../sample-backend/features/programme/sessions.rows';
import type { Tag } from '../../sample-backend/world/words';
import { favoriteApi, noChanges } from '../../src/repositories/favorite/favorite.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { violations } from '../accessibility';
import { answersShown, type App, clock, expect, pendingRequests, phone, test, untilEvent } from '../fixtures';

const eventZone = 'Europe/Berlin';
/**
 * Tokyo is seven or eight hours ahead of Berlin, so an evening in one zone is the next day in the
 * other, and a mix-up changes the date as well as the time.
 */
const deviceZone = 'Asia/Tokyo';

/** A time of day in the event's time zone, `day` days from today. */
const at = (day: number, hour: number, minute = 0) => addDays(startOfDay(new TZDate(clock.now(), eventZone)), day).setHours(hour, minute);
/**
 * Gives the text of the list's day headings, which is also the title of the day buttons.
 */
const dayName = (time: number, timeZone = eventZone) => format(new TZDate(time, timeZone), 'EEEE, d MMM yyyy');
/**
 * For 17:15 in Berlin this gives 5:15 PM there, and 12:15 AM or 1:15 AM in Tokyo, depending on
 * summer time.
 */
const timeOfDay = (time: number, timeZone: string) => new Date(time).toLocaleTimeString('en-US', { timeStyle: 'short', timeZone });

/** The programme, with the same steps on both devices. */
class Programme {
  readonly page: Page;

  constructor(
    private readonly app: App,
    private readonly isPhone: boolean,
  ) {
    this.page = app.page;
  }

  /**
   * The getters return locators, which search the page anew at each use, so they stay valid when
   * the list is drawn again. Sessions are headings of level 3 below days of level 2.
   */
  get list() {
    return this.page.locator('kiv-program-lib-session-rows');
  }

  get titles() {
    return this.list.getByRole('heading', { level: 3 });
  }

  get days() {
    return this.list.getByRole('heading', { level: 2 });
  }

  session(name: string) {
    return this.list.getByRole('article', { name, exact: true });
  }

  button(name: string) {
    return this.page.getByRole('button', { name, exact: true });
  }

  /** The button of a day above the list. */
  day(time: number) {
    // Uses the event's zone, also when the list has been switched to the device's.
    return this.page.getByTitle(dayName(time), { exact: true });
  }

  async open(orgId = 'expo'): Promise<void> {
    await this.app.signIn('anna');
    await this.app.open(`/#${this.isPhone ? '/m' : ''}/org/${orgId}/program/list`);
    // Asks only that the element exists, since some tests open a programme that is empty or cannot
    // be loaded.
    await this.list.waitFor({ state: 'attached' });
  }

  async search(text: string): Promise<void> {
    const field = this.page.getByRole('searchbox');
    // On phones the field can be behind a button. It is pressed only while the field is hidden, so
    // that a second search in the same test works too.
    if (this.isPhone && !(await field.isVisible())) await this.button('Search').click();
    await field.fill(text);
  }

  /**
   * On phones the filters have to be opened before the steps and closed after them to get back to
   * the list. On a desktop the steps run directly.
   */
  async inFilters(steps: () => Promise<void>): Promise<void> {
    if (this.isPhone) await this.button('Filters').click();
    await steps();
    if (this.isPhone) await this.button('Show sessions').click();
  }

  async toggleFavorites(): Promise<void> {
    await this.page.getByRole(this.isPhone ? 'button' : 'switch', { name: 'Favourites' }).click();
  }

  /** Checks the count of the whole list, of which only a part is rendered. */
  async expectCount(count: number): Promise<void> {
    // The space after the number keeps 1 from matching "12 sessions". The locator accepts the
    // singular too, as a count of one reads "1 session".
    await expect(this.page.getByRole('status').getByText(/^\s*\d+ sessions?\s*$/)).toHaveText(new RegExp(`^\\s*${count} `));
  }

  async expectAccessible(): Promise<void> {
    expect(await violations(this.page)).toEqual([]);
  }
}

/** The sessions that Anna may see. */
const visible = Object.entries(expoSessions).flatMap(([id, row]) =>
  ['session9', 'session10', 'session11', 'session12'].includes(id) ? [] : row,
);
/**
 * Four sessions are left out above, because `flatMap` adds nothing for an empty array. Counting
 * the rest here, instead of writing numbers down, keeps the tests right when sample sessions are
 * added.
 */
const allSessions = visible.length;
const countTagged = (tag: Tag) => visible.filter(({ orgTags }) => orgTags?.includes(tag)).length;

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`the programme on a ${device}`, () => {
    // The device's zone differs from the event's in all these tests, so a time shown by the wrong
    // clock is noticed.
    test.use({ ...options, timezoneId: deviceZone });
    let programme: Programme;
    // `void` keeps the hook from returning the object that it assigns.
    test.beforeEach(({ app }) => void (programme = new Programme(app, device === 'phone')));

    test('begins with what runs now, and has the past under "All"', async () => {
      await programme.open();
      await expect(programme.button('Upcoming')).toHaveAttribute('aria-pressed', 'true');
      await expect(programme.session('Cold chains, warm cities')).toContainText('Live');
      await expect(programme.session('Build a kerb plan in ninety minutes')).not.toContainText('Live');
      await expect(programme.session('Cargo bikes after the pilot phase')).toBeHidden();

      await programme.button('All').click();
      // The earliest sample sessions were yesterday, so "All" has to begin there, while "Upcoming"
      // hides them.
      await expect(programme.days.first()).toHaveText(dayName(at(-1, 9)));
      await expect(programme.session('Cargo bikes after the pilot phase')).toContainText('Ended');
      await programme.expectCount(allSessions);
    });

    test("shows days and times by the event's clock, and on request by the device's", async ({ page }) => {
      const start = at(1, 17, 15); // after midnight in Tokyo
      const session = programme.session('Rivers are roads too');
      await programme.open();
      await programme.search('rivers roads');
      await expect(programme.days).toHaveText([dayName(start)]);
      await expect(session).toContainText(timeOfDay(start, eventZone));
      // Berlin is one hour ahead of GMT in winter and two in summer, so both are accepted.
      await expect(page.getByText(/Local event time \(GMT\+[12]\)/)).toBeVisible();

      // Pressing the key on the button leaves the focus there, so the bare Enter further down has
      // to switch back to the event's time.
      await programme.button('Switch').press('Enter');
      await expect(page.getByText('Device time (GMT+9)')).toBeVisible();
      await expect(programme.days).toHaveText([dayName(start, deviceZone)]);
      await expect(session).toContainText(timeOfDay(start, deviceZone));
      await page.keyboard.press('Enter');
      await expect(session).toContainText(timeOfDay(start, eventZone));
    });

    test("says that the times are the device's when the event's zone is unknown", async ({ backend, page }) => {
      // No such zone exists, so the list has to fall back to the device's. There is then nothing
      // to switch between, and the button must be gone.
      await backend.control('change', { kind: 'event', id: 'expo', fields: { timezone: 'Mars/Olympus' } });
      await programme.open();
      await programme.search('rivers roads');
      await expect(programme.session('Rivers are roads too')).toContainText(timeOfDay(at(1, 17, 15), deviceZone));
      await expect(page.getByText('Device time (GMT+9)')).toBeVisible();
      await expect(programme.button('Switch')).toBeHidden();
    });

    test('finds sessions by title and by speaker, and marks what it has found', async ({ page }) => {
      await programme.open();
      await programme.button('All').click();
      await programme.search('QUIET lor');
      await expect(programme.titles).toHaveText(['The quiet lorry']);
      // Each word is looked for on its own, without regard to case, and the beginning of a word is
      // enough: "lor" marks only part of "lorry".
      await expect(programme.list.locator('mark')).toHaveText(['quiet', 'lor']);

      await programme.search('kilbride');
      // The surname belongs to the speaker with the id `sam`, so the sessions with this id give
      // the expected number.
      await programme.expectCount(visible.filter(({ speakers }) => speakers?.includes('sam')).length);
      await expect(programme.session('Cold chains, warm cities').locator('mark')).toHaveText(['Kilbride']);

      // Only the first word is in the title. The second has to be found in the speaker's name, so
      // the words of one search may match in different places.
      await programme.search('harbour kenji');
      await expect(programme.titles).toHaveText(['Reading a harbour by its night lights']);

      await programme.search('zeppelin');
      await expect(page.getByRole('heading', { name: 'No sessions found' })).toBeVisible();
      await programme.expectAccessible();
      await programme.button('Show all sessions').click();
      // The clicked button goes away with the message, so the focus has to move to a place that
      // remains.
      await expect(page.getByRole('region', { name: 'Sessions' })).toBeFocused();
      await expect(page.getByRole('searchbox')).toHaveValue('');
      await programme.expectCount(allSessions);
      // The same word once more: after the reset it has to count as a new search.
      await programme.search('zeppelin');
      await programme.expectCount(0);
    });

    test('filters by tag, room and day, and resets', async ({ page }) => {
      const box = (group: string, name: string) => page.getByRole('group', { name: group }).getByRole('checkbox', { name });
      const quickFilters = page.getByRole('group', { name: 'Quick filters' });
      await programme.open();
      await programme.button('All').click();
      await programme.inFilters(() => box('Tags', 'Hands-on').check());
      await programme.expectCount(countTagged('hands-on'));
      await expect(quickFilters.getByRole('button', { name: 'Hands-on', pressed: true })).toBeVisible();

      await programme.inFilters(async () => {
        // The checkboxes for rooms are reached only after this heading has been clicked.
        await page.getByText('Room', { exact: true }).click();
        await box('Room', 'Room Aspen').check();
        await programme.expectAccessible();
      });
      // The filters add up: tag and room together leave two sessions, and the day leaves one of
      // them.
      await expect(programme.titles).toHaveText(['Shift plans people keep', 'Parcels by tram']);
      await programme.day(at(1, 9)).click();
      await expect(programme.titles).toHaveText(['Parcels by tram']);

      // A quick filter replaces the ticked tags, and keeps the room filter.
      await programme.button('All').click();
      await quickFilters.getByRole('button', { name: 'Research' }).click();
      await expect(programme.titles).toHaveText(['Who owns the last hundred metres?']);
      // On phones the chosen filters can be removed above the list. The quick filter has its own
      // pressed button and must not appear there, so the room is the only one.
      if (device === 'phone') await expect(page.getByRole('button', { name: /^Remove / })).toHaveText([/Room Aspen/]);
      await programme.inFilters(() => box('Room', 'Show all').check());
      await programme.expectCount(countTagged('research'));

      await programme.inFilters(() => programme.button('Reset').click());
      await programme.expectCount(allSessions);
      await expect(quickFilters.getByRole('button', { pressed: true })).toHaveCount(0);
    });

    test('goes into a calendar as a whole', async ({ page }) => {
      await programme.open();
      await programme.inFilters(async () => {
        // The wait has to begin before the click, or a quick download would be missed.
        const file = page.waitForEvent('download');
        await programme.button('Add all to calendar').click();
        expect((await file).suggestedFilename()).toBe('programme.ics');
      });
    });

    test("begins with the organisers' tags, and takes away above the list what narrows it", async ({ backend, page }) => {
      // The list has to begin with this tag already ticked. There are no quick filters here, so a
      // tag can only show up among the filters that can be removed.
      const filterConfig = { lecture: { tag: { initial: ['hands-on'] }, quick: { buttons: [] } } };
      await backend.control('change', { kind: 'event', id: 'expo', fields: { tagSelect: [], formatLabelsSource: {}, filterConfig } });
      await programme.open();
      await programme.button('All').click();
      await programme.expectCount(countTagged('hands-on'));
      await programme.inFilters(async () => {
        await expect(page.getByRole('group', { name: 'Tags' }).getByRole('checkbox', { name: 'Hands-on' })).toBeChecked();
        await page.getByRole('group', { name: 'Format' }).getByRole('checkbox', { name: 'Workshop' }).check();
      });

      const picked = page.getByRole('button', { name: /^Remove / });
      // On a desktop the buttons for removal are absent until "Filters" has been clicked; on a
      // phone they are there from the start.
      if (device === 'desktop') {
        await expect(picked).toHaveCount(0);
        await programme.button('Filters').click();
      }
      await expect(picked).toHaveText([/Hands-on/, /Workshop/]);
      await programme.expectAccessible();
      // A function, as the position is measured twice: with both filters, and after they are gone.
      const top = async () => (await programme.list.getByRole('article').first().boundingBox())?.y;
      const filtered = await top();
      await picked.last().click();
      await expect(picked).toHaveText([/Hands-on/]);
      await programme.expectCount(countTagged('hands-on'));
      // One button is left by now, so the locator can be clicked without naming which; with two
      // matches Playwright would refuse.
      await picked.click();
      await programme.expectCount(allSessions);
      if (device === 'phone') await expect.poll(top).toBe(filtered); // they have no row of their own
    });

    test('has a session of three days on each of them, in every view', async ({ app, backend, page }) => {
      const name = 'Three days at one window';
      const session = programme.session(name);
      await programme.open();
      await programme.search('window');
      // The session began yesterday, and "Upcoming" shows it under today and tomorrow only. The
      // heading of tomorrow is expected with its offset, that of today without.
      await expect(programme.days).toHaveText([dayName(at(0, 9)), `${dayName(at(1, 9))} (GMT+2)`]);
      // The `s` flag lets the dots run across line breaks in the card's text.
      await expect(session.first()).toContainText(/All day.*Live.*Day 2 of 3/s);
      await expect(session.last()).toContainText(/until.*4:00 PM.*Day 3 of 3/s);
      await expect(session.last()).not.toContainText('Live');
      // The session has two rows here but counts once: the number is of sessions, not of rows.
      await programme.expectCount(1);
      await programme.button('All').click();
      await expect(programme.days).toHaveCount(3);
      await expect(session.first()).toContainText(/10:00 AM.*Day 1 of 3/s);
      await expect(session.first()).not.toContainText('Ended'); // it still takes place, and has seats

      // It goes on for another day, on which there is nothing else.
      await backend.control('change', { kind: 'session', id: 'session34', fields: { period: { start: at(-1, 10), end: at(2, 16) } } });
      await programme.day(at(2, 9)).click();
      await expect(programme.titles).toHaveText([name]);
      await expect(session).toContainText('Day 4 of 4');
      await programme.day(at(0, 9)).click();
      await expect(session).toContainText('Day 2 of 4');

      if (device === 'desktop') {
        await page.getByRole('radio', { name: 'Line Up View' }).click();
        await page.waitForURL(/program\/line-up/);
        await expect(session).toContainText(/Live.*All day.*Day 2 of 4/s);
        return;
      }
      await app.open('/#/m/org/expo/program/table');
      // The names of the weekdays all contain "day", so this finds one button for each of the four
      // days.
      await expect(page.getByRole('group', { name: 'Days' }).getByTitle(/day/)).toHaveCount(4);
      await expect(page.getByRole('button', { name: `${name} All day` })).toBeVisible();
    });

    test('says at its top which day the sessions belong to', async ({ page }) => {
      const day = programme.list.getByText(dayName(at(0, 9))).first();
      const pending = pendingRequests(page);
      await programme.open();
      await programme.session('Cold chains, warm cities').waitFor();
      await answersShown(page, pending); // also the reminder of a session, which shifts the list
      const top = (await programme.list.boundingBox())!.y;
      const { width, height } = page.viewportSize()!;
      // The wheel acts on what is under the pointer, so it has to be over the list first.
      await page.mouse.move(width / 2, height / 2);
      await page.mouse.wheel(0, 500);
      // The wheel does not wait for the scrolling to end, so the position is polled. Of the 500
      // px, 450 are enough.
      await expect.poll(async () => (await programme.list.boundingBox())!.y).toBeLessThan(top - 450);
      // The top of the list has left by now, so the day is only in view if it stays behind while
      // the sessions scroll.
      await expect(day).toBeInViewport();
      await programme.expectAccessible();
    });

    test('reaches any day through the calendar', async ({ page }) => {
      await programme.open();
      await programme.day(at(1, 9)).click();
      await page.getByRole('button', { name: /^Choose a date/ }).click();
      const calendar = page.getByRole('dialog', { name: 'Choose a date' });
      await expect(calendar.getByRole('button', { pressed: true })).toBeFocused();
      await page.keyboard.press('ArrowDown');
      // The arrow goes one week down from tomorrow, 1 + 7 = 8 days from today. The expected number
      // is read in the event's zone, as the test itself may run in another.
      await expect(calendar.locator(':focus')).toHaveText(String(new TZDate(at(8, 9), eventZone).getDate()));
      await page.keyboard.press('Enter');
      await expect(calendar).toBeHidden();
      // No sample session takes place on that day, yet the calendar has to let the user choose it.
      await programme.expectCount(0);
      // The button now carries the chosen day and month in its name, and has the focus back from
      // the dialog.
      await expect(page.getByRole('button', { name: /^Choose a date \d+ \w+$/ })).toBeFocused();
    });

    test('shows only favourites', async ({ backend, page }) => {
      // `addLectures` has to come after the spread, which would otherwise overwrite it with no
      // change.
      const change = { orgId: 'expo', limit: 100, ...noChanges, addLectures: ['session7'] };
      await backend.post(favoriteApi.update, change, await backend.as('anna'));
      await programme.open();
      await programme.toggleFavorites();
      await expect(programme.titles).toHaveText(['Parcels by tram']);
      await programme.day(at(-1, 9)).click();
      await expect(page.getByRole('heading', { name: 'No favourites here' })).toBeVisible();
      // The chosen day stays when the favourites are switched off, so yesterday's session appears.
      await programme.toggleFavorites();
      await expect(programme.session('Cargo bikes after the pilot phase')).toBeVisible();
    });

    test('follows at once when the organiser moves or cancels a session', async ({ app, backend }) => {
      const session = programme.session('Parcels by tram');
      await programme.open();
      await programme.search('tram');
      // One session matches the search, so the only heading tells on which day it is now listed.
      await expect(programme.days).toHaveText([dayName(at(1, 13))]);

      await app.withoutHeartbeat();
      // Moves the session from tomorrow to a day further on. Its time, its heading and the button
      // for the new day have to follow without a reload.
      await backend.control('change', { kind: 'session', id: 'session7', fields: { period: { start: at(3, 8), end: at(3, 9) } } });
      await expect(session).toContainText('8:00 AM');
      await expect(programme.days).toHaveText([dayName(at(3, 8))]);
      await expect(programme.day(at(3, 8))).toBeVisible();

      const empty = { color: null, capacity: null, mapUrl: null, geoPt: null, video: null };
      const room = { orgId: 'expo', name: { EN_US: 'Boiler house' }, pubName: {}, ...empty };
      // The room is made while the list is open, so the list has to learn a name that it could not
      // have loaded at the start.
      const created = await backend.post(roomApi.create, room, await backend.as('olga'));
      const orgRoomId = created.success ? created.orgRoom.roomId : '';
      await backend.control('change', { kind: 'session', id: 'session7', fields: { orgRoomId } });
      await expect(session).toContainText('Boiler house');
      await backend.control('change', { kind: 'session', id: 'session7', fields: { eventState: 'CANCELED' } });
      await expect(session).toContainText('Cancelled');
    });

    test('shows a name with markup as text, also with a match marked in it', async ({ backend, page }) => {
      const name = '<img src=x onerror=alert(1)>';
      const alerts: string[] = [];
      // Listens before the page opens, so that no dialog is missed, and dismisses each one, as an
      // open dialog would block the page.
      page.on('dialog', (dialog) => void (alerts.push(dialog.message()), dialog.dismiss()));
      await backend.control('change', { kind: 'session', id: 'session0', fields: { nameSource: { EN_US: name } } });
      await programme.open();
      await expect(programme.session(name).getByRole('heading')).toHaveText(name);
      await programme.search('onerror');
      // The mark is put into the middle of the name. The title must still read as before, and no
      // image element may come of it.
      await expect(programme.list.locator('mark')).toHaveText(['onerror']);
      await expect(programme.titles).toHaveText([name]);
      await expect(page.locator('img[src=x]')).toHaveCount(0);
      expect(alerts).toEqual([]);
    });

    // A short way and a long one: after 30 px the list is still near its top, after 900 px the
    // first cards have left the screen.
    for (const distance of [30, 900])
      test(`is at the same place after a visit to a session, ${distance} px down`, async ({ page }) => {
        const { width, height } = page.viewportSize()!;
        // Takes the cards whose top edge is between 300 and 600 px, with names and rounded
        // heights. Equal results mean the same cards at the same place.
        const places = () =>
          programme.list
            .getByRole('article')
            .evaluateAll((cards) =>
              cards
                .map((card) => ({ name: card.ariaLabel!, y: Math.round(card.getBoundingClientRect().top) }))
                .filter(({ y }) => y > 300 && y < 600),
            );
        const pending = pendingRequests(page);
        await programme.open();
        await programme.button('All').click();
        await programme.search('e');
        await expect(programme.list.locator('mark').first()).toBeVisible();
        await answersShown(page, pending);
        const top = (await programme.list.boundingBox())!.y;
        await page.mouse.move(width / 2, height / 2);
        // Waits for the end of the scrolling, because the positions compared later must not be
        // taken on the way.
        await untilEvent(page, 'scrollend', () => page.mouse.wheel(0, distance));
        expect((await programme.list.boundingBox())!.y).toBeLessThan(top - 0.9 * distance);
        const before = await places();

        // Opening Anna's next session would remove its reminder, and shift the page up. That of three days has several rows.
        const others = ['session1', 'session34'].map((id) => expoSessions[id]!.title.EN_US);
        // Passes over the first card of the band and the two sessions above, so at least one other
        // card has to be there to click.
        await programme.button(before.slice(1).find(({ name }) => !others.includes(name))!.name).click();
        await expect(page).toHaveURL(/program\/lecture/);
        await expect(programme.list).toBeHidden();
        await page.goBack();
        // The list needs a moment to come back, so the places are polled until they equal those
        // from before the visit.
        await expect.poll(places).toEqual(before);
        await expect(page.getByRole('searchbox')).toHaveValue('e');
      });

    test('says that it could not be loaded, and tries again', async ({ app, backend, page }) => {
      await backend.control('fail', { path: lectureApi.list!.url, status: 500, times: 100 });
      await programme.open();
      await expect(page.getByRole('alert').getByText('The programme could not be loaded.')).toBeVisible();
      // A failed list must not look like an empty one.
      await expect(page.getByRole('heading', { name: 'No sessions yet' })).toBeHidden();
      await app.tryAgain(lectureApi.list!);
      await expect(programme.session('Cold chains, warm cities')).toBeVisible();
      await expect(programme.button('Try again')).toBeHidden();
    });

    test('offers the displays that the event allows on this device', async ({ backend, page }) => {
      const displays = page.getByRole('radiogroup', { name: 'Display' }).getByRole('radio');
      // Changing the fields to null removes a session, so this event has none left, and the page
      // has no displays to offer.
      for (const id of Object.keys(forumSessions)) await backend.control('change', { kind: 'session', id, fields: null });
      await programme.open('forum');
      await expect(page.getByRole('heading', { name: 'No sessions yet' })).toBeVisible();
      await expect(displays).toHaveCount(0);

      const lectures = { isEnabled: true, programDisplay: ['TABLE_VIEW', 'LINEUP_VIEW', 'LIST_VIEW'] };
      await backend.control('change', { kind: 'event', id: 'forum', fields: { lectures } });
      await page.reload();
      // All three displays are allowed, but a phone offers only two of them.
      await expect(displays).toHaveCount(device === 'phone' ? 2 : 3);
      await expect(displays.first()).toBeChecked();
      await page.getByRole('radio', { name: 'Grid View' }).click();
      // The pattern leaves out the beginning of the address, which differs between the devices.
      await expect(page).toHaveURL(/program\/table/);
    });
  });
