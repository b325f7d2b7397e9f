import { inject, Injectable } from '@angular/core';
import { HyperlinkError, linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { Hyperlink, HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { soon } from '@core/requests/soon';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { filter, firstValueFrom, lastValueFrom } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

type ActionOf<T extends HyperlinkAction['actionType']> = Extract<HyperlinkAction, { readonly actionType: T }>;

@Injectable({ providedIn: 'root' })
export class HyperlinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly account = inject(AccountService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly closedDown = inject(ClosedDownLibRouteService);

  /** Does what the link is for. Resolves when that has begun; rejects with a `HyperlinkError` when the user has to know why not. */
  async openLink(hyperlink: Hyperlink): Promise<void> {
    await this.open(hyperlink);
  }

  private async open(hyperlink: Hyperlink): Promise<unknown> {
    const { action } = hyperlink;
    switch (action.actionType) {
      case 'LOGIN':
        return this.loginAction.magicLink(hyperlink);
      case 'EMAIL_VALIDATION':
        return this.signin.gotoEmailValidation(hyperlink);
      case 'PASSWORD_RESET':
        return this.signin.gotoPasswordReset(hyperlink);
      case 'EMAIL_ALIAS':
        return this.addEmailAlias(hyperlink);
      case 'TICKET_SEARCH':
        return this.signin.gotoSearchTicketResults(action.email, hyperlink);
      case 'ORG_ANON':
        return this.loginAction.orgAccessLink(hyperlink);
      case 'ORG_INVITE':
        return this.useInvite(action, hyperlink);
      case 'ORG':
        return this.openEvent(action, hyperlink);
      default:
        throw new HyperlinkError(
          $localize`:@@hyperlink.unknown_action:This version of the app cannot open the link. Please reload the page.`,
        );
    }
  }

  private async addEmailAlias(hyperlink: Hyperlink): Promise<void> {
    if (!this.login.isLoginFull()) return void (await this.signin.gotoLoginEmail(undefined, hyperlink));
    const added = await lastValueFrom(this.account.addEmailAlias(hyperlink));
    if (added.status === 'ERROR') throw new HyperlinkError(linkErrorText(added));
    if (added.status === 'SUCCESS') this.redirect.redirectAfterLogin(added.model.hyperlinkChain);
  }

  private openEvent({ orgId, actionTarget }: ActionOf<'ORG'>, hyperlink: Hyperlink): Promise<unknown> {
    const isOnboarding = actionTarget === 'ONBOARD';
    if (isOnboarding ? !this.login.isLoginFull() : !this.login.isAuthorized()) return this.signin.gotoLoginEmail(undefined, hyperlink);
    return isOnboarding ? this.onboarding.gotoStartOrganization(orgId) : this.orgMenu.goto(orgId);
  }

  private async useInvite({ orgId, ownerEmail, interactive }: ActionOf<'ORG_INVITE'>, hyperlink: Hyperlink): Promise<unknown> {
    if (await this.isDisabled(orgId)) return this.closedDown.gotoOrgDisabled(orgId);
    if (!this.login.isLoginFull()) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    if (ownerEmail) await this.checkOwner(ownerEmail);

    const profile = await soon(this.profiles.ownProfileModelIf(orgId, true), (it) => it !== undefined);
    if (profile) return this.orgMenu.goto(orgId);
    if (interactive) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    return this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId, hyperlink: hyperlink.token });
  }

  /** Its organisers get in nevertheless. */
  private async isDisabled(orgId: string): Promise<boolean> {
    const event = await firstValueFrom(this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it)));
    if (event.isSpecialExists()) throw new HyperlinkError($localize`:@@event.missing:This event does not exist.`);
    return event.isNormal() && event.isDisabled && !event.iAmAdmin && !this.login.isAdmin();
  }

  private async checkOwner(ownerEmail: string): Promise<void> {
    const myEmail = this.login.email();
    if (myEmail === ownerEmail) return;
    const account = await firstValueFrom(this.api.post(accountApi.read, {}));
    if (!account.success) throw new HyperlinkError(linkErrorText(account));
    if (account.alias?.includes(ownerEmail)) return;
    throw new HyperlinkError(
      $localize`:@@hyperlink.invite_of_other:This invitation is for ${ownerEmail}:owner:, and you are logged in as ${myEmail}:email:. Please log out, and open it again.`,
    );
  }
}
