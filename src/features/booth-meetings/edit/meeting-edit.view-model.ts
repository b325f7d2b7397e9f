/*
 * Loads a booked meeting for the exhibitor, turns it into a view and sends the answer back. The
 * parameters start it: `meeting` reads the event, `dataOf` gathers what belongs to it, `makeView`
 * checks the rights and builds the view, and `view` adds the state of a running save. The form's
 * events enter through `handle`; a save or a confirmed decline goes through `update` and, when it
 * is done, emits `answered`. The parameters must be set before an event is handled, since `update`
 * and the retry read them.
 */
import { inject, Injectable } from '@angular/core';
import { OrgEventId, OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { isSameArray } from '@core/values/same-array';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { timeStatusOf } from '@features/agenda/shared/busy-times';
import { UpcomingCalendarEventsService } from '@features/agenda/shared/upcoming-calendar-events.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { type BoothChange, BoothQueryFilter } from '@repositories/event/event-booth.api';
import { EventBoothService } from '@repositories/event/event-booth.service';
import { EventState } from '@repositories/event/event-readers';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { type MapFeatureModel, MapFeatureQueryService } from '@repositories/map/map-feature.service';
import { type OrgProfileModel, type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { isLeftBehind } from '@repositories/organization/event-days';
import { EventType } from '@repositories/organization/event-type';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, distinctUntilChanged, filter, first, map, type Observable, of, startWith, Subject, switchMap } from 'rxjs';
import { configOf, isAtSameTime, isBoothMeetingConfirmed, meetingPeriod, staffOf } from '../shared/booth-meeting';
import { visitorSummary } from './visitor-summary';

export interface MeetingParams {
  readonly orgId: string;
  readonly eventId: string;
}

interface Option {
  readonly id: string;
  readonly label: string;
}

interface StaffOption extends Option {
  /** Has another meeting with a visitor at that time or, if it is the user, anything else. */
  readonly isTaken: boolean;
  /** Was assigned, and is not on the staff now. Nobody can choose them anew, but they stay until somebody else is chosen. */
  readonly isGone: boolean;
}

/** What the exhibitor decides. Empty: not yet. */
export interface BoothAnswer {
  /** A profile id. */
  readonly staff: string;
  readonly mapFeatureId: string;
}

export interface BoothMeetingEditView {
  readonly title: string;
  readonly eventType: EventType;
  /** Who has booked, with job and company. */
  readonly visitor: string;
  readonly visitorName: string;
  readonly visitorPhoto?: string;
  /** The event's, as are the times. */
  readonly timezone: string;
  readonly times: string;
  readonly date: string;
  /** What visitors are asked when they book. */
  readonly question: string;
  readonly reply: string;
  readonly isCancelled: boolean;
  readonly isLeftBehind: boolean;
  readonly isConfirmed: boolean;
  /** False once it is over or cancelled. */
  readonly canAnswer: boolean;
  readonly availableStaff: readonly StaffOption[];
  /** Empty for a video call. */
  readonly availableMapFeatures: readonly Option[];
  readonly answer: BoothAnswer;
}

/**
 * The state of the save lies beside the meeting, so the form can stay in sight while an answer is
 * on its way.
 */
export interface MeetingEditView extends ActionState {
  readonly meeting: BoothMeetingEditView | Absence;
}

export type MeetingEditEvent =
  { readonly type: 'SAVE'; readonly answer: BoothAnswer } | { readonly type: 'DECLINE' } | { readonly type: 'RETRY' };

/**
 * Passed from `dataOf` to `makeView`. It first exists when each source has emitted once.
 */
interface MeetingData {
  readonly event: EventModel;
  readonly vendor: VendorModel | undefined;
  readonly organization: OrganizationModel | undefined;
  readonly visitor: ContactModel | undefined;
  readonly visitorProfile: OrgProfileProjection | undefined;
  readonly staff: readonly (OrgProfileModel | undefined)[];
  /**
   * The profile id of the person assigned. `host` is the same person's contact, which gives the
   * name when the profile is no longer on the staff.
   */
  readonly staffId: string | undefined;
  readonly host: ContactModel | undefined;
  /** The profiles of those who meet other visitors at that time, and the user's, if there is something in the user's calendar. */
  readonly taken: readonly (string | undefined)[];
  readonly places: readonly MapFeatureModel[];
  readonly now: Date;
}

/** An exhibitor answers a meeting that somebody has booked with it: in a dialog, or on a page of a phone. */
@Injectable()
export class MeetingEditViewModel {
  private readonly booths = inject(EventBoothService);
  private readonly events = inject(EventService);
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly contacts = inject(ContactService);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly profiles = inject(OrgProfileService);
  private readonly mapFeatures = inject(MapFeatureQueryService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal(refusalText);
  private readonly answers = new Subject<void>();

  readonly params = new WidgetParams<MeetingParams>();
  /**
   * When only the state of the save changes, the same meeting object is passed on, so the form
   * does not take it for a new answer.
   */
  readonly view: Observable<MeetingEditView> = combineLatest([
    this.params.changes.pipe(switchMap((it) => this.meeting(it))),
    this.saving.state,
  ]).pipe(map(([meeting, saving]) => ({ ...saving, meeting })));
  /** Emits when the backend has taken the answer. */
  readonly answered: Observable<void> = this.answers;

  handle(event: MeetingEditEvent): void {
    switch (event.type) {
      case 'SAVE': {
        const { staff, mapFeatureId } = event.answer;
        // An empty field means undecided and is left out, not sent as an empty id. With "luca" and
        // no location the change is `{ staff: 'luca', confirm: true }`. Since `confirm` is always
        // there, saving also confirms a meeting that was still open.
        const answer: BoothChange = { ...(staff && { staff }), ...(mapFeatureId && { mapFeatureId }), confirm: true };
        return this.saving.run(() => this.update(answer), { done: () => this.answers.next(), refused: this.refused });
      }
      case 'DECLINE':
        return this.decline();
      case 'RETRY':
        return this.events.reload([this.params.value.eventId]);
    }
  }

  /**
   * Asks before it rejects. The submit button carries both the request and the value true;
   * `answered` emits for that value alone, so cancelling or closing the dialog leaves the form
   * open.
   */
  private decline(): void {
    const warning = $localize`:@@edit_event_booth_lib.decline.warning:If you decline the meeting,`;
    // The line break in this text is why it is given to the dialog as HTML; a translation has to
    // remain valid markup.
    const consequence = $localize`:@@edit_event_booth_lib.decline.consequence:the requester will immediately receive a rejection message.<br>Are you sure?`;
    this.dialogs
      .open({
        title: $localize`:@@edit_event_booth_lib.decline.title:This action is irreversible`,
        text: { html: `${warning} ${consequence}` },
        cancelButton: { label: $localize`:@@button.cancel:Cancel`, action: false },
        submitButton: {
          label: $localize`:@@edit_event_booth_lib.decline.submit:Yes, decline meeting`,
          kind: 'danger',
          run: () => this.update({ reject: true }),
          action: true,
        },
      })
      .pipe(filter((isDeclined) => isDeclined === true))
      .subscribe(() => this.answers.next());
  }

  /**
   * The change is addressed by the vendor too, whose id is not among the parameters, so the event
   * is read first. `first()` matters: without it, each later change of the event, including the
   * one made here, would send the update again. `meeting` offers a form only for an event with a
   * vendor id, and the assertions rest on that.
   */
  private update(change: BoothChange) {
    const orgEventId = OrgEventId.make(this.params.value.orgId, this.params.value.eventId);
    return this.booths.booth(orgEventId).pipe(
      first(),
      switchMap((event) => this.booths.updateBooth(orgEventId, event!.orgVendorId!, change)),
    );
  }

  /**
   * An event that cannot be shown gives the reason for its absence. One without a vendor counts as
   * missing, because there is no exhibitor who could answer. When the event changes, the data
   * gathered for its former state are dropped and gathered anew.
   */
  private meeting({ orgId, eventId }: MeetingParams): Observable<BoothMeetingEditView | Absence> {
    return this.booths.booth(OrgEventId.make(orgId, eventId)).pipe(
      switchMap((event) => {
        if (!event?.isNormal()) return of(absenceOf(event));
        return event.orgVendorId ? this.dataOf(event, event.orgVendorId).pipe(map((data) => this.makeView(data))) : of('MISSING' as const);
      }),
    );
  }

  /**
   * `combineLatest` stays silent until every source has emitted. Sources with nothing to read
   * therefore give undefined or an empty list at once, and the two checks for other appointments
   * begin with a provisional value.
   */
  private dataOf(event: EventModel, orgVendorId: OrgVendorId): Observable<MeetingData> {
    const { orgId } = orgVendorId;
    // Used twice: for the vendor itself and for its staff. The profiles are requested anew only
    // when the list of ids differs, not with each change of the vendor.
    const vendor = this.vendors.vendorModel(orgVendorId, true);
    // An account id, whereas the vendor's staff and the form's answer are profile ids; hence the
    // lookup for `staffId`.
    const host = staffOf(event);
    const profileOf = (accountId: string) => this.profileIds.profileId(accountId, true);
    return combineLatest({
      event: of(event),
      vendor,
      organization: this.organizations.organizationModel(orgId, true),
      visitor: this.contacts.contactModel(event.creator, true),
      visitorProfile: profileOf(event.creator).pipe(
        switchMap((id) => (id ? this.profiles.orgProfileProjection(OrgProfileId.make(orgId, id), true) : of(undefined))),
      ),
      staff: vendor.pipe(
        map((it) => it?.staff ?? []),
        distinctUntilChanged<readonly string[]>(isSameArray),
        switchMap((ids) => this.profiles.orgProfileModelArray(OrgProfileId.addCommonOrgId(orgId, ids), true)),
      ),
      staffId: host ? profileOf(host) : of(undefined),
      host: host ? this.contacts.contactModel(host, true) : of(undefined),
      taken: combineLatest([this.meetingOthers(event, orgVendorId), this.amTaken(event)]).pipe(
        map(([others, amTaken]) => [...others, ...(amTaken ? [this.login.profileId()] : [])]),
      ),
      places: event.eventType === EventType.BOOTH ? this.mapFeatures.ofVendor(orgVendorId) : of([]),
      now: this.time.referenceDate.pipe(map(({ now }) => now)),
    });
  }

  /**
   * Finds who is busy with another visitor: of the vendor's upcoming meetings it keeps those at
   * the same time except this one, takes their staff and turns the account ids into profile ids.
   * If Vera has a meeting at that time and Luca has one later, only Vera's id comes out. A meeting
   * without assigned staff adds nobody. Starting with an empty list lets the form appear before
   * the others are read, so for a moment nobody is marked. An empty list needs no lookup.
   */
  private meetingOthers(event: EventModel, orgVendorId: OrgVendorId): Observable<readonly (string | undefined)[]> {
    return this.booths.boothsOf(orgVendorId, BoothQueryFilter.UPCOMING).pipe(
      map(({ array }) => array.filter((it) => it.eventId !== event.eventId && isAtSameTime(it, event)).flatMap((it) => staffOf(it) ?? [])),
      startWith([]),
      distinctUntilChanged<readonly string[]>(isSameArray),
      switchMap((accountIds) => (accountIds.length ? this.profileIds.profileIdArray(accountIds, true) : of([]))),
    );
  }

  /**
   * Tells whether the user's own calendar leaves no time. It is false until the calendar has been
   * read, and for an event without a period. Any status other than 'NO_TIME' counts as free.
   */
  private amTaken(event: EventModel): Observable<boolean> {
    const period = meetingPeriod(event);
    return this.upcoming.eventsAndEnrollments.pipe(
      map((it) => !!period && timeStatusOf(period, it, event.eventId) === 'NO_TIME'),
      startWith(false),
      distinctUntilChanged(),
    );
  }

  private makeView({
    event,
    vendor,
    organization,
    visitor,
    visitorProfile,
    staff,
    staffId,
    host,
    taken,
    places,
    now,
  }: MeetingData): BoothMeetingEditView | Absence {
    if (!vendor?.isNormal()) return absenceOf(vendor);
    if (!organization?.isNormal()) return absenceOf(organization);
    // Being an admin of either the vendor or the organization is enough. This comes after the two
    // checks above, because the rights are read from the models themselves.
    if (!vendor.iAmAdmin && !organization.iAmAdmin) return 'FORBIDDEN';
    const { name, eventType, eventState, orgMapFeatureId } = event;
    // Without a period, the times and the date are empty and the meeting cannot be answered. With
    // one, its end must lie after now: a meeting until 10:30 can be answered at 10:29, but not at
    // 10:30.
    const period = meetingPeriod(event);
    const clock = this.clocks.of(organization);
    const isCancelled = eventState === EventState.CANCELED;
    // Until an exhibitor with several booths has chosen one, they meet at the first.
    const placeId = orgMapFeatureId ?? vendor.mapRef?.orgMapFeatureId;
    // Looked up among the places that were read for this vendor. If the id is not there, as with a
    // call, the location in the answer stays empty.
    const place = places.find((it) => it.orgMapFeatureId === placeId);
    // The contact's name comes first, then that of the profile in the organization. An empty name
    // is passed over like a missing one.
    const visitorName = visitor?.fullName || visitorProfile?.fullName || '';
    // The event's own question wins over the configured one, and a place without a name is
    // labelled by its booth. Empty strings in `answer` mean that nothing has been decided.
    return {
      ...{ title: name, eventType, isCancelled, visitorName },
      visitor: visitorSummary(visitorName, visitorProfile?.jobTitle, visitorProfile?.companyName),
      visitorPhoto: visitor?.photo,
      timezone: clock.timezone,
      times: period ? clock.times(period) : '',
      date: period ? clock.day(clock.dayOf(period)) : '',
      isLeftBehind: isLeftBehind(eventType, period, organization),
      question: event.question || configOf(organization, eventType).question,
      reply: event.description.plain.trim(),
      isConfirmed: isBoothMeetingConfirmed(event),
      canAnswer: !isCancelled && !!period && period.end > now,
      availableStaff: staffOptions(
        staff.flatMap((it) => (it?.isNormal() ? { id: it.profileId, label: it.fullName } : [])),
        vendor.staff,
        staffId ? { id: staffId, label: host?.fullName ?? '' } : undefined,
        taken,
      ),
      availableMapFeatures: places.map((it) => ({ id: it.orgMapFeatureId.mapFeatureId, label: it.name || it.booth })),
      answer: { staff: staffId ?? '', mapFeatureId: place?.orgMapFeatureId.mapFeatureId ?? '' },
    };
  }
}

/** `staffIds` also has those whose names are not read yet. */
export function staffOptions(
  staff: readonly Option[],
  staffIds: readonly string[],
  assigned: Option | undefined,
  taken: readonly (string | undefined)[],
): readonly StaffOption[] {
  // Being taken only marks an option; the person stays in the list.
  const options = staff.map((it) => ({ ...it, isTaken: taken.includes(it.id), isGone: false }));
  // Compares with the ids and not with the loaded options. If Luca is assigned and the ids are
  // only Vera's, Luca is appended as gone. If Luca's id is there but the profile is still being
  // read, nothing is appended, so a slow answer does not make a present member look as if they had
  // left.
  return !assigned || staffIds.includes(assigned.id) ? options : [...options, { ...assigned, isTaken: false, isGone: true }];
}

/** The backend may name the person who has something else. */
function refusalText(refusal: Refusal): string {
  // A message from the backend wins. Without one, a reason that ends in ".CONFLICT" gets the words
  // below, and any other reason, or none, gets the general ones.
  if (refusal.message || !refusal.reason?.endsWith('.CONFLICT')) return refusalWords(refusal);
  return $localize`:@@edit_event_booth_lib.edit.taken:This staff member, or this time, is no longer free.`;
}
