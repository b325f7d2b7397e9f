import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, defer, distinctUntilChanged, map, type Observable, repeat, shareReplay, startWith, switchMap, timer } from 'rxjs';
import { AccountStorageService } from '../session/account-storage.service';
import { ReferenceDate } from './reference-date';
import { MINUTE, SECOND } from './time-units';
import { TimezoneService } from './timezone.service';

/** Storage key: the organisations whose programme the user wants to see in the device's time zone, whichever that is. */
const KEY = 'Mivora-device-time';

/** The current time by the server's clock, and the time zones in which the user wants to see it. */
@Injectable({ providedIn: 'root' })
export class CurrentTimeFacade {
  private readonly storage = inject(AccountStorageService);
  private readonly deviceZone = inject(TimezoneService).local().olsonName;
  private readonly serverOffset = new BehaviorSubject(0);
  private readonly timezones = new BehaviorSubject<Readonly<Record<string, string>>>(
    Object.fromEntries((this.storage.get<readonly string[]>(KEY) ?? []).map((orgId) => [orgId, this.deviceZone])),
  );

  /** How far the server's clock is ahead of the device's, in milliseconds; 0 until the server has told its time. */
  readonly offset: Observable<number> = this.serverOffset.pipe(distinctUntilChanged());

  /** Emits at every full second. */
  readonly date: Observable<Date> = this.every(SECOND);

  /** Emits at every full minute, when most things begin and end. */
  readonly referenceDate: Observable<ReferenceDate> = this.every(MINUTE).pipe(
    map((now) => new ReferenceDate(now)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  get now(): Date {
    return new Date(Date.now() + this.serverOffset.value);
  }

  /** Sets the server's time from a response that has just arrived, in milliseconds. */
  server(time: number): void {
    this.serverOffset.next(time - Date.now());
  }

  /** Shows the programme of an organisation in another zone than its own, as in "Europe/Berlin". That of the device lasts. */
  setTimezone(zone: string, orgId: string): void {
    this.timezones.next({ ...this.timezones.value, [orgId]: zone });
    const zones = Object.entries(this.timezones.value);
    this.storage.set(
      KEY,
      zones.flatMap(([orgId, zone]) => (zone === this.deviceZone ? orgId : [])),
    );
  }

  timezoneOverride(orgId: string): Observable<string | undefined> {
    return this.timezones.pipe(
      map((zones) => zones[orgId]),
      distinctUntilChanged(),
    );
  }

  private every(period: number): Observable<Date> {
    return this.offset.pipe(
      switchMap(() => defer(() => timer(period - (this.now.getTime() % period))).pipe(repeat(), startWith(0))),
      map(() => this.now),
    );
  }
}
