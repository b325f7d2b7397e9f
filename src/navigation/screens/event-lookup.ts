import type { Injector } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { EventState } from '@repositories/event/event-readers';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';

interface Found {
  /** Undefined if the user cannot see it. */
  readonly event?: EventModel;
  /** Set for a session of a programme. */
  readonly sessionId?: OrgEventId;
  /** People vote on its time. */
  readonly isPollRunning: boolean;
}

/** What decides which screen shows an event. Loaded lazily, as the repository is not needed before the login. */
export async function lookUpEvent(injector: Injector, eventId: string): Promise<Found> {
  const event = await completeOrLatest(injector.get(EventService).eventModel(eventId, true), (it) => !!it);
  return {
    event: event?.isNormal() ? event : undefined,
    sessionId: event?.eventType === EventType.LECTURE ? event.orgEventId : undefined,
    isPollRunning: event?.eventState === EventState.VOTING || event?.eventState === EventState.VOTING_TWO,
  };
}
