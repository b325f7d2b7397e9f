/*
 * Turns the invitation link of the current sign-in into a view, and the user's events into
 * navigation. `show` joins the event, the ticket, its obstacle, texts and account into one READY
 * view, which also carries an `Invitation`. The events START, CLAIM and ENTER bring that object
 * back, so `goOn` decides from what the user saw instead of asking again. START and CLAIM run
 * through `starting`, whose state flows back into the READY view.
 */
import { inject, Injectable } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OrgTicketId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { invalidLink, type Refusal, refusalWords } from '@core/requests/refusal';
import { authApi, HyperlinkRegistrationReason } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import type { FormattedText } from '@core/values/formatted-text';
import { type ActionState, type Outcome, UserAction } from '@core/view-model/user-action';
import { LogoutHomeRouteService } from '@navigation/guards/logout-home-route.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import {
  type TermsAndConditionsViewModel,
  TermsAndConditionsViewModelService,
} from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { combineLatest, firstValueFrom, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { SigninStore } from '../signin-store';
import { type TicketObstacle, TicketObstacleService } from '../tickets/ticket-obstacle.service';
import { type TicketView, ticketView } from '../tickets/ticket-view';

/**
 * What `goOn` has to know to pick the next screen. `unverified` and `passedOn` can both be set for
 * the same ticket; `goOn` then looks at `unverified` first.
 */
interface Invitation {
  readonly orgId: string;
  readonly hyperlink: Hyperlink;
  /** Whom it is for. Absent if anybody may use the link. */
  readonly email?: string;
  /** The ticket whose e-mail address is still to be verified. */
  readonly unverified?: OrgTicketId;
  /** A ticket that somebody else has passed on to the user. */
  readonly passedOn?: OrgTicketId;
}

/**
 * The fields of the running action lie beside the data, because `show` spreads the state of
 * `starting` into this object.
 */
interface ReadyView extends ActionState {
  readonly status: 'READY';
  readonly ticket: TicketView;
  readonly invitation: Invitation;
  readonly obstacle?: TicketObstacle;
  readonly registerHelp: FormattedText;
  readonly termsAndConditions: TermsAndConditionsViewModel;
  /** Who is logged in, and would join. */
  readonly account?: string;
  /** Somebody else could join as well. An `obstacle` has a button of its own for that. */
  readonly canSwitch: boolean;
}

/**
 * `status` tells the three apart; data of the invitation can be read only after checking for
 * READY.
 */
export type TicketStartNowView = { readonly status: 'LOADING' } | { readonly status: 'FAILED'; readonly error: string } | ReadyView;

/**
 * START and CLAIM differ only in the `isFurther` flag that `handle` gives to `goOn`. An obstacle
 * brings itself along, as `changeUser` needs it.
 */
export type TicketStartNowEvent =
  | { readonly type: 'START' | 'CLAIM' | 'ENTER'; readonly invitation: Invitation }
  | { readonly type: 'CHANGE_USER'; readonly obstacle: TicketObstacle }
  | { readonly type: 'SWITCH_ACCOUNT' | 'CANCEL' };

/** Takes an invited user into the event, in as few steps as possible. */
@Injectable()
export class TicketStartNowViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly organizations = inject(OrganizationService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly tickets = inject(TicketAccessService);
  private readonly obstacles = inject(TicketObstacleService);
  private readonly locales = inject(LocaleService);
  private readonly login = inject(LoginService);
  private readonly accounts = inject(AccountService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  /**
   * Read once, when the view model is created. The view and the later events therefore speak of
   * the same link, even if the store changes meanwhile.
   */
  private readonly hyperlink = inject(SigninStore).currentUser.hyperlink;

  /**
   * Has to stand above `view`: fields are initialised in order, and `show()` already reads
   * `starting.state` while `view` is being set.
   */
  private readonly starting = new UserAction();
  /**
   * LOADING is emitted at once on subscription, which the component's `requireSync` depends on.
   */
  readonly view: Observable<TicketStartNowView> = this.show().pipe(startWith({ status: 'LOADING' } as const));

  handle(event: TicketStartNowEvent): void {
    switch (event.type) {
      case 'START':
        this.starting.run(() => this.goOn(event.invitation));
        return;
      case 'CLAIM':
        this.starting.run(() => this.goOn(event.invitation, true));
        return;
      case 'ENTER':
        // From here on the promises are dropped with `void`: these events leave `starting` alone,
        // so the view's action state does not change.
        void this.orgMenu.goto(event.invitation.orgId);
        return;
      case 'CHANGE_USER':
        // The assertion holds because an obstacle comes from a READY view, and `show` builds one
        // only if there is a hyperlink.
        void this.obstacles.changeUser(event.obstacle, `/action/${this.hyperlink!.token}`);
        return;
      case 'SWITCH_ACCOUNT':
        void this.routes.gotoTicketMenu(this.hyperlink);
        return;
      case 'CANCEL':
        void this.logoutHome.goLogoutHome();
        return;
    }
  }

  /**
   * Emits FAILED without any request if there is no link or if it is not an invitation. Otherwise
   * nothing follows LOADING until every source below has emitted once. Later, a change of
   * `starting` alone builds a new view from the values already read.
   */
  private show(): Observable<TicketStartNowView> {
    const { hyperlink } = this;
    if (hyperlink?.action.actionType !== 'ORG_INVITE') return of({ status: 'FAILED', error: invalidLink });
    const { token, action } = hyperlink;
    const { orgId, ownerEmail } = action;
    // The obstacle depends on the ticket, so both travel as one pair; as separate sources, a new
    // ticket could be combined with the obstacle of the previous one. If the ticket could not be
    // read, the obstacle is asked for without one, which still lets the pair emit and the refusal
    // be shown.
    return combineLatest([
      this.organizations.authorized({ hyperlink: token }),
      this.tickets
        .ofHyperlink(token)
        .pipe(
          switchMap((found) => this.obstacles.of(orgId, found.success ? found.ticket : undefined).pipe(map((it) => [found, it] as const))),
        ),
      this.orgTexts.registerHelp(orgId),
      of(orgId).pipe(this.terms.view),
      this.accountName(),
      this.starting.state,
    ]).pipe(
      map(([event, [found, obstacle], registerHelp, termsAndConditions, account, starting]) => {
        // If both requests are refused, the words for the event win.
        if (!event.success) return { status: 'FAILED', error: refusalWords(event) };
        if (!found.success) return { status: 'FAILED', error: refusalWords(found) };
        // A link need not belong to a ticket. Then an object with just the owner's address takes
        // its place, so that `ticketView` and `email` below work the same way.
        const { ticket = { email: ownerEmail } } = found;
        // Uses `found.ticket` and not `ticket`, because the default above has neither provider nor
        // number.
        const ticketId = found.ticket && OrgTicketId.make(orgId, found.ticket.provider, found.ticket.ticketId);
        const unverified = found.ticket?.isMasked ? ticketId : undefined;
        // Set only if the link names an owner and the ticket is FOREIGN to the user. For a FOREIGN
        // ticket on a link without `ownerEmail` it stays undefined, and `goOn` uses the link as it
        // is.
        const passedOn = ownerEmail && obstacle?.type === 'FOREIGN' ? ticketId : undefined;
        // `canSwitch` is false if the link is addressed to the user who is logged in: with A
        // logged in, a link for A gives false and one for B gives true, provided there is no
        // obstacle. A null address of the ticket becomes undefined, as `Invitation` expects.
        return {
          status: 'READY',
          ticket: ticketView(ticket, event.organization, this.locales.acceptLanguage()),
          invitation: { orgId, hyperlink, email: ticket.email ?? undefined, unverified, passedOn },
          obstacle,
          registerHelp,
          termsAndConditions,
          account,
          canSwitch: !!account && !obstacle && ownerEmail !== this.login.email(),
          ...starting,
        };
      }),
    );
  }

  /**
   * The full name needs both parts; with only a first name, the e-mail address is shown instead.
   * Undefined means that nobody is logged in, which also turns `canSwitch` off.
   */
  private async accountName(): Promise<string | undefined> {
    if (!this.login.isLoggedIn()) return undefined;
    const { firstName, lastName } = (await this.accounts.accountSoon()) ?? {};
    return firstName && lastName ? `${firstName} ${lastName}` : this.login.email();
  }

  /** Opens the next screen, or returns an error text. */
  private async goOn({ orgId, hyperlink, email, unverified, passedOn }: Invitation, isFurther = false): Promise<Outcome> {
    // The order of the branches is the rule. An unverified ticket comes first, even for a CLAIM or
    // a user who is logged in; a passed-on ticket comes before the `isFurther` flag. The branches
    // after the login check can thus rely on nobody being logged in.
    if (unverified) {
      const sent = await firstValueFrom(this.tickets.sendTicketValidationEmail(`${unverified}`));
      // The next screen is returned as a function, and a refusal as it came; neither is handled
      // here.
      return sent.success ? () => this.routes.gotoResendTicketValidationEmail(unverified) : sent;
    } else if (passedOn) {
      // The link lets in only its owner.
      const own = await firstValueFrom(
        this.tickets.createHyperlink(orgId, { accessType: 'TICKET', orgTicketId: `${passedOn}` }, hyperlink.token),
      );
      // On success the user continues with the new link, made for the ticket itself, and no longer
      // with the one that names another owner.
      if (!own.success) return refusalWords(own);
      await this.home.gotoHyperlinkAction(own.hyperlink);
    } else if (isFurther) await this.onboarding.gotoAddTicket(orgId, hyperlink.token);
    else if (this.login.isLoggedIn()) await this.onboarding.gotoStartJoinOrgAuth(orgId, { orgId, hyperlink: hyperlink.token });
    else if (!email) await this.routes.gotoTicketEmail(hyperlink);
    else {
      // Nobody is logged in, but the address is known, so the server is asked whether it has an
      // account. The answer chooses between login and the two ways of registering.
      const info = await firstValueFrom(this.api.post(authApi.info, { email, accountId: null }));
      if (!info.success) return refusalWords(info);
      // Login gets the address from the reply, not the one asked for. Without an account, it
      // matters where the link was sent: if it went to A and the ticket's address is A, the
      // account is created directly; if the ticket says B, or `to` is not set, the registration
      // screen opens.
      if (info.isRegistered) await this.routes.gotoLoginEmail(info.email, hyperlink);
      else if (hyperlink.to === email) return this.register(hyperlink);
      else await this.routes.gotoRegisterEmail(email, hyperlink);
    }
    return undefined;
  }

  /** A link that was e-mailed to the user creates the account, without a password. */
  private async register({ token }: Hyperlink): Promise<Outcome> {
    // Comes before the request, so that if this throws, no account has been created yet.
    this.loginAction.checkStorage();
    const reply = await firstValueFrom(this.api.post(authApi.registerHyperlink, { hyperlink: token, ...this.loginAction.client() }));
    if (!reply.success) return registrationErrorText(reply);
    // The login data is put to use only when the returned function is called, and the redirect
    // waits for its result.
    return async () => this.redirect.redirectAfterLogin(await this.loginAction.useLoginData(reply));
  }
}

/**
 * Two reasons have a text of their own here; every other refusal gets the general words.
 */
function registrationErrorText(reply: Refusal): string {
  switch (reply.reason) {
    case HyperlinkRegistrationReason.EMAIL_EXISTS:
      return $localize`:@@signin_lib.ticket.error.email_exists:Account exists already`;
    case HyperlinkRegistrationReason.RATE_LIMIT_EXCEEDED:
      return $localize`:@@signin_lib.ticket.error.rate_limit:Rate limit exceeded, please try again later`;
    default:
      return refusalWords(reply);
  }
}
