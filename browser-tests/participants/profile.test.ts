/*
 * Covers the full profile of a person: what it shows, how it loads and fails, and where its
 * buttons, swipes and Back lead. Tests that depend on the order of people ask the backend for that
 * order through `participants` instead of naming people, then compare the page with it. `turn`
 * hides how the next person is reached, so one test serves desktop and phone. Later tests cover
 * ratings, edits by an organiser, visitors with a fresh tab and the hint about swiping.
 */
import type { Page } from '@playwright/test';
import { blockApi } from '../../src/repositories/block/block.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { searchApi } from '../../src/repositories/search/search.api';
import { violations } from '../accessibility';
import { answersShown, type App, expect, pendingRequests, phone, type SampleBackend, swipe, SWIPE_HINT_KEY, test } from '../fixtures';

const title = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * The whole label has to match a string, so "Chat" does not find a longer label. With a regular
 * expression `exact` is ignored, and the pattern alone decides.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/**
 * Signs in and goes straight to the address, so the profile opens without a list before it. It
 * does not wait for the person, because some tests expect a refusal there.
 */
async function openPerson(app: App, profileId: string): Promise<void> {
  await app.signIn('anna');
  await app.open(`/#/org/expo/participants/participant/${profileId}`);
}

/** The people in the order of the list. */
async function participants(backend: SampleBackend, count: number) {
  // Asks as Anna, because the tests compare the answer with the list that she sees.
  const reply = await backend.post(searchApi.participants, { orgId: 'expo', limit: count, cursor: '' }, await backend.as('anna'));
  // Stops the test with the backend's reason, and lets the type of the reply narrow to one that
  // has profiles.
  if (!reply.success) throw new Error(reply.reason);
  return reply.profiles.map(({ profileId, firstName, lastName, jobTitle }) => ({ profileId, name: `${firstName} ${lastName}`, jobTitle }));
}

