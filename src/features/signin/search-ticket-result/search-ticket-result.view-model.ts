import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink, fromBase64Url } from '@core/hyperlinks/hyperlink.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { FormattedText } from '@core/values/formatted-text';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { TermsAndConditionsViewModel, TermsAndConditionsViewModelService } from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketService } from '@repositories/ticket/ticket.service';
import { BehaviorSubject, combineLatest, firstValueFrom, map, Observable, of, startWith, switchMap, tap } from 'rxjs';
import { FoundAccess, foundAccess, TicketView, ticketView } from '../tickets/ticket-view';

type FoundTicket = FoundAccess & { readonly view: TicketView };

export interface FoundView {
  readonly status: 'FOUND';
  readonly tickets: readonly FoundTicket[];
  readonly selected: FoundTicket;
  readonly registerHelp: FormattedText;
  readonly termsAndConditions: TermsAndConditionsViewModel;
  /** Of the way into the event. */
  readonly inProgress: boolean;
  readonly error?: string;
}

export type SearchTicketResultView =
  { readonly status: 'LOADING' } | { readonly status: 'MISSING' } | { readonly status: 'FAILED'; readonly error: string } | FoundView;

export type SearchTicketResultEvent =
  | { readonly type: 'SELECT'; readonly index: number }
  | { readonly type: 'GO_ON'; readonly ticket: FoundTicket }
  | { readonly type: 'SEARCH_AGAIN' | 'GO_TO_MENU' };

/** Searches what its address says, so that a reload searches again. */
@Injectable()
export class SearchTicketResultViewModel {
  private readonly route = inject(ActivatedRoute);
  private readonly tickets = inject(TicketService);
  private readonly organizations = inject(OrganizationService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  private readonly login = inject(LoginService);
  private readonly locales = inject(LocaleService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly home = inject(HomeLibRouteService);

  private readonly searches = new BehaviorSubject<void>(undefined);
  private readonly selected = new BehaviorSubject(0);
  private readonly start = new BehaviorSubject<Pick<FoundView, 'inProgress' | 'error'>>({ inProgress: false });

  readonly view: Observable<SearchTicketResultView> = combineLatest([this.route.params, this.searches]).pipe(
    switchMap(() => this.search().pipe(startWith<SearchTicketResultView>({ status: 'LOADING' }))),
  );

  handle(event: SearchTicketResultEvent): void {
    switch (event.type) {
      case 'SELECT':
        this.selected.next(event.index);
        return;
      case 'GO_ON':
        void this.goOn(event.ticket);
        return;
      case 'SEARCH_AGAIN':
        this.searches.next();
        return;
      case 'GO_TO_MENU':
        void this.routes.gotoTicketMenu();
        return;
    }
  }

  /** The token of the link that proves the e-mail address. */
  private get authLink(): string | undefined {
    return this.route.snapshot.queryParams['authLink'];
  }

  private search(): Observable<SearchTicketResultView> {
    const text = fromBase64Url(this.route.snapshot.params['query']);
    return this.tickets.find(text, this.authLink).pipe(
      tap(() => this.selected.next(0)),
      switchMap((reply) => {
        if (!reply.success) return of({ status: 'FAILED' as const, error: linkErrorText(reply) });
        if (reply.resultType === 'TICKET_COUNT' && reply.nTickets) {
          // The address has to be proved first.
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
    const orgId = this.selected.pipe(map((index) => found[index]!.orgId));
    return combineLatest([
      this.organizations.organizationMap(orgIds, true),
      this.selected,
      this.start,
      orgId.pipe(switchMap((it) => this.orgTexts.registerHelp(it))),
      orgId.pipe(this.terms.view),
    ]).pipe(
      map(([events, index, start, registerHelp, termsAndConditions]) => {
        if (events.size < orgIds.size) return { status: 'LOADING' };
        const locale = this.locales.acceptLanguage();
        const tickets = found.map((it) => ({ ...it, view: ticketView(it.ticket ?? {}, events.get(it.orgId), locale) }));
        return { status: 'FOUND', tickets, selected: tickets[index]!, registerHelp, termsAndConditions, ...start };
      }),
    );
  }

  private async goOn(ticket: FoundTicket): Promise<void> {
    this.start.next({ inProgress: true });
    const error = await (ticket.ticket?.isMasked ? this.verify(ticket) : this.startInto(ticket));
    this.start.next({ inProgress: false, error });
  }

  /** Leads to the next screen, or answers what went wrong, in words. */
  private async startInto({ orgId, orgAccess, ticket }: FoundTicket): Promise<string | undefined> {
    const reply = await firstValueFrom(this.tickets.createHyperlink(orgId, orgAccess, this.authLink));
    if (!reply.success) return linkErrorText(reply);
    const hyperlink = decodeHyperlink(reply.hyperlink);
    if (this.login.isLoggedIn()) await this.home.gotoHyperlinkAction(hyperlink.token);
    else if (ticket?.email) await this.routes.gotoRegisterEmail(ticket.email, hyperlink);
    else await this.routes.gotoTicketEmail(hyperlink);
    return undefined;
  }

  /** The same for somebody who has only the number of the ticket. */
  private async verify({ orgTicketId }: FoundTicket): Promise<string | undefined> {
    const reply = await firstValueFrom(this.tickets.sendTicketValidationEmail(`${orgTicketId}`));
    if (!reply.success) return linkErrorText(reply);
    await this.routes.gotoResendTicketValidationEmail(orgTicketId!);
    return undefined;
  }
}
