import type { Signal } from '@angular/core';
import { adminAgency, adminAgencyId } from './admin-agency';
import { adminEvent } from './admin-event';
import type { EventSource } from './console-page';

/** The event or the agency that is administered: its languages and its time zone, for cards and dialogs. Needs an injection context. */
export function adminOwner(): Signal<Pick<EventSource, 'locales' | 'timezone'> | undefined> {
  return adminAgencyId() ? adminAgency() : adminEvent();
}
