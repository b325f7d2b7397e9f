import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import type { EnrollmentConfirmationRequest } from '@repositories/enrollment/enrollment.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom, map } from 'rxjs';
import { makeUpcomingProgramItemViewModel } from '../../card/lecture-card-view';
import { EnrollmentConfirmationDialogComponent, OverlappingLectures } from './enrollment-confirmation-dialog.component';

/** Shows what prevents an enrollment, or has to be confirmed for it. */
@Injectable({ providedIn: 'root' })
export class EnrollmentConfirmationDialogService {
  private readonly sessionFullTexts = inject(DEPLOYMENT).sessionFullTexts;
  private readonly dialogs = inject(DialogService);
  private readonly notices = inject(GenericDialogService);
  private readonly lectures = inject(EventLectureService);
  private readonly visibleLectures = inject(VisibleLectureListService);
  private readonly program = inject(LectureProgramDataService);

  /** Returns whether the user wants to continue. */
  openDialog(request: EnrollmentConfirmationRequest): Promise<boolean> {
    switch (request.requestType) {
      case 'WILL_UNSUBSCRIBE':
        return this.askToLeave(this.getLectures(request.orgId, request.events));
      case 'CAPACITY_REACHED':
        return this.sayThatFull(ChatId.parse(request.chatId));
    }
  }

  private async askToLeave(lectures: OverlappingLectures): Promise<boolean> {
    const dialog = this.dialogs.open<unknown, boolean>(EnrollmentConfirmationDialogComponent, {
      data: lectures,
      size: 'small',
      isModal: true,
      ariaDescribedBy: 'overlap-warning',
    });
    return !!(await firstValueFrom(dialog.afterClosed()));
  }

  private async sayThatFull(chatId: ChatId): Promise<false> {
    const html = chatId.chatType === ChatType.LECTURE && this.sessionFullTexts[chatId.orgEventId().orgId];
    await firstValueFrom(
      this.notices.open({
        iconName: 'kiv-symbol-exclamation',
        title: $localize`:@@program_lib.enrollment_confirmation.capacity.title:Session Capacity Reached`,
        text: html
          ? { html }
          : $localize`:@@program_lib.enrollment_confirmation.capacity.text:Unfortunately the session is full, and you cannot participate`,
        submitButton: { label: $localize`:@@program_lib.enrollment_confirmation.capacity.ok:OK` },
        closeButton: true,
      }),
    );
    return false;
  }

  private getLectures(orgId: string, eventIds: readonly string[]): OverlappingLectures {
    const ids = eventIds.map((eventId) => OrgEventId.make(orgId, eventId));
    const lectures = this.lectures.lectureModelArray(ids, true).pipe(
      map((models) => {
        const status = models.includes(undefined) ? 'PARTIAL' : models.some((it) => it?.isSpecialNetwork()) ? 'ERROR' : 'COMPLETE';
        return new StatusArray(
          models.flatMap((it) => (it?.isNormal() ? it : [])),
          status,
        );
      }),
    );
    return this.program.programData(orgId, this.visibleLectures.listArray(orgId, lectures)).pipe(
      map((data) => {
        const items = data.program.array.map((it) => makeUpcomingProgramItemViewModel(it, data));
        return new StatusArray(items, data.program.status);
      }),
    );
  }
}
