/*
 * Works out what users see while an event is closed to them, and takes them in once it opens.
 * `view` combines the organization, the access and the current network, and starts afresh when one
 * of them changes. The reason for the closed access chooses the title, and decides whether an
 * opening time or other ways in are looked up. Apart from that, the constructor watches the access
 * to enter the event, or to bring an exhibitor's admin to their page. `handle` turns the user's
 * choices into navigation.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { CurrentNetworkService } from '@navigation/menu/current-network.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { closedDownScreens } from '@navigation/screens/closed-down-lib-route.service';
import { FormHomeLibRouteService } from '@navigation/screens/form-home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { OrgSelectLibRouteService } from '@navigation/screens/org-select-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { OrgAccessPermissionsService, type OrgAccessReason } from '@repositories/org-access/org-access-permissions.service';
import { openDates } from '@repositories/organization/event-dates';
import { eventDays } from '@repositories/organization/event-days';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, filter, map, type Observable, of, pairwise, shareReplay, startWith, switchMap, take } from 'rxjs';
import { OwnExhibitorService } from './own-exhibitor.service';

export interface ClosedDownView {
  readonly orgId: string;
  readonly header: MobileHeader;
  readonly title: string;
  /** Absent while loading, and if the user may not see the event. */
  readonly event?: { readonly name: string; readonly picture?: string; readonly dates?: string; readonly place: string };
  /** When the event opens for the user. */
  readonly opensAt?: string;
  /** Until the event opens, phones show reminders to complete the profile. */
  readonly hasNagCards?: boolean;
  /** For users with an account who do not take part in the event. */
  readonly waysIn?: { readonly hasTicket: boolean; readonly hasShop: boolean; readonly isExhibitor: boolean };
}

/**
 * `handle` needs a case for each of these types.
 */
export interface ClosedDownEvent {
  readonly type: 'CHOOSE_EVENT' | 'USE_TICKET' | 'BUY_TICKET' | 'ENTER_CODE' | 'EDIT_EXHIBITOR';
}

/**
 * As a record of all reasons, this stops compiling when a reason is added without a title.
 */
const titles: Readonly<Record<OrgAccessReason, string>> = {
  DISABLED: closedDownScreens.disabled.title,
  MEMBERSHIP_REQUIRED: closedDownScreens.membership.title,
  BEFORE_OPENING: closedDownScreens.openingDate.title,
  MISSING: $localize`:@@event.missing:This event does not exist.`,
};

const header: MobileHeader = { showUserProfileButton: true, showNetworkSwitcher: true, hasOwnHeading: true };

