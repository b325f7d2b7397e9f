import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import type { EnrollmentConfirmationRequest } from '@repositories/enrollment/enrollment.api';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { combineLatest, filter, firstValueFrom, map } from 'rxjs';
import { makeUpcomingProgramItemView } from '../../card/lecture-card-view';
import { EnrollmentConfirmationDialogComponent, type OverlappingLectures } from './enrollment-confirmation-dialog.component';

/** Shows what prevents an enrollment, or has to be confirmed for it. */
@Injectable({ providedIn: 'root' })
export class EnrollmentConfirmationDialogService {
  private readonly sessionFullTexts = inject(DEPLOYMENT).sessionFullTexts;
  private readonly dialogs = inject(DialogService);
  private readonly notices = inject(GenericDialogService);
  private readonly lectures = inject(EventLectureService);
  private readonly organizations = inject(OrganizationService);
  private readonly visibleLectures = inject(VisibleLectureListService);
  private readonly program = inject(LectureProgramDataService);

  /** Returns whether the user wants to continue. */
  openDialog(request: EnrollmentConfirmationRequest): Promise<boolean> {
    switch (request.requestType) {
      case 'WILL_UNSUBSCRIBE':
        return this.askToLeave(this.getLectures(request.orgId, request.events));
      case 'CAPACITY_REACHED':
        return this.sayThatFull(ChatId.parse(request.chatId), request.isLocal);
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

  /** Who wanted a seat on site can join a hybrid session online. */
  private async sayThatFull(chatId: ChatId, isLocal: boolean): Promise<boolean> {
    const orgEventId = chatId.chatType === ChatType.LECTURE ? chatId.orgEventId() : undefined;
    const html = orgEventId && this.sessionFullTexts[orgEventId.orgId];
    const canJoinOnline = !!orgEventId && isLocal && (await this.isHybrid(orgEventId));
    const answer = await firstValueFrom(
      this.notices.open({
        iconName: 'kiv-symbol-exclamation',
        title: $localize`:@@program_lib.enrollment_confirmation.capacity.title:Session Capacity Reached`,
        text: html
          ? { html }
          : canJoinOnline
            ? $localize`:@@program_lib.enrollment_confirmation.capacity.online:All seats on site are taken, but you can join online.`
            : $localize`:@@program_lib.enrollment_confirmation.capacity.text:Unfortunately the session is full, and you cannot participate`,
        ...(canJoinOnline
          ? {
              cancelButton: { label: $localize`:@@cancel:Cancel` },
              submitButton: { label: $localize`:@@lecture_participant_lib.actions.join_online:Join online`, action: true },
            }
          : { submitButton: { label: $localize`:@@program_lib.enrollment_confirmation.capacity.ok:OK` } }),
        closeButton: true,
      }),
    );
    return answer === true;
  }

  private isHybrid(orgEventId: OrgEventId): Promise<boolean> {
    return firstValueFrom(
      combineLatest([this.lectures.lectureModel(orgEventId, true), this.organizations.organizationModel(orgEventId.orgId, true)]).pipe(
        filter(([lecture, organization]) => !!lecture && !!organization),
        map(([lecture, organization]) => lecture!.isNormal() && constrainedCourse(lecture!, organization!.course) === Course.HYBRID),
      ),
    );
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
        const items = data.program.array.map((it) => makeUpcomingProgramItemView(it, data));
        return new StatusArray(items, data.program.status);
      }),
    );
  }
}
