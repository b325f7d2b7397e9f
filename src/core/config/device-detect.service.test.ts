/*
 * Checks what the service derives from the browser's navigator and from media queries. The first
 * group fakes the navigator and the shell flag, the second a media query that changes while the
 * service runs.
 */
import { MediaMatcher } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from './config.service';
import { DeviceDetectService } from './device-detect.service';

const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148';
const mac = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Safari/605.1.15';
const android = 'Mozilla/5.0 (Linux; Android 15; Pixel 9) AppleWebKit/537.36 Mobile Safari/537.36';

describe('DeviceDetectService', () => {
  afterEach(() => vi.unstubAllGlobals());

  function detect(userAgent: string, { platform = '', maxTouchPoints = 0, isNativeShell = false } = {}): DeviceDetectService {
    // The service reads the navigator into its fields when it is created, so the stub has to be
    // there before the injection.
    vi.stubGlobal('navigator', { userAgent, platform, maxTouchPoints });
    TestBed.configureTestingModule({ providers: [{ provide: APP_CONFIG, useValue: { isNativeShell } }] });
    return TestBed.inject(DeviceDetectService);
  }

  // The large iPad and the Mac share a user agent and a platform; only the 5 touch points against
  // 0 make the first one iOS.
  it.each([
    ['an iPhone', iPhone, {}, { isIOS: true, isAndroid: false, isIOSApp: false }],
    ['the app on an iPhone', iPhone, { isNativeShell: true }, { isIOSApp: true }],
    ['a large iPad', mac, { platform: 'MacIntel', maxTouchPoints: 5 }, { isIOS: true, isTouchDevice: true }],
    ['a Mac', mac, { platform: 'MacIntel' }, { isIOS: false, isTouchDevice: false }],
    ['the app on Android', android, { isNativeShell: true }, { isAndroid: true, isIOS: false, isIOSApp: false }],
  ])('knows %s', (_, userAgent, device, expected) => {
    expect(detect(userAgent, device)).toMatchObject(expected);
  });

  it('follows the width of the window', async () => {
    // Stands for every media query, with the two listener methods that `BreakpointObserver` calls
    // on it.
    const query = Object.assign(new EventTarget(), { matches: false, addListener: vi.fn(), removeListener: vi.fn() });
    TestBed.configureTestingModule({ providers: [{ provide: MediaMatcher, useValue: { matchMedia: () => query } }] });
    const device = detect(mac);
    const seen: boolean[] = [];
    device.sizeCategory.subscribe(({ isPhone }) => seen.push(isPhone));
    const isBodyPhone = () => document.body.classList.contains('is-phone');
    expect([device.isPhone, isBodyPhone()]).toEqual([false, false]);

    // The value changes first, because the listeners receive this same object and read `matches`
    // from it.
    query.matches = true;
    query.addListener.mock.calls.forEach(([listener]) => listener(query));
    // `BreakpointObserver` delivers later changes asynchronously, hence the wait. The list holds
    // one true, since the service emits only when the value differs.
    await vi.waitFor(() => expect(seen).toEqual([false, true]));
    expect([device.isPhone, isBodyPhone()]).toEqual([true, true]);
  });
});
