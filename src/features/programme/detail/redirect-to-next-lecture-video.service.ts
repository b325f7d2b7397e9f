import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { BackService } from '@core/leaving/back.service';
import { typedFields } from '@core/leaving/typed-text';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { TimedPeriod } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { ChatDraftsService } from '@features/chat/shared/input/chat-drafts.service';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { EventState } from '@repositories/event/event-readers';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import {
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  filter,
  fromEvent,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  skipWhile,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { RoomStreamService } from './room-stream.service';

/** Sessions often overrun, so the stream counts as the next session's only this many minutes after its start. */
const [LONG_OFFSET, SHORT_OFFSET] = [5, 1];
/**
 * How long the chat keeps somebody at its session who does nothing there any more: with the focus in it but no text, or on a phone with a text
 * that they no longer see. It stays in the chat.
 */
const FORGOTTEN = 5 * MINUTE;

/** Whether a session is the one that its room's stream shows by now. */
export function timePredicate({ start, end, duration }: TimedPeriod, now: ReferenceDate): boolean {
  const offset = duration > LONG_OFFSET ? LONG_OFFSET : duration > SHORT_OFFSET ? SHORT_OFFSET : 0;
  return now.isBetweenGrace(start, end, { graceBefore: -offset * MINUTE, graceAfter: 0 });
}

/** Redirects viewers of a room's stream from one session to the next. Whoever is busy on the page is offered it, and redirected afterwards. */
@Injectable({ providedIn: 'root' })
export class RedirectToNextLectureVideoService {
  private readonly lectures = inject(EventLectureService);
  private readonly streams = inject(RoomStreamService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly nextLecture = inject(NextLectureService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly drafts = inject(ChatDraftsService);
  private readonly back = inject(BackService);
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  /** When the user has last seen or changed what they write. */
  private draft?: { readonly chatId: ChatId; readonly text: string; readonly seenAt: number };
  /** When the user has last pressed a key or a button. */
  private pressedAt = 0;

  /** While subscribed, watches the sessions that a page shows. A user who opens a session that is already over is not redirected. */
  maybeRedirect(shown: Observable<OrgEventId>): Observable<never> {
    const presses = merge(...['pointerdown', 'keydown'].map((type) => fromEvent(document, type, { capture: true, passive: true })));
    const redirections = shown.pipe(
      switchMap((orgEventId) => {
        const isFree = this.time.referenceDate.pipe(filter(() => !this.isBusy(orgEventId)));
        return this.successorOf(orgEventId).pipe(
          switchMap((next) => (next ? merge(isFree.pipe(map(() => next)), this.nextLecture.offer(next)) : EMPTY)),
          take(1),
        );
      }),
      tap((next) => void this.program.gotoDetail(next.orgEventId)),
    );
    return merge(presses.pipe(tap(() => (this.pressedAt = Date.now()))), redirections).pipe(ignoreElements());
  }

  private successorOf(orgEventId: OrgEventId) {
    return combineLatest([this.streamed(orgEventId), this.time.referenceDate]).pipe(
      skipWhile(([lecture, { now }]) => !lecture?.period.contains(now)),
      tap(() => this.nextLecture.ignore(orgEventId)),
      map(([lecture, now]) => (lecture && now.isPast(lecture.period.end) ? lecture.orgRoomId : undefined)),
      distinctUntilChanged(),
      switchMap((orgRoomId) => (orgRoomId ? this.nextLecture.nextInRoom(orgRoomId, timePredicate) : of(undefined))),
    );
  }

  /** Something is open over the page or typed into it, or the user takes part in a chat or in the survey. */
  private isBusy(orgEventId: OrgEventId): boolean {
    return this.isTakingPart() || this.back.isOpen || typedFields().length > 0 || this.isWriting(ChatId.fromOrgEventId(orgEventId));
  }

  private isTakingPart(): boolean {
    // A phone cannot offer the next session, and leaves the focus in a field after its keyboard was closed: there, only a text counts.
    if (this.isPhone) return false;
    const { activeElement } = document;
    if (activeElement?.closest('kiv-lecture-detail-lib-survey')) return true; // keeps to itself what is pressed there
    // A message that was sent leaves the focus in its field.
    return !!activeElement?.closest('kiv-chat-lib-conversation') && Date.now() - this.pressedAt < FORGOTTEN;
  }

  private isWriting(chatId: ChatId): boolean {
    const text = this.drafts.get(chatId);
    if (!this.isPhone || !text) return !!text;
    const isSame = this.draft?.chatId === chatId && this.draft.text === text;
    if (!isSame || document.querySelector('kiv-chat-lib-conversation')) this.draft = { chatId, text, seenAt: Date.now() };
    return Date.now() - this.draft!.seenAt < FORGOTTEN;
  }

  /** Emits the session as long as it is streamed from its room. */
  private streamed(orgEventId: OrgEventId) {
    return this.lectures.lectureModel(orgEventId, true).pipe(
      switchMap((lecture) => {
        if (!lecture || lecture.eventState === EventState.CANCELED) return of(undefined);
        return this.streams.streamOf(lecture).pipe(map((stream) => stream && lecture));
      }),
    );
  }
}
