import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventState } from '@repositories/event/event-readers';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { LectureEnrollmentMode } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import { RoomService } from '@repositories/room/room.service';

/** Undefined if it cannot be read. */
type Seats = Awaited<ReturnType<LectureAttendeeListService['count']>>;

const { ASSIGNED, VISIBLE_IF_ASSIGNED } = LectureEnrollmentMode;
const cannotBeUndone = $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`;

/** Says what becomes of those who have a seat in a session, before organisers change, cancel or delete it. */
@Injectable({ providedIn: 'root' })
export class SessionLossesService {
  private readonly attendees = inject(LectureAttendeeListService);
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);

  async ofDeletion(id: OrgEventId, isCancellable: boolean): Promise<string> {
    const taken = takenText(await this.attendees.count(id));
    return joined(
      taken,
      taken && $localize`:@@org_admin.session_losses.deleted:They will no longer find the session.`,
      cannotBeUndone,
      isCancellable && $localize`:@@org_admin.lecture_form.delete.instead:To let the participants know, cancel the session instead.`,
    );
  }

  async ofCancellation(id: OrgEventId): Promise<string> {
    return joined(
      $localize`:@@org_admin.lecture_form.cancel.text:Are you sure you want to cancel the session? Participants will be notified automatically.`,
      takenText(await this.attendees.count(id)),
      cannotBeUndone,
    );
  }

  /** Empty if nobody has a seat, or the change does not concern those who do. */
  async ofChange(id: OrgEventId, changes: LectureFields): Promise<string> {
    const lecture = this.lectures.now(id);
    if (!lecture || lecture.eventState === EventState.CANCELED) return '';
    const { isPublished, period, roomId, capacity, enrollment, excludeTickets } = changes;
    const isHidden = isPublished === false && lecture.orgIsPublished;
    const isExcluding = !!excludeTickets?.some((it) => !lecture.excludeTicketsSet.has(it));
    const isOver = lecture.eventState === EventState.PAST && !period;
    const isInOtherRoom = roomId !== undefined && !isOver;
    const isClosed = [ASSIGNED, VISIBLE_IF_ASSIGNED].some((it) => enrollment === LectureEnrollmentMode.toJson(it)) && !isOver;
    if (!isHidden && !isExcluding && !period && !isInOtherRoom && !isClosed && (capacity === undefined || isOver)) return '';

    const seats = await this.attendees.count(id);
    const taken = takenText(seats);
    if (!taken) return '';
    if (isHidden)
      return joined(taken, $localize`:@@org_admin.session_losses.hidden:They will not see the session until you publish it again.`);
    const losses = joined(
      !!period && $localize`:@@org_admin.session_losses.time:Some may have other plans at the new time.`,
      isInOtherRoom && $localize`:@@org_admin.session_losses.room:Some may go to the old room.`,
      this.isTooSmall(lecture, changes, seats) && $localize`:@@org_admin.session_losses.capacity:There will be fewer seats than that.`,
      isClosed && $localize`:@@org_admin.session_losses.closed:From now on, only organisers give seats.`,
      isExcluding && $localize`:@@org_admin.session_losses.tickets:Those with an excluded ticket will not see the session any more.`,
    );
    return losses && joined(taken, $localize`:@@org_admin.session_losses.kept:They keep it.`, losses);
  }

  /** Whether the session gets fewer seats than are taken. Who takes part online in a hybrid one needs none. */
  private isTooSmall({ orgEventId, course, ...lecture }: LectureModel, { capacity, roomId }: LectureFields, seats: Seats): boolean {
    if (!seats || (capacity === undefined && roomId === undefined)) return false;
    const room = roomId ? OrgRoomId.make(orgEventId.orgId, roomId) : roomId === null ? undefined : lecture.orgRoomId;
    const limit = (capacity === undefined ? lecture.capacity : capacity) ?? (room && this.rooms.now(room)?.capacity);
    return !!limit && seats.local + (course === Course.HYBRID ? 0 : seats.remote) > limit;
  }
}

/** Empty if nobody has a seat. */
function takenText(seats: Seats): string {
  if (!seats) return $localize`:@@org_admin.session_losses.seats_unknown:Some people may have a seat.`;
  const count = seats.local + seats.remote;
  return count ? $localize`:@@org_admin.session_losses.seats:People with a seat: ${numberText(count)}:count:.` : '';
}

function joined(...sentences: readonly (string | false)[]): string {
  return sentences.filter(Boolean).join(' ');
}
