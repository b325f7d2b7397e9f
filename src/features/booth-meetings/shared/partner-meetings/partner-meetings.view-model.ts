/*
 * Builds what the card and the phone list of an exhibitor's meetings show, and carries out what
 * their readers do. A component binds params first; event and exhibitor then yield either a plain
 * word such as FORBIDDEN or the event's time zone. With a zone, list follows the chosen filter,
 * selects and cuts the meetings, and rows adds photos, places and badges. handle never writes to
 * the view: it changes the filter or the fold, asks for another load or navigates, and the streams
 * emit anew.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import type { EventLocationView } from '@features/agenda/shared/event-location';
import { EventLocationService } from '@features/agenda/shared/event-location.service';
import type { EventStatusBadgeView } from '@features/agenda/shared/status-badge';
import { EditEventBoothLibRouteService } from '@navigation/screens/edit-event-booth-lib-route.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { BoothQueryFilter } from '@repositories/event/event-booth.api';
import { EventBoothService } from '@repositories/event/event-booth.service';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { meetingPeriod, staffOf } from '../booth-meeting';
import { meetingBadge } from './meeting-badge';
import { selectMeetings } from './select-meetings';

/** How many meetings the card on an exhibitor's page shows until it is unfolded. */
const FEW = 3;

/**
 * One row, with everything looked up that the event card needs, so the template does no work of
 * its own.
 */
export interface PartnerMeetingView {
  readonly orgEventId: OrgEventId;
  readonly event: Pick<EventModel, 'eventId' | 'name' | 'period' | 'dueDate'>;
  /**
   * Whoever booked the meeting comes first, then the staff member. People without a photo are left
   * out, so there may be none.
   */
  readonly photos: readonly string[];
  readonly location?: string;
  readonly badge?: EventStatusBadgeView;
}

export interface PartnerMeetingsView {
  readonly queryFilter: BoothQueryFilter;
  /** That of the event. */
  readonly timezone: string;
  /**
   * Filtered, sorted and, on a folded card, already cut.
   */
  readonly meetings: readonly PartnerMeetingView[];
  /** How many there are, if the card leaves some out until it is unfolded. */
  readonly total?: number;
  readonly isUnfolded: boolean;
  readonly isLoading: boolean;
  /**
   * Says nothing about the rows: the list shows the error above whatever meetings there are.
   */
  readonly hasFailed: boolean;
}

export type PartnerMeetingsEvent =
  | { readonly type: 'FILTER'; readonly queryFilter: BoothQueryFilter }
  | { readonly type: 'FOLD' }
  | { readonly type: 'MEETING'; readonly orgEventId: OrgEventId }
  | { readonly type: 'PLAN' }
  /** On phones. A desktop has the settings beside the plan. */
  | { readonly type: 'SETTINGS' }
  | { readonly type: 'RETRY' };

/** The card on an exhibitor's page shows a few meetings, the list of a phone all. */
type Place = 'CARD' | 'LIST';

/** What the lists were last filtered by. It outlives the screens. */
@Injectable({ providedIn: 'root' })
class MeetingFilters extends ViewState<Readonly<Record<Place, BoothQueryFilter>>> {
  /**
   * Card and list each have their own entry, so a filter chosen in one leaves the other alone.
   */
  constructor() {
    super({ CARD: BoothQueryFilter.LATEST, LIST: BoothQueryFilter.LATEST });
  }
}

