/*
 * Works out which people lose something through a planned change and puts it into sentences for a
 * confirmation. The public methods take the sessions as they are now, compare them with how they
 * would be afterwards, and load seat counts where these matter. Small helpers each give a sentence
 * or nothing, and `joined` puts together what is left. A count that cannot be read stays undefined
 * on its way through the helpers, so that it is not mistaken for zero. Nothing is changed or saved
 * here.
 */
import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { wholeList } from '@core/store/whole-list';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimedPeriod } from '@core/time/period.api';
import { LectureAttendeeListService, type SeatCount } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventState } from '@repositories/event/event-readers';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { LectureEnrollmentMode, LecturePhone, LectureVideo } from '@repositories/lecture/read-lecture';
import { Course, isOnSite } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { RoomFields } from '@repositories/room/room.api';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { lossOf, mailText } from '../card/loss-of';
import { videoChoice } from './form/video/video-choice';

/** Undefined if it cannot be read. */
type Seats = SeatCount | undefined;
/**
 * Undefined if the list cannot be read, unlike an empty list, which means that there are none.
 */
type Sessions = readonly LectureModel[] | undefined;

const cannotBeUndone = $localize`:@@org_admin.lecture_form.delete.text:This cannot be undone.`;
const cutOff = $localize`:@@org_admin.session_losses.watching:Whoever is watching right now is cut off.`;

/**
 * Says whom it hits when organisers change, cancel or delete a session or its room: those who have a seat, wait for one or watch. It also says
 * what becomes of them, and whether they get an email.
 */
@Injectable({ providedIn: 'root' })
export class SessionLossesService {
  private readonly attendees = inject(LectureAttendeeListService);
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly events = inject(OrganizationService);
  private readonly time = inject(CurrentTimeFacade);

  async ofDeletion(id: OrgEventId, isCancellable: boolean): Promise<string> {
    const seats = await this.attendees.count(id);
    // Empty if nobody has a seat or waits, and then the sentences about what happens to them are
    // left out too. If the count is unknown, there may be people, so they stay.
    const people = joined(takenText(seats), waitingText(seats));
    return joined(
      people && joined(people, $localize`:@@org_admin.session_losses.deleted:They will no longer find the session.`, mailText(false)),
      this.isStreaming(this.lectures.now(id)) && cutOff,
      cannotBeUndone,
      isCancellable && $localize`:@@org_admin.lecture_form.delete.instead:To let the participants know, cancel the session instead.`,
    );
  }

  /**
   * The first sentence already says that participants are notified, so no other one about emails
   * follows.
   */
  async ofCancellation(id: OrgEventId): Promise<string> {
    const seats = await this.attendees.count(id);
    return joined(
      $localize`:@@org_admin.lecture_form.cancel.text:Are you sure you want to cancel the session? Participants will be notified automatically.`,
      takenText(seats),
      waitingText(seats),
      this.isStreaming(this.lectures.now(id)) && cutOff,
      cannotBeUndone,
    );
  }

