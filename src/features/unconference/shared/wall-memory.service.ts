import { Injectable } from '@angular/core';
import type { OrgEventId, OrgFormatId } from '@core/ids/org-ids';
import type { SessionFilter } from './session-filter';

/** How the user left the pages with sessions of participants, for the way back to them. */
@Injectable({ providedIn: 'root' })
export class WallMemoryService {
  /** The proposed session that was opened last. */
  opened?: OrgEventId;
  /** What was chosen last: for the discussions of an event by its id, for proposed sessions by their format. */
  readonly filters = new Map<string | OrgFormatId, SessionFilter>();
}
