import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { map, Observable, startWith, Subject, switchMap } from 'rxjs';
import { FoundAccess, foundAccess } from '../tickets/ticket-view';

export type SearchTicketResultView =
  | { readonly status: 'LOADING' }
  | { readonly status: 'MISSING' }
  | { readonly status: 'FAILED'; readonly error: string }
  | { readonly status: 'FOUND'; readonly found: readonly FoundAccess[]; readonly authLink?: string };

export interface SearchTicketResultEvent {
  readonly type: 'SEARCH_AGAIN' | 'GO_TO_MENU';
}

/** Takes the query from the URL, so that a reload searches again. */
@Injectable()
export class SearchTicketResultViewModel {
  private readonly params = injectScreen().params;
  private readonly tickets = inject(TicketAccessService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly searches = new Subject<void>();

  readonly view: Observable<SearchTicketResultView> = this.searches.pipe(
    startWith(undefined),
    switchMap(() => this.search().pipe(startWith({ status: 'LOADING' } as const))),
  );

  handle({ type }: SearchTicketResultEvent): void {
    switch (type) {
      case 'SEARCH_AGAIN':
        this.searches.next();
        return;
      case 'GO_TO_MENU':
        void this.routes.gotoTicketMenu();
        return;
    }
  }

  private search(): Observable<SearchTicketResultView> {
    const { query = '', authLink } = this.params;
    return this.tickets.find({ text: query, orgId: eventOf(authLink), authLink }).pipe(
      map((reply) => {
        if (!reply.success) return { status: 'FAILED', error: linkErrorText(reply) };
        if (reply.resultType === 'TICKET_COUNT' && reply.nTickets) {
          // The e-mail address has to be verified first.
          void this.routes.gotoSearchTicketEmail();
          return { status: 'LOADING' };
        }
        const found = foundAccess(reply);
        return found.length ? { status: 'FOUND', found, authLink } : { status: 'MISSING' };
      }),
    );
  }
}

/** A link from an e-mail can be limited to the tickets for one event. The backend refuses one that cannot be read. */
function eventOf(token: string | undefined): string | undefined {
  try {
    const action = token && decodeHyperlink(token).action;
    return action && action.actionType === 'TICKET_SEARCH' ? action.orgId : undefined;
  } catch {
    return undefined;
  }
}
