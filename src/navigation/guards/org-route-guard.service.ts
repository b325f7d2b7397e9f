import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { typedFields, withoutLoss } from '@core/leaving/typed-text';
import { log } from '@core/log/logger';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope, RegistrationOption } from '@core/session/claims.api';
import { AccountJwt, OrgAnonJwt } from '@core/session/jwt';
import { SECOND } from '@core/time/time-units';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import {
  catchError,
  delay,
  EMPTY,
  filter,
  firstValueFrom,
  from,
  interval,
  map,
  merge,
  type Observable,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { MenuFacade } from '../menu/menu.facade';
import { isTabOf } from '../menu/org-menu-items';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { homeScreens } from '../screens/home-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { OrgBaseNetworkMenuState } from '../states/network-menu-state';
import type { RouteInstance } from '../states/route-state';
import {
  type OrgAccessPermissions,
  OrgAccessPermissionsService,
  type OrgAccessReason,
} from '@repositories/org-access/org-access-permissions.service';

/** The ids of what has a page of its own, to which other tabs lead too. */
const itemIds = ['eventId', 'profileId', 'vendorId', 'productId', 'proposalId'];

const closedMeanwhile = $localize`:@@org_access.closed_meanwhile:This event is not open to you any more. Copy what you still need: it may not be possible to save it.`;

/** Redirects away from an event that is closed to the user or does not exist, also when that happens while the user is in it. */
@Injectable({ providedIn: 'root' })
export class OrgRouteGuardService {
  private readonly menu = inject(MenuFacade);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly closedDown = inject(ClosedDownLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly screens = inject(ScreenService);
  private readonly organizations = inject(OrganizationService);
  private readonly location = inject(Location);
  private readonly failedReads = inject(FailedReadsService);
  private readonly toasts = inject(ToastService);
  private readonly injector = inject(Injector);
  private isWatching = false;

  /** Called once, after the start of the app. */
  watchForChanges(): void {
    if (this.isWatching) throw new Error('the guard of closed events watches already');
    this.isWatching = true;
    this.menu.routeInstance.pipe(switchMap((route) => (route ? this.watch(route) : EMPTY))).subscribe();
  }

  /** An error ends the subscription for the current screen only. */
  private watch(route: RouteInstance) {
    const closedEvent = of(route.networkOrgId()).pipe(
      this.access.permissions(),
      switchMap((permissions) =>
        permissions?.reason ? this.mayStay(route, permissions).pipe(map((may) => !may && permissions)) : of(false as const),
      ),
      switchMap((refused) => (refused ? this.leaveInTime(route, refused) : EMPTY)),
    );
    return merge(closedEvent, this.closedTab(route).pipe(switchMap((tab) => this.leaveTab(tab)))).pipe(
      catchError((error) => {
        log.error('cannot tell whether the event is open:', error);
        return EMPTY;
      }),
    );
  }

  /** Emits if the screen is a tab that the organisers have closed to visitors without an account. A phone's home has the way to all others. */
  private closedTab(route: RouteInstance): Observable<OrgBaseNetworkMenuState> {
    const tab = route.networkMenu();
    const isItem = itemIds.some((id) => id in route.params) || route.state === homeScreens.home.phone;
    if (isItem || !(tab instanceof OrgBaseNetworkMenuState) || !(this.auth.getAuth() instanceof OrgAnonJwt)) return EMPTY;
    return this.organizations.organizationModel(tab.orgId, true).pipe(
      filter((event) => !!event?.menuConfig.items.some(({ ref, isOrgAnonBlocked }) => isOrgAnonBlocked && isTabOf(ref, tab))),
      take(1),
      map(() => tab),
    );
  }

  /** Opens a tab that is open to visitors, and asks them to register, which leads back to this one. */
  private async leaveTab({ orgId }: OrgBaseNetworkMenuState): Promise<void> {
    const place = this.location.path();
    await this.orgMenu.goto(orgId);
    const wayIn = await firstValueFrom(of(orgId).pipe(this.access.orgAnonConfigOrFalse()));
    if (!wayIn || wayIn.registrationOption === RegistrationOption.NONE) return;
    const { OrgAnonRegistrationService } = await importWhenConnected(() => import('../signin/org-anon-registration.service'));
    await this.injector.get(OrgAnonRegistrationService).handleRegistrationOption(wayIn.getId(), place);
  }

  /** Exhibitors edit their page before the event opens, and also if they do not take part in it. */
  private mayStay({ state }: RouteInstance, { orgId, reason }: OrgAccessPermissions): Observable<boolean> {
    const { sufficentScope } = state;
    if (sufficentScope.contains(AuthScope.NONE)) return of(true);
    const jwt = this.auth.getAuth();
    if (!jwt || !sufficentScope.contains(AuthScope.ORG_EDIT) || reason === 'DISABLED' || reason === 'MISSING') return of(false);
    if (reason === 'BEFORE_OPENING') return of(jwt.hasScope(AuthScope.ORG_EDIT) || jwt.hasScope(AuthScope.LOGIN));
    return jwt instanceof AccountJwt ? this.isExhibitor(orgId, jwt.accountId) : of(false);
  }

  private isExhibitor(orgId: string, accountId: string): Observable<boolean> {
    return from(importWhenConnected(() => import('@repositories/search/vendor-query.service'))).pipe(
      switchMap(({ VendorQueryService }) => this.injector.get(VendorQueryService).administeredBy(orgId, accountId)),
      filter(({ isLoading }) => !isLoading),
      map(({ array }) => array.length > 0),
    );
  }

  /** Whoever stays to save what they have typed learns why that may not work, and is led on once the form is closed. */
  private leaveInTime(route: RouteInstance, refused: OrgAccessPermissions): Observable<void> {
    return from(this.leave(route, refused)).pipe(
      delay(SECOND), // the screen that the user has left ends this
      filter(() => typedFields().length > 0),
      tap(() => void this.toasts.simple(closedMeanwhile, 8 * SECOND)),
      switchMap(() => interval(SECOND)),
      filter(() => !typedFields().length),
      take(1),
      switchMap(() => this.leave(route, refused)),
    );
  }

  private async leave(route: RouteInstance, { orgId, reason }: OrgAccessPermissions): Promise<void> {
    const explain = () => this.explain(orgId, reason);
    if (reason !== 'MISSING') this.orgMenu.refused = { orgId, open: () => this.screens.enter(route.state.name, route.params) };
    this.failedReads.isLeaving.set(true);
    try {
      // Nothing more could be saved in an event that is gone.
      await (reason === 'MISSING' ? withoutLoss(explain) : explain());
    } finally {
      this.failedReads.isLeaving.set(false);
    }
  }

  private explain(orgId: string, reason?: OrgAccessReason): Promise<void> {
    switch (reason) {
      case 'BEFORE_OPENING':
        return this.closedDown.gotoBlockOpeningDate(orgId);
      case 'MEMBERSHIP_REQUIRED':
        return this.closedDown.gotoOrgMembershipRequired(orgId);
      default:
        return this.closedDown.gotoOrgDisabled(orgId);
    }
  }
}
