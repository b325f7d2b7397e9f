import { inject, Injectable, Injector } from '@angular/core';
import { ExpiredLinkError, ForeignLinkError, linkError, notForAccount, resultOf } from '@core/hyperlinks/hyperlink-error';
import {
  type ActionOf,
  type Hyperlink,
  linkTargets,
  type OrgAction,
  type OwnAction,
  type SigninAction,
} from '@core/hyperlinks/hyperlink.api';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { OrgAnonConfigId, OrgVendorId } from '@core/ids/org-ids';
import { PageHistory } from '@core/leaving/page-history';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { invalidLink, UserError } from '@core/requests/refusal';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { EventService } from '@repositories/event/event.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { filter, firstValueFrom, of } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { SettingsLibRouteService } from '../screens/settings-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { LinkLoginService } from './link-login.service';
import { MivoraInternalUrlToHyperlinkService } from './mivora-internal-url-to-hyperlink.service';
import { OrgLinkService } from './org-link.service';
import { OwnLinkService } from './own-link.service';

/** The actions that log in, which ends in a page load. */
const logins: readonly string[] = ['LOGIN', 'EMAIL_ALIAS', 'ORG_ANON', 'ORG_EDIT'];

/** The actions that change data as soon as the link is opened. */
const deeds: readonly string[] = ['BLOCK', 'ENROLL', 'UNENROLL', 'RSVP_YES', 'RSVP_MAYBE', 'RSVP_NO'];