@Injectable()
export class ClosedDownViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly permissions = inject(OrgAccessPermissionsService);
  private readonly exhibitors = inject(OwnExhibitorService);
  private readonly login = inject(LoginService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly current = inject(CurrentNetworkService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly events = inject(OrgSelectLibRouteService);
  private readonly tickets = inject(TicketAccessService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly forms = inject(FormHomeLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly toasts = inject(ToastService);
  private readonly device = inject(DeviceDetectService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly online = inject(OnlineFacade);
  private readonly locale = inject(LocaleService).acceptLanguage();
  private readonly clocks = inject(ClockService);
  private readonly clock = this.clocks.here;
  /**
   * Several screens lead here, not just this one. It supplies the `orgId`, and a title for when
   * the access gives no reason.
   */
  private readonly screen = injectScreen(closedDownScreens.disabled);
  /**
   * Field initialisers run from top to bottom: `access` and `view` read this one, so it has to
   * stay above them.
   */
  private readonly orgId = this.screen.params.orgId;

  /**
   * Shared by `view` and the constructor, so that both use one subscription. Whoever subscribes
   * later gets the latest value at once.
   */
  private readonly access = of(this.orgId).pipe(this.permissions.permissions(), shareReplay({ bufferSize: 1, refCount: true }));

  readonly view: Observable<ClosedDownView> = combineLatest([
    this.organizations.organizationModel(this.orgId, true),
    this.access,
    this.current.network,
  ]).pipe(
    switchMap(([organization, access, network]) => {
      const reason = access?.reason;
      const event = organization?.isNormal() ? this.show(organization, reason) : undefined;
      // Only the network can still tell the name of an event that is gone. Without it, the general
      // title for `MISSING` is shown below.
      if (reason === 'MISSING' && network?.name) return of(this.deleted(network.name));
      const view = { orgId: this.orgId, header, title: reason ? titles[reason] : this.screen.title, event };
      // A function, so that tickets and exhibitors are looked up only in the two cases that need
      // them.
      const fromOutside = () => this.waysIn(!!organization?.ticketingConfig.isEnabled).pipe(map((waysIn) => ({ ...view, waysIn })));
      // Without a login, the user gets the plain view further down, with no ways in.
      if (reason === 'MEMBERSHIP_REQUIRED' && this.login.isLoggedIn()) return fromOutside();
      if (!organization || reason !== 'BEFORE_OPENING') return of(view);
      return this.permissions.opensAt(organization).pipe(
        switchMap((date) => {
          // With no opening date for this user, waiting leads nowhere, so the ways in are shown as
          // for somebody who does not take part.
          if (!date) return fromOutside();
          // The place of the event stands above, where it may be another time.
          const zone = this.clock.zoneUnlike(this.clocks.of(organization), date);
          const opensAt = `${this.clock.dateAndTime(date)}${zone ? ` (${zone})` : ''}`;
          return of({ ...view, opensAt, hasNagCards: this.device.isPhone });
        }),
      );
    }),
  );

  constructor() {
    // `startWith` gives even the first value a predecessor, so an event that is already open is
    // entered too. With DISABLED and then a visible access, the pairs are (undefined, DISABLED),
    // which is filtered out, and (DISABLED, visible), which enters with DISABLED as the former
    // reason. `take(1)` keeps later values from navigating again.
    of(this.orgId)
      .pipe(
        this.permissions.permissions(true),
        startWith(undefined),
        pairwise(),
        filter(([, access]) => !!access?.isVisible),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(([before]) => this.enter(before?.reason));
    // A repeated value does no harm: after the first redirect, `openOnce` returns an empty
    // observable.
    this.access
      .pipe(
        filter((access) => access?.reason === 'BEFORE_OPENING'),
        switchMap(() => this.exhibitors.openOnce(this.orgId)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  handle(event: ClosedDownEvent): void {
    switch (event.type) {
      case 'CHOOSE_EVENT':
        return void (this.login.isLoggedIn() ? this.events.openMobile() : this.home.goHome());
      case 'USE_TICKET':
        return void this.onboarding.gotoStartOrganization(this.orgId);
      case 'BUY_TICKET':
        return void this.screens.goTo('ngx-shop', { orgId: this.orgId });
      case 'ENTER_CODE':
        return void this.codes.gotoAddCode();
      case 'EDIT_EXHIBITOR':
        // This needs an account. `isExhibitor` becomes true only for users with an `AccountJwt`.
        return void this.forms.formInitialRoute(this.orgId, this.login.accountId()!);
    }
  }

  /**
   * Emits at once with what is known and again as the searches answer. Without the initial false,
   * a user who is no exhibitor would never get a view: `first` then completes without a value, and
   * `combineLatest` would complete with it.
   */
  private waysIn(hasShop: boolean): Observable<ClosedDownView['waysIn']> {
    const tickets = this.tickets.find({ text: '', orgId: this.orgId, onlyValidated: true });
    // Used tickets do not count: with two tickets, both used, this is false. So is a failed search
    // or another type of result.
    const hasTicket = tickets.pipe(map((it) => it.success && it.resultType === 'TICKET_LIST' && it.tickets.some(({ isUsed }) => !isUsed)));
    const isExhibitor = this.exhibitors.first(this.orgId).pipe(map(() => true));
    return combineLatest({
      hasTicket: hasTicket.pipe(startWith(false)),
      hasShop: of(hasShop),
      isExhibitor: isExhibitor.pipe(startWith(false)),
    });
  }

  private enter(wasClosedFor?: OrgAccessReason): void {
    log.debug('the event is open now:', this.orgId);
    this.online.backendIsBack(new Date()); // what the event has refused until now is read again
    // Users who were not among the participants did not wait for an opening, so they are not told
    // of one. If the event was open from the start, the reason is undefined and the toast shows.
    if (wasClosedFor !== 'MEMBERSHIP_REQUIRED') void this.toasts.simple($localize`:@@closed_down_lib.wait.visible:Network is now open!`);
    void this.orgMenu.goto(this.orgId);
  }

  /** For somebody who had the event open. */
  private deleted(name: string): ClosedDownView {
    return { orgId: this.orgId, header, title: $localize`:@@event.deleted:This event no longer exists.`, event: { name, place: '' } };
  }

  private show(organization: OrganizationModel, reason?: OrgAccessReason): ClosedDownView['event'] {
    const { name, banner, photo, building, city } = organization;
    // Missing parts leave no stray comma: a building without a city is shown alone.
    return { name, picture: banner ?? photo, dates: this.dates(organization, reason), place: [building, city].filter(Boolean).join(', ') };
  }

  /** Waiting does not help those who are not among the participants. */
  private dates(organization: OrganizationModel, reason?: OrgAccessReason): string | undefined {
    const { occurs } = organization;
    // Both checks for an empty `occurs` come first, since the lines after them need an end and a
    // last day.
    if (occurs.isEmpty() && reason === 'MEMBERSHIP_REQUIRED') return undefined;
    if (occurs.isEmpty()) return $localize`:@@closed_down_lib.banner.starting:Please check back later`;
    // This covers an event that is running as well as one to come.
    if (occurs.end > this.time.now) return openDates(organization, this.locale)!;
    // Takes the last day of the event and not its end, which may be midnight: an end at 00:00 on
    // 13 March gives 12 March.
    const date = this.clock.date(eventDays(organization).at(-1)!);
    return $localize`:@@closed_down_lib.banner.ended_on:Ended on ${date}:DATE:`;
  }
}
