/*
 * Runs a table of cases and checks that the console asks before an organiser takes something away
 * from others. Each group of cases becomes one test: it signs in once, then for each case opens a
 * screen, prepares data if needed, performs the presses, compares the question with the expected
 * text and dismisses it. Small functions build the presses that are more than a click on a named
 * control. The cases of a group share one page and one backend, so what one case prepares is still
 * there for the next. Requests that would change something are collected throughout, and there
 * must be none.
 */
import type { Page } from '@playwright/test';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { type App, expect, openRow, type SampleBackend, test } from '../fixtures';

/**
 * One case of the table. Its presses have to end with the one that brings up the question, because
 * the test looks for the question right after the last of them.
 */
interface Loss {
  /**
   * The address in the form that openScreen takes. It also begins the title of the step, so a
   * failure says which screen it was.
   */
  readonly at: string;
  /** The names of what to press, one after the other. A function does something else, such as to type. */
  readonly press: readonly (string | RegExp | ((page: Page) => Promise<unknown>))[];
  /** What the organiser reads before anything is changed: how many it concerns, and what becomes of them. */
  readonly reads: string | RegExp;
  /** That what was typed or chosen is still there after a "Cancel". */
  readonly keeps?: (page: Page) => Promise<unknown>;
  /** Comes before the first press. */
  readonly prepare?: (page: Page, backend: SampleBackend, app: App) => Promise<unknown>;
}

/**
 * The name may be just a part of the row's text, as Playwright matches a plain string anywhere in
 * the accessible name. It has to fit one row only.
 */
const row = (name: string) => (page: Page) => openRow(page.getByRole('row', { name }));
/**
 * Looks for the field inside the open dialog, so a press that opens one has to come first. The
 * exact label keeps "Start" from also finding "Start time", which one of the cases fills right
 * after it.
 */
const fill = (label: string, text: string) => (page: Page) => page.getByRole('dialog').getByLabel(label, { exact: true }).fill(text);

const sessions = '/org/expo/admin/lecture/list';
/** Has people with a seat, also online. */
const workshop = row('Reverse into the old town');
/**
 * This is a press function itself, so the cases list it without calling it, unlike those built by
 * row or fill.
 */
const thursday = (page: Page) => page.getByRole('group', { name: 'Days' }).getByTitle('Thursday, 18 Jun 2026').click();

/**
 * The exact title matters: a card whose heading merely contains it would match as well, and
 * Playwright refuses to click when a locator finds several elements.
 */
const cardOf = (page: Page, title: string) =>
  page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
/** Removes all times. */
const clear = (card: string) => async (page: Page) => {
  // The locator is evaluated anew at each use, so after a click its first match is the next time
  // that is left.
  const buttons = cardOf(page, card).getByRole('button', { name: /^(Remove|Delete)/ });
  // Counting does not wait. On a card that is still loading it would give 0, the loop would not
  // run, and there would be no change to ask about.
  await buttons.first().waitFor();
  // With three times the loop clicks at 3, 2 and 1 and waits for 2, 1 and 0 buttons. Without that
  // wait a click could reach a button that is just about to vanish.
  for (let left = await buttons.count(); left; left--) {
    await buttons.first().click();
    await expect(buttons).toHaveCount(left - 1);
  }
};
/**
 * Used for the settings page and for the agency's dialog alike, hence the search by the widget
 * instead of by a card. It takes the last button, so the days before it stay as they are.
 */
const removeLastDay = (page: Page) =>
  page
    .locator('form-widget-lib-date-time-range-collection')
    .getByRole('button', { name: /^Remove/ })
    .last()
    .click();
/**
 * Such pages have several cards with a "Save" of their own, so the button is looked for within the
 * card.
 */
const save = (card: string) => (page: Page) => cardOf(page, card).getByRole('button', { name: 'Save' }).click();
/**
 * The counterpart of fill for pages without a dialog. Where several fields share the label it
 * takes the first, so the order on the page decides which one is changed.
 */
const type = (label: string, text: string) => (page: Page) => page.getByLabel(label, { exact: true }).first().fill(text);

/**
 * Only clicks, without looking at the state: the switch has to be on beforehand, or this would
 * turn it on and nobody would lose anything.
 */
