import type { Request } from '@playwright/test';
import { as, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { SECOND } from '../../src/core/time/time-units';
import { accountApi } from '../../src/repositories/account/account.api';
import { ballotApi } from '../../src/repositories/ballot/ballot.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { expect, test } from '../fixtures';

test('what is done after the app has given up takes the request to try again away', async ({ app, backend, page }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const lunch = await anna.arrange();
  const poll = await ben.arrange({ periodCollection: { periods: [inHours(30), inHours(40)] } });
  const dialog = page.getByRole('dialog');
  const rows = [
    { address: '/settings/account', call: accountApi.update, change: (text: string) => page.getByLabel('Last name').fill(text) },
    {
      address: '/inbox/edit-group/elmsund',
      call: groupApi.update,
      change: (text: string) => dialog.getByLabel('Group name').fill(text),
    },
    {
      address: `/agenda/event/${lunch}`,
      press: 'Change place',
      call: eventApi.location,
      change: (text: string) => dialog.getByRole('textbox').fill(text),
    },
    {
      address: `/agenda/event/${poll}`,
      press: 'Vote',
      call: ballotApi.vote,
      change: () => dialog.getByRole('radio', { name: 'Yes' }).first().click(),
      says: 'This poll is closed.', // as it was the last vote
    },
  ];
  const error = page.getByText('Network connection failed');
  await app.signIn('anna');

  for (const { address, press, call, change, says } of rows)
    await test.step(address, async () => {
      await app.openScreen(address);
      if (press) await page.getByRole('button', { name: press, exact: true }).click();
      await change('Winter');
      const requests: Request[] = [];
      await page.route(`**${call.url}`, (route) => {
        requests.push(route.request());
        return route.abort();
      });
      const save = page
        .getByRole('button', { name: /^(Save|Send)\b/ })
        .filter({ visible: true })
        .first();
      await save.click();
      await expect(error).toBeVisible();

      await page.unrouteAll();
      const [request] = requests;
      await page.request.post(request!.url(), { headers: await request!.allHeaders(), data: request!.postDataBuffer()! });
      await expect(error).toBeHidden();
      if (says) return expect(page.getByText(says)).toBeVisible();
      await change('Spring');
      await expect(save).toBeEnabled();
      await expect(error, 'it is not said of the next change').toBeHidden();
      await change('Winter');
    });
});

test('a slow backend opens a discussion once, and the dialog no longer says that this is uncertain', async ({ app, backend, page }) => {
  const { url } = lectureApi.createImmediate;
  await page.clock.install();
  await app.signIn('anna');
  await app.openScreen('/org/expo/unconference/now');
  await page.getByRole('button', { name: 'Start new discussion' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('Night trains');

  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route(`**${url}`, (route) => held.then(async () => route.fulfill({ response: await route.fetch() })));
  const sent = page.waitForRequest(`**${url}`);
  await dialog.getByRole('button', { name: 'OK' }).click();
  await sent;
  await page.clock.runFor(35 * SECOND);
  const doubt = dialog.getByText('We could not confirm whether');
  await expect(doubt).toBeVisible();
  answer();
  await expect(doubt).toBeHidden();

  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(dialog).toHaveCount(0);
  expect(await backend.calls({ url })).toHaveLength(1);
});
