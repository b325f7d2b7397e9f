/*
 * Joins the user's choices with what the repositories report into one stream of finder input. A
 * search for free times feeds both the clocks and the list of days, while the partner, the
 * exhibitor's question and the free spots are read beside it. Within one call of `input` the
 * search and the clocks are shared; the user's own plans are shared between calls. Since
 * `combineLatest` stays silent until each source has a value, parts that don't apply or come late
 * supply a placeholder such as `undefined`, an empty list or 'LOADING'.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { isSameArray } from '@core/values/same-array';
import type { ViewState } from '@core/view-model/view-state';
import { configOf } from '@features/booth-meetings/shared/booth-meeting';
import { VendorBoothRosterService } from '@repositories/booth-roster/vendor-booth-roster.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { PairFinderService } from '@repositories/finder/pair-finder.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { SpotService } from '@repositories/spot/spot.service';
import { isBoothMeetingOffered } from '@repositories/vendor/is-booth-meeting-offered';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, defer, distinctUntilChanged, map, type Observable, of, scan, shareReplay, startWith, switchMap } from 'rxjs';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { type FinderClocks, finderDays, type ListedDays, type Planned } from './finder-days';
import type { FinderChoice, FinderInput, FinderMeeting, PairMeeting } from './finder-view';

/**
 * The two fields added here steer what is read. They are not part of `FinderChoice`, from which
 * the view is made.
 */
export interface ChoiceState extends FinderChoice {
  /** Grows when everything that is free has to be read again. */
  readonly revision: number;
  readonly listed: ListedDays;
}

