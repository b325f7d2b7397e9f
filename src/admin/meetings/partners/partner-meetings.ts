/*
 * Turns pages of events from the backend into rows for the table of exhibitor meetings. For each
 * page, `partnerMeetings` looks up the event, the exhibitors, the people and the places, and joins
 * them into a context; `partnerMeeting` then builds each row from that context without any further
 * reading. When a lookup emits again, the rows of the page are built anew. Throughout, undefined
 * means "not known", while an empty text or list means "known, and there is none".
 */
import { inject } from '@angular/core';
import { OrgProfileId, type OrgVendorId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import type { Period } from '@core/time/period.api';
import { EventLocationService } from '@features/agenda/shared/event-location.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventGridService } from '@repositories/event/event-grid.service';
import type { EventModel } from '@repositories/event/event.service';
import { bookingStatus } from '@repositories/event/meeting-status';
import type { GridPage } from '@repositories/grid/grid-page';
import type { GridState } from '@repositories/grid/grid-state.api';
import { categoryLabel } from '@repositories/organization/category-label';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, concatMap, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { EventSource } from '../../frame/console-page';
import { namesOf } from '../../table/row-records';

/** What the rows look up. What depends on a record that is not known is undefined. */
interface MeetingContext {
  /**
   * Only the fields in use are picked, so a context can be built from plain objects.
   */
  readonly event: Pick<EventSource, 'orgId' | 'ticketLabels' | 'categoryLabels' | 'categoryShortLabels'>;
  readonly vendors: ReadonlyMap<OrgVendorId, Pick<VendorProjection, 'name' | 'isSpecialNetwork'>>;
  readonly people: ReadonlyMap<OrgProfileId, Pick<OrgProfileModel, 'fullName' | 'category' | 'tickets' | 'isSpecialNetwork'>>;
  /** The profiles of those who have booked, by account. */
  readonly creators: ReadonlyMap<string, string>;
  /** By the id of the meeting. */
  readonly places: ReadonlyMap<string, string>;
}

/** A meeting with an exhibitor, with what the table says of it. */
export type PartnerMeeting = ReturnType<ReturnType<typeof partnerMeeting>>;

/**
 * Stands in for a name when the record exists but no longer has one.
 */
const gone = $localize`:@@org_admin.partner_meetings.gone:No longer in the event`;

/**
 * Takes the lookups first and returns the function for a single row, so one context serves a whole
 * page.
 */
export function partnerMeeting({ event, vendors, people, creators, places }: MeetingContext) {
  return ({ eventId, eventState, orgVendorId, memberProfiles, creator, period, periodCollection }: EventModel) => {
    // Nameless people are left out, and one missing record makes the whole list undefined. If
    // nobody is left although the meeting has members, `gone` takes the place of an empty cell.
    const names = namesOf(OrgProfileId.addCommonOrgId(event.orgId, memberProfiles), people, (it) => it.fullName);
    const exhibitor = orgVendorId && known(vendors.get(orgVendorId));
    const visitorId = creators.get(creator);
    // Two cases differ here. An account without a profile gives an empty category and no tickets;
    // a profile whose record is not known gives undefined for both.
    const visitor = visitorId ? known(people.get(OrgProfileId.make(event.orgId, visitorId))) : { category: undefined, tickets: [] };
    return {
      eventId,
      /** While several times are proposed, the first one counts. */
      period: period ?? (periodCollection.periods[0] as Period | undefined),
      vendor: orgVendorId ? exhibitor && (exhibitor.name || gone) : '',
      participants: names?.length === 0 && memberProfiles.length ? [gone] : names,
      status: bookingStatus(eventState),
      /** The exhibitor has named who receives the visitor. */
      isAssigned: memberProfiles.length > 1,
      place: places.get(eventId) ?? '',
      category: visitor && (visitor.category ? (categoryLabel(event, visitor.category) ?? visitor.category) : ''),
      tickets: visitor?.tickets.map((it) => event.ticketLabels.get(it) || it),
    };
  };
}

/** Gives the pages of the meetings with the exhibitors of an event; undefined on failure. Needs an injection context. */
export function partnerMeetings(orgId: string) {
  const [grid, vendors, profiles] = [inject(EventGridService), inject(VendorService), inject(OrgProfileService)];
  const [profileIds, locations] = [inject(ProfileIdResolverService), inject(EventLocationService)];
  // Rows wait until the event is a normal one: other values become an empty array, which emits
  // nothing.
  const event = inject(OrganizationService)
    .organizationSource(orgId, true)
    .pipe(concatMap((it) => (it?.isNormal() ? [it] : [])));

  // Works in two steps, because a meeting names its creator by account while people are found by
  // profile. The ids of the members join in the second step, and the set asks for each person
  // once.
  const peopleOf = (meetings: readonly EventModel[]) =>
    profileIds.profileIdMap(new Set(meetings.map((it) => it.creator)), true).pipe(
      switchMap((creators) => {
        const ids = new Set([...meetings.flatMap((it) => it.memberProfiles), ...creators.values()]);
        return profiles.orgProfileMap(OrgProfileId.addCommonOrgId(orgId, [...ids]), true).pipe(map((people) => ({ creators, people })));
      }),
    );
  // The place starts as an empty text. `combineLatest` waits for a first value from every source,
  // so one slow location would otherwise hold back the whole page. Video calls keep the empty
  // text.
  const placeOf = (meeting: EventModel): Observable<readonly [id: string, place: string]> =>
    locations.location(meeting).pipe(
      map((it) => (it?.isVideocall ? '' : (it?.text ?? ''))),
      startWith(''),
      map((place) => [meeting.eventId, place]),
    );
  // Needs at least one meeting: `combineLatest` over an empty array completes without a value, so
  // no rows would ever come.
  const rowsOf = (meetings: readonly EventModel[]): Observable<readonly PartnerMeeting[]> =>
    combineLatest({
      event,
      who: peopleOf(meetings),
      vendors: vendors.vendorProjectionMap(new Set(meetings.flatMap((it) => it.orgVendorId ?? [])), true),
      places: combineLatest(meetings.map(placeOf)),
    }).pipe(map(({ who, places, ...found }) => meetings.map(partnerMeeting({ ...found, ...who, places: new Map(places) }))));

  // An empty page therefore skips the lookups, and a failed one is passed on as undefined.
  // `switchMap` drops the lookups of the previous result as soon as the grid gives a new one.
  return (state: GridState, eventType: BoothEventType): Observable<GridPage<PartnerMeeting> | undefined> =>
    grid
      .grid(orgId, state, eventType)
      .pipe(
        switchMap((page) =>
          page?.rows.length ? rowsOf(page.rows).pipe(map((rows) => ({ ...page, rows }))) : of(page && { ...page, rows: [] }),
        ),
      );
}
