import { inject, Injectable } from '@angular/core';
import { type LectureCheckIn, LectureCheckInService } from '@repositories/enrollment/lecture-check-in.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { combineLatest, concatMap, firstValueFrom, map, type Observable, shareReplay, take } from 'rxjs';
import { attendeeResult } from './attendee-result';
import { CheckInPopupService } from './check-in-popup.service';
import { type CheckInResult, endsOf } from './check-in-result';

/** Lets single people into a session, and shows how it went. Organisers may overrule a refusal. */
@Injectable({ providedIn: 'root' })
export class AttendeeCheckInService {
  private readonly checkIns = inject(LectureCheckInService);
  private readonly lectures = inject(EventLectureService);
  private readonly popups = inject(CheckInPopupService);

  /**
   * Resolves when the result is there, and the organiser has decided about a refusal. `chosenName` is that of a person chosen from a list;
   * others have shown a code.
   */
  async checkIn(data: LectureCheckIn, chosenName?: string): Promise<CheckInResult> {
    const results = this.results(data, chosenName).pipe(shareReplay());
    const decision = this.popups.open(results, chosenName);
    const forced = decision.then((isForced) => (isForced ? this.checkIn({ ...data, force: true }, chosenName) : undefined));
    const result = await firstValueFrom(results);
    return (result.canForce && (await forced)) || result;
  }

  private results(data: LectureCheckIn, chosenName?: string): Observable<CheckInResult> {
    // What the screen has loaded already.
    const session = combineLatest({
      lecture: this.lectures.lectureModel(data.orgEventId, false),
      count: this.checkIns.checkInCount(data.orgEventId, false),
    }).pipe(take(1));
    return endsOf(() => this.checkIns.checkIn(data)).pipe(
      concatMap((outcome) => session.pipe(map((it) => attendeeResult(outcome, it, chosenName)))),
    );
  }
}