/** The meetings that were booked with an exhibitor, for its admins. */
@Injectable()
export class PartnerMeetingsViewModel {
  private readonly booths = inject(EventBoothService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly contacts = inject(ContactService);
  private readonly locations = inject(EventLocationService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly routes = inject(EditEventBoothLibRouteService);
  private readonly filters = inject(MeetingFilters);
  /**
   * Lives and dies with the component that provides this view model, unlike the filters: a new
   * card starts folded.
   */
  private readonly state = new ViewState({ isUnfolded: false });

  /**
   * Nothing is shown until a component has bound these, and handle reads their current value.
   */
  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId; readonly place: Place }>();
  /** NONE: the event has no such meetings. FORBIDDEN: the user is no admin of the exhibitor. */
  readonly view: Observable<PartnerMeetingsView | 'LOADING' | 'NONE' | 'FORBIDDEN'> = this.params.changes.pipe(
    switchMap(({ orgVendorId, place }) =>
      combineLatest([this.organizations.organizationModel(orgVendorId.orgId, true), this.vendors.vendorModel(orgVendorId, true)]).pipe(
        map(([event, vendor]) => {
          if (!event?.isNormal() || !vendor) return 'LOADING';
          // Admins of the event pass too, not just those of the exhibitor.
          if (vendor.isNormal() && !vendor.iAmAdmin && !event.iAmAdmin) return 'FORBIDDEN';
          // One enabled kind of meeting is enough. The object is new each time, hence the
          // comparison by JSON below: without it, every update of the event or exhibitor would
          // restart the list.
          return event.eventBoothConfig.isEnabled || event.eventPhoneBoothConfig.isEnabled ? { zone: event.timezone } : 'NONE';
        }),
        distinctUntilChanged((a, b) => JSON.stringify(a) === JSON.stringify(b)),
        switchMap((it) => (typeof it === 'object' ? this.list(orgVendorId, place, it.zone) : of(it))),
      ),
    ),
  );

  handle(event: PartnerMeetingsEvent): void {
    const { orgVendorId, place } = this.params.value;
    switch (event.type) {
      case 'FILTER':
        // Changes the entry of this place; list listens to that entry and switches to the meetings
        // for the new filter.
        return this.filters.update({ [place]: event.queryFilter });
      case 'FOLD':
        return this.state.update({ isUnfolded: !this.state.value.isUnfolded });
      case 'MEETING':
        return void this.routes.gotoEditEvent(event.orgEventId);
      case 'PLAN':
        // Opens the plan with on-site meetings, whatever kinds the event has enabled.
        return void this.routes.gotoAdmin(orgVendorId, EventType.BOOTH);
      case 'SETTINGS':
        return void this.routes.gotoSettings(orgVendorId);
      case 'RETRY':
        // Meetings are loaded by exhibitor and filter, so the retry has to name the filter that is
        // chosen now.
        return this.booths.retryBoothsOf(orgVendorId, this.filters.value[place]);
    }
  }

  /**
   * Emits a new view when the filter, the meetings, the time or the fold changes what is shown.
   */
  private list(orgVendorId: OrgVendorId, place: Place, zone: string): Observable<PartnerMeetingsView> {
    return this.filters.select(place).pipe(
      switchMap((queryFilter) => {
        const booked = this.booths.boothsOf(orgVendorId, queryFilter);
        // The date takes part so that a meeting drops out of the upcoming ones when it ends,
        // without another load.
        return combineLatest([booked, this.time.referenceDate, this.state]).pipe(
          map(([{ status, array }, date, { isUnfolded }]) => {
            const selected = selectMeetings(array, queryFilter, date);
            // Unconfirmed meetings wait for an answer, so the card never hides some of them. With
            // five latest ones, three are shown and total is 5; with three, all are shown and
            // total stays undefined, which also removes the button to unfold.
            const isLong = place === 'CARD' && queryFilter !== BoothQueryFilter.UNCONFIRMED && selected.length > FEW;
            const shown = isLong && !isUnfolded ? selected.slice(0, FEW) : selected;
            // The comparison that follows leaves out isUnfolded: where folding matters, it changes
            // shown as well. It stops a mere tick of the clock from building the rows again.
            return { status, shown, total: isLong ? selected.length : undefined, isUnfolded };
          }),
          distinctUntilChanged((a, b) => a.status === b.status && a.total === b.total && isSameArray(a.shown, b.shown)),
          switchMap(({ status, shown, total, isUnfolded }) =>
            this.rows(shown).pipe(
              map((meetings) => ({
                queryFilter,
                timezone: zone,
                meetings,
                total,
                isUnfolded,
                isLoading: status === 'INITIAL',
                hasFailed: status === 'ERROR',
              })),
            ),
          ),
        );
      }),
    );
  }

  private rows(meetings: readonly EventModel[]): Observable<readonly PartnerMeetingView[]> {
    // combineLatest completes without a value when given an empty array, so without this line an
    // empty list would never get a view, not even to say that it is loading.
    if (!meetings.length) return of([]);
    // The inner flat removes the empty array that stands for missing staff. The Set below then
    // asks once for a person who appears in several meetings.
    const people = meetings.flatMap((it) => [it.creator, staffOf(it) ?? []].flat());
    // The rows appear together, once the contacts and the location of each meeting have emitted.
    // Locations keep the order of the meetings, so the index pairs them.
    return combineLatest([
      this.contacts.contactMap(new Set(people), true),
      combineLatest(meetings.map((it) => this.locations.location(it))),
    ]).pipe(map(([contacts, locations]) => meetings.map((it, i) => meetingView(it, contacts, locations[i]))));
  }
}

/**
 * Expects a meeting with an orgEventId, which the list tracks its rows by and a click passes on.
 */
function meetingView(
  meeting: EventModel,
  contacts: ReadonlyMap<string, ContactModel>,
  location: EventLocationView | undefined,
): PartnerMeetingView {
  const { eventId, name, dueDate, creator } = meeting;
  return {
    orgEventId: meeting.orgEventId!,
    event: { eventId, name, dueDate, period: meetingPeriod(meeting) },
    photos: [creator, staffOf(meeting) ?? ''].flatMap((id) => contacts.get(id)?.photo ?? []),
    location: location?.text,
    badge: meetingBadge(meeting),
  };
}
