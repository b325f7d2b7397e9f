import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import type { Observable } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridState } from '../grid/grid-state.api';
import type { BoothEventType } from './event-booth.api';
import { eventGridApi } from './event-grid.api';
import { type EventModel, EventService } from './event.service';

/** The tables in which organisers see what was booked with the exhibitors of their event. */
@Injectable({ providedIn: 'root' })
export class EventGridService {
  private readonly http = inject(HttpApiCallService);
  private readonly events = inject(EventService);

  /** A page, with its meetings as they change; undefined on failure. */
  grid(orgId: string, state: GridState, eventType: BoothEventType): Observable<GridPage<EventModel> | undefined> {
    return this.http
      .post(eventGridApi, { orgId, state, eventTypes: [eventType] })
      .pipe(gridPage((reply) => this.events.current(this.events.put('', reply.events, reply))));
  }
}
