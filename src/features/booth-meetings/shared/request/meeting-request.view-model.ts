/*
 * Builds the booking view for one exhibitor and carries out what the user presses. Data flows from
 * the params to the exhibitor's offers, then to one finder search per kind, and the latest results
 * go with the chosen kind and the current time into makeMeetingRequestView. The user's choices are
 * kept in a state that handle writes and the streams read, so a changed choice comes back as a new
 * view.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { AgendaLibRouteService } from '@navigation/screens/agenda-lib-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { type BoothFinderResult, type FinderState, PairFinderService } from '@repositories/finder/pair-finder.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, of, scan, switchMap } from 'rxjs';
import { type MeetingOffers, MeetingOffersService } from './meeting-offers.service';
import { makeMeetingRequestView, type MeetingOffer, type MeetingRequestView, previewNote } from './meeting-request-view';

interface Choice {
  /**
   * Absent at first, and makeMeetingRequestView then takes the first offer. It does the same if
   * the chosen kind is no longer among the offers.
   */
  readonly eventType?: BoothEventType;
  readonly onBehalfOf?: OrgProfileId;
}

export type MeetingRequestEvent =
  | { readonly type: 'TOGGLE_MEETING_TYPE'; readonly meetingType: BoothEventType }
  | { readonly type: 'ON_BEHALF_OF'; readonly orgProfileId?: OrgProfileId }
  /** Without a period, all times are shown. */
  | {
      readonly type: 'BOOK_TIME_SLOT';
      readonly meetingType: BoothEventType;
      readonly onBehalfOf?: OrgProfileId;
      readonly period?: Period;
    }
  | { readonly type: 'OPEN_MEETING'; readonly eventId: string }
  | { readonly type: 'RETRY' };

/** Books meetings with an exhibitor. */
@Injectable()
export class MeetingRequestViewModel {
  private readonly offers = inject(MeetingOffersService);
  private readonly finder = inject(PairFinderService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly finderRoutes = inject(PairFinderLibRouteService);
  private readonly agendaRoutes = inject(AgendaLibRouteService);
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly clocks = inject(ClockService);
  private readonly toasts = inject(ToastService);
  private readonly state = new ViewState<Choice>({});

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId; readonly isSimulated: boolean }>();
  /**
   * The person is selected out here because the searches depend on it; the chosen kind is read
   * further in, where it only picks among results already there. Each switchMap drops the streams
   * for the previous exhibitor or person, so their late results cannot reach the new view.
   */
  readonly view: Observable<MeetingRequestView> = this.params.changes.pipe(
    switchMap(({ orgVendorId, isSimulated }) =>
      combineLatest([this.offers.offers(orgVendorId), this.state.select('onBehalfOf')]).pipe(
        switchMap(([offers, onBehalfOf]) => this.request(offers, isSimulated, onBehalfOf)),
      ),
    ),
  );

  handle(event: MeetingRequestEvent): void {
    const { orgVendorId, isSimulated } = this.params.value;
    switch (event.type) {
      case 'TOGGLE_MEETING_TYPE':
        return this.state.update({ eventType: event.meetingType });
      case 'ON_BEHALF_OF':
        return this.state.update({ onBehalfOf: event.orgProfileId });
      case 'BOOK_TIME_SLOT':
        // Only this event is held back in a simulation. The choices, opening a meeting and the
        // retry work as usual.
        if (isSimulated) return void this.toasts.simple(previewNote);
        return void this.finderRoutes.gotoBoothFinder(orgVendorId, event.meetingType, event.onBehalfOf, event.period);
      case 'OPEN_MEETING':
        return void this.agendaRoutes.gotoDetail(event.eventId);
      case 'RETRY':
        return this.finder.dropBooth(orgVendorId);
    }
  }

  private request(
    { vendor, organization, kinds, own: all }: MeetingOffers,
    isSimulated: boolean,
    guest: OrgProfileId | undefined,
  ): Observable<MeetingRequestView> {
    // A simulating admin counts as a participant from here on, which also hides the guest select
    // and ignores a guest.
    const isOrganiser = organization.iAmAdmin && !isSimulated;
    // Whoever administers the exhibitor but not the organization gets neither card nor buttons. An
    // admin of both still gets the view.
    if (vendor.iAmAdmin && !organization.iAmAdmin && !isSimulated) return of({ buttons: [] });
    const onBehalfOf = isOrganiser ? guest : undefined;
    // The user's own meetings say nothing about the guest. Kept here, one that is ahead would set
    // the state to ENOUGH and hide the free times.
    const own = onBehalfOf ? [] : all;
    const offers = kinds.map((it) => this.offer(it, vendor.orgVendorId, onBehalfOf));
    const clocks = { clock: this.clocks.of(organization), here: this.clocks.here };
    const common = { name: vendor.name, ...clocks, own, isOrganiser, onBehalfOf, isPhone: this.isPhone };
    // combineLatest completes without a value when given an empty list. An exhibitor without kinds
    // would then never get a view, not even one with the user's existing meetings.
    return combineLatest([offers.length ? combineLatest(offers) : of([]), this.state.select('eventType'), this.time.referenceDate]).pipe(
      map(([offers, eventType, now]) => makeMeetingRequestView({ ...common, offers, eventType, now })),
    );
  }

  private offer(eventType: BoothEventType, orgVendorId: OrgVendorId, onBehalfOf?: OrgProfileId): Observable<MeetingOffer> {
    // A state without a result takes over the one before it: after SUCCESS with five times, a
    // rerun without a result still shows those five, not LOADING. The status is always the new
    // one, so an ERROR still shows as FAILED. There is no seed, so the first state passes
    // unchanged, and a new person starts without old times.
    return this.finder.availableBooth({ eventType, orgVendorId, onBehalfOf }, true).pipe(
      scan((before: FinderState<BoothFinderResult>, { status, result }) => ({ status, result: result ?? before.result })),
      map((search) => ({ eventType, search })),
    );
  }
}
