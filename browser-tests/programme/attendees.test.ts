/*
 * Checks who may see, choose, remove and check in the attendees of a session, and how their list
 * is read from the backend. The loop declares the first group of tests for desktop and phone,
 * which differ in their addresses and in some of the steps. Many tests let the sample backend
 * refuse one request and then repeat the click, expecting the page to have kept its state. Others
 * change the data through the backend while the page is open, to see whether it keeps up.
 */
import type { Page } from '@playwright/test';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { searchApi } from '../../src/repositories/search/search.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

/** Anna and three others attend it on site, one online. */
const session = { orgId: 'expo', eventId: 'session1' };
const ANNA = 'Anna Wintermoor';
const BEN = 'Ben Adeyami';

const attendees = (page: Page) => page.getByRole('region', { name: 'Attendees' }).getByRole('listitem');
const attendee = (page: Page, name: string) => attendees(page).filter({ hasText: name });
const count = (page: Page, name: string) => page.getByRole('group', { name });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name });

// Each entry holds the name, the browser options and the start of the address. With "as const" the
// name stays a literal type, so the comparisons with 'desktop' below are checked by the compiler.
for (const [device, options, root] of [
  ['desktop', {}, '/#/org/expo'],
  ['phone', phone, '/#/m/org/expo'],
] as const)
  test.describe(`on a ${device}`, () => {
    test.use(options);

    async function openAttendees(app: App, user: string, eventId = session.eventId): Promise<void> {
      await app.signIn(user);
      await app.open(`${root}/program/lecture/${eventId}`);
      await app.page.getByRole('tab', { name: 'Attendees' }).click();
    }

    test('a participant finds attendees, and can change nothing', async ({ app, backend, page }) => {
      // Refuses the first read of the list, so it has to be set before the page opens. The read
      // after "Try again" goes through.
      await backend.control('fail', { path: enrollmentApi.list.url, reason: 'FORBIDDEN' });
      await openAttendees(app, 'sam');
      await expect(page.getByRole('alert').filter({ hasText: 'The attendees could not be loaded.' })).toBeVisible();
      await button(page, 'Try again').click();
      await expect(attendees(page)).toHaveCount(5);
      // Checked after the five attendees have appeared, since an empty page would have none of
      // these buttons either.
      await expect(page.getByRole('button', { name: /Add attendee|^Remove|^Check in/ })).toHaveCount(0);

      await page.getByRole('searchbox', { name: 'Search attendees' }).fill('ANNA');
      await expect(attendees(page)).toHaveCount(1);
      await attendees(page).getByRole('button').click();
      // The two layouts name the participant differently in the address, and either form will do.
      await expect(page).toHaveURL(/(participant|pid)\/annaPrf$/);

      await page.goBack();
      await expect(page.getByRole('searchbox', { name: 'Search attendees' })).toHaveValue('ANNA');
      await expect(attendees(page)).toHaveCount(1);

      // The address of the organisers' choice, opened directly by someone who may not choose, has
      // to end at the session.
      await app.open(`${root}/participants/select/${session.orgId}/${session.eventId}/local`);
      await expect(page).toHaveURL(/lecture\/session1$/);
    });

    test('an organiser chooses attendees, and what fails stays chosen', async ({ app, backend, page }) => {
      await openAttendees(app, 'olga');
      await expect(count(page, 'online:')).toContainText('1');
      expect(await violations(page, 'kiv-lecture-participant-lib-attendee-list')).toEqual([]);
      await count(page, 'online:').getByRole('button', { name: 'Add attendee' }).click();
      await expect(page.getByRole('heading', { name: 'Choose Virtual participants' })).toBeVisible();
      await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
      // Nothing differs yet from what is saved: the one ticked box is the attendee who is online
      // already.
      await expect(button(page, 'Apply')).toBeDisabled();

      await page.getByRole('checkbox', { checked: true }).click();
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('ben');
      await tick(page, BEN).click();
      // The attendee unticked before the search still counts as a removal, although the words now
      // ask for somebody else.
      await expect(page.getByText('1 to add, 1 to remove')).toBeVisible();
      expect(await violations(page, 'kiv-lecture-participant-lib-attendee-select')).toEqual([]);

      // Only adding is refused, so the removal goes through: "1 to add, 1 to remove" becomes "1 to
      // add, 0 to remove", and Ben stays chosen for the next attempt.
      await backend.control('fail', { path: enrollmentApi.add.url, reason: 'FORBIDDEN' });
      await button(page, 'Apply').click();
      await expect(page.getByText(`The change could not be saved for ${BEN}.`)).toBeVisible();
      await expect(page.getByText('1 to add, 0 to remove')).toBeVisible();
      await button(page, 'Apply').click();

      await expect(attendee(page, BEN).getByRole('img', { name: 'Virtual participant' })).toBeVisible();
      // Five less the one removed plus Ben is five again, and the online group stays at one.
      await expect(attendees(page)).toHaveCount(5);
      await expect(count(page, 'online:')).toContainText('1');
      // Applying twice may send the removal just once, as it had succeeded the first time.
      expect(await backend.calls(enrollmentApi.remove)).toHaveLength(1);
      // The rest concerns the phone: a single step back has to leave the session, so the choice
      // must not remain as a stop on the way.
      if (device === 'desktop') return;
      await button(page, 'Back').click();
      await expect(page).not.toHaveURL(/session1/);
    });

    test('an organiser removes an attendee, after a question', async ({ app, backend, page }) => {
      await openAttendees(app, 'olga');
      await button(page, `Remove ${ANNA}`).click();
      await backend.control('fail', { path: enrollmentApi.remove.url, reason: 'FORBIDDEN' });
      const confirm = page.getByRole('dialog').getByRole('button', { name: 'Remove attendee' });
      await confirm.click();
      await expect(page.getByRole('dialog')).toContainText(`${ANNA} could not be removed.`);
      await confirm.click();
      await expect(attendees(page)).toHaveCount(4);
      // The button that was pressed disappeared with its row. The focus has to move to the list,
      // or keyboard users would lose their place.
      await expect(page.locator('kiv-lecture-participant-lib-attendee-list')).toBeFocused();

      // Reading everything anew shows that the removal is stored and not merely hidden on the
      // page.
      await page.reload();
      await page.getByRole('tab', { name: 'Attendees' }).click();
      await expect(attendees(page)).toHaveCount(4);
      await expect(attendee(page, ANNA)).toHaveCount(0);
    });

    test('a speaker removes an attendee where the organisers allow it', async ({ app, backend, page }) => {
      const allow = (enrollment: string) => backend.control('change', { kind: 'session', id: 'session0', fields: { enrollment } });
      // Ben is put into the session directly at the backend. The eventId has to follow the spread,
      // as it replaces session1 with session0.
      await backend.post(
        enrollmentApi.add,
        { ...session, eventId: 'session0', profileId: 'benPrf', isLocal: true },
        await backend.as('olga'),
      );
      await allow('FREE');
      await openAttendees(app, 'sam', 'session0');
      // Ben's row comes first, so that the missing buttons below mean a missing right and not a
      // list still loading.
      await expect(attendee(page, BEN)).toBeVisible();
      await expect(page.getByRole('button', { name: /^Remove/ })).toHaveCount(0);

      // The page stays open, so the button has to appear without a reload. The click waits for it.
      await allow('SPEAKER_KICK');
      await button(page, `Remove ${BEN}`).click();
      await page.getByRole('dialog').getByRole('button', { name: 'Remove attendee' }).click();
      await expect(attendee(page, BEN)).toHaveCount(0);
      // The setting gives the speaker the removal but not the check-in.
      await expect(page.getByRole('button', { name: /^Check in/ })).toHaveCount(0);
    });

    test('an organiser checks an attendee in, or hears why not', async ({ app, backend, page }) => {
      // The desktop has the button in the row, while on the phone the attendee is opened first.
      const checkIn = async () => {
        if (device === 'desktop') return button(page, `Check in ${ANNA}`).click();
        await attendee(page, ANNA).getByRole('button').first().click();
        await button(page, 'Check-in to session').click();
      };
      await openAttendees(app, 'olga');
      await backend.control('fail', { path: enrollmentApi.checkIn.url, reason: 'FORBIDDEN' });
      await checkIn();
      await expect(page.getByRole('alertdialog')).toContainText(`${ANNA} could not be checked in.`);

      const anna = { ...session, profileId: 'annaPrf' };
      // With the reads held back, Anna's row stays on the page while she is removed at the
      // backend. The check-in then meets somebody who is no longer registered, which leads to the
      // question below.
      const letGo = await app.hold(enrollmentApi.list); // read every minute, and then without her
      await backend.post(enrollmentApi.remove, anna, await backend.as('olga'));
      await checkIn();
      await expect(page.getByRole('alertdialog', { name: 'Not registered' })).toContainText(ANNA);
      // The held reads may go on now, so that the list can show her as checked in afterwards.
      letGo();
      await button(page, 'Check in anyway').click();
      await expect(attendee(page, ANNA)).toContainText('Checked in');
    });
  });

