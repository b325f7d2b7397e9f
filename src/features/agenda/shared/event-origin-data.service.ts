import { Injectable } from '@angular/core';
import type { EventModel } from '@repositories/event/event.service';
import { type Observable, of } from 'rxjs';

/** Where a meeting comes from: an event, a person or a group. */
export interface EventOriginData {
  readonly event: EventModel;
  /** Empty for a meeting that somebody has arranged outside of any chat. */
  readonly name: string;
  /** Absent when there is none. */
  readonly photo?: string;
}

@Injectable({ providedIn: 'root' })
export class EventOriginDataService {
  getOrigin(_event: EventModel | undefined): Observable<EventOriginData | undefined> {
    return of(undefined);
  }

  getOriginId(_eventId: string): Observable<EventOriginData | undefined> {
    return of(undefined);
  }

  getOriginMap(_eventIds: ReadonlySet<string>): Observable<ReadonlyMap<string, EventOriginData>> {
    return of(new Map());
  }
}
