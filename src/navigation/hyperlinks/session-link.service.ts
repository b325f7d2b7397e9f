/*
 * Handles links that touch the login itself or the user's part in an event: visiting, editing by
 * link, adding an address and using an invitation. `visit` and `useInvite` wait for the session
 * check before they look at the login, since their branches depend on it. `WantedPlaceService`
 * carries the place to show afterwards, and it has to be set before the step that leaves the
 * current page. The other link services call `checkOwner` to refuse a link made for somebody else;
 * that check, `otherOwner` and the invitation all rest on `isMine`.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { ForeignLinkError, linkError, notForAccount, notLoggedOut, resultOf } from '@core/hyperlinks/hyperlink-error';
import type { ActionOf, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OrgAnonConfigId, OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { UserError } from '@core/requests/refusal';
import { authApi } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { SessionCheckService } from '@core/session/session-check.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { isSameEmail } from '@core/values/same-email';
import { AccountService } from '@repositories/account/account.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { filter, firstValueFrom, of } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { SettingsLibRouteService, settingsScreens } from '../screens/settings-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { MivoraInternalUrlToHyperlinkService } from './mivora-internal-url-to-hyperlink.service';

const closedToVisitors = $localize`:@@hyperlink.closed_to_visitors:This event is not open to visitors without an account. If you take part in it, please log in.`;

/** Carries out the links that change who the user is here, or where they take part. Most of them end in a page load. */
@Injectable({ providedIn: 'root' })
export class SessionLinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly loginAction = inject(LoginActionService);
  private readonly sessionCheck = inject(SessionCheckService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly account = inject(AccountService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly tickets = inject(TicketAccessService);
  private readonly vendors = inject(VendorService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly closedDown = inject(ClosedDownLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly urls = inject(MivoraInternalUrlToHyperlinkService);
  private readonly injector = inject(Injector);

  /** Who has an account does not visit the event, but joins it. What the link shows then opens at the end. */
  async visit({ orgId, configId }: ActionOf<'ORG_ANON'>, hyperlink: Hyperlink): Promise<void> {
    await firstValueFrom(this.sessionCheck.holds()); // a visit would take the place of a login that has ended, and of what was typed
    // Without a full login the link is used as it is, and the reason for a failure is looked up
    // afterwards.
    if (!this.login.isLoginFull())
      return this.loginAction.orgAccessLink(hyperlink).catch(async (error: unknown) => {
        // The clearer message replaces the error just when the event is known to be closed to
        // visitors. Otherwise the first error is passed on, so that a network failure is not
        // mistaken for a closed event.
        throw (await this.isClosedToVisitors(orgId)) ? new UserError(closedToVisitors) : error;
      });
    // New here means both: no part in the event, and an event that asks for membership.
    // Participants skip the second question, because `&&` stops at the first no.
    const isNew = (await this.isOutsider(orgId)) && (await this.isForMembers(orgId));
    // Somebody who is not new and whose wanted place lies in this event has no need of the link
    // and goes to the event's start.
    if (!isNew && this.wanted.isIn(orgId)) return this.orgMenu.goto(orgId);
    // What the link leads on to. It is looked up for new people alone, as the others use the link
    // directly.
    const next = isNew ? await this.urls.next(hyperlink) : undefined;
    // Joining is skipped if nothing follows the link, or if what follows is a vendor page that the
    // user administers.
    if (!next || (await this.isOwnPage(next))) return this.loginAction.orgAccessLink(hyperlink);
    // Stored before the entrance is used, so that the following link can open at the end. A place
    // already wanted in the same event is kept.
    if (!this.wanted.isIn(orgId)) this.wanted.remember(`/action/${next.token}`, orgId);
    const { EntranceService } = await import('../signin/entrance.service');
    const entrance = await this.injector.get(EntranceService).link(OrgAnonConfigId.make(orgId, configId));
    // Falls back to the original link if the entrance service gives none.
    return this.loginAction.orgAccessLink(entrance ?? hyperlink);
  }

  private async isClosedToVisitors(orgId: string): Promise<boolean> {
    const event = await completeOrLatest(this.organizations.organizationModel(orgId, true), (it) => !!it);
    // An event that was not found gives false, which leaves the caller with its original error.
    return !!event?.isNormal() && !event.isAnonymousAccessEnabled;
  }

  /** Exhibitors edit theirs without taking part in the event. */
  private async isOwnPage({ action }: Hyperlink): Promise<boolean> {
    // Other kinds of links count as not their own, without loading anything.
    if (action.actionType !== 'VENDOR') return false;
    const vendor = await completeOrLatest(this.vendors.vendorModel(OrgVendorId.make(action.orgId, action.vendorId), true), (it) => !!it);
    return !!vendor?.iAmAdmin;
  }

  /**
   * The service is loaded when such a link is used, and fetched through the injector because
   * `inject()` is not available after an `await`.
   */
  async startEditing({ accountId }: ActionOf<'ORG_EDIT'>, hyperlink: Hyperlink): Promise<void> {
    const { OrgEditLinkService } = await import('@core/session/org-edit-link.service');
    return this.injector.get(OrgEditLinkService).use(hyperlink, accountId);
  }

  async addEmailAlias({ accountId, email }: ActionOf<'EMAIL_ALIAS'>, hyperlink: Hyperlink): Promise<void> {
    // The link is handed to the login screen, as the address can be added to a full login alone.
    if (!this.login.isLoginFull()) return this.signin.gotoLoginEmail(undefined, hyperlink);
    // Checked before the request: a link made for account `a1` is refused while `a2` is logged in,
    // and no address is added.
    if (accountId !== this.login.accountId()) throw notForAccount(this.login.email());
    try {
      const added = await resultOf(this.account.addEmailAlias(hyperlink));
      // An earlier wanted place wins; the account settings are just the fallback. It has to be set
      // before the redirect in the next step.
      if (!this.wanted.place) this.wanted.remember(settingsScreens.account.url); // which shows the address
      this.redirect.redirectAfterLogin(added?.hyperlinkChain);
    } catch (error) {
      // An error is harmless if the address already belongs to the user, as when the link is
      // opened twice. If this check itself rejects, its error takes the place of the first one.
      if (!(await this.isMine(email))) throw error;
      await this.settings.gotoAccount(); // it was added before
    }
  }

  /**
   * The order of the checks matters. A disabled event ends it for everybody but its organisers and
   * admins, then a missing login leads to the ticket screen, then the owner is compared, and after
   * that comes the question whether the user takes part already. A newcomer with a matching link
   * gets to the last two lines.
   */
  async useInvite({ orgId, ownerEmail, interactive }: ActionOf<'ORG_INVITE'>, hyperlink: Hyperlink): Promise<unknown> {
    await firstValueFrom(this.sessionCheck.holds()); // until then, a logout leads back to the link
    if (await this.isDisabled(orgId)) return this.closedDown.gotoOrgDisabled(orgId);
    if (!this.login.isLoginFull()) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    // An invitation that names no owner skips this comparison.
    if (ownerEmail && !(await this.isMine(ownerEmail))) {
      // It may have been passed on to the user, who is asked whether to use it.
      if (await firstValueFrom(this.tickets.hasFreeTicket(hyperlink.token))) return this.signin.gotoTicketStartNow(orgId, hyperlink);
      throw this.foreignInvite(ownerEmail);
    }

    // The device may still know them as a participant of an event that they have left.
    const profile = await completeOrLatest(
      this.profiles.ownProfileModelIf(orgId, true),
      (it) => it !== undefined && !(it && it.meta.isFromCache),
    );
    // The wait above goes on while the profile is undefined or from the cache; another empty value
    // is an answer and means no part in the event. A profile still in its first run is treated
    // like a newcomer's, so that joining can be finished.
    if (profile && !profile.isFirstRun) {
      // A participant may hold an invitation with a ticket that is still free, and can claim it as
      // an additional one. With none left, the event simply opens.
      const isFurther = await firstValueFrom(this.tickets.hasFreeTicket(hyperlink.token));
      return isFurther ? this.signin.gotoClaimAdditionalTicket(hyperlink) : this.orgMenu.goto(orgId);
    }
    // Interactive invitations go through the ticket screen, the others straight into joining with
    // the link's token.
    if (interactive) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    return this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId, hyperlink: hyperlink.token });
  }

  /** The event's organisers can still enter it. */
  private async isDisabled(orgId: string): Promise<boolean> {
    // Waits for the first event that is there, cached or not. If the stream ends without one,
    // `firstValueFrom` rejects, and the invitation is not used.
    const event = await firstValueFrom(this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it)));
    if (event.isSpecialExists()) throw new UserError($localize`:@@event.missing:This event does not exist.`);
    return event.isNormal() && event.isDisabled && !event.iAmAdmin && !this.login.isAdmin();
  }

  /**
   * False without a full login, and also while it is unknown whether the user takes part: just an
   * explicit `false` from the profile service makes an outsider.
   */
  async isOutsider(orgId: string): Promise<boolean> {
    return this.login.isLoginFull() && (await this.profiles.ownProfileSoon(orgId)) === false;
  }

  /**
   * If no answer about the access comes, the event is treated as not restricted to members.
   */
  async isForMembers(orgId: string): Promise<boolean> {
    const access = await completeOrLatest(of(orgId).pipe(this.access.permissions(true)), (it) => !!it);
    return access?.reason === 'MEMBERSHIP_REQUIRED';
  }

  /**
   * Returns quietly if the address is the user's and throws otherwise, so callers await it right
   * before they navigate. It may also reject with an error from `isMine`, when ownership could not
   * be settled.
   */
  async checkOwner(ownerEmail: string): Promise<void> {
    if (await this.isMine(ownerEmail)) return;
    const myEmail = this.login.email();
    throw new ForeignLinkError(
      $localize`:@@hyperlink.link_of_other:This link is for ${ownerEmail}:owner:, and you are logged in as ${myEmail}:email:. If you log out, it opens by itself. If both addresses are yours, you can add the first one in the settings instead.`,
    );
  }

  private foreignInvite(ownerEmail: string): ForeignLinkError {
    const myEmail = this.login.email();
    return new ForeignLinkError(
      $localize`:@@hyperlink.invite_of_other:This invitation is for ${ownerEmail}:owner:, and you are logged in as ${myEmail}:email:. If you log out, it opens by itself. If both addresses are yours, you can add the first one in the settings instead.`,
    );
  }

  /** Whom the link was made for, if that is not who is logged in. */
  async otherOwner({ action, to }: Hyperlink): Promise<string | undefined> {
    // Others can edit by a link beside the login, and a new address belongs to nobody yet.
    if (!this.login.isLoggedIn() || ['ORG_EDIT', 'EMAIL_ALIAS'].includes(action.actionType)) return undefined;
    // An address in the action itself comes first, then the owner named by an invitation, then the
    // recipient. An invitation for `a@…` that was sent to `b@…` thus belongs to `a@…`; without a
    // named owner it belongs to `b@…`.
    const owner = 'email' in action ? action.email : action.actionType === 'ORG_INVITE' ? (action.ownerEmail ?? to) : to;
    // A link without a known owner is treated as nobody else's, and `isMine` is not asked.
    return owner && !(await this.isMine(owner)) ? owner : undefined;
  }

  /** Rejects for the address of somebody else, or what seems to be one, while the session has ended. */
  private async isMine(email: string): Promise<boolean> {
    // The address of the login is compared on the device, which spares the request in the usual
    // case.
    if (isSameEmail(this.login.email(), email)) return true;
    const info = await firstValueFrom(this.api.post(authApi.info, { email, accountId: this.login.accountId() ?? null }));
    // A failed request is no answer, so it rejects rather than returning false.
    if (!info.success) throw linkError(info);
    if (info.isRegistered && info.isOwnEmail) return true;
    // Asked after the server's no, because that no means little once the session is over. Callers
    // then get this error instead of a claim that the link is somebody else's.
    if (await this.sessionCheck.hasEnded()) throw notLoggedOut(email, this.login.email());
    // The last resort is the account's own list of addresses, the main one and its aliases.
    // Without an account the answer is no.
    const account = await this.account.accountSoon();
    return !!account && [account.email, ...account.alias].some((it) => isSameEmail(it, email));
  }
}
