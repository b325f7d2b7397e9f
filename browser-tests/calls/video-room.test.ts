/*
 * Tests the sample video room without the app around it, first embedded in another page through
 * its script and then opened directly. The first test steers the room by commands and checks its
 * events and camera tracks; the second keeps its socket from connecting for a while.
 */
import type { JitsiMeetExternalAPIConstructor } from '../../src/core/lazy-load/jitsi-api';
import { expect, test } from '../fixtures';

/**
 * Gives the types alone. The value comes with the script tag that the test adds, so code in the
 * page can use it only after that.
 */
declare const JitsiMeetExternalAPI: JitsiMeetExternalAPIConstructor;

test('the sample video room speaks the embedding interface, and releases the camera at the end', async ({ app }) => {
  const { page } = app;
  await app.open('/sample/terms');
  await page.addScriptTag({ url: '/sample/video/external_api.js' });
  // Returns a handle, so `api` and `events` stay in the page, and later calls also see events
  // recorded since.
  const meeting = await page.evaluateHandle(() => {
    const events: string[] = [];
    const options = {
      roomName: 'forum',
      height: 400,
      parentNode: document.body,
      userInfo: { displayName: 'Anna' },
      configOverwrite: { startWithAudioMuted: true },
    };
    const api = new JitsiMeetExternalAPI('meet.test', options);
    for (const event of ['videoConferenceJoined', 'participantJoined', 'participantLeft', 'videoConferenceLeft', 'readyToClose'] as const)
      api.addListener(event, () => events.push(event));
    api.executeCommands({ subject: ['Cargo bikes'], displayName: ['Anna Berg'] });
    return { api, events };
  });
  const room = page.frameLocator('iframe');
  await expect(room.getByRole('heading')).toHaveText('Cargo bikes');
  await expect(room.getByRole('listitem')).toHaveText(/Anna Berg \(you\)/);
  await expect(room.getByRole('button', { name: 'Microphone' })).toHaveAttribute('aria-pressed', 'false');
  const camera = room.getByRole('button', { name: 'Camera' });
  await expect(camera).toHaveAttribute('aria-pressed', 'true');

  // Holds on to the track itself, so its state can be read after the camera is switched off. An
  // ended track cannot start again, which is why a second one is fetched once the camera is back
  // on.
  const currentTrack = () => room.locator('video').evaluateHandle((it: HTMLVideoElement) => (it.srcObject as MediaStream).getTracks()[0]!);
  const first = await currentTrack();
  await camera.click();
  expect(await first.evaluate(({ readyState }) => readyState)).toBe('ended');
  await camera.click();
  await expect(camera).toHaveAttribute('aria-pressed', 'true');

  const second = await currentTrack();
  await meeting.evaluate(({ api }) => api.executeCommand('hangup'));
  await expect(room.getByText('You have left the room.')).toBeVisible();
  expect(await second.evaluate(({ readyState }) => readyState)).toBe('ended');
  // The order counts. The events about participants are missing because nobody else came or went.
  expect(await meeting.evaluate(({ events }) => events)).toEqual(['videoConferenceJoined', 'videoConferenceLeft', 'readyToClose']);
  await meeting.evaluate(({ api }) => api.dispose());
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('the sample video room says that it cannot connect, and goes on once it can', async ({ app }) => {
  const { page } = app;
  let isOpen = false;
  // Set before the room is opened. `isOpen` is read at each connection, so changing it lets the
  // room's next attempt through without a reload.
  await page.routeWebSocket(/\/sample\/video\/socket/, (socket) => void (isOpen ? socket.connectToServer() : socket.close()));
  await app.open('/sample/video/rooms/forum');
  const reason = page.getByText('This room cannot be reached.');
  await expect(reason).toBeVisible();
  isOpen = true;
  await expect(page.getByRole('listitem')).toBeVisible();
  await expect(reason).toBeHidden();
});
