import { InjectionToken } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';

/** Opens the form in which organisers edit a speaker. */
export const SPEAKER_FORM = new InjectionToken<(orgProfileId: OrgProfileId) => unknown>('SPEAKER_FORM');
