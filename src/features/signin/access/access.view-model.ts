/*
 * Decides which page comes next on the way into an event. New `params` set off two things: `read`
 * loads the event for the texts, and `start` chooses the first page. Later, `handle` runs a
 * search, which ends with found tickets, a ticket list or login link sent by e-mail, the password
 * login, or an error text. Pages go through `show` into `state`, progress and errors into
 * `searching`, and `view` joins both with the event, so it emits nothing until the event has been
 * read.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { refusalWords } from '@core/requests/refusal';
import { authApi, SendLoginLinkReason } from '@core/session/auth.api';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { type ActionState, inWords, type Outcome, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { EntranceService } from '@navigation/signin/entrance.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import {
  type TermsAndConditionsViewModel,
  TermsAndConditionsViewModelService,
} from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { combineLatest, filter, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs';
import { sendLinkErrorText } from '../login-link.service';
import { SigninStore } from '../signin-store';
import { codeNotFoundText, codeNotFoundToUserText, type FoundAccess, foundAccess, isTicketNumber } from '../tickets/ticket-view';

interface Event {
  readonly name: string;
  readonly picture?: string;
  readonly isLogoShown: boolean;
  /**
   * Comes from the config if the way has a `configId`, and otherwise from the organisation's text.
   * It picks the wording of the texts.
   */
  readonly subscription: LoginOrgSubscription;
  readonly terms: TermsAndConditionsViewModel;
}

type Page =
  | { readonly page: 'LOADING' | 'SEARCH' }
  | { readonly page: 'FOUND'; readonly found: readonly FoundAccess[]; readonly authLink?: string }
  /** The user has to verify the e-mail address, to see the tickets. */
  | { readonly page: 'LIST_SENT'; readonly email: string; readonly nTickets: number }
  /** The user only has to log in. */
  | {
      readonly page: 'LOGIN_SENT';
      readonly heading: string;
      readonly email: string;
      /**
       * Repeats the request that succeeded, so a newcomer gets another registration link and not a
       * login link.
       */
      readonly send: () => Observable<Reply<object, string>>;
    };

export interface AccessView {
  readonly event?: Event;
  readonly page: Page;
  readonly search: ActionState & { readonly title: string; readonly text: string };
  /** The user's own tickets for events that the user has not entered yet, offered beside the search by a join code. */
  readonly own: readonly FoundAccess[];
  /** A join code that the field begins with. */
  readonly suggestedCode?: string;
}

export type AccessEvent = { readonly type: 'SEARCH'; readonly text: string } | { readonly type: 'CHANGE_SEARCH' };

