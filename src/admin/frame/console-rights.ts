import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { withoutLoss } from '@core/leaving/typed-text';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter } from 'rxjs';
import { adminOrgId } from './admin-org-id';

/** Organisers and platform administrators enter the console. */
export function mayOrganise({ iAmAdmin }: OrganizationModel, login: LoginService): boolean {
  return iAmAdmin || login.isAdmin();
}

export function sayWhoMayOrganise(toasts: ToastService): void {
  void toasts.simple($localize`:@@org_admin.only_organisers:Only the organisers of this event can open its console.`, 6000);
}

/**
 * Opens the event's home when the user's rights end inside the console. For the constructors of its frames. `OrgRouteGuardService` leads out
 * of an event that is deleted.
 */
export function leaveWithoutRights(): void {
  const [orgId, login, home, toasts] = [adminOrgId(), inject(LoginService), inject(HomeLibRouteService), inject(ToastService)];
  inject(OrganizationService)
    .organizationModel(orgId, true)
    .pipe(
      filter((event) => !!event && (event.isNormal() || event.isSpecialPermission()) && !mayOrganise(event, login)),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      sayWhoMayOrganise(toasts);
      void withoutLoss(() => home.gotoHome(orgId)); // nothing more could be saved
    });
}