const turnOff = (name: string | RegExp) => (page: Page) => page.getByRole('switch', { name }).click();

/**
 * The options are looked for on the whole page, not within the combobox. They exist only once it
 * is open, so the two clicks cannot change places.
 */
const choose = (label: string, choice: string) => async (page: Page) => {
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: choice, exact: true }).click();
};

const options = '/org/expo/admin/options';
/**
 * Listed as the last press by the cases that change several switches of this card, so that one
 * question covers all of them.
 */
const general = save('General features');

/** Of a session that is full. */
const letBenWait = async (_: Page, backend: SampleBackend) => {
  // The session has no seat left, so this enrolment puts ben on the waitlist. That is the 1 that
  // the case using it expects to read.
  const add = { chatIdArray: ['LECTURE-expo-session5'], isLocal: true };
  await backend.post(enrollmentApi.enroll, { add, confirmed: true }, await backend.as('ben'));
};

/** Everything by which organisers delete, close or change what others have booked or joined, or are looking at: who does it, and to what. */
const losses: Readonly<Record<string, readonly Loss[]>> = {
  'olga: sessions': [
    {
      at: sessions,
      press: [workshop, 'Delete'],
      reads: 'People with a seat: 8. They will no longer find the session. Nobody gets an email about it.',
    },
    { at: sessions, press: [workshop, 'Cancel session'], reads: 'Participants will be notified automatically. People with a seat: 8.' },
    {
      at: sessions,
      press: [workshop, 'Published', 'Save'],
      reads: 'People with a seat: 8. They will not see the session until you publish it again. Nobody gets an email about it.',
    },
    {
      at: sessions,
      press: [workshop, fill('Start time', '9:00 AM'), 'Save'],
      // The dialog with the session has to be open still, with the new time in it, so that the
      // organiser can go on from there.
      keeps: (page) => expect(page.getByRole('dialog').getByLabel('Start time', { exact: true })).toHaveValue('9:00 AM'),
      reads: 'People with a seat: 8. They keep it. Some may have other plans at the new time. The people concerned get an email',
    },
    {
      at: sessions,
      press: [workshop, /^Remove Test Yard/, /capacity of its own/, fill('Capacity', '2'), 'Save'],
      reads:
        'People with a seat: 8. They keep it. Some may go to the old room. There will be fewer seats than that. The people concerned get an email',
    },
    {
      at: sessions,
      press: [workshop, choose('Type', 'Online'), 'Save'],
      reads:
        /Taking part on site: \d\. That will no longer be possible\. The session will have no video and no call\. The people concerned get an email/,
    },
    {
      at: sessions,
      press: [row('Cold chains, warm cities'), /^Remove Main Stage/, 'Save'],
      reads:
        /no video and no call\. The people concerned get an email, unless they have turned that off\. Whoever is watching right now is cut off\./,
    },
    {
      at: sessions,
      prepare: letBenWait,
      press: [row('Who owns the last hundred metres?'), /^Remove Room Aspen/, choose('Room', 'Forum B (max cap. 120)'), 'Save'],
      reads:
        'On the waitlist: 1. Some may go to the old room. The session has a capacity of its own (24), so it stays full. The people concerned get an email',
    },
    {
      at: '/org/expo/admin/lecture/table',
      press: [thursday, 'Reverse into the old town', 'Delete'],
      reads: 'People with a seat: 8. They will no longer find the session.',
    },
    {
      at: '/org/expo/admin/lecture/table',
      press: [
        thursday,
        (page) => page.getByRole('button', { name: 'Reverse into the old town', exact: true }).press('Shift+ArrowDown'),
        (page) => page.keyboard.press('Enter'),
      ],
      reads: /Move “Reverse into the old town” to Thursday.*10:45.*People with a seat: 8\. They keep it\. Some may have other plans/s,
    },
  ],
  'olga: rooms and formats': [
    {
      at: '/org/expo/admin/room/rooms',
      press: ['Remove Main Stage'],
      reads:
        /Sessions in this room: 8\. They will have no room\. .*no video and no call: \d\. Whoever is watching right now is cut off\. Seats that people have there: \d+\. The people concerned get an email/,
    },
    {
      at: '/org/expo/admin/room/rooms',
      press: [row('Online Stage'), fill('Live stream URL (English)', ''), fill('Live stream URL (German)', ''), 'Save'],
      reads: /Sessions that will have no video and no call: \d+\..* Nobody gets an email about it\./,
    },
    {
      at: '/org/expo/admin/room/rooms',
      press: [row('Test Yard'), fill('Capacity', '2'), 'Save'],
      reads: /more people have a seat than the room will hold: \d\. They keep their seats\. Nobody gets an email about it\./,
    },
    { at: '/org/expo/admin/room/formats', press: ['Remove Workshop'], reads: 'Sessions that will have none: 8.' },
    {
      at: '/org/expo/admin/room/formats',
      press: ['Remove Meet-up'],
      reads: 'Its tab goes, too: participants can no longer create such sessions.',
    },
  ],
  'olga: people and their meetings': [
    {
      at: '/org/expo/admin/meeting-spot',
      press: [row('Under the crane'), 'Delete'],
      reads: 'Meetings ahead there: 1. They stay in the calendars, but without a place. The people concerned get an email',
    },
    {
      at: '/org/expo/admin/meeting-spot',
      // Then two take place there at the same time.
      prepare: (_, backend) => backend.control('change', { kind: 'meeting', id: 'reservation2', fields: { orgSpotId: 'spot6' } }),
      press: [row('Standing tables'), fill('Capacity', '1'), 'Save'],
      reads:
        'Meetings ahead that no longer fit there: 2. They stay at this place. If they should move, please tell the people. Nobody gets an email about it.',
      // The meeting that was moved here stays moved for the rest of the test. The next case relies
      // on it: it expects the same 2 without preparing anything.
      keeps: (page) => expect(page.getByRole('dialog').getByLabel('Capacity', { exact: true })).toHaveValue('1'),
    },
    {
      at: '/org/expo/admin/meeting-spot',
      press: [row('Standing tables'), 'Add owner', fill('Start', '18/6/2026'), fill('Start time', '10:00 AM'), 'Save'],
      reads:
        'Meetings ahead that no longer fit there: 2. They stay at this place. If they should move, please tell the people. Nobody gets an email about it.',
    },
    {
      at: '/org/expo/participants/participant/samPrf',
      press: ['Delete'],
      reads:
        /their place in the event, in its sessions and in its groups.* lose a speaker: 3\..* meetings that lie ahead: 2\..* join code, they can come back/s,
    },
    {
      at: '/org/expo/participants/participant/veraPrf',
      press: ['Delete'],
      reads: /Exhibitors that they still manage: Quayline\. To end that/,
    },
    {
      at: '/org/expo/admin/people/list',
      press: ['Select Kilbride', 'Select Feldkamp', 'Delete'],
      reads: /lose a speaker: 4\..*Personal chats stay, and so do meetings that lie ahead: 2\./s,
      // The selection has to outlast the question, or the organiser would have to pick the same
      // people again.
      keeps: (page) => expect(page.getByRole('checkbox', { name: 'Select Kilbride' })).toBeChecked(),
    },
    {
      at: '/org/expo/admin/invite/list',
      press: ['Select Wintermoor', 'Remove'],
      reads: 'invitations (1)? Those who have joined stay in the event.',
    },
  ],
  'olga: settings of the event': [
    {
      at: '/org/expo/admin/general/access',
      press: [type('Day', '25/6/2026'), save('Access times')],
      reads:
        /locked out at once, unless they organise the event: 55\. Visitors without an account are locked out\. The event opens for everybody on 25 Jun 2026.* the event is over\./,
    },
    { at: '/org/expo/admin/general/access', press: ['Remove Visitors'], reads: 'all visitors who have come by it are locked out' },
    {
      at: '/org/expo/admin/general/settings',
      press: ['Remove Agnes Thorvald', save('Permissions')],
      // Cancelling gives up the saving, not the edit: the removed person stays off the card,
      // although nothing has been stored.
      keeps: (page) => expect(cardOf(page, 'Permissions')).not.toContainText('Agnes Thorvald'),
      reads: "open the event's console: 1. Those who do not take part in the event can no longer enter it.",
    },
    {
      at: '/org/expo/admin/general/settings',
      press: [removeLastDay, save('Time and date')],
      // Two buttons are left of three, one for each remaining day: the day that was taken out does
      // not come back with the cancel.
      keeps: (page) => expect(cardOf(page, 'Time and date').getByRole('button', { name: /^Remove/ })).toHaveCount(2),
      reads:
        /no longer have: Sessions \(\d+\),.* Seats that people have there: \d+\..*Participants: 55\..*Tickets that people have: 120\..*Nobody gets an email about it\./s,
    },
    {
      at: '/org/expo/admin/general/menu',
      press: ['Show the video unconference menu tab', 'Save'],
      reads: 'Discussions that are open: 6. They disappear from the menu.',
    },
    {
      at: '/org/expo/admin/lecture/settings',
      press: ['The event has a programme of sessions', save('Sessions')],
      reads: 'All participants (55) lose: Programme.',
    },
    {
      at: '/org/expo/admin/lecture/settings',
      press: ['External tools', 'Chats', 'Video calls', 'Speed dates', save('Sessions')],
      reads: /“External tools”: 1\..*“Chats”: 35\..*“Video calls”: 1\..*“Speed dates”: 2\./s,
    },
    {
      at: '/org/expo/admin/spot/partner-meeting-settings',
      press: [type('Meeting duration in minutes', '25'), save('On-site partner meetings')],
      reads: 'Booked meetings that do not fit this: 7. They keep their time and length.',
    },
    {
      at: '/org/expo/admin/spot/partner-meeting-settings',
      press: [clear('Virtual partner meetings'), save('Virtual partner meetings')],
      reads: 'Booked meetings that do not fit this: 2.',
    },
    {
      at: '/org/expo/admin/spot/settings',
      press: [clear('On-site networking times'), save('On-site networking times')],
      reads: 'Booked meetings that do not fit this: 3.',
    },
  ],
  'paula: features of the event': [
    {
      at: options,
      press: [choose('How people take part', 'On-site'), general],
      reads: /Sessions in which nobody can take part online any more: \d+\./,
    },
    {
      at: options,
      press: [choose('How people take part', 'Virtual'), general],
      reads: /nobody can take part on site any more: \d+\..*meet at meeting spots: \d+ booked/s,
    },
    {
      at: options,
      press: [turnOff('Publish the event'), save('Public event')],
      reads: 'People who are not in the event can no longer read its name, dates and place, or open its ticket shop',
    },
    {
      at: options,
      press: [turnOff('List of participants'), turnOff('Speaker list'), general],
      reads: 'All participants (55) lose: List of participants, Speaker list.',
      // Two switches are turned off before one save, and the question names both features. The
      // second one is checked here to be off still.
      keeps: (page) => expect(page.getByRole('switch', { name: 'Speaker list' })).not.toBeChecked(),
    },
    {
      at: options,
      press: [turnOff('Networking tables'), general],
      reads: 'Networking tables: 1 booked. These meetings stay in the calendars',
    },
    { at: options, press: [turnOff('Exhibitors take meetings at their booth'), general], reads: 'at their booth: 7 booked.' },
    { at: options, press: [turnOff('Proposals for sessions'), general], reads: 'Proposals for sessions: 12. Nobody can open them' },
    { at: options, press: [turnOff('Ticketing'), general], reads: 'Tickets that people have: 120. They stay valid' },
    { at: options, press: [turnOff('Bookings'), general], reads: 'Registrations: 7. They are kept' },
    { at: options, press: [turnOff('Enable the products feature'), save('Products')], reads: 'All participants (55) lose: Products.' },
    {
      at: options,
      press: [turnOff('Enable posts main menu tab'), save('Posts')],
      reads: "The posts disappear from the event's menu for all participants (55). Phones keep their button “Posts”, and links",
    },
    {
      at: options,
      press: [turnOff(/^Enable the unconference feature/), save('Network features')],
      reads: 'All participants (55) lose: Meet-up.',
    },
    { at: options, press: [turnOff('Enable map main menu tab'), save('Map')], reads: 'All participants (55) lose: Map.' },
    {
      at: options,
      press: [turnOff('People without an account can look around'), save('Non-registered access')],
      reads: 'Links for visitors without an account: 2. They stop working',
    },
  ],
  'agnes: an agency': [
    {
      at: '/agency/townway/none/events-overview',
      press: [row('Sample Expo'), 'Delete'],
      reads: 'Participants: 55. Tickets that people have: 120. Nobody can use them any more. The event disappears for everybody',
    },
    {
      at: '/agency/townway/none/events-overview',
      press: [row('Sample Expo'), 'Remove Olga Sternfeld', 'Save'],
      // The name must still be missing from the dialog. The case after this one removes the same
      // person again, which works because the unsaved edit has been discarded by then.
      keeps: (page) => expect(page.getByRole('dialog').getByRole('button', { name: 'Remove Olga Sternfeld' })).toHaveCount(0),
      reads: "Other organisers who can no longer open the event's console: 1.",
    },
    {
      at: '/agency/townway/none/events-overview',
      press: [row('Sample Expo'), 'Remove Olga Sternfeld', 'Remove Agnes Thorvald', 'Remove Nadia Petrenko', 'Save'],
      reads: /can no longer open the event's console: 2\..*Without an organiser, nobody can open the event's console\./s,
    },
    {
      at: '/agency/townway/none/events-overview',
      press: [row('Sample Expo'), 'Published', 'Save'],
      reads: 'People who are not in the event can no longer read its name, dates and place, or open its ticket shop',
    },
    {
      at: '/agency/townway/none/events-overview',
      // A picture that was added after somebody has proposed their own.
      prepare: async (_, backend) => {
        // Only the agency's record gets these two pictures. The event's own record, which holds
        // the proposal, goes without, and that difference is what the question has to name as
        // "Image gallery".
        const items = ['harbour', 'bikes'].map((name) => ({ galleryItemType: 'IMAGE', url: `/sample/media/photos/${name}.jpg` }));
        const gallery = { config: { maxCount: 6, imageLimit: 6 }, items };
        await backend.control('change', { kind: 'agencyEvent', id: 'summit', fields: { gallery } });
        // Has to come second: the empty change alters no field and serves as a signal, so the
        // gallery must be in place when it goes out.
        await backend.control('change', { kind: 'event', id: 'summit', fields: {} }); // tells the agency
      },
      press: [row('Harbour Summit'), 'Approve'],
      reads: 'The official version has something that this proposal lacks: Image gallery. Approving the proposal removes it.',
      // The proposal stays open with its button, so it can still be approved after another look.
      keeps: (page) => expect(page.getByRole('dialog').getByRole('button', { name: 'Approve' })).toBeVisible(),
    },
    {
      at: '/agency/townway/none/events-overview',
      press: [row('Sample Expo'), removeLastDay, 'Save'],
      reads: /no longer have: Sessions \(\d+\),.*Participants: 55\./s,
    },
    {
      at: '/agency/townway/none/event-formats',
      press: ['Remove Trade fair', 'Save'],
      reads: 'Events with a format that you delete: 1. They lose it.',
    },
    {
      at: '/agency/townway/none/company',
      // Makes olga a second administrator, so that there is somebody other than agnes, who is
      // signed in, to remove. The question then counts 1.
      prepare: (_, backend) => backend.control('change', { kind: 'agency', id: 'townway', fields: { admins: ['agnes', 'olga'] } }),
      press: ['Remove Olga Sternfeld', save('Permissions')],
      reads: "Other administrators who can no longer open the agency's pages: 1.",
    },
    {
      at: '/agency/townway/none/email-template-grid',
      press: ['Remove Thank you for coming'],
      reads: 'All 2 people who work with it here lose it.',
    },
  ],
  'olga: exhibitors, tickets and texts': [
    {
      at: '/org/expo/admin/vendor/list',
      press: [row('Quayline'), 'Delete'],
      reads: /Meetings ahead: 7\. They stay.*People who stay in the event without it: 3\. Products that stay without it: 9\./,
    },
    {
      at: '/org/expo/admin/vendor/list',
      press: [row('Quayline'), 'Published'],
      reads: 'no longer find this exhibitor. Meetings ahead: 7. People who work there: 3.',
    },
    {
      at: '/org/expo/admin/ticketing/config',
      press: ['Remove Early bird'],
      reads: 'nobody can buy these tickets. Tickets sold: 143. They stay valid.',
    },
    {
      at: '/org/expo/admin/booking/list',
      press: [(page) => openRow(page.locator('tbody').getByRole('row')), 'Delete'],
      reads: 'This person is still waiting for an answer.',
    },
    {
      at: '/org/expo/admin/lecture/proposals',
      press: [(page) => openRow(page.locator('tbody').getByRole('row')), 'Delete'],
      reads: 'Its author loses it, with its files and ratings.',
    },
    {
      at: '/org/expo/admin/vendor/settings',
      press: ['Remove Premium exhibitor', save('Exhibitor categories')],
      reads: /in a category that you delete: \d+\. They lose it\./,
    },
    {
      at: '/org/expo/admin/vendor/settings',
      press: ['Remove Gold partner', save('Sponsor categories')],
      reads: /in a category that you delete: \d+\. They lose it\./,
    },
    {
      at: '/org/expo/admin/pages',
      press: ['Remove Practical info', 'Save'],
      reads: 'Pages that leave the menu: 4.',
      // The page stays out of the edited menu after the cancel. Saving is what was called off.
      keeps: (page) => expect(page.getByRole('button', { name: 'Remove Practical info' })).toHaveCount(0),
    },
    {
      at: '/org/expo/admin/lecture/classification',
      press: ['Remove Hands-on', 'Save'],
      reads: /Sessions with a tag that you have removed: \d+\./,
    },
  ],
};

