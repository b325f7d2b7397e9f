/*
 * Follows the audio player on a person's page from the first recording to the next, through a file
 * that cannot be fetched, and out of the page. Player state is read from its list, slider and
 * alert, while `isSilent` asks the audio elements themselves.
 */
import { signedUrlApi } from '../../src/repositories/file/signed-url.api';
import { expect, test } from '../fixtures';

test('Recordings play one after the other, say when they fail, and stop when their person is left', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/participants/participant/person0Prf');
  const player = page.locator('kiv-audio-player-lib-player');
  // `every` is true for an empty list, so a page without audio elements counts as silent too.
  const isSilent = () => page.evaluate(() => [...document.querySelectorAll('audio')].every(({ paused }) => paused));
  const entry = (name: string) => player.getByRole('listitem').getByRole('button', { name });

  await player.getByRole('button', { name: 'Play', exact: true }).click();
  await expect(entry('Hello from Amara')).toHaveAttribute('aria-current', 'true');
  // Accepts 00:01 to 00:09 but not 00:00, so the time must have moved.
  await expect(player.getByRole('slider')).toHaveAttribute('aria-valuetext', /^00:0[1-9]$/);
  await player.getByRole('button', { name: 'Next recording' }).click();
  await expect(entry('Three rules for a good kerb')).toHaveAttribute('aria-current', 'true');

  await backend.control('fail', { path: signedUrlApi.profileFile.url, reason: 'NOT_FOUND' });
  await entry('Hello from Amara').click();
  await expect(player.getByRole('alert')).toHaveText('This file no longer exists.');
  await backend.control('fail', { path: signedUrlApi.profileFile.url });

  await player.getByRole('button', { name: 'Play', exact: true }).click();
  await expect(player.getByRole('alert')).toBeEmpty();
  // Sound has to be running before the person is left, or the silence at the end would tell
  // nothing.
  await expect.poll(isSilent).toBe(false);
  await page.getByRole('link', { name: 'Programme' }).click();
  await expect(player).toHaveCount(0);
  expect(await isSilent()).toBe(true);
});
