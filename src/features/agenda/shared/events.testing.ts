import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { EventJson } from '@repositories/event/event.api';
import { type EventModel, EventService } from '@repositories/event/event.service';

/** Ben's meetings with Anna, by name. */
export function eventsOf(events: Readonly<Record<string, Partial<EventJson>>>): readonly EventModel[] {
  TestBed.configureTestingModule({
    providers: [provideStoreWith(), { provide: LoginService, useValue: { accountId: () => 'anna', isLoggedIn: () => true } }],
  });
  const common = { mtime: 1, eventType: 'GENERIC', eventState: 'SCHEDULED', creator: 'ben', rsvp: { ben: 'YES', anna: 'YES' } } as const;
  const json = Object.entries(events).map(([name, event]): EventJson => ({ ...common, eventId: name, name, ...event }));
  return TestBed.inject(EventService).put('', json, {}) as readonly EventModel[];
}
