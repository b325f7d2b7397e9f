/*
 * Changes what a vote is about while a second person has the same meeting open on a phone. Both
 * pages are loaded before the change, so whatever the other one shows afterwards has reached it
 * without a reload. The organiser edits the times and the deadline, each behind a question, and a
 * guest answers an invitation with times of his own. Failures come in two kinds: a refusal, which
 * leaves the dialog open with an alert, and a request that is carried out but answered with a 504,
 * which has to count as done.
 */
import { as, entry, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

test('an organiser changes the times of a running vote: everybody sees it at once, and votes on those that stay are kept', async ({
  app,
  backend,
  browser,
}) => {
  const { page } = app;
  const ben = new App(await browser.newPage(phone), backend);
  await ben.withoutHeartbeat();
  // The const assertions make each pair a tuple, so that it is typed as an App and name as one of
  // the literal names.
  for (const [it, name] of [[ben, 'ben'] as const, [app, 'anna'] as const]) {
    await it.signIn(name);
    await it.open('/#/agenda/event/meeting2');
  }
  const totals = ben.page.locator('p', { has: ben.page.locator('.total') });
  // Ben reads the page in German. The first pattern ends after those who can come; the second goes
  // straight on with the number of doubtful ones, without a space, as the texts of neighbouring
  // elements are joined.
  const [certain, doubtful] = [/1 von 4 können$/, /1 von 4 können1 vielleicht/];
  await totals.first().waitFor();
  // An array demands exactly these two paragraphs in this order, not merely that both occur.
  await expect(totals).toHaveText([certain, doubtful]);
  await page.getByRole('button', { name: 'Change the times' }).click();
  const dialog = page.getByRole('dialog', { name: 'Edit Poll' });
  const save = dialog.getByRole('button', { name: 'Save' });
  // Nothing has been changed yet, so there is nothing to save.
  await expect(save).toBeDisabled();
  const [month, times] = [dialog.getByRole('grid'), dialog.getByRole('region').first()];
  expect((await month.boundingBox())!.x + 300).toBeLessThan((await times.boundingBox())!.x); // side by side
  await dialog
    .getByRole('button', { name: /^Remove option/ })
    .first()
    .click();
  await dialog
    .getByRole('button', { name: /Make suggestion$/ })
    .last()
    .click();
  expect(await violations(page)).toEqual([]);

  await backend.control('fail', { path: eventApi.updatePoll.url, reason: 'BAD_REQUEST', times: 1 });
  const question = page.getByRole('dialog', { name: 'Do you want to update the poll?' });
  // Each attempt goes through the question again, so the refused one must leave both Save and the
  // question usable.
  const update = async () => {
    await save.click();
    await question.getByRole('button', { name: 'Update poll' }).click();
  };
  await update();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await backend.control('fail', { path: eventApi.updatePoll.url, status: 504, isCarriedOut: true });
  await update();
  // The first time, with one who can, is gone, so the doubtful one moves up with its votes kept.
  // The added time comes second and starts with 1 of 4 who can, which fits the first pattern
  // again.
  await expect(totals).toHaveText([doubtful, certain]);
  await expect(dialog).toHaveCount(0);
  // One call was refused and one carried out; a third would mean that the page repeats a request
  // by itself.
  expect(await backend.calls(eventApi.updatePoll)).toHaveLength(2);

  // With one time left there is nothing to vote on, and after the vote neither.
  await page.getByRole('button', { name: 'Change the times' }).click();
  await dialog
    .getByRole('button', { name: /^Remove option/ })
    .first()
    .click();
  // Two times minus the removed one leave a single one, so saving asks about scheduling instead of
  // updating the poll. Cancel leads back to the open dialog, which the next step needs.
  await save.click();
  await page
    .getByRole('dialog', { name: 'Do you want to schedule the event on this date?' })
    .getByRole('button', { name: 'Cancel' })
    .click();
  const anna = await as(backend, 'anna');
  const [period] = (await anna.ballot('meeting2'))!.roaster;
  // The vote is ended by a separate client of the same organiser while the dialog is still open in
  // the browser. The dialog has to notice this without a press.
  await anna.post(eventApi.selectPeriod, { eventId: 'meeting2', period: period! });
  await expect(dialog.getByText('The ballot is closed, you cannot vote on it any more.')).toBeVisible();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('button', { name: 'Change time', exact: true })).toBeVisible();
});

