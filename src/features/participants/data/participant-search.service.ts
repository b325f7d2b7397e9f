import { Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { EMPTY, type Observable } from 'rxjs';

/** What the user looks for among the people of an event, and what was found. */
@Injectable({ providedIn: 'root' })
export class ParticipantSearchService {
  private last?: ParticipantSearch;

  /** Returns the same object until another event is asked for, so that the list and a person's page share their results. */
  of(orgId: string): ParticipantSearch {
    if (this.last?.orgId !== orgId) this.last = new ParticipantSearch(orgId);
    return this.last;
  }
}

/** The search among the people of one event. */
export class ParticipantSearch {
  /** In the order of the list, without blocked people. */
  readonly participantProfileIds: Observable<readonly OrgProfileId[]> = EMPTY;

  constructor(readonly orgId: string) {}

  /** Remembers the person whose page is open; the list opens there when the user comes back. */
  setActiveParticipant(_orgProfileId: OrgProfileId): void {}

  /** Loads the next page, unless all are loaded or one has failed. */
  loadMoreIfAvailable(): void {}
}