for (const device of ['desktop', 'phone'] as const)
  test.describe(`The profile of a person on a ${device}`, () => {
    const isPhone = device === 'phone';
    if (isPhone) test.use(phone);
    // A finger that moves left, by -150, brings the next person, and one that moves right, by 150,
    // the previous one. The desktop has a button for each.
    const turn = (page: Page, to: 'Previous' | 'Next') =>
      isPhone ? swipe(page, to === 'Next' ? -150 : 150) : button(page, `${to} person`).click();

    test('tells who they are and what they do, and leads to a chat', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open('/#/org/expo/program/lecture/session0');
      if (isPhone) await page.getByRole('tab', { name: 'Details' }).click();
      // The speaker can appear more than once on the page of the session, and a click needs a
      // single match.
      await button(page, /^Amara Lindqvist/)
        .first()
        .click();
      await expect(title(page)).toHaveText('Amara Lindqvist');
      await expect(page.getByText('My studio measures who stops where')).toBeVisible();
      await expect(page.getByRole('link', { name: 'kerbside-studio.test' })).toHaveAttribute('href', 'https://kerbside-studio.test');
      await expect(button(page, /^Kerbside Studio/)).toBeVisible();
      await expect(page.getByRole('heading', { name: 'Why I am here' })).toBeVisible();
      await expect(page.getByRole('link', { name: 'Recorded talks' })).toHaveAttribute('href', 'https://kerbside-studio.test/talks');
      await expect(page.getByRole('article', { name: 'Cold chains, warm cities' })).toBeVisible();
      expect(await violations(page)).toEqual([]);
      // The phone splits the profile into tabs, so the files have to be opened before they can be
      // seen.
      if (isPhone) await page.getByRole('tab', { name: 'Files' }).click();
      await expect(button(page, /Forty deliveries before lunch/)).toBeVisible();

      await button(page, 'Chat').click();
      await expect(page.getByRole('textbox', { name: 'Write to Amara Lindqvist' })).toBeVisible();
    });

    test('says who they are before the rest is there, and also if it cannot be read', async ({ app, backend, page }) => {
      const path = orgProfileApi.read.url;
      const [first, second] = await participants(backend, 2);
      // `first` may be undefined by its type, since it is taken from an array by index. Joining it
      // with `object` removes that case.
      const isShown = async ({ name, jobTitle }: typeof first & object) => {
        await expect(title(page)).toHaveText(name);
        await expect(page.getByRole('img', { name })).toBeVisible();
        await expect(page.getByText(jobTitle!, { exact: true })).toBeVisible();
        await expect(button(page, 'More')).toBeVisible();
      };
      await app.signIn('anna');
      await app.open('/#/org/expo/participants/list/participants');
      await button(page, new RegExp(`^${second!.name}`)).waitFor();
      // Holds the answer back for a minute, so what is shown in the meantime can only come from
      // what the list already knew. The order is placed after the list is there and before the
      // profile is opened.
      await backend.control('fail', { path, delay: 60_000 });
      await button(page, new RegExp(`^${first!.name}`)).click();
      await expect(page.getByRole('progressbar', { name: 'Loading the profile' })).toBeVisible(); // until the app gives up waiting
      await isShown(first!);
      expect(await violations(page)).toEqual([]);

      // The large number keeps the failure in place for repeated requests too, so the message
      // stays until the test lets the app try again.
      await backend.control('fail', { path, reason: 'BROKEN', times: 1_000 });
      await turn(page, 'Next');
      await expect(page.getByText('The profile could not be loaded.')).toBeVisible();
      // The name, photo and job of the next person must show although their profile was never
      // read.
      await isShown(second!);
      await app.tryAgain(orgProfileApi.read);
      await expect(button(page, 'Chat')).toBeVisible();
      await expect(page.getByText('The profile could not be loaded.')).toBeHidden();
    });

    test('leads on through the search, past its first page, and back to the list', async ({ app, backend, page }) => {
      const people = await participants(backend, 50);
      // Counting starts at 0, so these are the 48th and the 49th person. The step between them is
      // the one that has to fetch more of the search.
      const [last, next] = [people[47]!, people[48]!];
      const pending = pendingRequests(page);
      await app.signIn('anna');
      await app.open('/#/org/expo/participants/list/participants');
      await button(page, new RegExp(`^${people[0]!.name}`)).click();
      await expect(title(page)).toHaveText(people[0]!.name);
      // The first person of the list has nobody before them, so there is no way back to offer.
      await expect(button(page, 'Previous person')).toBeHidden();
      await turn(page, 'Next');
      await expect(title(page)).toHaveText(people[1]!.name);
      await turn(page, 'Previous');
      await expect(title(page)).toHaveText(people[0]!.name);
      // After a step forward and one back, Back still leads to the list and not through the people
      // seen on the way.
      await button(page, 'Back').click();
      await expect(title(page)).toHaveText('Participants');

      // Opened by address this time, so the neighbours have to be found by the profile itself and
      // are not handed over by the list.
      await openPerson(app, last.profileId);
      await expect(title(page)).toHaveText(last.name);
      await answersShown(page, pending); // who comes next is found
      await turn(page, 'Next');
      await expect(title(page)).toHaveText(next.name);
    });

    test('lets the user block somebody, who is then gone from the list', async ({ app, backend, page }) => {
      const [first, second] = await participants(backend, 2);
      await app.signIn('anna');
      await app.open('/#/org/expo/participants/list/participants');
      await button(page, new RegExp(`^${first!.name}`)).click();
      await expect(title(page)).toHaveText(first!.name);
      await button(page, 'More').click();
      await page.getByText('Block user').click();
      const dialog = page.getByRole('dialog', { name: 'Block this person?' });
      // The first attempt is refused. The dialog must stay open with its alert, so that the second
      // click on the same button can succeed.
      await backend.control('fail', { path: blockApi.update.url, reason: 'FORBIDDEN' });
      await dialog.getByRole('button', { name: 'Block' }).click();
      await expect(dialog.getByRole('alert')).toBeVisible();
      await dialog.getByRole('button', { name: 'Block' }).click();
      await expect(title(page)).toHaveText('Participants');
      // Waits for the second person first. A list that is still empty would also lack the blocked
      // one.
      await expect(button(page, new RegExp(`^${second!.name}`))).toBeVisible();
      await expect(button(page, new RegExp(`^${first!.name}`))).toHaveCount(0);
    });

    test('lets the user keep somebody in the address book, and report them', async ({ app, page }) => {
      await openPerson(app, 'person0Prf');
      await button(page, 'More').click();
      // The wait begins before the click and is awaited after it, or a quick download could be
      // missed.
      const card = page.waitForEvent('download');
      await page.getByText('Save to address book').click();
      expect((await card).suggestedFilename()).toBe('contact.vcf');
      await button(page, 'More').click();
      await page.getByText('Report user').click();
      await expect(page.getByRole('heading', { name: 'Report' })).toBeVisible();
      await expect(page.getByText('What is wrong with it?')).toBeVisible();
    });

    test('says that a person does not exist, or may not be seen', async ({ app, backend, page }) => {
      // The backend's id joins the event and the profile, `expo-person1Prf`, while the address has
      // the event in its path and ends in `person1Prf`.
      await backend.control('change', { kind: 'person', id: 'expo-person1Prf', fields: { isPublished: false } });
      await openPerson(app, 'person1Prf');
      await expect(page.getByText('You do not have access to this profile')).toBeVisible();
      // An unknown id must give another message than a profile that exists but is not published.
      await app.open('/#/org/expo/participants/participant/nobody');
      await expect(page.getByText('This person does not exist')).toBeVisible();
      expect(await violations(page)).toEqual([]);
      await button(page, 'Show the participants').click();
      await expect(title(page)).toHaveText('Participants');
    });

    test('opens from a chat, and has the notes of the user on their own', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open('/#/inbox/profile/PAIR-anna-person2');
      await expect(title(page)).toHaveText('Ingrid Solheim');
      await expect(page.getByText('We order together with three neighbouring towns.')).toBeVisible();
      await expect(page.getByText('Silence this chat')).toBeVisible();

      await app.open('/#/org/expo/participants/participant/annaPrf');
      // The actions behind More, such as blocking or reporting, do not apply to oneself. The
      // heading is read after Notes is chosen, so the absence is checked on the profile itself.
      await expect(button(page, 'More')).toBeHidden();
      await (isPhone ? page.getByRole('tab', { name: 'Notes' }) : button(page, 'Notes')).click();
      await expect(title(page)).toHaveText('Notes');
      await expect(page.getByText('Only you can see what you write here.')).toBeVisible();
    });

    test('leads from another event to the one where the user knows somebody from', async ({ app, page }) => {
      await app.signIn('anna');
      // Makes the forum the current event first. The profile opened from the chat then has to
      // offer the way to the event that both people share.
      await app.open('/#/org/forum/home');
      await expect(title(page)).toHaveText('Home');
      await app.open('/#/inbox/profile/PAIR-anna-person2');
      await page.getByRole('main').getByRole('button', { name: 'Sample Expo', exact: true }).click();
      await expect(page.getByText('We order together with three neighbouring towns.')).toBeVisible();
    });
  });

