/*
 * Tests how an incoming call rings, outlasts a reload and ends, on the screen of a phone where Sam
 * is signed in. The callers have no page: `call` creates their calls by a request in their name,
 * so Sam is alone in the room after he accepts. In the first test the call exists before he signs
 * in; the others open a screen first, so that the call reaches a running app.
 */
import { channelApi } from '../../src/core/push/channel.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { expect, phone, type SampleBackend, test } from '../fixtures';

test.use(phone);

async function call(backend: SampleBackend, caller: string, chatId: string): Promise<void> {
  const room = { orgId: null, profileId: null, videoId: null };
  const reply = await backend.post(phoneApi.create, { chatId, eventId: null, phoneType: null, room }, await backend.as(caller));
  // A refused request is caught here at once, instead of later as a ringing that never comes.
  expect(reply.success).toBe(true);
}

test('rings in the chat that a notification opens, and then for who has called meanwhile', async ({ app, backend, page }) => {
  await call(backend, 'ben', 'PAIR-ben-sam');
  // What was pushed to the app before it was closed does not come again.
  await backend.post(channelApi.heartbeat, { progressId: '' }, await backend.as('sam'));
  await app.signIn('sam');
  await app.open('/#/inbox/chat/PAIR-ben-sam');
  const from = (name: string) => page.getByRole('alertdialog', { name });
  await from('Ben Adeyami').waitFor();
  // A window of 1280 by 1024 pixels at 400 % leaves 1280 / 4 = 320 by 1024 / 4 = 256, and the
  // caller's name must fit even there.
  await page.setViewportSize({ width: 320, height: 256 }); // zoomed to 400 %
  await expect(from('Ben Adeyami').getByRole('heading')).toBeInViewport({ ratio: 1 });
  await page.setViewportSize(phone.viewport);

  // Anna calls while Ben still rings. Declining Ben must bring up her call, not end the ringing
  // altogether.
  await call(backend, 'anna', 'PAIR-anna-sam');
  await from('Ben Adeyami').getByRole('button', { name: 'Decline' }).click();
  await from('Anna Wintermoor').getByRole('button', { name: 'Accept' }).click();
  const meeting = page.getByRole('region', { name: 'Video call' });
  await expect(meeting.getByRole('heading', { includeHidden: true })).toHaveText('Anna Wintermoor');
  // A single pattern, unlike a list of them, needs exactly one entry to match, so this also shows
  // that nobody else is in the room.
  await expect(meeting.frameLocator('iframe').getByRole('listitem')).toHaveText(/Sam .*\(you\)/);
});

test('rings on when the app was ended and is opened again', async ({ app, backend, page }) => {
  await app.signIn('sam');
  await app.open('/#/org/expo/program');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await call(backend, 'ben', 'PAIR-ben-sam');
  const ringing = page.getByRole('alertdialog', { name: 'Ben Adeyami' });
  await ringing.waitFor();
  await page.evaluate(() => sessionStorage.clear()); // as phones do when they end an app
  await page.reload();
  await ringing.getByRole('button', { name: 'Decline' }).click();
  await expect(ringing).toBeHidden();
});

test('who loads the page anew during a call can return to it from any screen', async ({ app, backend, page }) => {
  await app.signIn('sam');
  await app.open('/#/org/expo/program');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await call(backend, 'ben', 'PAIR-ben-sam');
  await page.getByRole('button', { name: 'Accept' }).click();
  // A locator searches anew at each use, so this one also finds the room in the frame that
  // replaces the old one after the reload.
  const people = page.frameLocator('iframe').getByRole('listitem');
  await people.first().waitFor();
  await page.reload();
  await page.getByRole('button', { name: 'Join video call' }).click();
  await people.first().waitFor();
  await page.getByRole('region', { name: 'Video call' }).getByRole('button', { name: 'Leave' }).click();
  await expect(people).toHaveCount(0);
});

test('who is removed from a group leaves its call at once, and is told', async ({ app, backend, page }) => {
  // Three of the four lists stay empty, so that the request changes nothing but Sam's membership.
  const [groupId, nobody] = ['nightTable', { addMembers: [], addAdmins: [], removeAdmins: [] }];
  await backend.control('change', { kind: 'group', id: groupId, fields: { admins: ['anna'] } });
  await app.signIn('sam');
  await app.open(`/#/inbox/chat/GROUP-${groupId}`);
  await call(backend, 'anna', `GROUP-${groupId}`);
  await page.getByRole('button', { name: 'Accept' }).click();
  await page.frameLocator('iframe').getByRole('listitem').first().waitFor();
  await backend.post(groupApi.membership, { groupId, ...nobody, removeMembers: ['sam'] }, await backend.as('anna'));
  await expect(page.getByText('You can no longer take part in this call.')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
});
