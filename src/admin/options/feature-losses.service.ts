/*
 * Counts what is in use in an event and words it as a warning. The methods pass `lossOf` a
 * promised number and a function that makes the sentence from it, so that counting and wording
 * stay apart. A number that could not be read is handed on as undefined and not as zero, which
 * would claim that nothing is lost. Participants, tickets and sessions are counted by private
 * methods that several warnings share.
 */
import { inject, Injectable } from '@angular/core';
import { wholeList } from '@core/store/whole-list';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { BookingService } from '@repositories/booking/booking.service';
import { FormatService } from '@repositories/format/format.service';
import { LectureCreationMode } from '@repositories/format/format.api';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { constrainedCourse, hasOpenCall } from '@repositories/lecture/read-lecture';
import { Course } from '@repositories/organization/course';
import type { EventType } from '@repositories/organization/event-type';
import { isParticipant, OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { AdminProposalService } from '@repositories/proposal/proposal.service';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { firstValueFrom } from 'rxjs';
import { lossOf } from '../card/loss-of';

/** Says what people lose when organisers switch off a part of the event. A `name` is that of the switch. */
@Injectable({ providedIn: 'root' })
export class FeatureLossesService {
  private readonly people = inject(OrgProfileGridService);
  private readonly meetings = inject(MeetingsAheadService);
  private readonly lectures = inject(EventLectureService);
  private readonly formats = inject(FormatService);
  private readonly proposals = inject(AdminProposalService);
  private readonly registrations = inject(BookingService);
  private readonly tickets = inject(TicketService);
  private readonly time = inject(CurrentTimeFacade);

  /** What all participants have until then. */
  async ofParticipants(orgId: string, names: readonly string[]): Promise<string> {
    // No names mean that nothing is lost, and the participants aren't even counted.
    // `ofProposedSessions` relies on this when no format lets participants create sessions.
    if (!names.length) return '';
    return lossOf(
      this.countParticipants(orgId),
      (count) => $localize`:@@org_admin.losses.all_participants:All participants (${count}:count:) lose: ${names.join(', ')}:names:.`,
    );
  }

  /** Without their tab, posts are still there. */
  ofPostsTab(orgId: string): Promise<string> {
    return lossOf(
      this.countParticipants(orgId),
      (count) =>
        $localize`:@@org_admin.losses.posts_tab:The posts disappear from the event's menu for all participants (${count}:count:). Phones keep their button “Posts”, and links to a post still open it.`,
    );
  }

  /**
   * The number of times found for these types of event is the number of meetings quoted.
   */
  ofMeetings(orgId: string, types: readonly EventType[], name: string): Promise<string> {
    return lossOf(
      this.meetings.times(orgId, types).then((it) => it?.length),
      (count) =>
        $localize`:@@org_admin.losses.meetings:${name}:name:: ${count}:count: booked. These meetings stay in the calendars, but nobody can book others.`,
    );
  }

  ofSessions(orgId: string, has: (lecture: LectureModel) => boolean, name: string): Promise<string> {
    return lossOf(
      this.countSessions(orgId, has),
      (count) => $localize`:@@org_admin.losses.sessions:Sessions that lose “${name}:name:”: ${count}:count:.`,
    );
  }

  ofDiscussions(orgId: string): Promise<string> {
    return lossOf(
      this.countSessions(orgId, hasOpenCall),
      (count) => $localize`:@@org_admin.losses.discussions:Discussions that are open: ${count}:count:. They disappear from the menu.`,
    );
  }

  /** Sessions ahead take place as the event does, unless that is hybrid. */
  ofCourse(orgId: string, before: Course, after: Course): Promise<string> {
    // A hybrid event takes nothing away, so no sessions are loaded.
    if (after === Course.HYBRID) return Promise.resolve('');
    // Counts sessions that have not ended, including those now running, and whose course under the
    // old setting differs from the new one. When a hybrid event becomes `ON_PREMISE`, for example,
    // a session for which `constrainedCourse` already gives `ON_PREMISE` is left out, as nothing
    // changes for it.
    return lossOf(
      this.countSessions(orgId, (it) => it.period.end > this.time.now && constrainedCourse(it, before) !== after),
      (count) =>
        after === Course.ON_PREMISE
          ? $localize`:@@org_admin.losses.online:Sessions in which nobody can take part online any more: ${count}:count:.`
          : $localize`:@@org_admin.losses.on_site:Sessions in which nobody can take part on site any more: ${count}:count:.`,
    );
  }

  /** The formats in which participants propose sessions are tabs of the menu. */
  async ofProposedSessions(orgId: string): Promise<string> {
    // Undefined and empty differ here. If the formats can't be read, `names` is undefined and the
    // general wording below steps in; if they are read but none is for an unconference, `names` is
    // empty and the answer is an empty text. Using `||` or a check of the length instead of `??`
    // would not keep the two apart in the same way.
    const formats = await wholeList(this.formats.list(orgId, true));
    const names = formats?.filter((it) => it.lectureCreationMode === LectureCreationMode.UNCONFERENCE).map((it) => it.name);
    return this.ofParticipants(orgId, names ?? [$localize`:@@org_admin.losses.own_sessions:sessions that they create themselves`]);
  }

  ofProposals(orgId: string): Promise<string> {
    return lossOf(
      wholeList(this.proposals.list(orgId, true)).then((it) => it?.length),
      (count) =>
        $localize`:@@org_admin.losses.proposals:Proposals for sessions: ${count}:count:. Nobody can open them until you switch this on again.`,
    );
  }

  /** What goes with the whole event, if it is deleted. */
  async ofEvent(orgId: string): Promise<string> {
    // Both numbers are asked for at the same time. The order of the sentences is that of this
    // array, whichever answer comes first.
    const losses = await Promise.all([
      lossOf(
        this.countParticipants(orgId),
        (count) => $localize`:@@agency_lib.event_form.delete.participants:Participants: ${count}:count:.`,
      ),
      lossOf(
        this.countTickets(orgId),
        (count) =>
          $localize`:@@agency_lib.event_form.delete.tickets:Tickets that people have: ${count}:count:. Nobody can use them any more.`,
      ),
    ]);
    // Leaves out empty texts, so that a single sentence has no stray space beside it.
    return losses.filter(Boolean).join(' ');
  }

  /**
   * Quotes the same number as `ofEvent` but another consequence: here the tickets stay valid.
   */
  ofTicketing(orgId: string): Promise<string> {
    return lossOf(
      this.countTickets(orgId),
      (count) =>
        $localize`:@@org_admin.losses.tickets:Tickets that people have: ${count}:count:. They stay valid, but the event's shop closes.`,
    );
  }

  ofRegistration(orgId: string): Promise<string> {
    return lossOf(
      wholeList(this.registrations.list(orgId, true)).then((it) => it?.length),
      (count) =>
        $localize`:@@org_admin.losses.registrations:Registrations: ${count}:count:. They are kept, but the console no longer shows them.`,
    );
  }

  /**
   * Takes the first number that arrives and then unsubscribes, so a later change does not alter a
   * warning already made.
   */
  private countParticipants(orgId: string): Promise<number | undefined> {
    return firstValueFrom(this.people.count(orgId, isParticipant));
  }

  /**
   * Asks for a page of one ticket, because `total` is all that is read from the answer.
   */
  private async countTickets(orgId: string): Promise<number | undefined> {
    return (await firstValueFrom(this.tickets.grid(orgId, { skip: 0, take: 1, sort: [] })))?.total;
  }

  /**
   * Loads the whole list and counts on the device, since `has` is a function. `isNormal` is
   * checked first, so `has` is never called for other lectures.
   */
  private async countSessions(orgId: string, has: (lecture: LectureModel) => boolean): Promise<number | undefined> {
    return (await wholeList(this.lectures.list(orgId, true)))?.filter((it) => it.isNormal() && has(it)).length;
  }
}