@Injectable({ providedIn: 'root' })
export class HyperlinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly login = inject(LoginService);
  private readonly logout = inject(LogoutActionService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly account = inject(AccountService);
  private readonly events = inject(EventService);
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
  private readonly links = inject(HomeLibRouteService);
  private readonly settings = inject(SettingsLibRouteService);
  private readonly linkLogin = inject(LinkLoginService);
  private readonly urls = inject(MivoraInternalUrlToHyperlinkService);
  private readonly orgLinks = inject(OrgLinkService);
  private readonly ownLinks = inject(OwnLinkService);
  private readonly calls = inject(CallGuardService);
  private readonly page = inject(PageHistory);
  private readonly injector = inject(Injector);

  /** Runs the link's action. Resolves when it has begun; rejects with a `UserError` if the user must be told why it cannot run. */
  async openLink(hyperlink: Hyperlink): Promise<void> {
    const { actionType } = hyperlink.action;
    if (this.session.isLoginWaiting && actionType !== 'ORG_EDIT') this.logout.logout(`/action/${hyperlink.token}`);
    else if (this.calls.isInCall && logins.includes(actionType)) await this.openDuringCall(hyperlink);
    else await this.open(hyperlink);
  }

  /** The page load would end the call. Participants need no login for what a link for visitors shows. */
  private async openDuringCall(hyperlink: Hyperlink): Promise<void> {
    const { action } = hyperlink;
    const isParticipant = action.actionType === 'ORG_ANON' && this.login.isLoginFull() && !(await this.isOutsider(action.orgId));
    const next = isParticipant ? await this.urls.next(hyperlink) : undefined;
    if (next) await this.openLink(next);
    else if (await this.calls.mayEnd()) await this.open(hyperlink);
    else await this.page.go(-1);
  }

  private async open(hyperlink: Hyperlink): Promise<unknown> {
    const { action } = hyperlink;
    switch (action.actionType) {
      case 'LOGIN':
        return this.logIn(action, hyperlink);
      case 'EMAIL_VALIDATION':
        await this.checkLogin(action);
        return this.signin.gotoEmailValidation(hyperlink);
      case 'PASSWORD_RESET':
        return this.signin.gotoPasswordReset(hyperlink);
      case 'EMAIL_ALIAS':
        return this.addEmailAlias(action, hyperlink);
      case 'TICKET_SEARCH':
        return this.signin.gotoSearchTicketResults(action.email, hyperlink);
      case 'ORG_ANON':
        return this.visit(action, hyperlink);
      case 'ORG_EDIT':
        return this.startEditing(action, hyperlink);
      case 'ORG_INVITE':
        return this.useInvite(action, hyperlink);
      case 'ORG':
      case 'ORG_ADMIN':
      case 'ORG_PROFILE':
      case 'VIDEO_ROOM':
      case 'LECTURE':
      case 'VENDOR':
      case 'PAGE':
      case 'PRODUCT':
      case 'POST':
        return (await this.isReady(action, hyperlink)) && this.orgLinks.open(action);
      case 'EVENT':
      case 'CHAT':
      case 'CONTACT_REQUEST':
      case 'BLOCK':
      case 'AGENCY':
      case 'SETTINGS':
      case 'OAUTH2_REQUEST':
        return (await this.isReady(action, hyperlink)) && this.ownLinks.open(action, hyperlink.token);
      default:
        throw unknownAction();
    }
  }

  /** The link would replace the login of another account. */
  private async checkLogin({ email }: SigninAction): Promise<void> {
    if (this.login.isLoggedIn() && !(await this.isMine(email))) throw notForAccount(this.login.email());
  }

  private async logIn(action: SigninAction, hyperlink: Hyperlink): Promise<void> {
    await this.checkLogin(action);
    try {
      await this.loginAction.magicLink(hyperlink);
    } catch (error) {
      if (!(error instanceof ExpiredLinkError)) throw error;
      // Its owner may be logged in, but not yet where the link leads to.
      const next = await this.urls.next(hyperlink);
      await (next && this.login.isLoginFull() ? this.openLink(next) : this.signin.gotoExpiredLink(action, next));
    }
  }

  /** Who has an account does not visit the event, but joins it. What the link shows then opens at the end. */
  private async visit({ orgId, configId }: ActionOf<'ORG_ANON'>, hyperlink: Hyperlink): Promise<void> {
    if (!this.login.isLoginFull()) return this.loginAction.orgAccessLink(hyperlink);
    const isNew = (await this.isOutsider(orgId)) && (await this.isForMembers(orgId));
    if (!isNew && this.wanted.isIn(orgId)) return this.orgMenu.goto(orgId);
    const next = isNew ? await this.urls.next(hyperlink) : undefined;
    if (!next || (await this.isOwnPage(next))) return this.loginAction.orgAccessLink(hyperlink);
    if (!this.wanted.isIn(orgId)) this.wanted.remember(`/action/${next.token}`, undefined, orgId);
    const { EntranceService } = await import('../signin/entrance.service');
    const entrance = await this.injector.get(EntranceService).link(OrgAnonConfigId.make(orgId, configId));
    return this.loginAction.orgAccessLink(entrance ?? hyperlink);
  }

  /** Exhibitors edit theirs without taking part in the event. */
  private async isOwnPage({ action }: Hyperlink): Promise<boolean> {
    if (action.actionType !== 'VENDOR') return false;
    const vendor = await completeOrLatest(this.vendors.vendorModel(OrgVendorId.make(action.orgId, action.vendorId), true), (it) => !!it);
    return !!vendor?.iAmAdmin;
  }

  private async startEditing({ accountId }: ActionOf<'ORG_EDIT'>, hyperlink: Hyperlink): Promise<void> {
    const { OrgEditLinkService } = await import('@core/session/org-edit-link.service');
    return this.injector.get(OrgEditLinkService).use(hyperlink, accountId);
  }

  /** If the user first has to log in, or to join the event, opens the way there; the link is opened again afterwards. */
  private async isReady(action: OrgAction | OwnAction, hyperlink: Hyperlink): Promise<boolean> {
    const target = 'actionTarget' in action ? action.actionTarget : undefined;
    const targets: Partial<Record<string, readonly string[]>> = linkTargets;
    if (target && !targets[action.actionType]?.includes(target)) throw unknownAction();
    if (!this.isAllowed(action)) {
      await this.linkLogin.login(hyperlink);
      return false;
    }
    const orgId = eventNeededFor(action);
    if (orgId && (await this.isOutsider(orgId))) {
      if (await this.hasTicket(orgId)) {
        await this.onboarding.gotoStartOrganization(orgId, hyperlink.token);
        return false;
      }
      // Exhibitors may see their own page.
      if (action.actionType !== 'VENDOR' && (await this.isForMembers(orgId))) {
        this.orgMenu.refused = { orgId, open: () => this.links.gotoHyperlinkAction(hyperlink.token) };
        await this.closedDown.gotoOrgMembershipRequired(orgId);
        return false;
      }
    }
    if (deeds.includes(target ?? action.actionType)) await this.checkSignature(hyperlink);
    if (action.actionType === 'EVENT' && hyperlink.to) await this.checkGuest(action.eventId, hyperlink.to);
    return true;
  }

  /** Who cannot see the meeting may have been invited with another account. */
  private async checkGuest(eventId: string, email: string): Promise<void> {
    const event = await completeOrLatest(this.events.eventModel(eventId, true), (it) => !!it);
    if (event?.isSpecialPermission()) await this.checkOwner(email);
  }

  private async isOutsider(orgId: string): Promise<boolean> {
    if (!this.login.isLoginFull()) return false;
    return (await completeOrLatest(this.profiles.ownProfileModelIf(orgId, true), (it) => it !== undefined)) === false;
  }

  private async isForMembers(orgId: string): Promise<boolean> {
    const access = await completeOrLatest(of(orgId).pipe(this.access.permissions(true)), (it) => !!it);
    return access?.reason === 'MEMBERSHIP_REQUIRED';
  }

  private async hasTicket(orgId: string): Promise<boolean> {
    const reply = await firstValueFrom(this.tickets.find({ text: '', orgId, onlyValidated: true }));
    return reply.success && reply.resultType === 'TICKET_LIST' && reply.tickets.length > 0;
  }

  /** Visitors without an account may open links that only show an event's content. */
  private isAllowed(action: OrgAction | OwnAction): boolean {
    switch (action.actionType) {
      case 'ORG':
        if (action.actionTarget === 'ADMIN') return this.login.isLoggedIn();
        return action.actionTarget === 'ONBOARD' ? this.login.isLoginFull() : this.login.isAuthorized();
      case 'LECTURE':
        return action.actionTarget === 'INFO' ? this.login.isAuthorized() : this.login.isLoggedIn();
      case 'ORG_PROFILE':
        return action.actionTarget === 'PROFILE' ? this.login.isAuthorized() : this.login.isLoggedIn();
      case 'VENDOR':
        return action.actionTarget === 'INFO' ? this.login.isAuthorized() : this.login.isLoggedIn();
      case 'PAGE':
      case 'PRODUCT':
      case 'POST':
        return this.login.isAuthorized();
      case 'EVENT':
        return this.login.canSeeAnyEvent();
      default:
        return this.login.isLoggedIn();
    }
  }

  /** Links can be forged, so the backend verifies the signature. */
  private async checkSignature({ token }: Hyperlink): Promise<void> {
    const genuine = await this.urls.hyperlink(token.slice(-43));
    if (genuine.token !== token) throw new UserError(invalidLink);
  }

  private async addEmailAlias({ accountId, email }: ActionOf<'EMAIL_ALIAS'>, hyperlink: Hyperlink): Promise<void> {
    if (!this.login.isLoginFull()) return this.signin.gotoLoginEmail(undefined, hyperlink);
    if (accountId !== this.login.accountId()) throw notForAccount(this.login.email());
    try {
      const added = await resultOf(this.account.addEmailAlias(hyperlink));
      this.redirect.redirectAfterLogin(added?.hyperlinkChain);
    } catch (error) {
      if (!(await this.isMine(email))) throw error;
      await this.settings.gotoAccount(); // it was added before, and shows there
    }
  }

  private async useInvite({ orgId, ownerEmail, interactive }: ActionOf<'ORG_INVITE'>, hyperlink: Hyperlink): Promise<unknown> {
    if (await this.isDisabled(orgId)) return this.closedDown.gotoOrgDisabled(orgId);
    if (!this.login.isLoginFull()) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    if (ownerEmail) await this.checkOwner(ownerEmail);

    // The device may still know them as a participant of an event that they have left.
    const profile = await completeOrLatest(
      this.profiles.ownProfileModelIf(orgId, true),
      (it) => it !== undefined && !(it && it.meta.isFromCache),
    );
    if (profile && !profile.isFirstRun) {
      const found = await firstValueFrom(this.tickets.ofHyperlink(hyperlink.token));
      const isFurther = found.success && found.ticket && !found.ticket.isUsed;
      return isFurther ? this.signin.gotoClaimAdditionalTicket(hyperlink) : this.orgMenu.goto(orgId);
    }
    if (interactive) return this.signin.gotoTicketStartNow(orgId, hyperlink);
    return this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId, hyperlink: hyperlink.token });
  }

  /** The event's organisers can still enter it. */
  private async isDisabled(orgId: string): Promise<boolean> {
    const event = await firstValueFrom(this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it)));
    if (event.isSpecialExists()) throw new UserError($localize`:@@event.missing:This event does not exist.`);
    return event.isNormal() && event.isDisabled && !event.iAmAdmin && !this.login.isAdmin();
  }

  private async checkOwner(ownerEmail: string): Promise<void> {
    if (await this.isMine(ownerEmail)) return;
    const myEmail = this.login.email();
    throw new ForeignLinkError(
      $localize`:@@hyperlink.invite_of_other:This invitation is for ${ownerEmail}:owner:, and you are logged in as ${myEmail}:email:. Please log out, and open it again. If both addresses are yours, you can add the first one in the settings instead.`,
    );
  }

  private async isMine(email: string): Promise<boolean> {
    const isSame = (it?: string) => it?.toLowerCase() === email.toLowerCase();
    if (isSame(this.login.email())) return true;
    const account = await firstValueFrom(this.api.post(accountApi.read, {}));
    if (!account.success) throw linkError(account);
    return !!account.alias?.some(isSame);
  }
}