test('whoever takes a seat at the door is found there at once', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(`/#/org/expo/program/lecture/${session.eventId}`);
  await page.getByRole('tab', { name: 'Attendees' }).click();
  await expect(attendees(page)).toHaveCount(5);
  const add = { chatIdArray: [`LECTURE-expo-${session.eventId}`], isLocal: true };
  // Ben enrols himself after the page has read its five attendees, so the search must find
  // somebody the list did not have when it was loaded.
  await backend.post(enrollmentApi.enroll, { add, confirmed: true }, await backend.as('ben'));
  await page.getByRole('searchbox', { name: 'Search attendees' }).fill('Adeyami');
  await expect(attendee(page, BEN)).toBeVisible();
});

test('the choice reads further participants as the organiser scrolls', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(`/#/org/expo/program/lecture/${session.eventId}`);
  await page.getByRole('tab', { name: 'Attendees' }).click();
  await button(page, 'Add attendee').first().click();
  // The four who attend on site are ticked. The fifth is online and belongs to the other group.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(4);
  // A press of End goes no further than what has been read, so it is repeated while more people
  // arrive.
  await expect(async () => {
    await page.getByRole('group', { name: 'Choose On-site participants' }).press('End');
    await expect(tick(page, 'Yilmazer')).toBeVisible({ timeout: 1000 });
  }).toPass();
  // The profiles may be read through either of two calls, so their counts are added. More than one
  // in total shows that a further page was asked for.
  expect((await backend.calls(searchApi.profiles)).length + (await backend.calls(searchApi.profilesV1)).length).toBeGreaterThan(1);
});

