import { Injectable } from '@angular/core';
import { BehaviorSubject, defer, distinctUntilChanged, map, Observable, repeat, shareReplay, startWith, switchMap, timer } from 'rxjs';
import { ReferenceDate } from './reference-date';
import { MINUTE, SECOND } from './time-units';

/** The current time by the server's clock, and the time zones in which the user wants to see it. */
@Injectable({ providedIn: 'root' })
export class CurrentTimeFacade {
  private readonly serverOffset = new BehaviorSubject(0);
  private readonly timezones = new BehaviorSubject<Readonly<Record<string, string>>>({});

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

  /** Shows the programme of an organisation in another zone than its own, as in "Europe/Berlin". */
  setTimezone(zone: string, orgId: string): void {
    this.timezones.next({ ...this.timezones.value, [orgId]: zone });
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
