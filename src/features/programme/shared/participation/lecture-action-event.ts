import type { OrgAnonConfigId, OrgEventId } from '@core/ids/org-ids';
import type { PhoneType } from '@repositories/phone/phone-type';

/** The user's actions on a session. `isLocal` means attending on site. */
export type LectureActionEvent =
  | { readonly type: 'REGISTER_ANON'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'ENROLL' | 'ACCEPT_INVITE' | 'DECLINE_INVITE'; readonly orgEventId: OrgEventId; readonly isLocal: boolean }
  | { readonly type: 'UNENROLL' | 'ICAL'; readonly orgEventId: OrgEventId }
  | { readonly type: 'SURVEY'; readonly surveyUrl: string }
  | PhoneCallEvent;

/** Enters the session's video call. */
export interface PhoneCallEvent {
  readonly type: 'PHONE_CALL';
  readonly orgEventId: OrgEventId;
  readonly phoneType: PhoneType;
  /** The user then takes part online. */
  readonly isEnrolling: boolean;
}
