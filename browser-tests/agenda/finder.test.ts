/*
 * Books meetings through the finder, which lists free times by day and, for a meeting on site,
 * goes on to a choice of spots. The desktop test compares the list with what the backend reports
 * for the same request, then lets another person take the chosen time before Anna books. The phone
 * tests follow the browser history through these steps and out of them. The last one widens the
 * bookable period beforehand to see how the list of days grows and jumps.
 */
import { eventApi } from '../../src/repositories/event/event.api';
import { finderApi } from '../../src/repositories/finder/finder.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test('Somebody books a free time with a participant, although another one takes the first', async ({ app, backend, page }) => {
  // The dialog changes its name from the step for the time to the step for the spot; the pattern
  // covers both, so one locator serves throughout.
  const dialog = page.getByRole('dialog', { name: /^Pick meeting time with Ben|^Select meeting spot/ });
  const times = dialog.getByRole('radiogroup', { name: /2026$/ }).getByRole('radio');
  const wednesday = dialog.getByRole('radiogroup', { name: 'Wednesday, 17 Jun 2026' }).getByRole('radio');
  const next = dialog.getByRole('button', { name: 'Next' });
  const meetBen = {
    profileId: 'benPrf',
    orgId: 'expo',
    eventType: 'EventType.SPOT',
    duration: null,
    dedicated: false,
    vipVendorId: null,
  } as const;
  const [anna, sam] = [await backend.as('anna'), await backend.as('sam')];
  // A failed reply counts as no free times, which would then show up as a wrong count below.
  const free = async (headers: typeof anna) => {
    const reply = await backend.post(finderApi.pair, meetBen, headers);
    return reply.success ? reply.available : [];
  };

  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  await page.getByRole('button', { name: 'Plan a meeting' }).click();
  await page.getByRole('dialog', { name: 'Set up meeting' }).getByRole('button', { name: 'Meet on site' }).click();
  // After this press the list must agree with the request above, which has dedicated set to false.
  await dialog.getByRole('switch', { name: 'Only at reserved meeting spots' }).click();
  const [ofAnna, ofSam] = [await free(anna), await free(sam)];
  // Looks for the first of Anna's times that Sam could take as well. If hers start at 9:00 and
  // 9:30 and his at 9:30, wanted is 1. The sample data must contain such a shared start, as
  // findIndex gives -1 otherwise.
  const wanted = ofAnna.findIndex(({ start }) => ofSam.some((it) => it.start === start));
  await expect(times).toHaveCount(ofAnna.length);
  await times.nth(wanted).check();
  await next.click();
  await dialog.getByRole('radio', { name: 'Long bench by gate 7' }).check();
  await dialog.getByPlaceholder('Add an optional subject...').fill('Kerbs by the quay');
  await dialog.getByPlaceholder('Add an optional message...').fill('Bring the map of the kerbs');
  expect(await violations(page)).toEqual([]);

  const sams = { progressId: 'sams', orgId: 'expo', profileId: 'benPrf', eventType: 'EventType.SPOT', period: ofAnna[wanted]! } as const;
  // Sam takes the very period that Anna has selected, after her list was loaded and before she
  // books. Her page cannot know of it until her own request is refused.
  const booked = await backend.post(eventApi.createSpot, { ...sams, spotId: null, vipVendorId: null, message: '' }, sam);
  expect(booked).toMatchObject({ success: true });
  await dialog.getByRole('button', { name: 'Book meeting' }).click();
  await expect(dialog.getByRole('alert')).toHaveText('This is no longer free.');
  // The list is fetched anew after the refusal and lacks the time that Sam has taken.
  await expect(times).toHaveCount(ofAnna.length - 1);
  expect(await violations(page)).toEqual([]);

  // The arrow keys choose among the times of one day.
  await wednesday.last().focus();
  // From the last time of the day the arrow wraps round to the first one of the same day, since
  // each day is a radio group of its own.
  await page.keyboard.press('ArrowRight');
  await expect(wednesday.first()).toBeChecked();
  await expect(next).toBeEnabled();
  await next.press('Enter');
  // The step changes without a new page, so the focus has to move along for those who use the
  // keyboard.
  await expect(dialog.getByRole('group', { name: 'Select meeting spot' })).toBeFocused();
  await dialog.getByRole('radio', { name: 'Long bench by gate 7' }).check();
  await expect(dialog.getByPlaceholder('Add an optional message...')).toHaveValue('Bring the map of the kerbs');
  // The second click of the pair must not send a second booking; the count of calls below would
  // show it.
  await dialog.getByRole('button', { name: 'Book meeting' }).dblclick();
  await expect(page.getByText(/^Meeting request sent to Ben Adeyami: Wednesday, 17 Jun 2026/)).toBeVisible();
  await expect(dialog).toHaveCount(0);
  // One call is Sam's, one is Anna's refused attempt and one is her successful one: 1 + 1 + 1 = 3.
  expect(await backend.calls(eventApi.createSpot)).toHaveLength(3);
  // Sam's booking and Anna's own have each used up one time: from 12 free times, 10 would be left.
  expect(await free(anna)).toHaveLength(ofAnna.length - 2);
  await expect(page.getByText('Kerbs by the quay').first()).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('Back leads through the steps, and never to one that is done', async ({ app, page }) => {
    const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
    // Locators are looked up at each use, so these two still work after Back has drawn a step
    // again.
    const spot = page.getByRole('radiogroup', { name: 'Meeting spots' }).getByRole('radio').first();
    const time = page.getByRole('radiogroup', { name: /2026$/ }).getByRole('radio').first();
    await app.signIn('anna');
    await app.open('/#/org/expo/participants/participant/benPrf');
    await press('Meet on site');
    await time.check();
    await press('Next');
    await spot.check();
    await page.getByPlaceholder('Add an optional message...').fill('Bring the map of the kerbs');
    await page.goBack();
    // Back from the spots leads to the times, where the choice made earlier is still set.
    await expect(time).toBeChecked();
    await expect(page).toHaveURL(/pair-finder/); // the browser has left the page for a moment
    await page.goBack();
    await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Edit' }).click();
    // The spot is not chosen again, so the booking has to work with what the steps still hold.
    await press('Next');
    await press('Book meeting');
    // After the booking the participant's page is shown, not one of the finished steps.
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
  });

  test('The form of a new meeting offers to look for a common time instead, and nobody comes back to it', async ({ app, page }) => {
    const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-ben');
    await press('Add to the chat');
    await press('Plan a meeting');
    await expect(page.getByText('Find a time when you are both free at Sample Expo')).toBeVisible();
    await page.getByLabel('Subject').fill('Charging at the depot');
    await press('Meet online');
    // Going over to the finder gives up the form, and the subject already typed is enough to raise
    // the question.
    await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Discard' }).click();
    await page.getByRole('radiogroup', { name: /2026$/ }).getByRole('radio').first().check();
    // An online meeting is booked straight from the list of times, without a step for a spot.
    await press('Book meeting');
    await expect(page.getByText(/^Meeting request sent to Ben Adeyami/)).toBeVisible();
    // The form was opened from this chat and given up on the way, so the booking ends in the chat.
    await expect(page).toHaveURL(/inbox\/chat\/PAIR-anna-ben/);
  });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('Where video calls can be booked for months, the finder lists a week, and leads to any other day', async ({
    app,
    backend,
    page,
  }) => {
    // The period runs over 106 days, far more than the list shows at once. The offsets are written
    // out so that the result does not depend on the time zone of the machine.
    const networking = [{ start: Date.parse('2026-06-17T09:00+02:00'), end: Date.parse('2026-09-30T18:00+02:00') }];
    await backend.control('change', { kind: 'event', id: 'expo', fields: { phones: { networking }, durations: [30] } });
    for (const id of ['expo-annaPrf', 'expo-benPrf']) await backend.control('change', { kind: 'person', id, fields: { visitDays: [] } });
    await app.signIn('anna');
    await app.open('/#/org/expo/pair-finder/participant/benPrf/PHONE_SPOT');
    const days = page.getByRole('radiogroup', { name: /2026$/ });
    await expect(days).toHaveCount(7);
    await page.getByRole('button', { name: 'More days' }).click();
    await expect(days).toHaveCount(14);
    await page.getByLabel('Day', { exact: true }).fill('2026-08-11');
    // Choosing a day starts a new list there: the 14 days shown before are replaced by seven,
    // beginning with 11 August.
    await expect(days).toHaveCount(7);
    await expect(days.first()).toHaveAccessibleName('Tuesday, 11 Aug 2026');
    expect(await violations(page)).toEqual([]);
  });
});
