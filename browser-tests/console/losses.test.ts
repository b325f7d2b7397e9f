import type { Page } from '@playwright/test';
import { type App, expect, openRow, type SampleBackend, test } from '../fixtures';

interface Loss {
  readonly at: string;
  /** The names of what to press, one after the other. A function does something else, such as to type. */
  readonly press: readonly (string | RegExp | ((page: Page) => Promise<unknown>))[];
  /** What the organiser reads before anything is changed: how many it concerns, and what becomes of them. */
  readonly reads: string | RegExp;
  /** Comes before the first press. */
  readonly prepare?: (page: Page, backend: SampleBackend, app: App) => Promise<unknown>;
}

const row = (name: string) => (page: Page) => openRow(page.getByRole('row', { name }));
const fill = (label: string, text: string) => (page: Page) => page.getByRole('dialog').getByLabel(label, { exact: true }).fill(text);

const sessions = '/org/expo/admin/lecture/list';
/** Has people with a seat, also online. */
const workshop = row('Reverse into the old town');
const thursday = (page: Page) => page.getByRole('group', { name: 'Days' }).getByTitle('Thursday, 18 Jun 2026').click();

/** Everything by which organisers delete, close or change what others have booked or joined, or are looking at: who does it, and to what. */
const losses: Readonly<Record<string, readonly Loss[]>> = {
  'olga: sessions': [
    { at: sessions, press: [workshop, 'Delete'], reads: 'People with a seat: 8. They will no longer find the session.' },
    { at: sessions, press: [workshop, 'Cancel session'], reads: 'Participants will be notified automatically. People with a seat: 8.' },
    {
      at: sessions,
      press: [workshop, 'Published', 'Save'],
      reads: 'People with a seat: 8. They will not see the session until you publish it again.',
    },
    {
      at: sessions,
      press: [workshop, fill('Start time', '9:00 AM'), 'Save'],
      reads: 'People with a seat: 8. They keep it. Some may have other plans at the new time.',
    },
    {
      at: sessions,
      press: [workshop, /^Remove Test Yard/, /capacity of its own/, fill('Capacity', '2'), 'Save'],
      reads: 'They keep it. Some may go to the old room. There will be fewer seats than that.',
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
      reads: 'People with a seat: 8. They keep it. Some may have other plans at the new time.',
    },
    { at: '/org/expo/admin/room/rooms', press: ['Remove Main Stage'], reads: 'Sessions in this room: 8. They will have no room.' },
    { at: '/org/expo/admin/room/formats', press: ['Remove Workshop'], reads: 'Sessions that will have none: 8.' },
  ],
  'olga: people and their meetings': [
    {
      at: '/org/expo/admin/meeting-spot',
      press: [row('Under the crane'), 'Delete'],
      reads: 'Meetings ahead there: 1. They stay in the calendars, but without a place.',
    },
    {
      at: '/org/expo/participants/participant/samPrf',
      press: ['Delete'],
      reads:
        /their place in the event, in its sessions and in its groups.* lose a speaker: \d+\..* meetings that lie ahead: \d+\..* join code, they can come back/s,
    },
    {
      at: '/org/expo/admin/people/list',
      press: ['Select Haddadi', 'Select Feldkamp', 'Delete'],
      reads: /in its groups.*Personal chats and meetings stay/s,
    },
  ],
};

const roles = ['button', 'menuitem', 'row', 'link', 'switch', 'checkbox'] as const;

for (const [group, rows] of Object.entries(losses))
  test(`${group}: before others lose something, the organiser reads how many, and what becomes of them`, async ({ app, backend, page }) => {
    await app.signIn(group.split(':')[0]!);
    // What was typed for one question is given up before the next.
    await page.addLocatorHandler(page.getByRole('button', { name: 'Discard' }), (discard) => discard.click());
    for (const { at, press, reads, prepare } of rows)
      await test.step(`${at}: ${press.filter((it) => typeof it !== 'function').join(', ')}`, async () => {
        await app.openScreen(at);
        await prepare?.(page, backend, app);
        for (const name of press) {
          if (typeof name === 'function') {
            await name(page);
            continue;
          }
          const controls = roles.map((role) => page.getByRole(role, { name, exact: true }));
          await controls
            .reduce((all, it) => all.or(it))
            .filter({ visible: true })
            .first()
            .click();
        }
        const question = page.getByRole('dialog').last();
        await expect(question).toContainText(reads);
        await question.getByRole('button').first().click(); // nothing is lost yet
        await expect(page.getByRole('dialog').filter({ hasText: reads })).toHaveCount(0);
      });
  });
