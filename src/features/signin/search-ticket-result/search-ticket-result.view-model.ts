/*
 * Searches tickets for the query in the screen's parameters and publishes the outcome, together
 * with the state of sending a link, as one view. A signal on the subject starts a search, which
 * asks the ticket service once or twice and ends either in a result to show or in a navigation,
 * during which the result stays LOADING. Events from the screen start another search, navigate, or
 * send a new link for one that was refused.
 */
import { inject, Injectable } from '@angular/core';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { combineLatest, firstValueFrom, from, map, type Observable, startWith, Subject, switchMap } from 'rxjs';
import { codeNotFoundText, type FoundAccess, foundAccess } from '../tickets/ticket-view';

/** The link has expired or is damaged, but there are tickets for its address. */
interface RefusedLink {
  readonly status: 'LINK_REFUSED';
  readonly email: string;
  /**
   * Not zero: search() builds this result just for a count above none, and other replies take
   * another branch.
   */
  readonly nTickets: number;
  /**
   * Taken from the refused link if that was limited to one event. SEND_LINK hands it on with the
   * address.
   */
  readonly orgId?: string;
}

/**
 * LOADING can also be the last result, when the search has navigated away and there is nothing
 * more to show.
 */
type SearchResult =
  | { readonly status: 'LOADING' }
  /** `advice` is for somebody who has typed a code, not an e-mail address. */
  | { readonly status: 'MISSING'; readonly query: string; readonly advice?: string }
  | { readonly status: 'FAILED'; readonly error: string; readonly isCode: boolean }
  | { readonly status: 'FOUND'; readonly found: readonly FoundAccess[]; readonly authLink?: string }
  | RefusedLink;

export interface SearchTicketResultView {
  readonly result: SearchResult;
  /** Sending a new link. */
  readonly sending: ActionState & { readonly isSent: boolean };
}

export type SearchTicketResultEvent =
  { readonly type: 'SEARCH_AGAIN' | 'GO_BACK' | 'ENTER_CODE' } | { readonly type: 'SEND_LINK'; readonly link: RefusedLink };

/** Takes the query from the URL, so that a reload searches again. */
@Injectable()
export class SearchTicketResultViewModel {
  private readonly params = injectScreen().params;
  private readonly tickets = inject(TicketAccessService);
  private readonly profiles = inject(OrgProfileService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly events = inject(InitialOrgMenuRouteService);
  private readonly back = inject(LoginBackRouteService);
  private readonly searches = new Subject<void>();
  private readonly sending = new UserAction();
  /**
   * A new search does not touch this, so isSent stays true after SEARCH_AGAIN.
   */
  private readonly state = new ViewState({ isSent: false });

  /**
   * Cold: subscribing runs the first search through the outer startWith. The inner one shows
   * LOADING at once, also when searching again. switchMap drops the result of an older search, but
   * cannot stop a navigation which that search still starts.
   */
  readonly view: Observable<SearchTicketResultView> = combineLatest([
    this.searches.pipe(
      startWith(undefined),
      switchMap(() => from(this.search()).pipe(startWith({ status: 'LOADING' } as const))),
    ),
    this.sending.state,
    this.state,
  ]).pipe(map(([result, sending, { isSent }]) => ({ result, sending: { ...sending, isSent } })));

  handle(event: SearchTicketResultEvent): void {
    switch (event.type) {
      case 'SEARCH_AGAIN':
        this.searches.next();
        return;
      case 'GO_BACK':
        this.back.goBack();
        return;
      case 'ENTER_CODE':
        void this.routes.gotoSearchTicketCode();
        return;
      case 'SEND_LINK':
        this.sending.run(() => this.tickets.sendTicketListEmail(event.link.email, event.link.orgId), {
          done: () => this.state.update({ isSent: true }),
        });
        return;
    }
  }

  /**
   * Tries with the link first and, if the link is refused, once more without it. The second reply
   * then replaces the first, so the checks further down judge the latest one.
   */
  private async search(): Promise<SearchResult> {
    const { query: text = '', authLink } = this.params;
    const isCode = !text.includes('@');
    const orgId = eventOf(authLink);
    let reply = await firstValueFrom(this.tickets.find({ text, orgId, authLink }));
    // The reason must end in the name, after a dot: "A.HYPERLINK_EXPIRED" matches,
    // "HYPERLINK_EXPIRED" alone does not. A refusal without a reason counts as an ordinary
    // failure.
    const isLinkRefused = !reply.success && /\.HYPERLINK_(EXPIRED|INVALID)$/.test(reply.reason ?? '');
    if (isLinkRefused) {
      // Whoever already takes part in the event is brought there, as the expired link has nothing
      // more to give.
      if (orgId && (await this.isIn(orgId))) {
        await this.events.goto(orgId);
        return { status: 'LOADING' };
      }
      // Who is logged in with the address needs no link.
      reply = await firstValueFrom(this.tickets.find({ text, orgId }));
    }
    if (!reply.success) return { status: 'FAILED', error: refusalWords(reply), isCode };
    // A count of 0 is falsy and goes on to foundAccess() like the other replies.
    if (reply.resultType === 'TICKET_COUNT' && reply.nTickets) {
      if (isLinkRefused) return { status: 'LINK_REFUSED', email: text, nTickets: reply.nTickets, orgId };
      // The e-mail address has to be verified first.
      void this.routes.gotoSearchTicketEmail();
      return { status: 'LOADING' };
    }
    const found = foundAccess(reply);
    if (!found.length) return { status: 'MISSING', query: text, advice: isCode ? codeNotFoundText(text) : undefined };
    // A refused link is left out, so that the screen does not go on using it.
    return { status: 'FOUND', found, authLink: isLinkRefused ? undefined : authLink };
  }

  /**
   * Without a full login the profile is not even requested. One still in its first run counts as
   * not being in.
   */
  private async isIn(orgId: string): Promise<boolean> {
    if (!this.login.isLoginFull()) return false;
    const profile = await this.profiles.ownProfileSoon(orgId);
    return !!profile && !profile.isFirstRun;
  }
}

/** A link from an e-mail can be limited to the tickets for one event. The backend refuses one that cannot be read. */
function eventOf(token: string | undefined): string | undefined {
  // A token that cannot be decoded gives no event instead of ending the search. find() still gets
  // the token, and its refusal decides what happens next.
  try {
    const action = token && decodeHyperlink(token).action;
    return action && action.actionType === 'TICKET_SEARCH' ? action.orgId : undefined;
  } catch {
    return undefined;
  }
}
