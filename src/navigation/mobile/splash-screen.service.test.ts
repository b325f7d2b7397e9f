/*
 * Checks the timing of the splash service with fake timers, including a second event that replaces
 * the first midway.
 */
import { TestBed } from '@angular/core/testing';
import { type Splash, SplashScreenService } from './splash-screen.service';

afterEach(() => vi.useRealTimers());

it('fades after 1200 ms and is gone after 2000 ms, counted from the last change of the event', () => {
  vi.useFakeTimers();
  const splashes = TestBed.inject(SplashScreenService);
  let splash: Splash | undefined;
  splashes.splash.subscribe((it) => (splash = it));
  const after = (ms: number) => (vi.advanceTimersByTime(ms), splash);

  splashes.show('expo');
  expect(after(1500)).toEqual({ orgId: 'expo', isFading: true });
  splashes.show('summit');
  // The steps add up to 1199, 1200, 1999 and 2000 ms since 'summit' was shown, one millisecond on
  // each side of both changes.
  expect([1199, 1, 799, 1].map(after)).toEqual([
    { orgId: 'summit', isFading: false },
    { orgId: 'summit', isFading: true },
    { orgId: 'summit', isFading: true },
    undefined,
  ]);
});
