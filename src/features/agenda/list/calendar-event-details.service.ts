/*
 * Gathers what a calendar row shows beyond the event itself, as a stream that follows changes of
 * the records behind it. A lecture takes its details from the programme: format, room, speakers
 * and the way of taking part. Any other event takes them from the contacts, the booked place, the
 * organization and, for a booth, the exhibitor. The origin is added to both kinds at the end.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type LectureFormatView, makeLectureCardView } from '@features/programme/shared/card/lecture-card-view';
import { SpeakerListViewModelService } from '@features/programme/shared/speakers/speaker-list-view-model.service';
import { ContactService } from '@repositories/contact/contact.service';
import type { EventModel } from '@repositories/event/event.service';
import { isBooth } from '@repositories/event/meeting-status';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { Course } from '@repositories/organization/course';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, switchMap } from 'rxjs';
import type { EventLocationView } from '../shared/event-location';
import { EventLocationService } from '../shared/event-location.service';
import { type EventOrigin, EventOriginService } from '../shared/event-origin.service';

/** What the row of an event shows of other records. */
export interface CalendarEventDetails {
  /** The speakers of a session, or those whom the user meets. */
  readonly people: readonly { readonly name: string; readonly photo: string }[];
  /**
   * Set for sessions; a meeting leaves it out.
   */
  readonly format?: LectureFormatView;
  /** The room of a session, or the place that was booked for a meeting. */
  readonly location?: EventLocationView;
  readonly origin?: EventOrigin;
  /** The meeting was booked with an exhibitor that was deleted. */
  readonly hasLostExhibitor?: boolean;
  /** How the user takes part in a session. */
  readonly course?: Course;
  /** The user could also take part in another way. */
  readonly isChoice?: boolean;
  /** That of the event, as in "Europe/Berlin". */
  readonly timezone?: string;
}

/** Reads what the row of an event shows, when the row is drawn. */
@Injectable({ providedIn: 'root' })
export class CalendarEventDetailsService {
  private readonly accountId = inject(LoginService).accountId();
  private readonly contacts = inject(ContactService);
  private readonly locations = inject(EventLocationService);
  private readonly origins = inject(EventOriginService);
  private readonly lectures = inject(EventLectureService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly visibleLectures = inject(VisibleLectureListService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly speakers = inject(SpeakerListViewModelService);

  details(event: EventModel): Observable<CalendarEventDetails> {
    const { eventType, orgEventId } = event;
    // A lecture without an orgEventId cannot be looked up in the programme and is treated as a
    // meeting.
    const details = orgEventId && eventType === EventType.LECTURE ? this.session(orgEventId) : this.meeting(event);
    // Nothing is emitted until both the details and the origin have arrived once.
    return combineLatest([details, this.origins.origin(event)]).pipe(map(([it, origin]) => ({ ...it, origin })));
  }

  private meeting(event: EventModel): Observable<CalendarEventDetails> {
    // The user's own account is left out, so people names those whom the user meets.
    const others = [...event.rsvp.keys()].filter((id) => id !== this.accountId);
    // Where there is nothing to read, of(undefined) stands in: combineLatest waits for a first
    // value from each source, and a silent one would hold back the whole row.
    const organization = event.orgId ? this.organizations.organizationModel(event.orgId, true) : of(undefined);
    const exhibitor = isBooth(event) && event.orgVendorId ? this.vendors.vendorProjection(event.orgVendorId, true) : of(undefined);
    // Contacts that are missing or not normal are dropped, so people can be shorter than others.
    // Without an exhibitor to read, hasLostExhibitor stays undefined.
    return combineLatest([this.contacts.contactModelArray(others, true), this.locations.location(event), organization, exhibitor]).pipe(
      map(([contacts, location, org, vendor]) => ({
        hasLostExhibitor: vendor?.isSpecialExists(),
        location,
        timezone: org?.timezone,
        people: contacts.flatMap((it) => (it?.isNormal() ? { name: it.nameOrEmail, photo: it.photo } : [])),
      })),
    );
  }

  /**
   * Works in two steps: the lecture is turned into a card with its programme data, then the
   * speakers of that card are read. Until the lecture is there as a normal record nothing is
   * emitted, so the row has to do without details. A newer lecture or card replaces the reading
   * that was begun for the older one.
   */
  private session(orgEventId: OrgEventId): Observable<CalendarEventDetails> {
    const card = this.lectures.lectureModel(orgEventId, true).pipe(
      filter((lecture) => !!lecture?.isNormal()),
      distinctUntilChanged(),
      switchMap((lecture) => this.programs.programData(orgEventId.orgId, this.visibleLectures.single(lecture!))),
      map((data) => {
        // The programme was asked for this single lecture, hence the first entry is the one
        // wanted.
        const { lecture, enrollment } = data.program.array[0]!;
        const offered = constrainedCourse(lecture, data.org.course);
        // An enrolment settles the way of taking part just where the course offers both.
        const isChosen = offered === Course.HYBRID && enrollment?.state === EnrollmentState.ENROLLED;
        // A hybrid course with a local enrolment becomes ON_PREMISE, with another enrolment
        // ONLINE, and without one it stays HYBRID. In all three cases isChoice is true, because it
        // is taken from what is offered.
        const course = isChosen ? (enrollment.isLocal ? Course.ON_PREMISE : Course.ONLINE) : offered;
        return {
          ...makeLectureCardView(data.program.array[0]!, data),
          course,
          isChoice: offered === Course.HYBRID,
          timezone: data.org.timezone,
        };
      }),
    );
    return card.pipe(
      switchMap(({ format, room, course, isChoice, speakerData, timezone }) => {
        // Without a room, or with a room that has no event, there is no click, and the place is
        // plain text.
        const click = room?.event && ({ action: 'ROOM_MAP', orgRoomId: room.event.orgRoomId } as const);
        const location = room && { isVideocall: false, text: room.name, click };
        return this.speakers
          .speakerItems(of(speakerData))
          .pipe(map((people) => ({ people, format, location, course, isChoice, timezone })));
      }),
    );
  }
}
