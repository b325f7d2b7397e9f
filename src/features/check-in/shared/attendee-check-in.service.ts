import { inject, Injectable } from '@angular/core';
import { type LectureCheckIn, LectureCheckInService } from '@repositories/enrollment/lecture-check-in.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { attendeeResult } from './attendee-result';
import { CheckInPopupService } from './check-in-popup.service';
import type { CheckInResult } from './check-in-result';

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
    const coming = this.result(data, chosenName);
    const decision = this.popups.open(coming, chosenName);
    const result = await coming;
    return result.canForce && (await decision) ? this.checkIn({ ...data, force: true }, chosenName) : result;
  }

  private async result(data: LectureCheckIn, chosenName?: string): Promise<CheckInResult> {
    const outcome = await firstValueFrom(this.checkIns.checkIn(data).pipe(filter((it) => it.status !== 'LOADING')));
    // What the screen has loaded already.
    const session = combineLatest({
      lecture: this.lectures.lectureModel(data.orgEventId, false),
      count: this.checkIns.checkInCount(data.orgEventId, false),
    });
    return attendeeResult(outcome, await firstValueFrom(session), chosenName);
  }
}