  /** Empty if the change concerns nobody. */
  async ofChange(id: OrgEventId, changes: LectureFields): Promise<string> {
    const lecture = this.lectures.now(id);
    // Without the session there is nothing to compare, and a cancelled one has nothing left to
    // lose.
    if (!lecture || lecture.eventState === EventState.CANCELED) return '';
    const { isPublished, period, enrollment, excludeTickets } = changes;
    // A session that has ended counts as unchanged, whatever else is edited. A new period lifts
    // this, as it may bring the session back.
    const isOver = !period && !this.isAhead(lecture);
    const after = isOver ? lecture : changed(lecture, changes);
    const isHidden = isPublished === false && lecture.orgIsPublished;
    // Tickets that were excluded before are no news.
    const isExcluding = !!excludeTickets?.some((it) => !lecture.excludeTicketsSet.has(it));
    // The change holds the mode in its JSON form and the model does not, so the stored one is
    // converted before both are compared.
    const isClosed = isByOrganisers(enrollment) && !isByOrganisers(LectureEnrollmentMode.toJson(lecture.enrollment)) && !isOver;
    const hasOtherRoom = after.orgRoomId !== lecture.orgRoomId;
    // An online session that ends up without a room is not somewhere else: nobody has to go to
    // another place.
    const isElsewhere = hasOtherRoom && !(after.course === Course.ONLINE && !after.orgRoomId);
    const hasOtherCourse = after.course !== lecture.course;
    const hasOtherSeats = hasOtherCourse || hasOtherRoom || after.capacity !== lecture.capacity;
    const isOnlineNow = hasOtherCourse && after.course === Course.ONLINE;
    const isOnSiteNow = hasOtherCourse && after.course === Course.ON_PREMISE;
    // Either a video is lost, or the session goes online without one. A hybrid session that had no
    // video counts in the second case, since its people on site now depend on it.
    const lacksVideo = !this.hasVideo(after) && (isOnlineNow || this.hasVideo(lecture));
    // Concerns a stream that runs at this moment. It ends for viewers if the session is hidden, no
    // longer takes place now, or has no video afterwards; a switch to a video of its own does not
    // count.
    const isCutOff = this.isStreaming(lecture) && (isHidden || !this.isRunning(after) || !this.hasVideo(after));
    // Leaves before the seats are loaded if no part of the change can hit anyone.
    if (!isHidden && !isExcluding && !period && !isClosed && !hasOtherSeats && !lacksVideo && !isCutOff) return '';

    const seats = await this.attendees.count(id);
    const [taken, waiting] = [takenText(seats), waitingText(seats)];
    // An unknown count gives a text as well, so it is treated as if there were people.
    const hasPeople = !!taken || !!waiting;
    // An email goes out for a new time, another place or another way to take part, if the session
    // is still to come. From on site to hybrid there is none, as people can go on as before; from
    // online to hybrid there is.
    const isTold =
      this.isAhead(after) &&
      (!!period || isElsewhere || (hasOtherCourse && (after.course !== Course.HYBRID || lecture.course === Course.ONLINE)));
    const mail = hasPeople && mailText(isTold);
    // A hidden session is gone for participants, so its other changes need no mention.
    if (isHidden) {
      const loss = $localize`:@@org_admin.session_losses.hidden:They will not see the session until you publish it again.`;
      return joined(taken, waiting, hasPeople && loss, mail, isCutOff && cutOff);
    }
    // Counts a shortage only if it is new or has grown. With 6 people on site in a hybrid session,
    // going from 8 seats to 5 gives 1 > 0 and is told; from 4 to 5 it gives 1 > 2 and is not.
    const isTooSmall = hasOtherSeats && this.missing(after, seats) > Math.max(0, this.missing(lecture, seats));
    // Without an old room, nobody can go to the wrong one.
    const isRoomLeft = isElsewhere && !!lecture.orgRoomId;
    const losses = joined(
      !!period && $localize`:@@org_admin.session_losses.time:Some may have other plans at the new time.`,
      isRoomLeft && $localize`:@@org_admin.session_losses.room:Some may go to the old room.`,
      isTooSmall && $localize`:@@org_admin.session_losses.capacity:There will be fewer seats than that.`,
      isRoomLeft && !isTooSmall && this.fullText(after, seats),
      await lossOf(
        isOnSiteNow ? takingPart(seats, lecture.course, false) : 0,
        (count) => $localize`:@@org_admin.session_losses.online:Taking part online: ${count}:count:. That will no longer be possible.`,
      ),
      await lossOf(
        isOnlineNow ? takingPart(seats, lecture.course, true) : 0,
        (count) => $localize`:@@org_admin.session_losses.on_site:Taking part on site: ${count}:count:. That will no longer be possible.`,
      ),
      isClosed && $localize`:@@org_admin.session_losses.closed:From now on, only organisers give seats.`,
      isExcluding && $localize`:@@org_admin.session_losses.tickets:Those with an excluded ticket will not see the session any more.`,
    );
    // Applies without any seats taken too, but not to a draft, which nobody can watch.
    const video =
      lacksVideo && lecture.orgIsPublished && $localize`:@@org_admin.session_losses.video:The session will have no video and no call.`;
    // Losses of seat holders matter only if there are some, whereas a lost video or a cut stream
    // is reason enough by itself.
    if (!video && !isCutOff && !(hasPeople && losses)) return '';
    const kept = taken && $localize`:@@org_admin.session_losses.kept:They keep it.`;
    // To watch, nobody needs a seat, and so the email is not for them.
    return joined(taken, kept, waiting, hasPeople && losses, video, mail, isCutOff && cutOff);
  }

  /** Of a room, whose capacity and stream are those of the sessions there without their own. Empty if that concerns nobody. */
  async ofRoom(room: RoomModel, { capacity, video }: Partial<RoomFields>): Promise<string> {
    // True for a limit where there was none, or one that is not above the old one: from 20 to 15,
    // but not from 20 to 25. No capacity in the change means no new limit.
    const isSmaller = !!capacity && !(room.capacity && capacity > room.capacity);
    // Null removes the video, while undefined leaves it as it is. A room with a livestream id
    // still has a stream without it.
    const hasLostStream = video === null && !!room.video && !room.orgLivestreamId;
    if (!isSmaller && !hasLostStream) return '';
    const sessions = (await this.sessionsIn(room.getId()))?.filter((it) => this.isAhead(it));
    const losses = joined(isSmaller && (await this.overfull(sessions, capacity)), hasLostStream && (await this.videosLost(sessions)));
    // The remark about emails makes sense only after a loss.
    return losses && joined(losses, mailText(false));
  }

