import { inject, Injectable, Injector } from '@angular/core';
import { shortForm } from '@core/hyperlinks/find-hyperlink-token';
import { ExpiredLinkError, notForAccount } from '@core/hyperlinks/hyperlink-error';
import { type Hyperlink, isSignin, linkTargets, type OrgAction, type OwnAction, type SigninAction } from '@core/hyperlinks/hyperlink.api';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { PageHistory } from '@core/leaving/page-history';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { invalidLink, UserError } from '@core/requests/refusal';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi } from '@core/session/auth.api';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { SessionCheckService } from '@core/session/session-check.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { SECOND } from '@core/time/time-units';
import { EventService } from '@repositories/event/event.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { LinkLoginService } from './link-login.service';
import { MivoraInternalUrlToHyperlinkService } from './mivora-internal-url-to-hyperlink.service';
import { OrgLinkService } from './org-link.service';
import { OwnLinkService } from './own-link.service';
import { SessionLinkService } from './session-link.service';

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
  private readonly sessionCheck = inject(SessionCheckService);
  private readonly events = inject(EventService);
  private readonly tickets = inject(TicketAccessService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly closedDown = inject(ClosedDownLibRouteService);
  private readonly links = inject(HomeLibRouteService);
  private readonly linkLogin = inject(LinkLoginService);
  private readonly urls = inject(MivoraInternalUrlToHyperlinkService);
  private readonly orgLinks = inject(OrgLinkService);
  private readonly ownLinks = inject(OwnLinkService);
  private readonly sessionLinks = inject(SessionLinkService);
  private readonly calls = inject(CallGuardService);
  private readonly toasts = inject(ToastService);
  private readonly page = inject(PageHistory);
  private readonly wanted = inject(WantedPlaceService);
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
    const isParticipant =
      action.actionType === 'ORG_ANON' && this.login.isLoginFull() && !(await this.sessionLinks.isOutsider(action.orgId));
    const next = isParticipant ? await this.urls.next(hyperlink) : undefined;
    if (next) await this.openLink(next);
    else if (await this.calls.mayEnd()) await this.open(hyperlink);
    else await this.page.go(-1);
  }

  private async open(hyperlink: Hyperlink): Promise<unknown> {
    const { action } = hyperlink;
    const otherOwner = await this.sessionLinks.otherOwner(hyperlink);
    // The link would replace the login of another account.
    if (otherOwner && isSignin(action)) throw notForAccount(this.login.email());
    if (isSignin(action) && this.wanted.isUnsureFor(action.email, hyperlink.to)) {
      const { EarlierVisitQuestionService } = await import('../signin/earlier-visit-question.service');
      await this.injector.get(EarlierVisitQuestionService).askAboutChanges();
    }
    switch (action.actionType) {
      case 'LOGIN':
        return this.logIn(action, hyperlink);
      case 'EMAIL_VALIDATION':
        return this.signin.gotoEmailValidation(hyperlink);
      case 'PASSWORD_RESET':
        return this.signin.gotoPasswordReset(hyperlink);
      case 'EMAIL_ALIAS':
        return this.sessionLinks.addEmailAlias(action, hyperlink);
      case 'TICKET_SEARCH':
        return this.signin.gotoSearchTicketResults(action.email, hyperlink);
      case 'ORG_ANON':
        return this.sessionLinks.visit(action, hyperlink);
      case 'ORG_EDIT':
        return this.sessionLinks.startEditing(action, hyperlink);
      case 'ORG_INVITE':
        return this.sessionLinks.useInvite(action, hyperlink);
      case 'ORG':
      case 'ORG_ADMIN':
      case 'ORG_PROFILE':
      case 'VIDEO_ROOM':
      case 'LECTURE':
      case 'VENDOR':
      case 'PAGE':
      case 'PRODUCT':
      case 'POST':
        return (await this.isReady(action, hyperlink)) && this.openInEvent(action, hyperlink.to, otherOwner);
      case 'EVENT':
      case 'CHAT':
      case 'CONTACT_REQUEST':
      case 'BLOCK':
      case 'AGENCY':
      case 'SETTINGS':
      case 'OAUTH2_REQUEST':
        return (await this.isReady(action, hyperlink)) && this.ownLinks.open(action, hyperlink.token, hyperlink.to);
      default:
        throw unknownAction();
    }
  }

  /** These links can be passed on. Whoever takes what they see for their own learns as whom they see it. */
  private async openInEvent(action: OrgAction, to?: string, otherOwner?: string): Promise<void> {
    await this.orgLinks.open(action, to);
    if (!otherOwner) return;
    const text = $localize`:@@hyperlink.sent_to_other:This link was sent to ${otherOwner}:owner:, and you are logged in as ${this.login.email()}:email:.`;
    void this.toasts.simple(text, 6 * SECOND);
  }

  private async logIn(action: SigninAction, hyperlink: Hyperlink): Promise<void> {
    try {
      await this.loginAction.magicLink(hyperlink);
    } catch (error) {
      if (!(error instanceof ExpiredLinkError) && !(await this.isWithoutAccount(action, error))) throw error;
      // Its owner may be logged in, but not yet where the link leads to.
      const isLoggedIn = this.login.isLoginFull() && !(await this.sessionCheck.hasEnded());
      const next = await this.urls.next(hyperlink);
      await (next && isLoggedIn ? this.openLink(next) : this.signin.gotoExpiredLink(action, next));
    }
  }

  /** Nobody has the address any more: the link's owner may log in with another one. */
  private async isWithoutAccount({ email }: SigninAction, error: unknown): Promise<boolean> {
    if (!(error instanceof UserError) || error.message !== invalidLink) return false;
    const info = await firstValueFrom(this.api.post(authApi.info, { email, accountId: null }));
    return info.success && !info.isRegistered;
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
    if (hyperlink.to && (isPersonal(action) || (await this.isHidden(action)))) await this.sessionLinks.checkOwner(hyperlink.to);
    const orgId = eventNeededFor(action);
    if (orgId && (await this.sessionLinks.isOutsider(orgId))) {
      if (await this.hasTicket(orgId)) {
        await this.onboarding.gotoStartOrganization(orgId, hyperlink.token);
        return false;
      }
      // Exhibitors may see their own page.
      if (action.actionType !== 'VENDOR' && (await this.sessionLinks.isForMembers(orgId))) {
        this.orgMenu.refused = { orgId, open: () => this.links.gotoHyperlinkAction(hyperlink.token) };
        await this.closedDown.gotoOrgMembershipRequired(orgId);
        return false;
      }
    }
    if (deeds.includes(target ?? action.actionType)) await this.checkSignature(hyperlink);
    return true;
  }

  /** Who cannot see the meeting may have got the link with another account. */
  private async isHidden(action: OrgAction | OwnAction): Promise<boolean> {
    if (action.actionType !== 'EVENT') return false;
    const event = await completeOrLatest(this.events.eventModel(action.eventId, true), (it) => !!it);
    return !!event?.isSpecialPermission();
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
    const genuine = await this.urls.hyperlink(shortForm(token));
    if (genuine.token !== token) throw new UserError(invalidLink);
  }
}

/**
 * Whether the link is about the one person to whom it was sent: somebody else who is logged in here would answer, write or change settings in
 * their place. A meeting with an exhibitor is for all of its admins.
 */
function isPersonal(action: OrgAction | OwnAction): boolean {
  switch (action.actionType) {
    case 'EVENT':
      return action.actionTarget !== 'EDIT_BOOTH';
    case 'LECTURE':
      return action.actionTarget !== 'INFO';
    case 'CHAT':
    case 'CONTACT_REQUEST':
    case 'BLOCK':
    case 'SETTINGS':
      return true;
    default:
      return false;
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
