/*
 * Builds one exhibitor's roster for a single day from its stored plan, its bookings and the people
 * in them, and turns the user's events into changes to that plan. The params and the state hold
 * what the user chose; viewOf combines them with the data streams and computes the whole view anew
 * on each emission. Edits go only to the roster service: nothing here patches the view, so a
 * change shows once the combined streams emit again. Both handle and the destroy callback read the
 * exhibitor's id from the params at the moment they run.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { Absence } from '@core/store/absence';
import type { ListStatus } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { EditEventBoothLibRouteService } from '@navigation/screens/edit-event-booth-lib-route.service';
import { VendorBoothRosterService } from '@repositories/booth-roster/vendor-booth-roster.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { BoothQueryFilter } from '@repositories/event/event-booth.api';
import { EventBoothService } from '@repositories/event/event-booth.service';
import { outsideOf } from '@repositories/organization/event-days';
import type { EventType } from '@repositories/organization/event-type';
import { dayArch, type DayArchView } from '@ui-kit/day-arch/day-arch';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, map, type Observable, shareReplay, startWith, Subject, switchMap } from 'rxjs';
import { configOf, meetingPeriod } from '../shared/booth-meeting';
import { RosterDataService } from './roster-data.service';
import { firstDay, rosterDays, rosterTimes } from './roster-days';
import { rosterChanges, rosterKind } from './roster-kind';
import { kindOf, type RosterSettingsEvent, type RosterSettingsView, settingsView } from './roster-settings-view';
import { type RosterTable, rosterTable, withPlaces } from './roster-table';

export interface RosterParams {
  readonly orgVendorId: OrgVendorId;
  /**
   * The kind that was asked for. The view's own eventType is what kindOf makes of it and the
   * loaded data.
   */
  readonly eventType: EventType;
}

export interface RosterView {
  readonly eventType: EventType;
  /** The exhibitor can take both kinds of meetings. */
  readonly hasBothKinds: boolean;
  /**
   * At most one day is shown, and none when there are no days.
   */
  readonly days: readonly { readonly day: Day; readonly arch: DayArchView; readonly isShown: boolean }[];
  /** Identifies what the table shows. */
  readonly tableKey: string;
  /**
   * Holds the rows of the shown day only; it has columns but no rows when there is no day to show.
   */
  readonly table: RosterTable;
  readonly settings: RosterSettingsView;
  /** ERROR: the table lacks meetings. */
  readonly meetings: ListStatus;
  /** DELAYED: the backend could not be reached, and the changes are sent again. */
  readonly saving: 'SAVED' | 'SAVING' | 'DELAYED' | 'REFUSED';
  /** That of the event. */
  readonly timezone: string;
}

/**
 * PLACES and SETTINGS name their kind themselves, so a change goes to that kind whatever the
 * params hold by then.
 */
export type RosterEvent =
  | RosterSettingsEvent
  | { readonly type: 'KIND'; readonly eventType: EventType }
  | { readonly type: 'DAY'; readonly day: Day }
  /** Sets how many places can be booked at these times. */
  | { readonly type: 'PLACES'; readonly eventType: EventType; readonly times: readonly Date[]; readonly places: number }
  | { readonly type: 'MEETING'; readonly orgEventId: OrgEventId }
  | { readonly type: 'RETRY' };

