/*
 * Takes `importWhenConnected` through waiting for a connection, asking once more and giving up.
 * The first test moves a fake clock through the waits. The others mock the page that the server
 * sends, so that a failed import counts as gone and not as unreachable.
 */
import { CodeUnreachableError, importWhenConnected } from './missing-code';

it('leaves the network alone while the device is offline, and asks for missing code as soon as it is online', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  vi.spyOn(console, 'warn').mockReturnValue();
  let isThere = false;
  const load = vi.fn(() => (isThere ? Promise.resolve('code') : Promise.reject(new CodeUnreachableError())));
  const code = importWhenConnected(load);
  // Half of the offline wait of 60 seconds, so no second attempt is due yet.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(load).toHaveBeenCalledTimes(1);

  isOnline.mockReturnValue(true);
  dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect(load).toHaveBeenCalledTimes(2);
  isThere = true;
  // The second attempt failed while online, which makes the wait 5 seconds; this step just reaches
  // the third.
  await vi.advanceTimersByTimeAsync(5_000);
  expect(await code).toBe('code');
});

it.each([
  ['gets code whose import has failed in a moment without a connection', 1, 'code'],
  ['tells that code is gone which the server does not have a second time', 2, 'gone'],
])('%s', async (_, failures, result) => {
  const script = document.head.appendChild(document.createElement('script'));
  onTestFinished(() => {
    script.remove();
    vi.restoreAllMocks();
  });
  // The mocked page names the same address, which makes the version the same. The type is set
  // first, so that the address loads nothing.
  Object.assign(script, { type: 'text/plain' }).setAttribute('src', 'main-1.js');
  vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('<script src="main-1.js"></script><kiv-mivora-app>'));
  vi.spyOn(console, 'warn').mockReturnValue();
  const load = vi.fn(() => Promise.resolve('code'));
  for (let i = 0; i < failures; i++) load.mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module: a.js'));
  expect(await importWhenConnected(load).catch(() => 'gone')).toBe(result);
});