/** Leads into an event from a join code, a ticket's number, or the e-mail address of a ticket or subscription. */
@Injectable()
export class AccessViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly tickets = inject(TicketAccessService);
  private readonly organizations = inject(OrganizationService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  private readonly anonConfigs = inject(AnonConfigService);
  private readonly entrance = inject(EntranceService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly loginAction = inject(LoginActionService);
  private readonly login = inject(LoginService);
  private readonly accounts = inject(AccountService);
  private readonly edition = inject(WhitelabelConfigService).whitelabel;
  private readonly store = inject(SigninStore);

  readonly params = new WidgetParams<AccessWay>();
  /**
   * `isTicketRequired` begins with the stricter case, and `start` changes it for ways with a
   * `configId` alone. It picks the introduction; a search goes by its own reply.
   */
  private readonly state = new ViewState<{ readonly isTicketRequired: boolean } & Pick<AccessView, 'page' | 'own' | 'suggestedCode'>>({
    page: { page: 'LOADING' },
    isTicketRequired: true,
    own: [],
  });
  /**
   * Takes the outcome of a search: a string becomes the error, a function is run, and undefined
   * means that a page was shown.
   */
  private readonly searching = new UserAction();

  /**
   * Not shared, so the searches that ask for it through `firstValueFrom` read the event again for
   * the current way.
   */
  private readonly event = this.params.changes.pipe(switchMap((way) => this.read(way)));
  /**
   * `isTicketRequired` is taken out of the state here, because it serves to choose the texts and
   * is no part of the view.
   */
  readonly view: Observable<AccessView> = combineLatest([this.event, this.state, this.searching.state]).pipe(
    map(([event, { isTicketRequired, ...state }, searching]) => ({
      ...state,
      event,
      search: { ...searching, ...(event ? emailTexts(event, isTicketRequired) : codeTexts) },
    })),
  );

  constructor() {
    // Subscribed here and not through `view`, so a way starts once, however many subscribers the
    // view has.
    this.params.changes.pipe(takeUntilDestroyed()).subscribe((way) => void this.start(way));
  }

  handle(event: AccessEvent): void {
    switch (event.type) {
      case 'SEARCH':
        this.searching.run(() => this.search(event.text));
        return;
      case 'CHANGE_SEARCH':
        // The own tickets and the suggested code stay in the state.
        this.show({ page: 'SEARCH' });
        return;
    }
  }

  /**
   * Leaves the 'LOADING' page: with a `configId` for the tickets that the visitor already has, and
   * otherwise for the search, which begins at once if there is a join code.
   */
  private async start({ orgId, configId, conferenceCode }: AccessWay): Promise<void> {
    if (orgId && configId) {
      const own = this.tickets.find({ text: '', orgId, onlyValidated: true });
      const [reply, hyperlink] = await Promise.all([
        firstValueFrom(own),
        this.entrance.linkToScreen(OrgAnonConfigId.make(orgId, configId)),
      ]);
      // Has to come before the return below and before any search, because `sendLogin` takes the
      // link from the store, and the e-mail should lead back to this entrance.
      this.store.updateUser({ hyperlink });
      const found = reply.success ? foundAccess(reply) : [];
      if (found.length) return this.show({ page: 'FOUND', found });
      // A failed reply counts as requiring a ticket. A successful one with `isTicketRequired:
      // false` switches the introduction to the open text.
      this.state.update({ isTicketRequired: !reply.success || reply.isTicketRequired });
    }
    // Awaited before the page is shown, so the field and its suggestion appear together. With a
    // join code there is nothing to suggest.
    if (!orgId && !conferenceCode) await this.suggest();
    this.show({ page: 'SEARCH' });
    // Comes after the search page, because a failed search changes no page: the error then stands
    // at the field, where the view would otherwise stay at 'LOADING'.
    if (conferenceCode) this.handle({ type: 'SEARCH', text: conferenceCode });
  }

  private async suggest(): Promise<void> {
    // Guests cause no request, and can get no more than the code of the edition.
    const isLoggedIn = this.login.isLoggedIn();
    const [reply, account] = await Promise.all([
      isLoggedIn ? completeOrLatest(this.tickets.find({ text: '', onlyValidated: true }), () => true) : undefined,
      isLoggedIn ? this.accounts.accountSoon() : undefined,
    ]);
    // A failed reply counts as no tickets. Entries without a `ticket` are kept.
    const own = reply?.success ? foundAccess(reply).filter(({ ticket }) => !ticket?.isUsed) : [];
    // The account's code goes before that of the edition.
    this.state.update({ own, suggestedCode: account?.suggestConferenceCode ?? this.edition?.conferenceCode });
  }

  /** Shows what comes next, or returns an error text. */
  private async search(text: string): Promise<Outcome> {
    const { orgId, configId } = this.params.value;
    // With a `configId` the store holds the link that `start` made, and not the one the user came
    // with, so it is not sent as a proof.
    const authLink = orgId && !configId ? this.store.currentUser.hyperlink?.token : undefined;
    const reply = await firstValueFrom(this.tickets.find({ text, orgId, authLink, onlyValidated: !orgId }));
    if (!reply.success) {
      this.store.forgetRefusedLink(reply.reason);
      return refusalWords(reply);
    }
    // Stays false without an `orgId`, even if a join code looks like a ticket number.
    const isTicket = !!orgId && isTicketNumber(text);
    // Has to precede the checks of the result: where no ticket is required, an address without
    // tickets still gets a login link, and not the error for an empty result. A ticket number is
    // no address to send to, so it goes on.
    if (orgId && !reply.isTicketRequired && !isTicket) return this.sendLogin(text);
    // A count without the tickets means that the address is still to be proved. With `nTickets: 2`
    // the list is sent; 0 falls through to the error texts.
    if (!isTicket && reply.resultType === 'TICKET_COUNT' && reply.nTickets) return this.sendList(text, reply.nTickets);
    const found = foundAccess(reply);
    // A logged-in user may hold the ticket under another address, which this text explains.
    if (!found.length && !orgId && isTicketNumber(text) && this.login.isLoggedIn()) return codeNotFoundToUserText(text);
    // The event is read here, when a text needs it. A join code has none, so its subscription is
    // undefined.
    if (!found.length) return notFoundText(text, (await firstValueFrom(this.event))?.subscription);
    return this.show({ page: 'FOUND', found, authLink });
  }

  private async sendList(email: string, nTickets: number): Promise<Outcome> {
    const sent = await firstValueFrom(this.tickets.sendTicketListEmail(email, this.params.value.orgId));
    // `inWords` gives nothing for a success, and `??` then shows the page.
    return inWords(sent) ?? this.show({ page: 'LIST_SENT', email, nTickets });
  }

  /**
   * Tries a login link first and calls itself once with `isNew` if there is no account. With
   * `isNew` the reason of a refusal is not looked at, so there is no second round.
   */
  private async sendLogin(email: string, isNew = false): Promise<Outcome> {
    // Taken once, so that `send` repeats the request with the same link even if the store changes
    // later.
    const { hyperlink } = this.store.currentUser;
    const request = { email, hyperlink: hyperlink?.token ?? null };
    const send = (): Observable<Reply<object, string>> =>
      isNew
        ? this.api.post(authApi.sendRegistrationLink, { ...request, ...this.loginAction.client() })
        : this.api.post(authApi.sendLoginLink, request);

    const sent = await firstValueFrom(send());
    const refusal = sent.success || isNew ? undefined : sent.reason;
    if (refusal === SendLoginLinkReason.NOT_FOUND) return this.sendLogin(email, true);
    // This account logs in with its password only.
    if (refusal === SendLoginLinkReason.FORBIDDEN) return () => this.routes.gotoLoginPassword(email, hyperlink);
    if (!sent.success) {
      this.store.forgetRefusedLink(sent.reason);
      return inWords(sent, sendLinkErrorText);
    }
    // Nothing was found for a newcomer, and with a `configId` the heading claims nothing either. A
    // subscriber of an event with tickets reads that the ticket was found.
    const found = isNew || this.params.value.configId ? undefined : (await firstValueFrom(this.event))?.subscription;
    return this.show({ page: 'LOGIN_SENT', heading: sentHeading(found), email, send });
  }

  /**
   * Returns undefined, so a search can return the call itself as an outcome without an error.
   */
  private show(page: Page): undefined {
    this.state.update({ page });
  }

  /** The event, and what it asks for. Undefined for a join code, which can belong to any event. */
  private read({ orgId, configId }: AccessWay): Observable<Event | undefined> {
    // Emits a value instead of completing empty, because `combineLatest` in `view` would otherwise
    // never emit for join codes.
    if (!orgId) return of(undefined);
    const text = this.orgTexts.orgTextModel(orgId, true);
    const config = configId ? this.anonConfigs.orgAnonConfigModel(OrgAnonConfigId.make(orgId, configId), true) : text;
    // Waits until all four have a value, since a model may emit undefined first. This is what the
    // `config!` below relies on, and it holds back the whole view until then.
    return combineLatest([this.organizations.organizationModel(orgId, true), text, config, of(orgId).pipe(this.terms.view)]).pipe(
      filter((all) => all.every(Boolean)),
      map(([event, text, config, terms]) => ({
        name: event?.isNormal() ? event.name : $localize`:@@access.this_event:this event`,
        picture: event?.banner ?? event?.photo,
        isLogoShown: !!text?.registerShowMivoraLogo,
        subscription: config!.loginOrgSubscription,
        terms,
      })),
    );
  }
}

/**
 * Depends on no event, so it is built once, when the module loads.
 */
const codeTexts = {
  title: $localize`:@@login_code_lib.search_ticket_code.title:Join event or community`,
  text: $localize`:@@login_code_lib.search_ticket_code.text:The fastest way into your event is by clicking the link in your invitation email. Alternatively, you can enter an access code here.`,
};

/**
 * Without a `configId`, `isTicketRequired` keeps its initial `true`, so subscribers read the
 * exclusive text even where a search then turns out to need no ticket.
 */
function emailTexts({ name, subscription }: Event, isTicketRequired: boolean) {
  return {
    title: $localize`:@@access.email.title:Join ${name}:event:`,
    text: isTicketRequired ? exclusiveText(name, subscription) : openText(subscription),
  };
}

/**
 * Has no default case, so under strict checks a new kind of subscription does not compile until it
 * has a text here.
 */
function openText(subscription: LoginOrgSubscription): string {
  switch (subscription) {
    case LoginOrgSubscription.SUBSCRIPTION:
      return $localize`:@@access.email.open_sub:Tell us your email address, and we will send you a link that takes you in. If you have a subscription, use the address it is for.`;
    case LoginOrgSubscription.TICKET:
      return $localize`:@@access.email.open:Tell us your email address, and we will send you a link that takes you in. If you have a ticket, use the address it was sent to, or its number.`;
  }
}

/**
 * 'Expo' with SUBSCRIPTION gives “Exclusive content for Expo. Sign in with valid subscription.”;
 * `:org:` names the placeholder for translators and is not shown.
 */
function exclusiveText(name: string, subscription: LoginOrgSubscription): string {
  switch (subscription) {
    case LoginOrgSubscription.SUBSCRIPTION:
      return $localize`:@@login_subscriber_lib.subscriber_email.exclusive_content_sub:Exclusive content for ${name}:org:. Sign in with valid subscription.`;
    case LoginOrgSubscription.TICKET:
      return $localize`:@@login_subscriber_lib.subscriber_email.exclusive_content_ticket:Exclusive content for ${name}:org:. Sign in with valid ticket.`;
  }
}

/**
 * `text` can also be a ticket number, as in “No valid ticket found for T999”, although the
 * placeholder is called `email`.
 */
function notFoundText(text: string, subscription: LoginOrgSubscription | undefined): string {
  switch (subscription) {
    case undefined:
      return codeNotFoundText(text);
    case LoginOrgSubscription.SUBSCRIPTION:
      return $localize`:@@login_subscriber_lib.subscriber_email.no_sub_found:No valid subscription found for ${text}:email:. Please try again!`;
    case LoginOrgSubscription.TICKET:
      return $localize`:@@login_subscriber_lib.subscriber_email.no_ticket_found:No valid ticket found for ${text}:email:. Please try again!`;
  }
}

/** `found` is what the user enters with, if anything. */
function sentHeading(found: LoginOrgSubscription | undefined): string {
  switch (found) {
    case undefined:
      return $localize`:@@login_signin_lib.resend_magic_link.title:We have sent you an email!`;
    case LoginOrgSubscription.SUBSCRIPTION:
      return $localize`:@@login_subscriber_lib.resend_branded.title.subscription:📩 We have found your subscription and sent you a login email!`;
    case LoginOrgSubscription.TICKET:
      return $localize`:@@login_subscriber_lib.resend_branded.title.ticket:📩 We have found your ticket and sent you a login email!`;
  }
}
