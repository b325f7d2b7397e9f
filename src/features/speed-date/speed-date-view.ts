import type { OrgProfileId } from '@core/ids/org-ids';
import { absenceOf } from '@core/store/absence';
import type { ReferenceDate } from '@core/time/reference-date';
import { SECOND } from '@core/time/time-units';
import type { ProfileCardView } from '@features/participants/shared/card/profile-card-view';
import { EventState } from '@repositories/event/event-readers';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { ClientErrorReason, type ServerMessage } from './match-server.api';
import { type WaitingRoomView, waitingRoomView } from './shared/waiting-room-view';

export type SpeedDateScreen =
  | { readonly state: 'CONNECTING' | 'CLOSED' }
  | { readonly state: 'FINISHED'; readonly isCancelled?: boolean }
  | { readonly state: 'ERROR'; readonly message: string }
  | { readonly state: 'BEFORE_START'; readonly waitingRoom: WaitingRoomView }
  /** `scheduled`: when the next round begins; undefined in the last one. */
  | { readonly state: 'WAIT_TURN'; readonly scheduled?: Date }
  | { readonly state: 'IN_CALL'; readonly matchId: string; readonly until: Date };

/** The person whom the user talks to. */
export interface PartnerView {
  readonly orgProfileId: OrgProfileId;
  readonly card?: ProfileCardView;
  /** The user has asked to stay in contact. */
  readonly isConnected: boolean;
}

/** What the match server has said last, that video calls do not work here, or that the user is a visitor, who is not paired. */
export type Progress = ServerMessage | 'CONNECTING' | 'NO_VIDEO' | 'VISITOR';

const refusal = $localize`:@@speed_date_lib.error.refused:You cannot take part in this speed date.`;
const errorTexts: Readonly<Record<ClientErrorReason, string>> = {
  [ClientErrorReason.UNSPECIFIC]: refusal,
  [ClientErrorReason.DUPLICATE_CLIENT_ID]: $localize`:@@speed_date_lib.error.duplicate:You are already taking part in this speed date in another window or on another device.`,
};

export function speedDateScreen(lecture: LectureModel | undefined, progress: Progress, now: ReferenceDate): SpeedDateScreen {
  if (lecture && !lecture.isNormal()) {
    const hasFailed = absenceOf(lecture) === 'FAILED';
    return { state: 'ERROR', message: hasFailed ? $localize`:@@lecture_detail_lib.failed:The session could not be loaded.` : refusal };
  }
  if (progress === 'NO_VIDEO')
    return { state: 'ERROR', message: $localize`:@@speed_date_lib.error.no_video:The video call could not be loaded.` };
  if (!lecture || progress === 'CONNECTING') return { state: 'CONNECTING' };
  if (progress === 'VISITOR') return { state: now.isFuture(lecture.period.end) ? 'CLOSED' : 'FINISHED' };
  if (progress.cmd === 'go-away') return { state: 'ERROR', message: errorTexts[ClientErrorReason.fromJson(progress.reason)] };

  const { match, league } = progress;
  if (match) return { state: 'IN_CALL', matchId: match.matchId, until: new Date(match.until) };
  if (lecture.eventState === EventState.CANCELED) return { state: 'FINISHED', isCancelled: true };
  if (!league) return { state: 'CONNECTING' };
  if (!league.scheduled) return { state: now.isFuture(lecture.period.end) ? 'WAIT_TURN' : 'FINISHED' };
  const scheduled = new Date(league.scheduled);
  const isFirst = scheduled.getTime() === lecture.period.start.getTime();
  return isFirst
    ? { state: 'BEFORE_START', waitingRoom: { ...waitingRoomView(lecture, now), canEnter: false } }
    : { state: 'WAIT_TURN', scheduled };
}

/** For how long each of several partners is shown. */
const TURN = 10 * SECOND;

/** The profile id of the partner to show now; several take turns. */
export function partnerAt(progress: Progress, ownProfileId: string | undefined, now: Date): string | undefined {
  const clients = typeof progress === 'object' && progress.cmd === 'state' ? (progress.match?.clients ?? []) : [];
  const partners = clients.filter((it) => it !== ownProfileId);
  return partners[Math.floor(now.getTime() / TURN) % partners.length];
}