test('The stars for a speaker are kept', async ({ app, page }) => {
  const pending = pendingRequests(page);
  await openPerson(app, 'person0Prf');
  // `nth(3)` is the fourth star. The group is called "Rate speaker" before a rating and "My
  // rating" after it, so the name is passed in.
  const stars = (name: string) => page.getByRole('radiogroup', { name }).getByRole('radio').nth(3);
  await stars('Rate speaker').click();
  await expect(stars('My rating')).toBeChecked();
  // The rating has to be answered before the reload, so that the second check reads what the
  // backend kept.
  await answersShown(page, pending);
  await page.reload();
  await expect(stars('My rating')).toBeChecked();
});

test('Organisers edit a speaker from their profile', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/participants/participant/person0Prf');
  await button(page, 'Edit speaker').click();
  const form = page.getByRole('dialog', { name: 'Edit speaker' });
  await form.getByLabel('First name').fill('Mara');
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(form).toBeHidden();
  // The page takes over the new first name by itself, from Amara to Mara, with no reload in
  // between.
  await expect(title(page)).toHaveText('Mara Lindqvist');
});

test('Back leads visitors from a speaker to the speakers', async ({ app, page }) => {
  await app.visit();
  await page.getByRole('link', { name: 'Participants', exact: true }).waitFor();
  const speaker = '/#/org/expo/participants/participant/person0Prf';
  // A new tab has no earlier page of the app in its history, so Back must choose a target of its
  // own. It shares the storage of the first tab, where the visit has already been set up.
  const opened = await page.context().newPage();
  await opened.goto(speaker);
  await expect(title(opened)).toHaveText('Amara Lindqvist');
  await button(opened, 'Back').click();
  await expect(button(opened, 'Speakers')).toHaveAttribute('aria-current', 'page');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a hint tells of the swipes, once', async ({ app, page }) => {
    const hint = page.getByRole('dialog', { name: 'Swipe to discover interesting profiles' });
    // Installed before the app starts, so that the delay of the hint can be run through without
    // real waiting.
    await page.clock.install();
    await app.signIn('anna');
    // Clears the mark that the hint has been seen. Storage belongs to the site, so this needs a
    // page of the app to be open, which the sign-in provides.
    await page.evaluate((key) => localStorage.removeItem(key), SWIPE_HINT_KEY);
    await app.open('/#/org/expo/participants/list/participants');
    // The first round confirms the hint, the second visits the same person again and must not see
    // it.
    for (const isFirst of [true, false]) {
      await button(page, /^Felix Abernethy/).click();
      await expect(title(page)).toHaveText('Felix Abernethy');
      // Gives the hint its time in both rounds. Without this the second one would find no hint
      // simply because it was too early.
      await page.clock.runFor(3_000);
      if (isFirst) await hint.getByRole('button', { name: 'Ok' }).click();
      await expect(hint).toHaveCount(0);
      await page.goBack();
    }
  });
});
