/*
 * Combines the next lecture with the clock into a countdown in minutes, and passes the user's
 * choice on to the route or the lecture service. It keeps no state of its own: the bar appears and
 * goes as `lectures.next` changes.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE } from '@core/time/time-units';
import { distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { ProgramLibRouteService } from '../screens/program-lib-route.service';
import { NextLectureService } from './next-lecture.service';

export interface NextLectureBarView {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  /** Minutes until the lecture begins; 0 once it has begun. */
  readonly minutes: number;
}

export interface NextLectureBarEvent {
  readonly type: 'OPEN' | 'HIDE';
  readonly orgEventId: OrgEventId;
}

@Injectable()
export class NextLectureBarViewModel {
  private readonly lectures = inject(NextLectureService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly time = inject(CurrentTimeFacade);

  readonly view: Observable<NextLectureBarView | undefined> = this.lectures.next.pipe(
    switchMap((lecture) => {
      if (!lecture) return of(undefined);
      // Rounds up, so 90 seconds are shown as 2 minutes and the last second as 1; after the start,
      // negative values become 0. Ticks that leave the minute unchanged are held back.
      const minutes = this.time.date.pipe(
        map((now) => Math.max(0, Math.ceil((lecture.period.start.getTime() - now.getTime()) / MINUTE))),
        distinctUntilChanged(),
      );
      return minutes.pipe(map((minutes) => ({ orgEventId: lecture.getId(), name: lecture.name, minutes })));
    }),
  );

  handle({ type, orgEventId }: NextLectureBarEvent): void {
    switch (type) {
      case 'OPEN':
        return void this.program.gotoDetail(orgEventId);
      case 'HIDE':
        // Hides nothing by itself: the view changes once the service emits another `next`.
        return this.lectures.ignore(orgEventId);
    }
  }
}