/** The calls that the questions come before. */
const CHANGES = /\/api\/v1\/(?!org\/news|channel|filofax).*\/(update|delete|remove|cancel)$/;

/**
 * A case gives just the name of a control, so each of these roles is tried. A control with another
 * role needs a function in the case, as the comboboxes do.
 */
const roles = ['button', 'menuitem', 'row', 'link', 'switch', 'checkbox'] as const;

// The key of a group serves twice: as the title of its test, and with the part before the colon as
// the user. From "olga: sessions" comes "olga".
for (const [group, rows] of Object.entries(losses))
  test(`${group}: before others lose something, the organiser reads how many, and what becomes of them`, async ({ app, backend, page }) => {
    // Collects over all cases of the group and is compared at the end, so a failure lists the
    // addresses that were called.
    const sent: string[] = [];
    // Listens from before the sign-in on. The pattern is tied to the end of the address: one that
    // ends in "/update" counts, unless its path after the version starts with one of the three
    // exempt names.
    page.on('request', (it) => CHANGES.test(it.url()) && sent.push(it.url()));
    await app.signIn(group.split(':')[0]!);
    // What was typed for one question is given up before the next.
    await page.addLocatorHandler(page.getByRole('button', { name: 'Discard' }), (discard) => discard.click());
    for (const { at, press, reads, keeps, prepare } of rows)
      await test.step(`${at}: ${press.filter((it) => typeof it !== 'function').join(', ')}`, async () => {
        await app.openScreen(at);
        // The screen is already open at this point, so the page has to take up the prepared change
        // by itself before the question can count it.
        await prepare?.(page, backend, app);
        // Strictly one after the other, since a press often creates the next control, as a row
        // does that opens its dialog.
        for (const name of press) {
          if (typeof name === 'function') {
            await name(page);
            continue;
          }
          const controls = roles.map((role) => page.getByRole(role, { name, exact: true }));
          // Joins the searches for all roles into one and clicks the first visible match in the
          // order of the page. Hidden matches have to be left out, as a click on one would wait
          // until it times out.
          await controls
            .reduce((all, it) => all.or(it))
            .filter({ visible: true })
            .first()
            .click();
        }
        // The question can lie over the dialog it was asked from, so the last one is meant. The
        // locator is evaluated anew while the expectation below retries, so it may start out on
        // the lower dialog.
        const question = page.getByRole('dialog').last();
        // A plain string needs to be only a part of the text, so the cases can stop in the middle
        // of a sentence. Patterns that span several paragraphs carry the s flag, which lets the
        // dot match line breaks.
        await expect(question).toContainText(reads);
        await question.getByRole('button').first().click(); // nothing is lost yet
        // Filtered by the text, because the dialog underneath may rightly stay open. Expecting no
        // dialog at all would fail for the cases that start from a row.
        await expect(page.getByRole('dialog').filter({ hasText: reads })).toHaveCount(0);
        // Runs only once the question has gone, so that it looks at the screen or dialog the
        // organiser returns to.
        await keeps?.(page);
      });
    expect(sent).toEqual([]);
  });
