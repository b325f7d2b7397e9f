import { inject, Injectable, Injector } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { untilDoubt } from '@core/requests/doubts';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { LectureInviteService } from '@repositories/lecture-invite/lecture-invite.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom, lastValueFrom, map } from 'rxjs';
import type { LectureActionEvent, PhoneCallEvent } from './lecture-action-event';

/** Runs the user's actions on a session. `EnrollmentNoticeService` reports the result of an enrollment, including failures. */
@Injectable({ providedIn: 'root' })
export class LectureActionsActionService {
  private readonly enrollments = inject(EnrollmentService);
  private readonly invites = inject(LectureInviteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly links = inject(ExternalLinkService);
  private readonly calls = inject(LazyPhoneCallService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly injector = inject(Injector);

  handle(event: LectureActionEvent): void {
    log.debug('lecture action', event.type);
    switch (event.type) {
      case 'ENROLL':
        return void this.enrollments.enroll(ChatId.fromOrgEventId(event.orgEventId), event.isLocal);
      case 'UNENROLL':
        return void this.enrollments.unenroll(ChatId.fromOrgEventId(event.orgEventId));
      case 'ACCEPT_INVITE':
        return void this.invites.accept(event.orgEventId, event.isLocal);
      case 'DECLINE_INVITE':
        return void this.invites.decline(event.orgEventId, event.isLocal);
      case 'REGISTER_ANON':
        return this.orTell(
          this.registration.handleRegistrationOption(event.orgAnonConfigId),
          $localize`:@@lecture_participant_lib.error.registration:The registration cannot be opened.`,
        );
      case 'ICAL':
        return void this.openCalendarFile(event.orgEventId.eventId);
      case 'SURVEY':
        return this.orTell(
          this.links.open(event.surveyUrl),
          $localize`:@@lecture_participant_lib.error.survey:The survey cannot be opened.`,
        );
      case 'PHONE_CALL':
        return void this.enterCall(event);
    }
  }

  private async openCalendarFile(eventId: string): Promise<void> {
    const { ICalOpenService } = await import('@ui-kit/file-transfer/i-cal-open.service');
    await this.injector.get(ICalOpenService).openEvent(eventId);
  }

  private async enterCall({ orgEventId, phoneType, isEnrolling }: PhoneCallEvent): Promise<void> {
    const chatId = ChatId.fromOrgEventId(orgEventId);
    const mayEnter = isEnrolling ? (asks: () => void) => this.takeSeat(chatId, asks) : undefined;
    await this.calls.createEvent({ chatId, eventId: orgEventId.eventId, phoneType, mayEnter });
  }

  /**
   * Nobody needs a seat for the call. Returns whether the user still wants to go there, after being asked whether to leave another session
   * for it. `asks` is called before that.
   */
  private async takeSeat(chatId: ChatId, asks: () => void): Promise<boolean> {
    const change = await lastValueFrom(untilDoubt(() => this.enrollments.enroll(chatId, false, true)));
    if (change.status !== 'SUCCESS' || change.model) return true;
    asks();
    const request = this.enrollments.confirmationRequests.pipe(map((all) => all.find((it) => it.chatId === `${chatId}`)));
    await firstValueFrom(request.pipe(filter((it) => !it)));
    const seat = (await firstValueFrom(this.enrollments.enrollmentMap)).get(chatId);
    return !!seat && seat.state !== EnrollmentState.NONE;
  }

  private orTell(opening: Promise<void>, failure: string): void {
    opening.catch(() => this.errors.showErrorPopup(failure));
  }
}