/** When an exhibitor takes visitors, who has booked, and what they are asked. Changes show at once, and are sent after a while. */
@Injectable()
export class RosterViewModel {
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly data = inject(RosterDataService);
  private readonly booths = inject(EventBoothService);
  private readonly contacts = inject(ContactService);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  private readonly routes = inject(EditEventBoothLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  /**
   * Each emission makes viewOf drop its query for bookings and start another.
   */
  private readonly retries = new Subject<void>();
  /**
   * Without a day, viewOf shows the one that firstDay picks.
   */
  private readonly state = new ViewState<{ readonly day?: Day }>({});

  readonly params = new WidgetParams<RosterParams>();
  readonly view: Observable<RosterView | Absence> = this.params
    .select('orgVendorId')
    .pipe(switchMap((orgVendorId) => this.viewOf(orgVendorId)));

  constructor() {
    // Updates wait a while before they are sent, so those still waiting are sent when the view
    // model goes away.
    inject(DestroyRef).onDestroy(() => this.rosters.sendNow(this.params.value.orgVendorId));
  }

  handle(event: RosterEvent): void {
    const { orgVendorId } = this.params.value;
    switch (event.type) {
      case 'KIND':
        // The other kind can have other days, so the choice is dropped first and the new kind
        // opens on its firstDay.
        this.state.update({ day: undefined });
        return this.params.set({ orgVendorId, eventType: event.eventType });
      case 'DAY':
        return this.state.update({ day: event.day });
      case 'PLACES':
        return this.plan(event.eventType, event.times, event.places);
      case 'SETTINGS':
        return this.update(rosterChanges(event.eventType, event.changes));
      case 'LOCATION':
        // The location belongs to both kinds, so it skips rosterChanges, which takes a kind.
        return this.update({ mapFeatureId: event.mapFeatureId });
      case 'MEETING':
        return void this.routes.gotoEditEvent(event.orgEventId);
      case 'RETRY':
        // Bookings and roster data load separately, so a retry has to restart both.
        this.retries.next();
        return this.data.reload(orgVendorId);
    }
  }

  private viewOf(orgVendorId: OrgVendorId): Observable<RosterView | Absence> {
    // Used twice below, by people and by the view; shareReplay lets both share one query and ends
    // it when nobody listens. startWith runs the first query without a retry.
    const meetings = this.retries.pipe(
      startWith(undefined),
      switchMap(() => this.booths.boothsOf(orgVendorId, BoothQueryFilter.LATEST)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    // Collects each account once: bookings by a with admins [b] and [b, c] give [a, b, c]. While
    // the ids stay the same, new bookings cause no new lookup. After new ids, the view can briefly
    // combine the new bookings with the earlier maps, so a missing contact has to be bearable; the
    // table gives it an empty name.
    const people = meetings.pipe(
      map(({ array }) => [...new Set(array.flatMap(({ creator, admins }) => [creator, ...admins]))]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => combineLatest([this.contacts.contactMap(ids, true), this.profileIds.profileIdMap(ids, true)])),
    );
    // Emits nothing until every stream has emitted once, so even an absence in data is passed on
    // only after bookings and people have arrived.
    return combineLatest({
      eventType: this.params.select('eventType'),
      day: this.state.select('day'),
      data: this.data.of(orgVendorId),
      saving: this.rosters.saving(orgVendorId),
      reference: this.time.referenceDate,
      meetings,
      people,
    }).pipe(
      map(({ data, meetings: booked, people: [contacts, profileIds], reference: { now }, saving, ...chosen }) => {
        // A string is an absence; below this line the organization, roster and vendor are loaded.
        if (typeof data === 'string') return data;
        const { eventType, hasBothKinds } = kindOf(chosen.eventType, data);
        const config = configOf(data.organization, eventType);
        const zone = data.organization.timezone;
        const isOutside = outsideOf(data.organization);
        // Compared by milliseconds, because a Set would tell two Date objects of the same time
        // apart.
        const offered = new Set(config.timeSlots().map(({ start }) => start.getTime()));
        // Nobody can book those of a day that the event has lost.
        const items = rosterKind(data.roster, eventType).items.filter(({ time }) => offered.has(time.getTime()) || !isOutside(time));
        const bookings = booked.array.filter((it) => it.eventType === eventType);
        // A time with 0 places does not count as opened: 10:00 with 2 and 11:00 with 0 leave just
        // 10:00.
        const opened = items.flatMap(({ time, numSlots }) => (numSlots ? time : []));
        // Opened and booked times are passed besides the event's rules, so that times the rules no
        // longer offer are known too. A meeting without any period adds nothing.
        const days = rosterDays(
          rosterTimes(
            config,
            opened,
            bookings.flatMap((it) => meetingPeriod(it) ?? []),
          ),
          zone,
        );
        // Looks the day up again in each new list, by value; if it is gone, firstDay decides. As
        // the result is an element of days, isShown can compare by identity.
        const shown = days.find(({ day }) => chosen.day?.equals(day)) ?? firstDay(days, now);
        const clock = this.clocks.of(data.organization);
        return {
          eventType,
          hasBothKinds,
          days: days.map(({ day }) => ({ day, arch: dayArch(day, clock.dayOf(now), clock), isShown: day === shown?.day })),
          tableKey: `${eventType} ${shown?.day}`,
          table: rosterTable({
            slots: shown?.slots ?? [],
            config,
            items,
            meetings: bookings,
            contacts,
            // Admins are account ids but the vendor's staff are profile ids, hence the
            // translation. An account without a known profile id counts as staff, so nobody is
            // dropped from a meeting while the ids are still missing.
            isOnStaff: (accountId) => {
              const profileId = profileIds.get(accountId);
              return !profileId || data.vendor.staff.includes(profileId);
            },
            now,
            timeOf: (time) => clock.time(time),
          }),
          settings: settingsView(eventType, data),
          meetings: booked.status,
          saving,
          timezone: zone,
        };
      }),
    );
  }

  /**
   * Passes a function, so the new items start from the roster it is handed, not from the filtered
   * items on screen, and entries the view hides are kept. With 10:00 at 2 and 11:00 at 1, setting
   * 10:00 to 0 leaves just 11:00.
   */
  private plan(eventType: EventType, times: readonly Date[], places: number): void {
    this.update((roster) => rosterChanges(eventType, { items: withPlaces(rosterKind(roster, eventType).items, times, places) }));
  }

  /**
   * Callers do not wait for the outcome; a failure reaches the user through the error service,
   * with its own message if it has one and the general text otherwise.
   */
  private update(change: Parameters<VendorBoothRosterService['update']>[1]): void {
    const notSaved = $localize`:@@edit_event_booth_lib.roster.refused:Your last changes were not saved.`;
    void this.errors.follow(this.rosters.update(this.params.value.orgVendorId, change), ({ message }) => message ?? notSaved);
  }
}
