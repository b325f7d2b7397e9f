import { inject, Injectable } from '@angular/core';
import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { TimedPeriod } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-readers';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type VisibleLecture, VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  distinctUntilChanged,
  ignoreElements,
  map,
  Observable,
  of,
  shareReplay,
  switchMap,
  tap,
} from 'rxjs';
import { MenuService } from '../menu/menu.service';

const grace = { graceBefore: 10 * MINUTE, graceAfter: 10 * MINUTE };

/** The lecture that the user should go to now. Lectures that the user has opened or dismissed are ignored until the next page load. */
@Injectable({ providedIn: 'root' })
export class NextLectureService {
  private readonly lectures = inject(VisibleLectureListService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly orgId = inject(MenuService).orgId;
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly ignored = new BehaviorSubject<ReadonlySet<OrgEventId>>(new Set());

  private readonly offered = new BehaviorSubject<LectureModel | undefined>(undefined);

  /** The lecture that the user takes part in and that begins about now, else the one that a page offers. */
  readonly next: Observable<LectureModel | undefined> = combineLatest([
    this.latest(
      ({ lecture: { period }, enrollment }, now) =>
        enrollment?.state === EnrollmentState.ENROLLED && now.isBetweenGrace(period.start, period.start, grace),
    ),
    this.offered,
  ]).pipe(
    map(([own, offered]) => own ?? offered),
    distinctUntilChanged(),
  );

  /** The lecture that is streamed from a room; `isNow` decides which lectures count as running. */
  nextInRoom(
    orgRoomId: OrgRoomId,
    isNow = (period: TimedPeriod, now: ReferenceDate) => now.isBetweenGrace(period.start, period.end, grace),
  ): Observable<LectureModel | undefined> {
    return this.latest(({ lecture }, now) => lecture.hasRoomStream && lecture.orgRoomId === orgRoomId && isNow(lecture.period, now));
  }

  /** While subscribed, offers this lecture. */
  offer(lecture: LectureModel): Observable<never> {
    return new Observable(() => {
      this.offered.next(lecture);
      return () => this.offered.next(undefined);
    });
  }

  ignore(orgEventId: OrgEventId): void {
    if (this.ignored.value.has(orgEventId)) return;
    log.debug('next lecture service ignoring:', `${orgEventId}`);
    this.ignored.next(new Set([...this.ignored.value, orgEventId]));
  }

  /** While subscribed, ignores each of these lectures when it is the next. */
  ignoreIfNextObs(orgEventIds: Observable<OrgEventId | undefined>): Observable<never> {
    return combineLatest([this.next, orgEventIds]).pipe(
      tap(([next, orgEventId]) => next && next.getId() === orgEventId && this.ignore(orgEventId)),
      ignoreElements(),
    );
  }

  /** Of the lectures that match, the one that starts last. */
  private latest(matches: (item: VisibleLecture, now: ReferenceDate) => boolean): Observable<LectureModel | undefined> {
    return this.orgId.pipe(
      this.access.permissions(),
      switchMap((event) => (event?.isVisible ? this.latestOf(event.orgId, matches) : of(undefined))),
      distinctUntilChanged(),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  private latestOf(orgId: string, matches: (item: VisibleLecture, now: ReferenceDate) => boolean) {
    return combineLatest([this.lectures.userList(orgId), this.ignored, this.time.referenceDate]).pipe(
      map(([{ array, status }, ignored, now]) => {
        if (status !== 'COMPLETE') return undefined;
        const takingPlace = array.filter(({ lecture }) => lecture.eventState !== EventState.CANCELED);
        const matching = takingPlace.filter((item) => matches(item, now) && !ignored.has(item.lecture.getId()));
        return matching.map(({ lecture }) => lecture).sort((a, b) => b.period.start.getTime() - a.period.start.getTime())[0];
      }),
      catchError((error) => {
        log.error('cannot tell the next lecture:', error); // affects this event only
        return of(undefined);
      }),
    );
  }
}
