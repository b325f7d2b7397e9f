import { DestroyRef, inject, Injectable } from '@angular/core';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { localizeDate } from '@core/time/localize';
import { TimeFormatService } from '@core/time/time-format.service';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { EditEventBoothLibRouteService } from '@navigation/screens/edit-event-booth-lib-route.service';
import type { VendorBoothRosterChanges } from '@repositories/booth-roster/vendor-booth-roster.api';
import { type VendorBoothRosterSource, VendorBoothRosterService } from '@repositories/booth-roster/vendor-booth-roster.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventBoothService } from '@repositories/event/event-booth.service';
import { type MapFeatureModel, MapFeatureQueryService } from '@repositories/map/map-feature.service';
import { EventType } from '@repositories/organization/event-type';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { isBoothMeetingOffered } from '@repositories/vendor/is-booth-meeting-offered';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { type DayArchView, dayArch } from '@ui-kit/day-arch/day-arch';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, map, type Observable, shareReplay, switchMap, take } from 'rxjs';

import { firstDay, rosterDays } from './roster-days';
import { rosterChanges, type RosterKind, rosterKind } from './roster-kind';
import { type RosterTable, rosterTable, withPlaces } from './roster-table';

export interface RosterParams {
  readonly orgVendorId: OrgVendorId;
  readonly eventType: EventType;
}

export interface RosterSettingsView extends Pick<RosterKind, 'question' | 'autoConfirm' | 'isAnswerRequired'> {
  readonly eventType: EventType;
  /** False where the event decides for all exhibitors, as for the answer. */
  readonly showAutoConfirm: boolean;
  readonly showIsAnswerRequired: boolean;
  /** What visitors are asked by those who have no question of their own. */
  readonly eventQuestion: string;
  readonly locales: readonly Locale[];
  /** Where meetings take place unless the exhibitor says otherwise; absent without a choice. */
  readonly location?: { readonly options: readonly MapFeatureModel[]; readonly mapFeatureId?: string };
}

export interface RosterView {
  readonly eventType: EventType;
  /** The exhibitor can take both kinds of meetings. */
  readonly hasBothKinds: boolean;
  readonly days: readonly { readonly day: Day; readonly arch: DayArchView; readonly isShown: boolean }[];
  /** Identifies what the table shows. */
  readonly tableKey: string;
  readonly table: RosterTable;
  readonly settings: RosterSettingsView;
  readonly isLoading: boolean;
  readonly isSaving: boolean;
}

interface OfKind {
  readonly eventType: EventType;
}

export type RosterEvent =
  | { readonly type: 'KIND'; readonly eventType: EventType }
  | { readonly type: 'DAY'; readonly day: Day }
  /** Sets how many places can be booked at these times. */
  | (OfKind & { readonly type: 'PLACES'; readonly times: readonly Date[]; readonly places: number })
  | (OfKind & { readonly type: 'SETTINGS'; readonly changes: Partial<RosterKind> })
  | { readonly type: 'LOCATION'; readonly mapFeatureId: string | null }
  | { readonly type: 'MEETING'; readonly orgEventId: OrgEventId }
  | { readonly type: 'RETRY' };

/** What the settings raise. */
export type RosterSettingsEvent = Extract<RosterEvent, { readonly type: 'SETTINGS' | 'LOCATION' }>;

/** When an exhibitor takes visitors, who has booked, and what they are asked. Changes show at once, and are sent after a while. */
@Injectable()
export class RosterViewModel {
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly booths = inject(EventBoothService);
  private readonly contacts = inject(ContactService);
  private readonly mapFeatures = inject(MapFeatureQueryService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly times = inject(TimeFormatService);
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly routes = inject(EditEventBoothLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly state = new ViewState<{ readonly day?: Day }>({});

  readonly params = new WidgetParams<RosterParams>();
  readonly view: Observable<RosterView | Absence> = this.params
    .select('orgVendorId')
    .pipe(switchMap((orgVendorId) => this.viewOf(orgVendorId)));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.rosters.sendNow(this.params.value.orgVendorId));
  }

  handle(event: RosterEvent): void {
    const { orgVendorId } = this.params.value;
    switch (event.type) {
      case 'KIND':
        this.state.update({ day: undefined });
        return this.params.set({ orgVendorId, eventType: event.eventType });
      case 'DAY':
        return this.state.update({ day: event.day });
      case 'PLACES':
        return this.plan(event.eventType, event.times, event.places);
      case 'SETTINGS':
        return this.update(rosterChanges(event.eventType, event.changes));
      case 'LOCATION':
        return this.update({ mapFeatureId: event.mapFeatureId });
      case 'MEETING':
        return void this.routes.gotoEditEvent(event.orgEventId);
      case 'RETRY':
        this.organizations.reload([orgVendorId.orgId]);
        this.vendors.reload([orgVendorId]);
        return this.rosters.reload(orgVendorId);
    }
  }

