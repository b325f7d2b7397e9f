import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { EventState } from '@repositories/event/event-readers';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isVideocall } from '@repositories/organization/event-type';
import { combineLatest, distinctUntilChanged, map, type Observable } from 'rxjs';

/** SOON: the meeting has a video call, which nobody can enter yet. */
export type MeetingCallState = 'SOON' | 'OPEN';

/** People may come early, and return when a meeting takes longer. */
const GRACE = 10 * MINUTE;

/** Undefined for a meeting without a video call, for those who have declined, and when it is over. */
export function meetingCallState(
  { eventType, eventState, period, rsvp }: Pick<EventModel, 'eventType' | 'eventState' | 'period' | 'rsvp'>,
  now: ReferenceDate,
  accountId: string | undefined,
): MeetingCallState | undefined {
  const isWanted = eventState !== EventState.CANCELED && rsvp.get(accountId ?? '') !== MeetingReply.NO;
  if (!isVideocall(eventType) || !isWanted || !period || !now.isBeforeEndGrace(period.end, GRACE)) return undefined;
  return now.isAfterStartGrace(period.start, GRACE) ? 'OPEN' : 'SOON';
}

/** The way into the video call of a meeting. */
@Injectable({ providedIn: 'root' })
export class VideoCallAccess {
  private readonly calls = inject(LazyPhoneCallService);
  private readonly events = inject(EventService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly accountId = inject(LoginService).accountId();

  /** A call is being started, here or elsewhere. */
  readonly isStarting = this.calls.inProgress;

  canEnter(eventId: string): Observable<boolean> {
    return combineLatest([this.events.eventModel(eventId, true), this.time.referenceDate]).pipe(
      map(([event, now]) => !!event?.isNormal() && meetingCallState(event, now, this.accountId) === 'OPEN'),
      distinctUntilChanged(),
    );
  }

  /** Whoever comes first starts the call. A failure is shown to the user. */
  async enter(chatId: ChatId, eventId?: string): Promise<void> {
    await this.calls.create({ chatId, eventId, joinImmediately: true });
  }

  /** A call of the user alone, to try camera and microphone before the meeting. */
  async test(): Promise<void> {
    await this.calls.testCall();
  }
}
