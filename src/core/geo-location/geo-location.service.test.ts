/*
 * Puts a fake geolocation into the navigator and calls the callbacks that the service hands to it,
 * to see which positions and errors reach a subscriber. `compassHeading` gets its events directly.
 */
import { TestBed } from '@angular/core/testing';
import { compassHeading, type DevicePosition, GeoLocationService } from './geo-location.service';

/** The browser's part; `isSecureContext` is missing in tests. */
function fakeGeolocation() {
  const geolocation = { watchPosition: vi.fn<Geolocation['watchPosition']>(() => 7), clearWatch: vi.fn() };
  vi.stubGlobal('isSecureContext', true);
  // Has to be configurable, or it could not be deleted when the test ends.
  Object.defineProperty(navigator, 'geolocation', { value: geolocation, configurable: true });
  onTestFinished(() => {
    vi.unstubAllGlobals();
    Reflect.deleteProperty(navigator, 'geolocation');
  });
  return geolocation;
}

it('follows the device while somebody listens, also after it has lost its signal for a while', () => {
  const geolocation = fakeGeolocation();
  const seen: DevicePosition[] = [];
  const subscription = TestBed.inject(GeoLocationService).position.subscribe((it) => seen.push(it));
  const [found, failed] = geolocation.watchPosition.mock.lastCall!;
  found({ coords: { latitude: 53, longitude: 8, heading: null } } as GeolocationPosition);
  // Code 3 differs from PERMISSION_DENIED, and a position was found before: the subscriber hears
  // nothing of it and gets the next position.
  failed!({ code: 3, PERMISSION_DENIED: 1 } as GeolocationPositionError);
  found({ coords: { latitude: 54, longitude: 8, heading: 90 } } as GeolocationPosition);
  expect(seen).toEqual([
    { latitude: 53, longitude: 8, heading: undefined },
    { latitude: 54, longitude: 8, heading: 90 },
  ]);
  subscription.unsubscribe();
  expect(geolocation.clearWatch).toHaveBeenCalledWith(7);
});

it.each([
  ['the user has refused', 1, true],
  ['there is no signal', 2, false],
])('says whether %s', (_, code, isRefused) => {
  const geolocation = fakeGeolocation();
  const failed = vi.fn();
  TestBed.inject(GeoLocationService).position.subscribe({ error: failed });
  // The plain object has to bring PERMISSION_DENIED along, so that `code` can be told from it: 1
  // is a refusal, 2 is not.
  geolocation.watchPosition.mock.lastCall![1]!({ code, PERMISSION_DENIED: 1 } as GeolocationPositionError);
  expect(failed).toHaveBeenCalledWith(expect.objectContaining({ isRefused }));
});

// `webkitCompassHeading` is rounded, 12.4 to 12, and counts although `absolute` is false. Without
// it, alpha is turned round, 360 - 90 = 270, but only if `absolute` is true.
it.each([
  ['an iPhone', { webkitCompassHeading: 12.4, absolute: false, alpha: 100 }, 12],
  ['other phones, which count the other way round', { absolute: true, alpha: 90 }, 270],
  ['a device that does not know where north is', { absolute: false, alpha: 90 }, undefined],
])('reads the compass of %s', (_, event, degrees) => expect(compassHeading(event as DeviceOrientationEvent)).toBe(degrees));
