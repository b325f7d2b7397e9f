import { inject, Injectable } from '@angular/core';
import { errorTextOf, HyperlinkError, linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { JoinOrgAuthJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom } from 'rxjs';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { FirebasePushPermissionService } from '../notifications/firebase-push-permission.service';

/** Takes users into an event. There are no onboarding questions yet, so they join with the defaults. */
@Injectable({ providedIn: 'root' })
export class OnboardLibRouteService {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly accounts = inject(AccountService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly pushPermission = inject(FirebasePushPermissionService);

  /** For participants, and for those who have a ticket. */
  gotoStartOrganization(orgId: string): Promise<void> {
    return this.gotoStartJoinOrgAuth(orgId, { orgId });
  }

  /** Joins with an invitation or access code. Rejects with a `HyperlinkError` if it is not accepted. */
  async gotoStartJoinOrgAuth(orgId: string, auth: JoinOrgAuthJson): Promise<void> {
    const reply = await firstValueFrom(this.profiles.join(orgId, auth));
    if (!reply.success) {
      const isForbidden = reply.reason === orgProfileApi.join.reasonEnum.FORBIDDEN;
      throw new HyperlinkError(isForbidden ? forbiddenText : linkErrorText(reply));
    }
    // Reloads the event: a participant may see more of it than a visitor.
    await firstValueFrom(this.organizations.authorized({ orgId }));
    await this.finishFirstRun();
    await this.pushPermission.maybeRequestPushPermission();
    await this.orgMenu.goto(orgId);
  }

  /** For a new account without an event. */
  async gotoStartNoOrganization(): Promise<void> {
    await this.finishFirstRun();
    await this.home.goHome();
  }

  /** Editing the profile uses the onboarding questions. Shows an error if that is not possible. */
  async gotoEditProfile(orgId?: string): Promise<void> {
    try {
      await (orgId ? this.gotoStartOrganization(orgId) : this.gotoStartNoOrganization());
    } catch (error) {
      void this.errors.showErrorPopup(errorTextOf(error));
    }
  }

  /** The user enters even if this fails; the first run is then repeated at the next start. */
  private async finishFirstRun(): Promise<void> {
    await this.errors.follow(this.accounts.update({ isFirstRunComplete: true }));
  }
}

const forbiddenText = $localize`:@@onboard_lib.join.forbidden:You need an invitation or a ticket of your own for this event.`;