/** Reads what the finder shows. */
@Injectable({ providedIn: 'root' })
export class FinderInputService {
  private readonly finder = inject(PairFinderService);
  private readonly events = inject(EventService);
  private readonly lectures = inject(EventLectureService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly vendors = inject(VendorService);
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly spots = inject(SpotService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly login = inject(LoginService);
  private readonly clocks = inject(ClockService);

  /**
   * The caller has to add `booking`, which is left out of the result. The whole state goes in as
   * `choice`, so typing gives new input too; searches and the list of days hang on single selected
   * fields instead and are not started again by it.
   */
  input(meeting: FinderMeeting, state: ViewState<ChoiceState>): Observable<Omit<FinderInput, 'booking'>> {
    const { orgId } = meeting.kind === 'PAIR' ? meeting.orgProfileId : meeting.orgVendorId;
    const isBooth = meeting.kind === 'BOOTH';
    // Whoever books for somebody else is not the guest. In all other cases the guest is the user's
    // own profile.
    const guestId = isBooth && meeting.onBehalfOf ? meeting.onBehalfOf : OrgProfileId.make(orgId, this.login.profileId() ?? '');
    // The clocks, the list of days and the input itself all subscribe to this. Without sharing,
    // each would run a search of its own. `refCount` ends the search once nobody listens.
    const slots = this.slots(meeting, state).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    const partner: Observable<FinderInput['partner']> = isBooth
      ? this.vendors.vendorModel(meeting.orgVendorId, true)
      : this.profiles.orgProfileModel(meeting.orgProfileId, true);
    const clocks = combineLatest([slots, partner]).pipe(
      map(([{ result }, other]): FinderClocks => {
        // The two clocks swap roles. On site, and for booth meetings of either type, the times are
        // told in the event's timezone and `there` holds the zone of `here`. In a video call
        // between two participants the times are told by `here`, and `there` is the other person's
        // zone, labelled with their short name once it is known.
        const { here } = this.clocks;
        // Who meets on site reads the clocks there.
        if (isBooth || !isVideocall(meeting.eventType))
          return { clock: this.clocks.of({ timezone: result?.tz.org }), there: { zone: here.timezone } };
        return { clock: here, there: { zone: result?.tz.meeting ?? '', name: other && shortNameOf(other) } };
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    // `partnerName` remembers the last name seen: a normal partner "X" followed by one that is
    // gone still gives "X", so titles and messages can go on naming them. `isOff` stays false
    // until the organization has loaded, so that nothing is reported as switched off too early.
    // Booth meetings have no spot step, and their constant 'LOADING' only keeps `combineLatest`
    // from waiting. At the end the clocks are unpacked, because the input carries `clock` and
    // `there` directly.
    return combineLatest({
      meeting: of(meeting),
      choice: state,
      now: this.time.referenceDate,
      slots,
      clocks,
      days: this.days(meeting, orgId, slots, clocks, state.select('listed')),
      guest: this.profiles.orgProfileModel(guestId, true),
      partner,
      partnerName: partner.pipe(scan((known: string | undefined, it) => (it?.isNormal() ? nameOf(it) : known), undefined)),
      isOff: combineLatest([this.organizations.organizationModel(orgId, true), partner]).pipe(
        map(([organization, other]) => !!organization?.isNormal() && isSwitchedOff(meeting, organization, other)),
      ),
      table: meeting.eventType === EventType.PHONE_VIP_SPOT ? this.tableName(orgId) : of(undefined),
      question: this.question(meeting),
      spots: isBooth ? of('LOADING' as const) : this.freeSpots(meeting, state),
    }).pipe(map(({ clocks: { clock, there }, ...input }) => ({ ...input, clock, there })));
  }

  /**
   * Gives the general name while the organization is loading or has no name of its own for the
   * table, and emits again when that changes.
   */
  private tableName(orgId: string): Observable<string> {
    return this.organizations
      .organizationModel(orgId, true)
      .pipe(map((it) => it?.vipSpotTab || $localize`:@@agenda_lib.pair_finder.table:Networking table`));
  }

  /**
   * 'NONE' and 'LOADING' are strings and a real question is an object. The view relies on this:
   * only an object adds a question step, and 'LOADING' keeps the time step from being complete.
   */
  private question({ eventType, orgVendorId }: FinderMeeting): Observable<FinderInput['question']> {
    if (!orgVendorId) return of('NONE');
    const isAtTable = eventType === EventType.VIP_SPOT || eventType === EventType.PHONE_VIP_SPOT;
    const isByPhone = eventType === EventType.PHONE_BOOTH;
    // Questions for a networking table are kept with the vendor, those for a booth in its roster.
    // At a table the roster is not read, and `of(undefined)` takes its place so that the pair can
    // still emit.
    return combineLatest([
      this.vendors.vendorModel(orgVendorId, true),
      isAtTable ? of(undefined) : this.rosters.rosterModel(orgVendorId, true),
    ]).pipe(
      map(([vendor, roster]) => {
        // A missing roster means loading only where one was asked for; at a table it stays
        // undefined for good.
        if (!vendor || (!isAtTable && !roster)) return 'LOADING';
        // For example, PHONE_BOOTH takes `phoneQuestion` and its own required flag, while other
        // booth meetings take `question` and `isAnswerRequired`. The two choices must follow the
        // same order, or a question would get the flag of another.
        const question = isAtTable ? vendor.vipQuestion : isByPhone ? roster?.phoneQuestion : roster?.question;
        const isAnswerRequired = isAtTable
          ? vendor.vipAnswerRequired
          : isByPhone
            ? roster?.isPhoneAnswerRequired
            : roster?.isAnswerRequired;
        return question ? { question, isAnswerRequired: !!isAnswerRequired, from: { fullName: vendor.name, photo: vendor.photo } } : 'NONE';
      }),
    );
  }

  /** At a time of day. A meeting without an answer may not take place. */
  private readonly planned: Observable<readonly Planned[]> = defer(() => this.upcoming.eventsAndEnrollments).pipe(
    map(({ events, busy }) => {
      const eventOf = new Map(events.array.map((event) => [event.eventId, event]));
      // An entry that matches no event keeps `event` undefined. It still takes up the user's time,
      // so the filter below lets it through.
      const entries = busy.array.map(({ id, title, period }): Planned => ({ id, title, period, event: eventOf.get(id) }));
      // Drops what has no time of day and events the user does not attend. The stream starts with
      // an empty list, so the free times can show before the calendar has been read.
      return entries.filter(({ period, event }) => period.isTimed && (!event || this.isAttended(event)));
    }),
    startWith([]),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * A lecture counts whatever the reply. Anything else needs YES or MAYBE from this account, so a
   * refusal and a missing reply both leave the event out.
   */
  private isAttended({ eventType, rsvp }: EventModel): boolean {
    const reply = rsvp.get(this.login.accountId() ?? '');
    return eventType === EventType.LECTURE || reply === MeetingReply.YES || reply === MeetingReply.MAYBE;
  }

  /** By itself, so that typing does not lay out a long list again. */
  private days(
    meeting: FinderMeeting,
    orgId: string,
    slots: Observable<FinderInput['slots']>,
    clocks: Observable<FinderClocks>,
    listed: Observable<ListedDays>,
  ): Observable<FinderInput['days']> {
    // A new search that names the same events does not read them again. Models that are still
    // loading or no longer normal are left out. The result is shared, as both the formats and the
    // list of days need it.
    const events = slots.pipe(
      map(({ result }) => [...new Set([...(result?.blocking ?? []), ...(result?.declined ?? [])])]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => this.events.eventModelArray(ids, true)),
      map((models) => models.flatMap((it) => (it?.isNormal() ? [it] : []))),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    // When booking for somebody else, the user's own plans say nothing about the guest's time.
    const planned = meeting.kind === 'BOOTH' && meeting.onBehalfOf ? of([]) : this.planned;
    // `event ?? []` inside `flatMap` drops the entries without an event, which have no format to
    // look up.
    const formats = combineLatest([events, planned]).pipe(
      switchMap(([named, others]) => this.formatsOf([...named, ...others.flatMap(({ event }) => event ?? [])])),
    );
    const organization = this.organizations.organizationModel(orgId, true);
    // Laid out again when any of the eight sources emits, including the reference date, so the
    // list follows the passing time. Free periods are an empty list before the first result.
    // Declined events are passed on for booth meetings only, and the moved event only when a pair
    // meeting gets a new time.
    return combineLatest([slots, events, planned, formats, organization, clocks, this.time.referenceDate, listed]).pipe(
      map(([{ result }, named, others, formatOf, org, { clock, there }, now, shown]) =>
        finderDays({
          available: result?.available.periods ?? [],
          now,
          events: named,
          planned: others,
          declined: meeting.kind === 'BOOTH' ? (result?.declined ?? []) : [],
          colors: new Map(formatOf.map(([eventId, format]) => [eventId, org?.formatColors.get(format)])),
          accountId: this.login.accountId(),
          movedEventId: meeting.kind === 'PAIR' ? meeting.moved?.eventId : undefined,
          ...{ clock, there, listed: shown },
        }),
      ),
    );
  }

  private slots(meeting: FinderMeeting, state: ViewState<ChoiceState>): Observable<FinderInput['slots']> {
    // A changed duration or `dedicated` replaces the running search. `scan` sits outside the
    // `switchMap` and so outlives each search: after a state with result A, a new search that has
    // no result yet still carries A beside its own status, until result B replaces it.
    return combineLatest([state.select('duration'), state.select('dedicated')]).pipe(
      switchMap(([duration, dedicated]): Observable<FinderInput['slots']> => {
        if (meeting.kind === 'BOOTH') {
          const { eventType, orgVendorId, onBehalfOf } = meeting;
          return this.finder.availableBooth({ eventType, orgVendorId, onBehalfOf }, true);
        }
        const { eventType, orgProfileId, orgVendorId } = meeting;
        const query = { eventType, orgProfileId, duration };
        // With an exhibitor the search is tied to that vendor, and `dedicated` is not sent.
        return this.finder.availablePair(orgVendorId ? { ...query, vendorId: orgVendorId.vendorId } : { ...query, dedicated }, true);
      }),
      scan((before, { status, result }) => ({ status, result: result ?? before.result })),
    );
  }

  /** The formats of the sessions among these events. */
  private formatsOf(events: readonly EventModel[]): Observable<readonly (readonly [eventId: string, format: string])[]> {
    // Only lectures with an `orgEventId` are looked up. Those that are not loaded or have no
    // format give no pair, so they get no entry in the map of colours.
    const ids = events.flatMap(({ eventType, orgEventId }) => (eventType === EventType.LECTURE && orgEventId ? orgEventId : []));
    return this.lectures
      .lectureModelArray(ids, true)
      .pipe(map((lectures) => lectures.flatMap((it) => (it?.orgFormat ? [[it.orgEventId.eventId, it.orgFormat] as const] : []))));
  }

  /** Searched when the user is about to choose one, and again when one was taken. */
  private freeSpots({ orgProfileId }: PairMeeting, state: ViewState<ChoiceState>): Observable<FinderInput['spots']> {
    const { orgId } = orgProfileId;
    // The spot is searched for both people who meet, the partner and the user.
    const people = [orgProfileId, OrgProfileId.make(orgId, this.login.profileId() ?? '')];
    // `revision` is not read below. It is listed so that a higher number starts the search again
    // for the same step and time.
    return combineLatest([state.select('step'), state.select('time'), state.select('revision')]).pipe(
      switchMap(([step, period]) => {
        // Leaving the spot step, or losing the time, also cancels a search that is still running,
        // because `switchMap` moves on to this value.
        if (step !== 'SPOT' || !period) return of('LOADING' as const);
        return this.spots.find(orgId, period, people).pipe(
          switchMap((ids) => (ids ? this.spots.spotModelArray(ids, true) : of(undefined))),
          map((spots) => {
            // No ids means that the search failed. An empty list of ids is a valid answer and
            // leads to an empty list of spots.
            if (!spots) return 'FAILED';
            // One missing model holds back the whole list, so that the best spot is not overtaken
            // by a later one for a moment. For example, [a, undefined, c] gives 'LOADING', and
            // once the middle one turns out to be gone, [a, c].
            return spots.some((it) => !it) ? 'LOADING' : spots.flatMap((it) => (it?.isNormal() ? [it] : []));
          }),
          startWith('LOADING' as const),
        );
      }),
    );
  }
}

/**
 * Participant meetings depend on one setting of the organization each, with both VIP types sharing
 * theirs. The default case is for booths: it needs the loaded vendor, and until then, or if the
 * partner is a profile, it answers false.
 */
function isSwitchedOff({ eventType }: FinderMeeting, organization: OrganizationModel, partner: FinderInput['partner']): boolean {
  switch (eventType) {
    case EventType.SPOT:
      return !organization.isSpotEnabled;
    case EventType.PHONE_SPOT:
      return !organization.isPhoneSpotEnabled;
    case EventType.VIP_SPOT:
    case EventType.PHONE_VIP_SPOT:
      return !organization.isVipSpotEnabled;
    default:
      if (!partner?.isNormal() || 'fullName' in partner) return false;
      return !isBoothMeetingOffered(partner, configOf(organization, eventType));
  }
}

/**
 * `fullName` exists on a profile and not on a vendor, which is how the two are told apart here and
 * in `isSwitchedOff`.
 */
function nameOf(partner: OrgProfileModel | VendorModel): string {
  return 'fullName' in partner ? partner.fullName : partner.name;
}

/**
 * A profile without a first name falls back to its full name.
 */
function shortNameOf(partner: OrgProfileModel | VendorModel): string {
  return 'firstName' in partner ? partner.firstName || partner.fullName : partner.name;
}
