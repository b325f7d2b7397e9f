/*
 * Gathers what an invitation in a chat shows: who invites, the day and facts of the meeting, a
 * badge, and the ways to answer or to propose another time. The eventId of the blurb leads to the
 * event, from which nearly everything else is derived. The event is paired with the user's status,
 * and that pair decides the badge and whether an answer is asked for. If the user answers for an
 * exhibitor who has not confirmed a booking, the badge comes from the booking instead. Answers go
 * to InvitationReplyService or a dialog, proposals to the parent as actions.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { FeatureService } from '@core/features/feature.service';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DeclinePollDialogComponent } from '@features/agenda/shared/decline-poll-dialog.component';
import { EventLocationService } from '@features/agenda/shared/event-location.service';
import { EventStatusBadgeComponent } from '@features/agenda/shared/event-status-badge.component';
import { InvitationReplyService } from '@features/agenda/shared/invitation-reply.service';
import { PollDueDateLabelComponent, voteUntil } from '@features/agenda/shared/poll-due-date-label.component';
import type { BusyTime, BusyTimes } from '@features/agenda/shared/busy-times';
import { type EventStatusBadgeView, statusBadge } from '@features/agenda/shared/status-badge';
import { timesElsewhere } from '@features/agenda/shared/times-elsewhere';
import { UpcomingCalendarEventsService } from '@features/agenda/shared/upcoming-calendar-events.service';
import { isBoothMeetingConfirmed, isExhibitorSide } from '@features/booth-meetings/shared/booth-meeting';
import { meetingBadge } from '@features/booth-meetings/shared/partner-meetings/meeting-badge';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { canProposeTimes, isBooth, isPollRunning, meetingStatus, type MeetingStatus } from '@repositories/event/meeting-status';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { dayArch } from '@ui-kit/day-arch/day-arch';
import { DayArchComponent } from '@ui-kit/day-arch/day-arch.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { BlurbAction, InvitationItem } from '../chat-view';
import { invitationText } from './invitation-text';
import { StreakContainerComponent } from './streak-container.component';
import { TimeLineComponent } from './time-line.component';

/** An invitation to a meeting, with the meeting and the user's answer. */
@Component({
  selector: 'kiv-chat-lib-event-invitation-blurb',
  imports: [
    DayArchComponent,
    EventStatusBadgeComponent,
    MatButton,
    PollDueDateLabelComponent,
    StreakContainerComponent,
    TagComponent,
    TimeLineComponent,
  ],
  templateUrl: './event-invitation-blurb.component.html',
  styleUrl: './event-invitation-blurb.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventInvitationBlurbComponent {
  readonly item = input.required<InvitationItem>();
  readonly action = output<BlurbAction>();

  private readonly clock = inject(ClockService).here;
  private readonly time = inject(CurrentTimeFacade);
  /**
   * With requireSync, toSignal throws unless the observable emits on subscription. In return the
   * signal is never undefined, and day can read the time from it directly.
   */
  private readonly referenceDate = toSignal(this.time.referenceDate, { requireSync: true });
  private readonly accountId = inject(LoginService).accountId();
  private readonly events = inject(EventService);
  private readonly ballots = inject(PeriodBallotService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly replies = inject(InvitationReplyService);
  private readonly locations = inject(EventLocationService);
  private readonly dialogs = inject(DialogService);
  private readonly reschedule = inject(FeatureService).rescheduleMeeting;

  protected readonly Reply = MeetingReply;

  /**
   * A computed, so that a new item with the same id does not subscribe to the event again.
   */
  private readonly eventId = computed(() => this.item().blurb.eventId);
  protected readonly event = toSignal(toObservable(this.eventId).pipe(switchMap((id) => this.events.eventModel(id, true))));
  /** With the meeting, so that both change at once. */
  private readonly standing = toSignal(
    toObservable(this.event).pipe(
      switchMap((event) => (event?.isNormal() ? this.statusOf(event).pipe(map((status) => status && { event, status })) : of(undefined))),
    ),
  );
  /**
   * Undefined while the event or its votes are loading, and also for an event that is not normal.
   */
  protected readonly status = computed(() => this.standing()?.status);
  /**
   * Follows the pair and not two separate signals, so a badge is never made from a new event and
   * an old status.
   */
  private readonly ownBadge = toSignal(
    toObservable(this.standing).pipe(switchMap((it) => (it ? this.badgeOf(it.event, it.status) : of(undefined)))),
  );
  /** Booked with an exhibitor that has not answered yet. */
  private readonly openBooking = computed(() => {
    const event = this.event();
    // Becomes undefined once the exhibitor has confirmed. The vendor and the booking then follow,
    // and the badge goes over to the user's own.
    return event?.isNormal() && isBooth(event) && !isBoothMeetingConfirmed(event) ? event : undefined;
  });
  /**
   * Vendors are loaded for open bookings only; for other invitations the id is undefined and no
   * request is made.
   */
  private readonly vendor = toSignal(
    toObservable(computed(() => this.openBooking()?.orgVendorId)).pipe(
      switchMap((id) => (id ? this.vendors.vendorModel(id, true) : of(undefined))),
    ),
  );
  /** The user answers for the exhibitor. */
  protected readonly booking = computed(() => {
    const event = this.openBooking();
    // Evaluated even while the vendor is still undefined, and once more when it has arrived.
    return event && isExhibitorSide(event, this.accountId, this.vendor()) ? event : undefined;
  });
  protected readonly badge = computed(() => {
    const booking = this.booking();
    return booking ? meetingBadge(booking) : this.ownBadge();
  });

  /** The user can accept, decline or vote. Exhibitors answer on a page of their own. */
  protected readonly isAsked = computed(() => {
    // The empty object stands in while the standing is unknown, which makes the result false.
    const { event, status } = this.standing() ?? {};
    // A vote is asked for in any kind of meeting, an open invitation only outside of booth
    // meetings.
    return status === 'VOTE' || (!!event && !isBooth(event) && (status === 'ASKED' || status === 'MAYBE'));
  });
  /** The answer that is on its way. */
  protected readonly replying = signal<MeetingReply | undefined>(undefined);
  /** By which the user proposes another time. */
  protected readonly proposal = computed((): BlurbAction | undefined => {
    const event = this.event();
    if (!event) return undefined;
    const { eventId, orgEventId } = event;
    // Proposing times comes first. Rescheduling is the second choice and needs both an orgEventId
    // and the enabled feature.
    if (canProposeTimes(event, this.accountId)) return { type: 'PROPOSE_TIMES', eventId };
    return orgEventId && this.reschedule.isEnabled ? { type: 'RESCHEDULE', orgEventId } : undefined;
  });

  /** The event in which the meeting was booked. */
  private readonly orgId = computed(() => this.event()?.orgId);
  /**
   * Depends on the id alone, so other changes of the event do not load the organization again.
   */
  private readonly org = toSignal(
    toObservable(this.orgId).pipe(switchMap((id) => (id ? this.organizations.organizationModel(id, true) : of(undefined)))),
  );
  protected readonly sentence = computed(() => {
    const { blurb, sender } = this.item();
    // Without a name of the sender there is no sentence. The name of the organization joins in
    // when it has loaded.
    return sender.name && invitationText(blurb, sender.name, this.org()?.name);
  });

  /** Undefined while the time is not decided. */
  protected readonly day = computed(() => {
    // The day is set against today's, taken from the reference date as a signal, so the result is
    // renewed when that date moves on.
    const period = this.event()?.period;
    return period && dayArch(period.startDay, this.clock.dayOf(this.referenceDate().now), this.clock);
  });
  /** What the sender has written with the invitation, and about the meeting. Often that is the same. */
  protected readonly texts = computed(() => {
    const event = this.event();
    // The Set keeps equal texts once: an invitation and a description that both say "Lunch?" give
    // one entry. Empty texts are filtered out before.
    return event ? new Set([event.invitation, event.description.plain].filter(Boolean)) : [];
  });
  private readonly location = toSignal(
    toObservable(this.event).pipe(switchMap((event) => (event?.isNormal() ? this.locations.location(event) : of(undefined)))),
  );
  protected readonly facts = computed(() => {
    const event = this.event();
    if (!event) return '';
    const { period, rsvp } = event;
    const zone = this.org()?.timezone;
    // Each entry is either a text or something falsy, and the filter drops the latter, so no
    // separator is left dangling. Times, a location and 3 participants give three parts with two
    // dots between them; with 2 participants the last part is missing.
    return [
      period?.isTimed && this.clock.times(period),
      period && zone && timesElsewhere(period, { zone }, this.clock),
      isPollRunning(event) && !this.isAsked() && voteUntil(event.dueDate, this.clock),
      this.location()?.text,
      rsvp.size > 2 && $localize`:@@chat_lib.event-invitation-blurb.event_box.participants:${rsvp.size}:count: participants`,
    ]
      .filter(Boolean)
      .join(' · ');
  });

  /** Whoever declines a vote can say why. */
  protected decline(): void {
    // A vote is not answered with a plain no: the dialog takes over and gets the id of the event.
    if (this.status() === 'VOTE') this.dialogs.open(DeclinePollDialogComponent, { size: 'small', data: this.eventId() });
    else void this.reply(MeetingReply.NO);
  }

  protected async reply(reply: MeetingReply): Promise<void> {
    // One answer at a time: while one is on its way, further clicks do nothing.
    if (this.replying()) return;
    this.replying.set(reply);
    await this.replies.reply(this.eventId(), reply);
    this.replying.set(undefined);
  }

  /** Undefined while the votes on its time are loading. */
  private statusOf(event: EventModel): Observable<MeetingStatus | undefined> {
    // Without a running poll the status needs no votes and is given at once, for the present time.
    if (!isPollRunning(event)) return of(meetingStatus(event, this.accountId, this.time.now));
    // Both the votes and the passing of time can change the status. As each emission would make a
    // new standing and restart the badge, distinctUntilChanged lets only real changes through.
    return combineLatest([this.ballots.ballotModel(event.eventId, true), this.time.referenceDate]).pipe(
      map(([ballot, { now }]) => ballot && meetingStatus(event, this.accountId, now, ballot)),
      distinctUntilChanged(),
    );
  }

  /** The user's agenda is read only if the badge depends on it. */
  private badgeOf(event: EventModel, status: MeetingStatus): Observable<EventStatusBadgeView | undefined> {
    const isOpen = status === 'ASKED' || status === 'MAYBE';
    // of() without arguments completes without a value, so a settled invitation gets a single
    // badge, made with the initial empty agenda of startWith. An open one starts with the same
    // badge and is updated as the agenda arrives.
    const agenda: Observable<BusyTimes> = isOpen ? this.upcoming.eventsAndEnrollments : of();
    return agenda.pipe(
      startWith({ busy: StatusArray.makeInitial<BusyTime>() }),
      map((upcoming) => statusBadge(event, upcoming, this.accountId, status)),
    );
  }
}
