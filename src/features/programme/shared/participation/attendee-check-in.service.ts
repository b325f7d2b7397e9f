import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { CheckInResolution } from '@repositories/enrollment/enrollment.api';
import { LectureCheckInService } from '@repositories/enrollment/lecture-check-in.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter, firstValueFrom } from 'rxjs';

/** The texts for the reasons why an attendee was refused. */
const refusals = {
  [CheckInResolution.WAITLISTED]: $localize`:@@check_in_lib.attendee_popup.waitlist:On waitlist`,
  [CheckInResolution.NOT_ENROLLED]: $localize`:@@check_in_lib.attendee_popup.not_registered:Not registered`,
  [CheckInResolution.OVER_CAPACITY]: $localize`:@@check_in_lib.attendee_popup.over_cap:Session beyond capacity`,
};

/** Lets single people into a session, and tells the organiser how it went. */
@Injectable({ providedIn: 'root' })
export class AttendeeCheckInService {
  private readonly checkIns = inject(LectureCheckInService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);

  async checkIn(orgEventId: OrgEventId, profileId: string, fullName: string): Promise<void> {
    const data = { orgEventId, profileId };
    const answer = firstValueFrom(
      this.checkIns.checkInState.pipe(filter((it) => (it.status === 'SUCCESS' || it.status === 'ERROR') && it.data === data)),
    );
    this.checkIns.checkIn(data);
    const state = await answer;
    this.checkIns.checkInReset();

    const failure = $localize`:@@program_lib.attendee.check_in.error:${fullName}:NAME: could not be checked in.`;
    if (state.status !== 'SUCCESS') return this.errors.showErrorPopup(failure);
    if (state.resolution !== CheckInResolution.CHECKED_IN) return this.errors.showErrorPopup(failure, refusals[state.resolution]);
    void this.toasts.simple($localize`:@@program_lib.attendee.check_in.done:${fullName}:NAME: is checked in.`);
  }
}
