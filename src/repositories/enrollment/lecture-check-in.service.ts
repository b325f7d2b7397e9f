import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { followMutation } from '@core/store/mutation';
import { BehaviorSubject, distinctUntilChanged, ignoreElements, map, merge, type Observable, switchMap, tap } from 'rxjs';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { CheckInResolution, enrollmentApi, type EnrollmentJson } from './enrollment.api';
import { EnrollmentService } from './enrollment.service';
import { LectureAttendeeListService } from './lecture-attendee-list.service';

/** Whom to let into a session, by profile or by the code of a ticket. `force` lets them in without a seat. */
export type LectureCheckIn = { readonly orgEventId: OrgEventId; readonly force?: boolean } & (
  { readonly profileId: string } | { readonly code: string }
);

export interface LectureCheckInCount {
  readonly checkIns: number;
  readonly capacity?: number;
  /** The server's time of the count, in milliseconds. */
  readonly atime: number;
}

/** Lets people into sessions at the door, and counts them. */
@Injectable({ providedIn: 'root' })
export class LectureCheckInService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);
  private readonly enrollments = inject(EnrollmentService);
  private readonly attendees = inject(LectureAttendeeListService);
  private readonly connectedAt = inject(OnlineFacade).connectedAt;
  private readonly failedReads = inject(FailedReadsService);

  private readonly counts = new BehaviorSubject<ReadonlyMap<OrgEventId, LectureCheckInCount>>(new Map());

  constructor() {
    type Notice = { readonly enrollment?: EnrollmentJson; readonly time: number };
    inject(IncomingMessageService).on(MessageType.CHECK_IN, ({ enrollment, time }: Notice) => {
      // Messages without an enrollment are ticket check-ins at the event's entrance.
      if (!enrollment) return;
      this.take(enrollment);
      const id = ChatId.parse(enrollment.chatId).orgEventId();
      const count = this.counts.value.get(id);
      if (count && time > count.atime && !enrollment.isSpeaker) this.putCount(id, { ...count, checkIns: count.checkIns + 1 });
    });
  }

  /**
   * Lets somebody in, if the `resolution` says so. Check-ins run side by side, and each returns its own result. An error without a `reason`
   * means that the backend could not be reached.
   */
  checkIn({ orgEventId: { orgId, eventId }, force = false, ...who }: LectureCheckIn) {
    const request = { orgId, eventId, force, ...who };
    return followMutation(this.http.post(enrollmentApi.checkIn, request, `check-in ${JSON.stringify([orgId, eventId, who])}`), (reply) => {
      if (reply.enrollment) this.take(reply.enrollment);
      const orgProfile = this.profiles.put(orgId, [reply.profile], reply)[0]!;
      return { ...reply, orgProfile, resolution: CheckInResolution.getValue(reply.resolution) };
    });
  }

  /** How many have come into a session. With `load` it is read, and again when the connection is back. */
  checkInCount(orgEventId: OrgEventId, load: boolean): Observable<LectureCheckInCount | undefined> {
    const { orgId, eventId } = orgEventId;
    const count = this.counts.pipe(
      map((counts) => counts.get(orgEventId)),
      distinctUntilChanged(),
    );
    const reads = this.connectedAt.pipe(
      switchMap(() => this.failedReads.untilAnswered(() => this.http.post(enrollmentApi.checkInCount, { orgId, eventId }))),
      tap((reply) => {
        if (!reply.success) return;
        const { checkIns, capacity, atime = Date.now() } = reply;
        this.putCount(orgEventId, { checkIns, capacity: capacity ?? undefined, atime });
      }),
      ignoreElements(),
    );
    return load ? merge(count, reads) : count;
  }

  private putCount(orgEventId: OrgEventId, count: LectureCheckInCount): void {
    this.counts.next(new Map(this.counts.value).set(orgEventId, count));
  }

  /** Stores the enrollment of a person who was checked in. Speakers do not count as attendees. */
  private take(enrollment: EnrollmentJson): void {
    this.enrollments.modify(enrollment);
    const { chatId, profileId, isSpeaker, state } = enrollment;
    if (profileId && !isSpeaker && state === 'ENROLLED')
      this.attendees.change(ChatId.parse(chatId).orgEventId(), profileId, { ...enrollment, profileId });
  }
}
