import { InjectionToken } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';

export interface SpeakerRatingDialog {
  open(orgEventId: OrgEventId): void | Promise<void>;
}

/** For links that ask to rate the speakers of a session. */
export const SPEAKER_RATING_DIALOG = new InjectionToken<SpeakerRatingDialog>('SPEAKER_RATING_DIALOG');
