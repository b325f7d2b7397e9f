/*
 * Reads the booked meetings of an event and turns them into rows that an admin table can filter
 * and sort in memory. `reservationRows` loads the list, collects the spots and people it mentions,
 * and sends each meeting through the function that `reservation` returns. The lookups start empty,
 * so rows appear early with undefined texts and are built anew whenever a lookup or the event
 * emits. `reservationsView` supplies the table definition separately, because it depends on the
 * clock of the open event.
 */
import { computed, DestroyRef, inject, type Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgAccountId, type OrgSpotId } from '@core/ids/org-ids';
import { known } from '@core/store/absence';
import { StatusArray } from '@core/store/status-array';
import type { Clock } from '@core/time/clock';
import { ClockService } from '@core/time/clock.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { type BookingStatus, bookingStatus } from '@repositories/event/meeting-status';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type SpotEvent, type SpotModel, SpotService } from '@repositories/spot/spot.service';
import { BehaviorSubject, combineLatest, filter, map, type Observable, of, shareReplay, startWith, switchMap } from 'rxjs';
import { adminEvent } from '../../frame/admin-event';
import type { AdminTable, TableRows } from '../../table/admin-table';
import { namesOf } from '../../table/row-records';
import { inMemory } from '../../table/table-rows';
import { reservationsTable } from './reservations.table';

/** What the rows look up. */
interface ReservationContext {
  readonly clock: Clock;
  readonly spots: ReadonlyMap<OrgSpotId, Pick<SpotModel, 'name' | 'isNormal' | 'isSpecialNetwork'>>;
  readonly people: ReadonlyMap<OrgAccountId, Pick<ContactModel, 'fullName' | 'isSpecialNetwork'>>;
}

/** A booked meeting, with what the table says of it; undefined while that is not known. */
export interface Reservation extends Pick<SpotEvent, 'time'> {
  /**
   * The position in the list that was read. It is unique among these rows, but after another read
   * it can belong to a different meeting.
   */
  readonly id: string;
  readonly clock: Clock;
  readonly status: BookingStatus;
  readonly place: string | undefined;
  readonly people: string | undefined;
}

/**
 * Takes the lookups first and returns a function of event and index, which fits straight into
 * `events.map`.
 */
export function reservation({ clock, spots, people }: ReservationContext, orgId: string) {
  // The type is checked before the spot, so a video call that also carries a spot id still reads
  // “Video call”.
  const placeOf = ({ eventType, orgSpotId }: SpotEvent): string | undefined => {
    if (eventType === EventType.PHONE_SPOT) return $localize`:@@chat_lib.event-invitation-blurb.event_box.video_call:Video call`;
    if (eventType === EventType.PHONE_VIP_SPOT) return $localize`:@@org_admin.reservations.vip_call:Video call VIP table`;
    if (!orgSpotId) return $localize`:@@org_admin.reservations.no_spot:No meeting spot`;
    const spot = known(spots.get(orgSpotId));
    // An unknown spot gives undefined, which the table takes as not known yet. A spot that is
    // known but not normal has been removed and gets a text instead of its name.
    return !spot || spot.isNormal() ? spot?.name : $localize`:@@agenda.spot_removed:Meeting spot removed`;
  };
  // The names are copied before `sort`, which works in place and would otherwise reorder the list
  // that `namesOf` returned. The order is that of character codes, not of a language.
  return (event: SpotEvent, index: number): Reservation => ({
    id: String(index),
    clock,
    time: event.time,
    status: bookingStatus(event.eventState),
    place: placeOf(event),
    people: namesOf(OrgAccountId.addCommonOrgId(orgId, event.accounts), people, (it) => it.fullName)
      ?.slice()
      .sort()
      .join(', '),
  });
}

/** For the event that is open, as soon as its time zone is known. Needs an injection context. */
export function reservationsView(isVip: boolean): Signal<AdminTable<Reservation> | undefined> {
  // Both are fetched before `computed`, whose function runs later, outside the injection context.
  const [event, clocks] = [adminEvent(), inject(ClockService)];
  return computed(() => (event() ? reservationsTable(isVip, clocks.of(event()).isAway) : undefined));
}

/** The meetings at the spots of an event or, with `isVip`, at networking tables. They are read once. Needs an injection context. */
export function reservationRows(orgId: string, isVip: boolean): TableRows<Reservation> {
  const [spots, contacts, clocks] = [inject(SpotService), inject(OrgContactService), inject(ClockService)];
  // Rows need the clock of the event, so none are complete until the organization has been read as
  // normal.
  const event = inject(OrganizationService)
    .organizationSource(orgId, true)
    .pipe(filter((it) => !!it?.isNormal()));

  const rowsOf = (events: readonly SpotEvent[]): Observable<StatusArray<Reservation>> => {
    // The set asks once for a spot that several meetings share; a meeting without a spot adds
    // nothing, because `flatMap` flattens the empty array away.
    const spotIds = new Set(events.flatMap(({ orgSpotId }) => orgSpotId ?? []));
    const people = new Set(events.flatMap((it) => OrgAccountId.addCommonOrgId(orgId, it.accounts)));
    // `combineLatest` waits for a first value from each source. The empty maps provide it for
    // spots and people, so slow lookups do not hold back the rows; the clock has no such start.
    return combineLatest({
      clock: event.pipe(map((it) => clocks.of(it))),
      spots: spots.spotMap(spotIds, true).pipe(startWith(new Map())),
      people: contacts.orgContactMap(people, true).pipe(startWith(new Map())),
    }).pipe(map((context) => new StatusArray(events.map(reservation(context, orgId)), 'COMPLETE')));
  };

  // Emits at once for the first read, and again for each retry.
  const attempts = new BehaviorSubject(undefined);
  // A retry drops the read before it and shows the initial state again. An empty result in place
  // of a list becomes the status ERROR, while an empty list is complete with no rows.
  // `shareReplay(1)` does not let go of its source when subscribers leave, so `takeUntilDestroyed`
  // has to stand before it to end the stream.
  const rows = attempts.pipe(
    switchMap(() =>
      spots.reservations(orgId, isVip).pipe(
        switchMap((events) => (events ? rowsOf(events) : of(new StatusArray<Reservation>([], 'ERROR')))),
        startWith(StatusArray.makeInitial<Reservation>()),
      ),
    ),
    takeUntilDestroyed(inject(DestroyRef)),
    shareReplay(1),
  );
  return inMemory(rows, reservationsTable(isVip), () => attempts.next(undefined));
}
