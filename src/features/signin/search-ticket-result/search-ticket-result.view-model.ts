import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { FormattedText } from '@core/values/formatted-text';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { signinScreens } from '@navigation/signin/signin-screens';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { TermsAndConditionsViewModel, TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { combineLatest, firstValueFrom, map, merge, Observable, of, startWith, Subject, switchMap, tap } from 'rxjs';
import { FoundAccess, foundAccess, TicketView, ticketView } from '../tickets/ticket-view';

type FoundTicket = FoundAccess & { readonly view: TicketView };

export interface FoundView extends ActionState {
  readonly status: 'FOUND';
  readonly tickets: readonly FoundTicket[];
  readonly selected: FoundTicket;
  readonly registerHelp: FormattedText;
  readonly termsAndConditions: TermsAndConditionsViewModel;
}

export type SearchTicketResultView =
  { readonly status: 'LOADING' } | { readonly status: 'MISSING' } | { readonly status: 'FAILED'; readonly error: string } | FoundView;

export type SearchTicketResultEvent =
  | { readonly type: 'SELECT'; readonly index: number }
  | { readonly type: 'GO_ON'; readonly ticket: FoundTicket }
  | { readonly type: 'SEARCH_AGAIN' | 'GO_TO_MENU' };

/** Takes the query from the URL, so that a reload searches again. */
@Injectable()
export class SearchTicketResultViewModel {
  private readonly screen = injectScreen(signinScreens.ticketResult);
  private readonly tickets = inject(TicketService);
  private readonly organizations = inject(OrganizationService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  private readonly login = inject(LoginService);
  private readonly locales = inject(LocaleService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly home = inject(HomeLibRouteService);

  private readonly searches = new Subject<void>();
  private readonly state = new ViewState({ selected: 0 });
  private readonly goingOn = new UserAction();

  readonly view: Observable<SearchTicketResultView> = merge(this.screen.changes, this.searches).pipe(
    switchMap(() => this.search().pipe(startWith<SearchTicketResultView>({ status: 'LOADING' }))),
  );

  handle(event: SearchTicketResultEvent): void {
    switch (event.type) {
      case 'SELECT':
        this.state.update({ selected: event.index });
        return;
      case 'GO_ON':
        this.goingOn.run(() => (event.ticket.ticket?.isMasked ? this.verify(event.ticket) : this.startInto(event.ticket)));
        return;
      case 'SEARCH_AGAIN':
        this.searches.next();
        return;
      case 'GO_TO_MENU':
        void this.routes.gotoTicketMenu();
        return;
    }
  }

  private search(): Observable<SearchTicketResultView> {
    const { query, authLink } = this.screen.params;
    return this.tickets.find(query, authLink).pipe(
      tap(() => this.state.update({ selected: 0 })),
      switchMap((reply) => {
        if (!reply.success) return of({ status: 'FAILED' as const, error: linkErrorText(reply) });
        if (reply.resultType === 'TICKET_COUNT' && reply.nTickets) {
          // The e-mail address has to be verified first.
          void this.routes.gotoSearchTicketEmail();
          return of({ status: 'LOADING' as const });
        }
        const found = foundAccess(reply);
        return found.length ? this.show(found) : of({ status: 'MISSING' as const });
      }),
    );
  }

  private show(found: readonly FoundAccess[]): Observable<SearchTicketResultView> {
    const orgIds = new Set(found.map(({ orgId }) => orgId));
    const selected = this.state.select('selected');
    const orgId = selected.pipe(map((index) => found[index]!.orgId));
    return combineLatest([
      this.organizations.organizationMap(orgIds, true),
      selected,
      this.goingOn.state,
      orgId.pipe(switchMap((it) => this.orgTexts.registerHelp(it))),
      orgId.pipe(this.terms.view),
    ]).pipe(
      map(([events, index, goingOn, registerHelp, termsAndConditions]) => {
        if (events.size < orgIds.size) return { status: 'LOADING' };
        const locale = this.locales.acceptLanguage();
        const tickets = found.map((it) => ({ ...it, view: ticketView(it.ticket ?? {}, events.get(it.orgId), locale) }));
        return { status: 'FOUND', tickets, selected: tickets[index]!, registerHelp, termsAndConditions, ...goingOn };
      }),
    );
  }

  /** Opens the next screen, or returns an error text. */
  private async startInto({ orgId, orgAccess, ticket }: FoundTicket): Promise<string | undefined> {
    const reply = await firstValueFrom(this.tickets.createHyperlink(orgId, orgAccess, this.screen.params.authLink));
    if (!reply.success) return linkErrorText(reply);
    const hyperlink = decodeHyperlink(reply.hyperlink);
    if (this.login.isLoggedIn()) await this.home.gotoHyperlinkAction(hyperlink.token);
    else if (ticket?.email) await this.routes.gotoRegisterEmail(ticket.email, hyperlink);
    else await this.routes.gotoTicketEmail(hyperlink);
    return undefined;
  }

  /** Like `startInto`, for a user who has only the ticket number. */
  private async verify({ orgTicketId }: FoundTicket): Promise<string | undefined> {
    const reply = await firstValueFrom(this.tickets.sendTicketValidationEmail(`${orgTicketId}`));
    if (!reply.success) return linkErrorText(reply);
    await this.routes.gotoResendTicketValidationEmail(orgTicketId!);
    return undefined;
  }
}
