import { Injectable } from '@angular/core';
import { combineLatest, distinctUntilChanged, EMPTY, fromEvent, map, merge, Observable, startWith, throttleTime } from 'rxjs';

export interface DevicePosition {
  /** In degrees, as is `heading`, which counts clockwise from north. */
  readonly latitude: number;
  readonly longitude: number;
  readonly heading?: number;
}

export class GeoLocationError extends Error {
  /** `isRefused`: the user, or a setting of the device, does not let the app read the position. Otherwise it could not be found. */
  constructor(readonly isRefused: boolean) {
    super(isRefused ? 'position refused' : 'position not found');
  }
}

/** Safari's events say where the device points; other browsers have an event of its own for that. */
type CompassEvent = DeviceOrientationEvent & { readonly webkitCompassHeading?: number };
type OrientationPermission = { readonly requestPermission?: () => Promise<unknown> };

/** A compass sends up to 60 events per second. */
const COMPASS_MS = 100;

/** Where the device is, and where it points. In the phone shell, ask `GeoLocationPermissionRequestService` first. */
@Injectable({ providedIn: 'root' })
export class GeoLocationService {
  readonly isAvailable = 'geolocation' in navigator && isSecureContext;

  /**
   * Follows the device while it is subscribed; the first subscription makes the browser ask the user. Fails with a `GeoLocationError` if there
   * is no position. Subscribe in the handler of a tap: iPhones give the heading only then.
   */
  readonly position: Observable<DevicePosition> = combineLatest([this.coordinates(), heading()]).pipe(
    map(([{ latitude, longitude, heading: course }, compass]) => ({ latitude, longitude, heading: compass ?? (course || undefined) })),
  );

  private coordinates(): Observable<GeolocationCoordinates> {
    return new Observable((subscriber) => {
      if (!this.isAvailable) return subscriber.error(new GeoLocationError(false));
      let isFound = false;
      const watch = navigator.geolocation.watchPosition(
        ({ coords }) => {
          isFound = true;
          subscriber.next(coords);
        },
        ({ code, PERMISSION_DENIED }) => {
          const isRefused = code === PERMISSION_DENIED;
          // Inside a building the device loses its position for a while. The browser goes on watching.
          if (isRefused || !isFound) subscriber.error(new GeoLocationError(isRefused));
        },
        { enableHighAccuracy: true, timeout: 30_000 },
      );
      return () => navigator.geolocation.clearWatch(watch);
    });
  }
}

function heading(): Observable<number | undefined> {
  return new Observable<number | undefined>((subscriber) => {
    if (typeof DeviceOrientationEvent === 'undefined') return EMPTY.pipe(startWith(undefined)).subscribe(subscriber);
    // Without this permission there are simply no events.
    (DeviceOrientationEvent as OrientationPermission).requestPermission?.().catch(() => undefined);
    return merge(fromEvent<CompassEvent>(window, 'deviceorientation'), fromEvent<CompassEvent>(window, 'deviceorientationabsolute'))
      .pipe(throttleTime(COMPASS_MS), map(compassHeading), startWith(undefined), distinctUntilChanged())
      .subscribe(subscriber);
  });
}

/** The direction of the upper edge of the screen, in whole degrees. */
export function compassHeading({ webkitCompassHeading, absolute, alpha }: CompassEvent): number | undefined {
  const north = webkitCompassHeading ?? (absolute && alpha !== null ? 360 - alpha : undefined);
  return north === undefined ? undefined : Math.round(north + (screen.orientation?.angle ?? 0)) % 360;
}
