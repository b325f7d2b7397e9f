/*
 * Supplies the screen on which the user picks a network with its header and with a card for the
 * event that is currently open. The view is worked out from three sources: the organization behind
 * the current orgId, the reference date, and a local flag that says whether the card has been
 * closed. User actions come back through a single handler, which either passes them to a
 * navigation service or sets that flag.
 */
import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import { MenuService } from '@navigation/menu/menu.service';
import { NetworkSwitchService } from '@navigation/menu/network-switch.service';
import { qrProfileMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { type EventTime, eventTimeOf } from '@navigation/network-switcher/event-time';
import { ProfileConnectLibRouteService } from '@navigation/screens/profile-connect-lib-route.service';
import { eventDates } from '@repositories/organization/event-dates';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

export interface OrgSelectView {
  readonly header: MobileHeader<OrgSelectEvent>;
  /** The event that the user is in, until its card is closed. */
  readonly minimizedEvent?: MinimizedEvent;
}

export interface MinimizedEvent {
  readonly orgId: string;
  readonly eventStatusText: string;
  readonly image?: string;
  readonly title: string;
  readonly timePeriod?: string;
  readonly isClickable: boolean;
}

export type OrgSelectEvent =
  { readonly type: 'SWITCH_TO_ORG'; readonly orgId: string } | { readonly type: 'CLOSE_MINIMIZED_EVENT' | 'SHOW_OWN_CODE' };

/**
 * As a Record over EventTime, the table does not compile if a time is added without a text.
 */
const statusTexts: Readonly<Record<EventTime, string>> = {
  CLOSED: $localize`:@@orgselect_lib.event_status_text.disabled:Event has been closed`,
  NONE: $localize`:@@orgselect_lib.event_status_text.community:Open community`,
  ONGOING: $localize`:@@orgselect_lib.event_status_text.ongoing:Event is ongoing`,
  UPCOMING: $localize`:@@orgselect_lib.event_status_text.upcoming:Event will start soon`,
  PAST: $localize`:@@orgselect_lib.event_status_text.past:Event is over`,
};

/**
 * One constant serves for each emission, as nothing in it depends on the event. The button's own
 * event comes after the spread, so that it wins over one that the helper may set.
 */
const header: MobileHeader<OrgSelectEvent> = {
  title: $localize`:@@mobile_org_select.title:Select network`,
  showUserProfileButton: true,
  rightButtons: [{ ...qrProfileMobileHeaderButton(), event: { type: 'SHOW_OWN_CODE' } }],
};

@Injectable()
export class OrgSelectViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly switcher = inject(NetworkSwitchService);
  private readonly codes = inject(ProfileConnectLibRouteService);
  private readonly locale = inject(LocaleService).acceptLanguage();
  /**
   * Read once, at creation, so a later change of login does not reach an existing view model.
   */
  private readonly isAdmin = inject(LoginService).isAdmin();
  private readonly state = new ViewState({ isCardClosed: false });

  /**
   * Nothing is emitted until all three sources have a value. Without an orgId the first one gives
   * undefined instead of staying silent, because the header would otherwise wait forever.
   */
  readonly view: Observable<OrgSelectView> = combineLatest([
    inject(MenuService).orgId.pipe(switchMap((orgId) => (orgId ? this.organizations.organizationModel(orgId, true) : of(undefined)))),
    inject(CurrentTimeFacade).referenceDate,
    this.state,
  ]).pipe(
    map(([event, now, { isCardClosed }]) => {
      // The header alone is a complete view: the card is missing after closing, without an event,
      // and for one that is not normal.
      if (isCardClosed || !event?.isNormal()) return { header };
      // A disabled event still gets its card, but with isDisabled true and isAdmin false it cannot
      // be clicked.
      const minimizedEvent: MinimizedEvent = {
        orgId: event.orgId,
        eventStatusText: statusTexts[eventTimeOf(event, now)],
        image: event.logo,
        title: event.name,
        timePeriod: eventDates(event, this.locale),
        isClickable: !event.isDisabled || this.isAdmin,
      };
      return { header, minimizedEvent };
    }),
  );

  handle(event: OrgSelectEvent): void {
    switch (event.type) {
      case 'SWITCH_TO_ORG':
        return void this.switcher.switchToOrg(event.orgId);
      case 'CLOSE_MINIMIZED_EVENT':
        // No code here sets the flag back, so the card stays closed for the life of this view
        // model, also when the orgId changes.
        return this.state.update({ isCardClosed: true });
      case 'SHOW_OWN_CODE':
        return void this.codes.gotoProfileCodePresent();
    }
  }
}
