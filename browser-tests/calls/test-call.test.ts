/*
 * Follows the test call, in which Anna is alone with her camera, from the page of a meeting and
 * from an address of its own. In between, the room is held back to see what a slow network shows.
 * The last part opens addresses of calls that are invalid or not open to her.
 */
import { SECOND } from '../../src/core/time/time-units';
import { expect, test } from '../fixtures';

test('before a meeting by video, people try their camera in a call of their own', async ({ app, backend, page }) => {
  await backend.control('change', {
    kind: 'meeting',
    id: 'meeting0',
    fields: { eventType: 'VIDEOCALL', rsvp: { anna: 'YES', ben: 'YES' } },
  });
  await app.signIn('anna');
  await app.open('/#/agenda/event/meeting0');
  const main = page.getByRole('main');
  await expect(main.getByRole('button', { name: 'Click to join video meeting' })).toBeDisabled();
  const trial = main.getByRole('button', { name: 'Test call' });
  await trial.click();
  const call = page.getByRole('region', { name: 'Video call' });
  await expect(call.getByRole('heading')).toHaveText('Test call');
  await expect(page.frameLocator('iframe').getByRole('listitem')).toHaveText([/Anna Wintermoor \(you\)/]);
  await expect(trial).toBeDisabled();
  await call.getByRole('button', { name: 'Leave' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);

  // A network that refuses the room, or is slow.
  await page.clock.install();
  // A promise runs its executor at once, so `letGo` is the real resolver before a request is held.
  // After it is called, later requests pass without delay.
  let letGo = () => {};
  const held = new Promise<void>((resolve) => (letGo = resolve));
  await page.route('**/sample/video/rooms/**', (route) => held.then(() => route.continue()));
  await trial.click();
  await expect(page.locator('iframe')).toBeAttached();
  await expect(call.getByRole('timer')).toBeVisible();
  const notice = call.getByRole('alert');
  await expect(notice).toBeHidden();
  // With the page's clock replaced, 20 seconds pass at once, and the notice that was hidden until
  // now must appear.
  await page.clock.fastForward(20 * SECOND);
  await expect(notice).toHaveText(/has not answered yet/);
  await expect(call.getByRole('link', { name: 'Open in a new tab' })).toHaveAttribute('href', /\/sample\/video\/rooms\/./);
  letGo();
  await expect(notice).toBeHidden();
  await call.getByRole('button', { name: 'Leave' }).click();

  // By a link; afterwards the page before it shows again.
  await page.goto('/#/video-test');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Test Video Call'); // the meeting has such a button as well
  await main.getByRole('button', { name: 'Test call' }).click();
  await expect(call.getByRole('heading')).toHaveText('Test call');
  await expect(page).toHaveURL(/agenda\/event\/meeting0$/);

  // Nobody leaves a call for a test.
  await page.goto('/#/video-test');
  // The call started from this address still runs, so a notice takes the place of the button.
  await expect(main).toContainText('You are already in a call.');
  await expect(main.getByRole('button', { name: 'Test call' })).toHaveCount(0);

  await page.goto('/#/video/nothing');
  await expect(main).toContainText('Link invalid.');

  // Unlike the address before, this one names two people, and Anna is not among them: the refusal
  // is about access, not about the link.
  await page.goto('/#/video/PAIR-ben-vera');
  await expect(main).toContainText('You do not have access to this call.');
  await expect(main.getByRole('button', { name: 'Enter video call' })).toHaveCount(0);
});
