import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope } from '@core/session/claims.api';
import { catchError, EMPTY, of, switchMap, tap } from 'rxjs';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { MenuFacade } from '../menu/menu.facade';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import type { RouteInstance } from '../states/route-state';
import { type OrgAccessPermissions, OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';

/** Redirects away from an event that is closed to the user, also when it closes while the user is in it. */
@Injectable({ providedIn: 'root' })
export class OrgRouteGuardService {
  private readonly menu = inject(MenuFacade);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly closedDown = inject(ClosedDownLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private isWatching = false;

  /** Called once, after the start of the app. */
  watchForChanges(): void {
    if (this.isWatching) throw new Error('the guard of closed events watches already');
    this.isWatching = true;
    this.menu.routeInstance.pipe(switchMap((route) => (route ? this.watch(route) : EMPTY))).subscribe();
  }

  /** An error ends the subscription for the current screen only. */
  private watch(route: RouteInstance) {
    return of(route.networkOrgId()).pipe(
      this.access.permissions(),
      tap((permissions) => permissions && this.leaveIfClosed(route, permissions)),
      catchError((error) => {
        log.error('cannot tell whether the event is open:', error);
        return EMPTY;
      }),
    );
  }

  private leaveIfClosed(route: RouteInstance, { orgId, reason }: OrgAccessPermissions): void {
    const { sufficentScope } = route.state;
    if (!reason || sufficentScope.contains(AuthScope.NONE)) return;
    if (reason === 'BEFORE_OPENING' && sufficentScope.contains(AuthScope.ORG_EDIT) && this.mayEdit()) return;
    this.orgMenu.refused = route;
    switch (reason) {
      case 'BEFORE_OPENING':
        return void this.closedDown.gotoBlockOpeningDate(orgId);
      case 'DISABLED':
        return void this.closedDown.gotoOrgDisabled(orgId);
      case 'MEMBERSHIP_REQUIRED':
        return void this.closedDown.gotoOrgMembershipRequired(orgId);
    }
  }

  private mayEdit(): boolean {
    const jwt = this.auth.getAuth();
    return !!jwt && (jwt.hasScope(AuthScope.ORG_EDIT) || jwt.hasScope(AuthScope.LOGIN));
  }
}
