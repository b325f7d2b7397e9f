import { CodeUnreachableError, importWhenConnected } from './missing-code';

it('leaves the network alone while the device is offline, and asks for missing code as soon as it is online', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  vi.spyOn(console, 'warn').mockReturnValue();
  let isThere = false;
  const load = vi.fn(() => (isThere ? Promise.resolve('code') : Promise.reject(new CodeUnreachableError())));
  const code = importWhenConnected(load);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(load).toHaveBeenCalledTimes(1);

  isOnline.mockReturnValue(true);
  dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect(load).toHaveBeenCalledTimes(2);
  isThere = true;
  await vi.advanceTimersByTimeAsync(5_000);
  expect(await code).toBe('code');
});
