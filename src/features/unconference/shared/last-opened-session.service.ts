import { Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';

/** The proposed session that the user has opened last, so that its list can return to it. */
@Injectable({ providedIn: 'root' })
export class LastOpenedSessionService {
  eventId?: OrgEventId;
}