/** The event that only those can open the link of who have a place there. Organisers and exhibitors do their work without one. */
function eventNeededFor(action: OrgAction | OwnAction): string | undefined {
  switch (action.actionType) {
    case 'ORG':
      return ['ADMIN', 'ONBOARD'].includes(action.actionTarget) ? undefined : action.orgId;
    case 'VENDOR':
      return action.actionTarget === 'EDIT' ? undefined : action.orgId;
    case 'ORG_PROFILE':
    case 'VIDEO_ROOM':
    case 'LECTURE':
    case 'PAGE':
    case 'PRODUCT':
    case 'POST':
      return action.orgId;
    case 'CHAT':
      return eventOfChat(ChatId.parse(action.chatId));
    default:
      return undefined;
  }
}

function eventOfChat(chatId: ChatId): string | undefined {
  switch (chatId.chatType) {
    case ChatType.LECTURE:
    case ChatType.MEET:
    case ChatType.COMMENT:
      return chatId.orgEventId().orgId;
    case ChatType.POST:
      return chatId.orgPostId().orgId;
    case ChatType.ORGA:
      return chatId.orgId();
    default:
      return undefined;
  }
}

function unknownAction(): UserError {
  return new UserError($localize`:@@hyperlink.unknown_action:This version of the app cannot open the link. Please reload the page.`);
}
