/*
 * Runs the real DeviceChangeRouteService and DeviceDetectService against one fake media query and
 * a fake clock. Each test turns the window, moves the clock on, and reads whether the device
 * counts as a phone and whether a screen was entered. The stubs share mutable objects with the
 * tests, so a test puts the service in another situation by changing them in place.
 */
import { MediaMatcher } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { BackService } from '@core/leaving/back.service';
import { log } from '@core/log/logger';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { UIRouter } from '@uirouter/angular';
import { BehaviorSubject } from 'rxjs';
import { ScreenService } from '../screens/screen.service';
import { DeviceChangeRouteService } from './device-change-route.service';

describe('DeviceChangeRouteService', () => {
  const enter = vi.fn();
  let window: { matches: boolean; addListener: (listener: (query: object) => void) => void };
  let isVisible: BehaviorSubject<boolean>;
  let back: { isOpen: boolean };
  let globals: { transition?: object; current: object };

  // Sets the new value before it calls the listeners, because they get the window object itself as
  // their event and read `matches` from it.
  const turn = (isPhoneSized: boolean) => {
    window.matches = isPhoneSized;
    vi.mocked(window.addListener).mock.calls.forEach(([listener]) => listener(window));
  };
  const isPhone = () => TestBed.inject(DeviceDetectService).isPhone;

  beforeEach(() => {
    // Must come before the service starts, or its settle and keyboard timers would run on the real
    // clock.
    vi.useFakeTimers();
    vi.clearAllMocks();
    vi.spyOn(log, 'debug').mockReturnValue();
    window = Object.assign(new EventTarget(), { matches: false, addListener: vi.fn(), removeListener: vi.fn() });
    isVisible = new BehaviorSubject(false);
    back = { isOpen: false };
    // The provider below hands over this same object, so a later change to `transition` or
    // `current` reaches the service. The key `mivora` in `current` marks a screen with separate
    // variants for phone and desktop.
    globals = { current: { name: 'session', mivora: {} } };
    TestBed.configureTestingModule({
      providers: [
        { provide: MediaMatcher, useValue: { matchMedia: () => window } },
        { provide: VirtualKeyboardService, useValue: { isVisible } },
        { provide: BackService, useValue: back },
        { provide: UIRouter, useValue: { globals: Object.assign(globals, { params: { eventId: 'rain' } }) } },
        { provide: ScreenService, useValue: { enter } },
      ],
    });
    TestBed.inject(DeviceChangeRouteService).watchForChanges();
    // Lets the first size settle, so that it is not taken for a change by the tests.
    vi.advanceTimersByTime(5_000);
  });
  afterEach(() => {
    document.body.innerHTML = '';
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('opens the same screen when the window has turned, and not before', () => {
    expect(enter).not.toHaveBeenCalled();
    turn(true);
    expect(isPhone()).toBe(false);
    vi.advanceTimersByTime(1_000);
    expect(isPhone()).toBe(true);
    expect(enter).toHaveBeenCalledExactlyOnceWith('session', { eventId: 'rain' }, expect.objectContaining({ source: 'url' }));
  });

  // Each row holds a start and an end of the obstacle. The service looks again every 300 ms: it
  // has to hold out for a whole minute, then act within a second of the end.
  it.each([
    ['something is typed', () => (document.body.innerHTML = '<form><p class="ng-dirty"></p></form>'), () => (document.body.innerHTML = '')],
    ['something lies over the screen', () => (back.isOpen = true), () => (back.isOpen = false)],
    [
      'a speed date runs',
      () => TestBed.inject(CallGuardService).begin({ isOnScreen: true }),
      () => TestBed.inject(CallGuardService).release(),
    ],
    ['the next screen loads', () => (globals.transition = {}), () => delete globals.transition],
  ])('waits while %s', (_, start, end) => {
    start();
    turn(true);
    vi.advanceTimersByTime(60_000);
    // The device type waits too, not just the screen: otherwise the layout would change under what
    // is typed.
    expect([isPhone(), enter.mock.calls.length]).toEqual([false, 0]);
    end();
    vi.advanceTimersByTime(1_000);
    expect([isPhone(), enter.mock.calls.length]).toEqual([true, 1]);
  });

  it('stays for a moment’s change', () => {
    turn(true);
    turn(false);
    vi.advanceTimersByTime(1_000);
    // Typed text holds the second turn back for 5 seconds. Turning back replaces the waiting
    // change, so nothing is left to happen once the text is gone.
    document.body.innerHTML = '<form><p class="ng-dirty"></p></form>';
    turn(true);
    vi.advanceTimersByTime(5_000);
    turn(false);
    document.body.innerHTML = '';
    vi.advanceTimersByTime(5_000);
    expect(enter).not.toHaveBeenCalled();
  });

  it('only adapts the layout of screens that are the same on all devices', () => {
    document.body.innerHTML = '<form><p class="ng-dirty"></p></form>';
    // Without the key `mivora` the typed text no longer counts as an obstacle.
    globals.current = { name: 'onboarding' };
    turn(true);
    vi.advanceTimersByTime(1_000);
    expect(isPhone()).toBe(true);
    expect(enter).not.toHaveBeenCalled();
  });

  it('stays while the keyboard makes the window smaller, and until it has its size back', () => {
    isVisible.next(true);
    turn(true);
    vi.advanceTimersByTime(5_000);
    isVisible.next(false);
    // Lies between the 300 ms for settling and the 1000 ms the keyboard gets: a service that
    // ignored the closing keyboard would have changed screens by now.
    vi.advanceTimersByTime(500);
    turn(false);
    vi.advanceTimersByTime(5_000);
    expect(enter).not.toHaveBeenCalled();
  });
});