  async ofRoomDeletion(id: OrgRoomId): Promise<string> {
    const sessions = await this.sessionsIn(id);
    // All sessions lose their room, and the first sentence counts them all. Seats, waitlist and
    // videos are looked at just for those that have not ended and are not cancelled.
    const ahead = sessions?.filter((it) => this.isAhead(it));
    // If a single count is unknown, so is the sum.
    const seats = ahead && sumOf(await Promise.all(ahead.map((it) => this.attendees.count(it.orgEventId))));
    const people = joined(
      await lossOf(
        seats && seats.local + seats.remote,
        (count) => $localize`:@@org_admin.session_losses.room_seats:Seats that people have there: ${count}:count:.`,
      ),
      waitingText(seats),
    );
    return joined(
      await lossOf(
        sessions?.length,
        (count) => $localize`:@@org_admin.rooms.delete.sessions:Sessions in this room: ${count}:count:. They will have no room.`,
      ),
      await this.videosLost(ahead),
      people,
      people && mailText(true),
      cannotBeUndone,
    );
  }

  private async sessionsIn(room: OrgRoomId): Promise<Sessions> {
    const sessions = await wholeList(this.lectures.list(room.orgId, true));
    // Ids are compared by identity.
    return sessions?.filter(({ orgRoomId }) => orgRoomId === room);
  }

  /**
   * Counts the sessions that would have too few seats in the room with its new capacity.
   */
  private async overfull(sessions: Sessions, capacity: number): Promise<string> {
    const missing = await Promise.all(
      (sessions ?? [])
        .filter((it) => !it.capacity)
        .map(async (it) => {
          const seats = await this.attendees.count(it.orgEventId);
          // The new capacity is put on a copy of the session, where `missing` prefers it to the
          // one still stored with the room. Six people on site in a hybrid session and a capacity
          // of 5 give 1.
          return seats && this.missing({ ...it, capacity }, seats);
        }),
    );
    // One unreadable count is enough to make the number unknown, as it would otherwise come out
    // too low.
    const isKnown = !!sessions && !missing.includes(undefined);
    return lossOf(
      isKnown ? missing.filter((it) => it! > 0).length : undefined,
      (count) =>
        $localize`:@@org_admin.session_losses.sessions:Sessions in which more people have a seat than the room will hold: ${count}:count:. They keep their seats.`,
    );
  }

  /** By sessions whose room has no stream any more. */
  private async videosLost(sessions: Sessions): Promise<string> {
    // Tries each session without its room: if it had a video and has none then, it depended on the
    // room's stream. One with its own video, a call or speed dating drops out.
    const lost = sessions?.filter((it) => this.hasVideo(it) && !this.hasVideo({ ...it, orgRoomId: undefined }));
    const text = await lossOf(
      lost?.length,
      (count) => $localize`:@@org_admin.session_losses.videos:Sessions that will have no video and no call: ${count}:count:.`,
    );
    return joined(text, !!lost?.some((it) => this.isStreaming(it)) && cutOff);
  }

  /**
   * Includes sessions that are running. At the exact moment of its end, a session is over.
   */
  private isAhead({ period, eventState }: Changeable): boolean {
    return eventState !== EventState.CANCELED && period.end > this.time.now;
  }

  private isRunning(lecture: Changeable): boolean {
    return this.isAhead(lecture) && lecture.period.start <= this.time.now;
  }

  /** Whether people can be watching the stream of its room at this moment. */
  private isStreaming(lecture?: Changeable): boolean {
    return !!lecture && this.isRunning(lecture) && this.hasStream(lecture);
  }

  private hasStream({ lectureVideo, orgRoomId }: Changeable): boolean {
    const room = orgRoomId && this.rooms.now(orgRoomId);
    // A stream in the room is not enough: the session must also be set to show it.
    return lectureVideo === LectureVideo.ROOM_STREAM && !!(room?.video || room?.orgLivestreamId);
  }

  /** Whether people who are elsewhere can watch, or take part. */
  private hasVideo(lecture: Changeable): boolean {
    // While the event's settings are not known, videos and calls count as enabled.
    const event = this.events.now(lecture.orgEventId.orgId);
    const choice = videoChoice(lecture, event?.videos.isLectureEnabled ?? true, event?.lectures.isPhoneEnabled ?? true);
    // Speed dating counts as a video whatever else is chosen, since people take part in it from
    // elsewhere.
    return lecture.speedDate.isEnabled || this.hasStream(lecture) || choice === LectureVideo.LECTURE_VOD || choice === 'PHONE';
  }