  private viewOf(orgVendorId: OrgVendorId): Observable<RosterView | Absence> {
    const { orgId, vendorId } = orgVendorId;
    const meetings = this.booths.boothsOf(orgVendorId, { queryFilter: 'LATEST' }).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    const people = meetings.pipe(
      map(({ array }) => [...new Set(array.flatMap(({ creator, admins }) => [creator, ...admins]))]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => this.contacts.contactMap(ids, true)),
    );
    return combineLatest({
      eventType: this.params.select('eventType'),
      day: this.state.select('day'),
      organization: this.organizations.organizationModel(orgId, true),
      vendor: this.vendors.vendorModel(orgVendorId, true),
      roster: this.rosters.rosterSource(orgVendorId, true),
      places: this.mapFeatures.queryBuilder(orgId, 'booth-roster').start({ vendorId }),
      isSaving: this.rosters.isSaving(orgVendorId),
      reference: this.time.referenceDate,
      meetings,
      people,
    }).pipe(
      map(({ organization, vendor, roster, places, meetings: booked, people: contacts, reference: { now }, isSaving, ...chosen }) => {
        const missing = [organization, vendor, roster].find((it) => !it?.isNormal());
        if (!organization?.isNormal() || !vendor?.isNormal() || !roster?.isNormal()) return absenceOf(missing);
        const { eventType, hasBothKinds } = kindOf(chosen.eventType, organization, vendor);
        const config = configOf(organization, eventType);
        const zone = organization.timezone;
        const days = rosterDays(config, zone);
        const shown = days.find(({ day }) => chosen.day?.equals(day)) ?? firstDay(days, now);
        const kind = rosterKind(roster, eventType);
        const today = localizeDate(now, zone);
        return {
          eventType,
          hasBothKinds,
          days: days.map(({ day }) => ({ day, arch: dayArch(day.startDate(), today, this.language), isShown: day === shown?.day })),
          tableKey: `${eventType} ${shown?.day}`,
          table: rosterTable({
            slots: shown?.slots ?? [],
            config,
            items: kind.items,
            meetings: booked.array.filter((it) => it.eventType === eventType),
            contacts,
            now,
            timeOf: (time) => this.times.formatTime(localizeDate(time, zone)),
          }),
          settings: settingsView(eventType, kind, roster, organization, places.array),
          isLoading: booked.isLoading,
          isSaving,
        };
      }),
    );
  }

  private plan(eventType: EventType, times: readonly Date[], places: number): void {
    this.rosters
      .rosterSource(this.params.value.orgVendorId, false)
      .pipe(take(1))
      .subscribe((roster) => {
        if (roster?.isNormal())
          this.update(rosterChanges(eventType, { items: withPlaces(rosterKind(roster, eventType).items, times, places) }));
      });
  }

  private update(changes: VendorBoothRosterChanges): void {
    void this.errors.follow(this.rosters.update(this.params.value.orgVendorId, changes));
  }
}

function configOf({ eventBoothConfig, eventPhoneBoothConfig }: OrganizationModel, eventType: EventType) {
  return eventType === EventType.PHONE_BOOTH ? eventPhoneBoothConfig : eventBoothConfig;
}

/** The other kind takes the place of one that the exhibitor cannot offer. */
export function kindOf(wanted: EventType, organization: OrganizationModel, vendor: VendorModel) {
  const kinds: readonly EventType[] = [EventType.BOOTH, EventType.PHONE_BOOTH];
  const offered = kinds.filter((it) => isBoothMeetingOffered(vendor, configOf(organization, it)));
  return { eventType: offered.includes(wanted) ? wanted : (offered[0] ?? EventType.BOOTH), hasBothKinds: offered.length > 1 };
}

export function settingsView(
  eventType: EventType,
  { question, autoConfirm, isAnswerRequired }: RosterKind,
  { orgMapFeatureId }: VendorBoothRosterSource,
  organization: OrganizationModel,
  places: readonly MapFeatureModel[],
): RosterSettingsView {
  const config = configOf(organization, eventType);
  const hasChoice = eventType === EventType.BOOTH && places.length > 1;
  return {
    ...{ eventType, question, autoConfirm, isAnswerRequired },
    showAutoConfirm: !config.autoConfirm,
    showIsAnswerRequired: !config.isAnswerRequired,
    eventQuestion: config.question,
    locales: organization.locales,
    location: hasChoice ? { options: places, mapFeatureId: orgMapFeatureId?.mapFeatureId } : undefined,
  };
}
