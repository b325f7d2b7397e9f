/*
 * Checks which calls reach the phone shell when a screen chooses a style, when the bar is hidden
 * for a while and when the keyboard is open. `setUp` makes each status bar call of a fake shell
 * add its name to `orders`, and `told` moves the fake clock and empties that list. A test
 * therefore has to call `setUp` first, and then alternates between acting on the service and
 * checking the names in their order.
 */
import { TestBed } from '@angular/core/testing';
import { IosStatusBarService, type StatusBarStyle } from './ios-status-bar.service';
import { NativeKeyboardService } from './native-keyboard.service';
import type { DevicePlatform } from './phone-shell';
import { fakePhoneShell } from './phone-shell.testing';

describe('The status bar', () => {
  let statusBar: IosStatusBarService;
  let orders: string[];

  function setUp(platform?: DevicePlatform): void {
    const shell = fakePhoneShell(platform);
    TestBed.configureTestingModule({ providers: shell.providers });
    statusBar = TestBed.inject(IosStatusBarService);
    orders = [];
    // Has to happen before `ready()`, so that calls made as soon as the shell is ready are
    // recorded too.
    for (const [name, order] of Object.entries(shell.statusBar))
      order.mockImplementation(() => {
        orders.push(name);
        return Promise.resolve();
      });
    shell.ready();
  }

  /** Waits `ms`, then returns the calls that the shell has received since the last check. */
  async function told(ms = 0): Promise<readonly string[]> {
    await vi.advanceTimersByTimeAsync(ms);
    return orders.splice(0);
  }

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each<[StatusBarStyle, DevicePlatform, readonly string[]]>([
    ['DARK_CONTENT', 'ios', ['styleDefault', 'show']],
    ['LIGHT_CONTENT', 'ios', ['styleLightContent', 'show']],
    ['HIDDEN', 'android', ['hide']],
    ['UNSAFE', 'android', ['hide']],
    ['IOS_HIDDEN', 'ios', ['hide']],
    ['IOS_HIDDEN', 'android', ['styleDefault', 'show']],
  ])('of a screen that wants %s, on %s', async (style, platform, expected) => {
    setUp(platform);
    statusBar.setStatusBar(style);
    expect(await told()).toEqual(expected);
    // The same style a second time must not reach the shell again.
    statusBar.setStatusBar(style);
    expect(await told()).toEqual([]);
  });

  it.each<{ next: StatusBarStyle; expected: string }>([
    { next: 'DARK_CONTENT', expected: 'styleDefault' },
    { next: 'LIGHT_CONTENT', expected: 'styleLightContent' },
  ])('comes back after a moment as the screen wants it that is open by then: $next', async ({ next, expected }) => {
    setUp();
    statusBar.setStatusBar('DARK_CONTENT');
    await told();
    statusBar.temporarilyHide(2000);
    expect(await told(1000)).toEqual(['hide']);
    statusBar.setStatusBar(next);
    // Drops what the new style may cause at once, so that the last check holds only what the end
    // of the hiding brings: 1000 + 0 + 1000 ms make up the 2000.
    await told();
    expect(await told(1000)).toEqual([expected, 'show']);
  });

  it('comes back at once when that is asked for, even if no screen has said what it wants', async () => {
    setUp();
    statusBar.temporarilyHide(2000);
    await told();
    statusBar.cancelHide();
    // No style was set before, so `show` comes without a style call.
    expect(await told()).toEqual(['show']);
  });

  it('does not go while the keyboard is open', async () => {
    setUp();
    TestBed.inject(NativeKeyboardService).isVisible.next(true);
    statusBar.setStatusBar('HIDDEN');
    expect(await told()).toEqual([]);
  });
});
