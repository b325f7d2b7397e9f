import { inject, Injectable } from '@angular/core';
import { OrgEventId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { EventState } from '@repositories/event/event-fields';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { RoomService } from '@repositories/room/room.service';
import {
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  filter,
  ignoreElements,
  map,
  Observable,
  of,
  skipWhile,
  switchMap,
  take,
  tap,
} from 'rxjs';

/** Sessions overrun. The next one takes over the stream when it has run for so many minutes. */
const [LONG_OFFSET, SHORT_OFFSET] = [5, 1];

/** Whether a session is the one that its room's stream shows by now. */
export function timePredicate({ start, end, duration }: TimedPeriod, now: ReferenceDate): boolean {
  const offset = duration > LONG_OFFSET ? LONG_OFFSET : duration > SHORT_OFFSET ? SHORT_OFFSET : 0;
  return now.isBetweenGrace(start, end, { graceBefore: -offset * MINUTE, graceAfter: 0 });
}

/** Takes who watches the stream of a room from one session to the next. */
@Injectable({ providedIn: 'root' })
export class RedirectToNextLectureVideoService {
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly nextLecture = inject(NextLectureService);
  private readonly program = inject(ProgramLibRouteService);

  /** Follows the sessions that a page shows, while subscribed. Who opens one that is over stays there. */
  maybeRedirect(shown: Observable<OrgEventId>): Observable<never> {
    return shown.pipe(
      switchMap((orgEventId) => this.successorOf(orgEventId)),
      tap((next) => void this.program.gotoDetail(next.orgEventId)),
      ignoreElements(),
    );
  }

  private successorOf(orgEventId: OrgEventId) {
    return combineLatest([this.streamed(orgEventId), this.time.referenceDate]).pipe(
      skipWhile(([lecture, { now }]) => !lecture?.period.contains(now)),
      tap(() => this.nextLecture.ignore(orgEventId)),
      map(([lecture, now]) => (lecture && now.isPast(lecture.period.end) ? lecture.orgRoomId : undefined)),
      distinctUntilChanged(),
      switchMap((orgRoomId) => (orgRoomId ? this.nextLecture.nextInRoom(orgRoomId, timePredicate) : EMPTY)),
      filter((next) => !!next),
      take(1),
    );
  }

  /** The session, for as long as it is one that is streamed from its room. */
  private streamed(orgEventId: OrgEventId) {
    return this.lectures.lectureModel(orgEventId, true).pipe(
      switchMap((lecture) => {
        if (!lecture?.hasRoomStream || !lecture.orgRoomId || lecture.eventState === EventState.CANCELED) return of(undefined);
        return this.rooms.roomModel(lecture.orgRoomId, true).pipe(map((room) => (room?.video ? lecture : undefined)));
      }),
    );
  }
}