  /** Of a session with a capacity of its own, to which a larger room adds no seats. */
  private fullText(lecture: Changeable, seats: Seats): string | false {
    const { capacity, orgRoomId } = lecture;
    const room = orgRoomId && this.rooms.now(orgRoomId);
    // A room without a capacity has no limit and is thus larger than any.
    const isLarger = !!room && !!capacity && capacity < (room.capacity || Infinity);
    // Full begins at 0, when no seat is free and none is missing: 6 people on site in a hybrid
    // session with a capacity of 6.
    const isFull = isLarger && !!seats && this.missing(lecture, seats) >= 0;
    return (
      isFull &&
      $localize`:@@org_admin.session_losses.full:The session has a capacity of its own (${numberText(capacity)}:count:), so it stays full.`
    );
  }

  /** How many seats a session lacks; negative if some are free. Who takes part online in a hybrid one needs none. */
  private missing({ course, capacity, orgRoomId }: Changeable, seats: Seats): number {
    // The session's own capacity comes first, then the room's, which does not apply online.
    // Without a limit or a count, the result is 0. With 6 on site, 3 online and 8 seats, a session
    // on site lacks 6 + 3 - 8 = 1, while a hybrid one has 6 - 8 = -2, so two are free.
    const limit = capacity ?? (orgRoomId && course !== Course.ONLINE && this.rooms.now(orgRoomId)?.capacity);
    return seats && limit ? seats.local + (course === Course.HYBRID ? 0 : seats.remote) - limit : 0;
  }
}

/** What decides on who finds a seat or a video. */
type Changeable = Pick<
  LectureModel,
  'orgEventId' | 'eventState' | 'period' | 'course' | 'capacity' | 'orgRoomId' | 'lectureVideo' | 'phone' | 'speedDate'
>;

/**
 * Gives the session as it would be after the change, without touching the model. An undefined
 * field stays as it was; null takes the capacity or the room away, and a partial period is filled
 * up from the old one.
 */
function changed(lecture: LectureModel, { period, course, roomId, capacity, lectureVideo, phone, speedDate }: LectureFields): Changeable {
  const { orgEventId, eventState } = lecture;
  const { orgId } = orgEventId;
  return {
    ...{ orgEventId, eventState },
    period: TimedPeriod.fromJson({ ...lecture.period.toJson(), ...period }),
    course: course ? Course.fromJson(course) : lecture.course,
    capacity: capacity === undefined ? lecture.capacity : (capacity ?? undefined),
    orgRoomId: roomId === undefined ? lecture.orgRoomId : roomId ? OrgRoomId.make(orgId, roomId) : undefined,
    lectureVideo: lectureVideo ?? lecture.lectureVideo,
    phone: phone ? LecturePhone.fromJson(phone) : lecture.phone,
    speedDate: { ...lecture.speedDate, isEnabled: speedDate?.isEnabled ?? lecture.speedDate.isEnabled },
  };
}

/**
 * Both modes count as one, so switching between them is no loss.
 */
function isByOrganisers(mode: LectureFields['enrollment']): boolean {
  return mode === 'ASSIGNED' || mode === 'VISIBLE_IF_ASSIGNED';
}

/** How many take part on site, or online. */
function takingPart(seats: Seats, course: Course, isLocal: boolean): number | undefined {
  // In a hybrid session, local seats are on site and remote ones online, so 6 and 3 give 6 or 3.
  // In any other course, the course decides for both kinds alike.
  const count = (isLocalWhenHybrid: boolean, seats: number) => (isOnSite(course, isLocalWhenHybrid) === isLocal ? seats : 0);
  return seats && count(true, seats.local) + count(false, seats.remote);
}

function sumOf(counts: readonly Seats[]): Seats {
  // The sum of no sessions is zero, not unknown.
  const none: Seats = { local: 0, remote: 0, waiting: 0 };
  // Once a count is undefined, the sum stays undefined to the end.
  return counts.reduce<Seats>(
    (sum, it) => sum && it && { local: sum.local + it.local, remote: sum.remote + it.remote, waiting: sum.waiting + it.waiting },
    none,
  );
}

/** Empty if nobody has a seat. */
function takenText(seats: Seats): string {
  // Must not be empty, because callers take an empty text to mean that nobody is concerned.
  if (!seats) return $localize`:@@org_admin.session_losses.seats_unknown:Some people may have a seat.`;
  const count = seats.local + seats.remote;
  return count ? $localize`:@@org_admin.session_losses.seats:People with a seat: ${numberText(count)}:count:.` : '';
}

function waitingText(seats: Seats): string {
  // Says nothing about an unknown count, as `takenText` already covers that.
  return seats?.waiting ? $localize`:@@org_admin.session_losses.waiting:On the waitlist: ${numberText(seats.waiting)}:count:.` : '';
}

function joined(...sentences: readonly (string | false)[]): string {
  // Drops false and empty parts, which lets callers write conditions in place and leaves no double
  // spaces.
  return sentences.filter(Boolean).join(' ');
}