test('an organiser moves the deadline of a vote after a question, as everybody hears of it', async ({ app, backend, browser }) => {
  const { page } = app;
  const vera = new App(await browser.newPage(phone), backend);
  await vera.withoutHeartbeat();
  for (const [it, name] of [[vera, 'vera'] as const, [app, 'anna'] as const]) {
    await it.signIn(name);
    await it.open('/#/agenda/event/meeting2');
  }
  // Vera's page has to be drawn before the change, so that the new deadline must reach a page
  // already open.
  await vera.page.locator('.total').first().waitFor();
  await page.getByRole('button', { name: 'Change the deadline' }).click();
  const dialog = page.getByRole('dialog', { name: 'Poll deadline' });
  await dialog.getByLabel('Time').fill('1:45 PM');
  const question = page.getByRole('dialog', { name: /^Change the poll deadline to .* 1:45 PM\?/ });
  // The check at the top of the second round proves that Cancel has sent nothing. The dialog must
  // survive that Cancel, since Save is pressed again without entering the time anew.
  for (const answer of ['Cancel', 'Change the deadline']) {
    expect(await backend.calls(eventApi.dueDate)).toEqual([]);
    await dialog.getByRole('button', { name: 'Save' }).click();
    await question.getByRole('button', { name: answer }).click();
  }
  await expect(dialog).toHaveCount(0);
  for (const it of [vera.page, page]) await expect(it.getByText('Vote until 18 Jun 2026, 1:45 PM')).toBeVisible();
  expect(await backend.calls(eventApi.dueDate)).toHaveLength(1);
  expect(vera.errors).toEqual([]);
});

test('a guest answers an invitation with two other times, on which the other one votes', async ({ app, backend, browser }) => {
  const anna = await as(backend, 'anna');
  const eventId = await anna.arrange({
    originChatId: 'PAIR-anna-sam',
    participant: ['anna', 'sam'].map((id) => entry(id)),
    periodCollection: { periods: [inHours(20)] },
  });
  const sam = new App(await browser.newPage(phone), backend);
  for (const [it, name] of [[sam, 'sam'] as const, [app, 'anna'] as const]) {
    await it.signIn(name);
    await it.open(`/#/agenda/event/${eventId}`);
  }
  // Anna has the invitation open before Sam answers, so the vote has to appear on her page as it
  // stands.
  await app.page.getByRole('heading', { name: 'Lunch' }).waitFor();
  await sam.page.getByRole('button', { name: 'Propose another time' }).click();
  const send = sam.page.getByRole('button', { name: 'Send' });
  const days = sam.page.getByRole('button', { name: /Make suggestion$/ });
  // The last day that is not proposed yet is another one as soon as the page shows the press.
  for (const count of [1, 2]) {
    await days.last().click();
    await expect(sam.page.getByRole('button', { name: /^Remove option/ })).toHaveCount(count);
  }
  expect(await violations(sam.page)).toEqual([]);
  await backend.control('fail', { path: eventApi.proposeTimes.url, status: 504, isCarriedOut: true });
  await send.click();

  await app.page.getByRole('button', { name: 'Vote', exact: true }).click();
  // Yes to the first time and No to the last leave one that suits both. Nobody presses a button to
  // choose it, yet Sam then reads that it is chosen.
  await app.page.getByRole('radio', { name: 'Yes' }).first().click();
  await app.page.getByRole('radio', { name: 'No' }).last().click();
  await app.page.getByRole('button', { name: 'Send' }).click();
  await expect(sam.page.getByText('Chosen time')).toBeVisible();
  // The entries run from the oldest to the newest. A proposal sent again after the 504 would push
  // in another line and break the sequence.
  expect(await anna.latest('PAIR-anna-sam', 3)).toEqual([
    'sam PAIR_EVENT_COUNTER_PROPOSAL',
    'anna SYS_BALLOT_VOTE',
    'anna PAIR_EVENT_SCHEDULED',
  ]);
  expect(sam.errors).toEqual([]);
});
