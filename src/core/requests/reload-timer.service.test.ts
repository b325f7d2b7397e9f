/*
 * Checks that repeated starts share one countdown, which ends with a single notification.
 */
import { ReloadTimerService } from './reload-timer.service';

it('counts one minute down however often it is started, unless it is cut short', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const countdown = new ReloadTimerService();
  const ended = vi.fn();
  countdown.reloadNotification.subscribe(ended);

  countdown.start();
  vi.advanceTimersByTime(20_000);
  // The first end time stands, so 40 seconds are left, not 60.
  countdown.start();
  expect(countdown).toMatchObject({ isRunning: true, seconds: 40 });
  vi.advanceTimersByTime(40_000);
  expect(countdown).toMatchObject({ isRunning: false, seconds: 0 });
  expect(ended).toHaveBeenCalledTimes(1);

  countdown.start();
  countdown.reloadNow();
  // `reloadNow` has unsubscribed the timer; otherwise a third notification would come here.
  vi.runAllTimers();
  expect(ended).toHaveBeenCalledTimes(2);
});
