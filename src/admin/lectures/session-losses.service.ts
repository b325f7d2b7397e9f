import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { wholeList } from '@core/store/whole-list';
import { LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventState } from '@repositories/event/event-readers';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { LectureEnrollmentMode } from '@repositories/lecture/read-lecture';
import { Course, isOnSite } from '@repositories/organization/course';
import type { RoomFields } from '@repositories/room/room.api';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { lossOf } from '../card/loss-of';

/** Undefined if it cannot be read. */
type Seats = Awaited<ReturnType<LectureAttendeeListService['count']>>;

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
    const course = isOver || !changes.course ? lecture.course : Course.fromJson(changes.course);
    const isClosed = isByOrganisers(enrollment) && !isByOrganisers(LectureEnrollmentMode.toJson(lecture.enrollment)) && !isOver;
    const hasOtherSeats = course !== lecture.course || (!isOver && (roomId !== undefined || capacity !== undefined));
    if (!isHidden && !isExcluding && !period && !isClosed && !hasOtherSeats) return '';

    const seats = await this.attendees.count(id);
    const taken = takenText(seats);
    if (!taken) return '';
    if (isHidden)
      return joined(taken, $localize`:@@org_admin.session_losses.hidden:They will not see the session until you publish it again.`);
    const room = roomId ? OrgRoomId.make(id.orgId, roomId) : roomId === null ? undefined : lecture.orgRoomId;
    const after = { course, orgRoomId: room, capacity: capacity === undefined ? lecture.capacity : (capacity ?? undefined) };
    const isTooSmall = hasOtherSeats && this.missing(after, seats) > Math.max(0, this.missing(lecture, seats));
    const losses = joined(
      !!period && $localize`:@@org_admin.session_losses.time:Some may have other plans at the new time.`,
      !isOver &&
        !!lecture.orgRoomId &&
        room !== lecture.orgRoomId &&
        $localize`:@@org_admin.session_losses.room:Some may go to the old room.`,
      isTooSmall && $localize`:@@org_admin.session_losses.capacity:There will be fewer seats than that.`,
      await lossOf(
        course === Course.ON_PREMISE ? takingPart(seats, lecture.course, false) : 0,
        (count) => $localize`:@@org_admin.session_losses.online:Taking part online: ${count}:count:. That will no longer be possible.`,
      ),
      await lossOf(
        course === Course.ONLINE ? takingPart(seats, lecture.course, true) : 0,
        (count) => $localize`:@@org_admin.session_losses.on_site:Taking part on site: ${count}:count:. That will no longer be possible.`,
      ),
      isClosed && $localize`:@@org_admin.session_losses.closed:From now on, only organisers give seats.`,
      isExcluding && $localize`:@@org_admin.session_losses.tickets:Those with an excluded ticket will not see the session any more.`,
    );
    return losses && joined(taken, $localize`:@@org_admin.session_losses.kept:They keep it.`, losses);
  }

  /** Of a room, whose capacity is that of each session there without one of its own. Empty if everybody still finds a seat. */
  async ofRoom(room: RoomModel, { capacity }: Partial<RoomFields>): Promise<string> {
    if (!capacity || (room.capacity && capacity > room.capacity)) return '';
    const id = room.getId();
    const sessions = await wholeList(this.lectures.list(id.orgId, true));
    const concerned = (sessions ?? []).filter(
      (it) => it.orgRoomId === id && !it.capacity && it.eventState !== EventState.CANCELED && it.eventState !== EventState.PAST,
    );
    const missing = await Promise.all(
      concerned.map(async (it) => {
        const seats = await this.attendees.count(it.orgEventId);
        return seats && this.missing({ ...it, capacity }, seats);
      }),
    );
    const isKnown = !!sessions && !missing.includes(undefined);
    return lossOf(
      isKnown ? missing.filter((it) => it! > 0).length : undefined,
      (count) =>
        $localize`:@@org_admin.session_losses.sessions:Sessions in which more people have a seat than the room will hold: ${count}:count:. They keep their seats.`,
    );
  }

  /** How many seats a session lacks; negative if some are free. Who takes part online in a hybrid one needs none. */
  private missing({ course, capacity, orgRoomId }: Pick<LectureModel, 'course' | 'capacity' | 'orgRoomId'>, seats: Seats): number {
    const limit = capacity ?? (orgRoomId && this.rooms.now(orgRoomId)?.capacity);
    return seats && limit ? seats.local + (course === Course.HYBRID ? 0 : seats.remote) - limit : 0;
  }
}

function isByOrganisers(mode: LectureFields['enrollment']): boolean {
  return mode === 'ASSIGNED' || mode === 'VISIBLE_IF_ASSIGNED';
}

/** How many take part on site, or online. */
function takingPart(seats: Seats, course: Course, isLocal: boolean): number | undefined {
  const count = (isLocalWhenHybrid: boolean, seats: number) => (isOnSite(course, isLocalWhenHybrid) === isLocal ? seats : 0);
  return seats && count(true, seats.local) + count(false, seats.remote);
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