test('the attendees are read page by page as the user scrolls, and all of them for a search', async ({ app, backend, page }) => {
  const olga = await backend.as('olga');
  const everybody = await backend.post(searchApi.participants, { orgId: 'expo', limit: 100, cursor: '' }, olga);
  // After a failed read there is nobody to add, and the test stops at the latest where it takes
  // the last person.
  const people = everybody.success ? everybody.profiles : [];
  // Those who attend already are posted as well, and the answers are not looked at. What matters
  // is that everybody is in the session afterwards.
  for (const { profileId } of people) await backend.post(enrollmentApi.add, { ...session, profileId, isLocal: true }, olga);
  // The small world has too few people for several pages of the usual size.
  await page.route(`**${enrollmentApi.list.url}`, (route) =>
    route.continue({ postData: { ...route.request().postDataJSON(), limit: 22 } }),
  );
  const pages = async () => (await backend.calls(enrollmentApi.list)).length;

  await app.signIn('olga');
  await app.open(`/#/org/expo/program/lecture/${session.eventId}`);
  await page.getByRole('tab', { name: 'Attendees' }).click();
  await expect(attendees(page).first()).toBeVisible();
  // Not polled on purpose: as long as nobody scrolls, one read has to be enough.
  expect(await pages()).toBe(1);

  await page.getByRole('region', { name: 'Attendees' }).evaluate((list) => list.scrollTo(0, list.scrollHeight));
  await expect.poll(pages).toBe(2);

  // The last person is the one least likely to be on the pages read so far. Two reads of 22 bring
  // at most 44 people, and the search may add just one more read, which makes three.
  const { firstName, lastName } = people.at(-1)!;
  await page.getByRole('searchbox', { name: 'Search attendees' }).fill(`${firstName} ${lastName}`);
  await expect(attendee(page, `${firstName} ${lastName}`)).toBeVisible();
  expect(await pages()).toBe(3);
});
