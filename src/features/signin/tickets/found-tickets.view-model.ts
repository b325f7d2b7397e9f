/*
 * Shows the tickets of a search, one of them selected, and leads from the selected one to the next
 * screen. New `found` params clear the selection and start `show`, which reads the events and the
 * account, merges equal tickets and picks a first choice. The selection in `state` then determines
 * obstacle, help text and terms. GO_ON either sends a validation e-mail or creates a link to
 * continue with, and its progress returns to the view through `goingOn`.
 */
import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { LocaleService } from '@core/locale/locale.service';
import { invalidLink, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import type { FormattedText } from '@core/values/formatted-text';
import { type ActionState, type Outcome, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import type { AccountModel } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import {
  type TermsAndConditionsViewModel,
  TermsAndConditionsViewModelService,
} from '@repositories/org-text/terms-and-conditions.view-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { combineLatest, filter, firstValueFrom, map, type Observable, of, switchMap, tap } from 'rxjs';
import { type TicketObstacle, TicketObstacleService } from './ticket-obstacle.service';
import { type FoundAccess, type TicketView, ticketView } from './ticket-view';

/**
 * The access is what a link is made from; `view` is what the user sees of the ticket, and what
 * `oneOfEach` compares.
 */
type FoundTicket = FoundAccess & { readonly view: TicketView };

export interface FoundTicketsView extends ActionState {
  readonly tickets: readonly FoundTicket[];
  /**
   * One of the objects in `tickets`, so it can be found there by identity.
   */
  readonly selected: FoundTicket;
  readonly obstacle?: TicketObstacle;
  readonly registerHelp: FormattedText;
  readonly termsAndConditions: TermsAndConditionsViewModel;
}

export type FoundTicketsEvent =
  | { readonly type: 'SELECT'; readonly index: number }
  | { readonly type: 'GO_ON'; readonly ticket: FoundTicket }
  | { readonly type: 'CHANGE_USER'; readonly obstacle: TicketObstacle };

export interface FoundTicketsParams {
  readonly found: readonly FoundAccess[];
  readonly authLink?: string;
}

@Injectable()
export class FoundTicketsViewModel {
  private readonly tickets = inject(TicketAccessService);
  private readonly organizations = inject(OrganizationService);
  private readonly orgTexts = inject(OrgTextService);
  private readonly terms = inject(TermsAndConditionsViewModelService);
  private readonly login = inject(LoginService);
  private readonly accounts = inject(AccountService);
  private readonly locales = inject(LocaleService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly obstacles = inject(TicketObstacleService);
  private readonly location = inject(Location);

  readonly params = new WidgetParams<FoundTicketsParams>();
  /**
   * Undefined until the user selects something; the first choice applies then. It is reset with
   * every new `found`, since an old index would point to an unrelated ticket.
   */
  private readonly state = new ViewState<{ readonly selected?: number }>({});
  private readonly goingOn = new UserAction();

  /** Emits once the events have been read. */
  readonly view: Observable<FoundTicketsView> = this.params.select('found').pipe(
    tap(() => this.state.update({ selected: undefined })),
    switchMap((found) => this.show(found)),
  );

  handle(event: FoundTicketsEvent): void {
    switch (event.type) {
      case 'SELECT':
        // Counts in the view's `tickets`, after merging, and not in `found`: if the first two of
        // three found tickets are equal, index 1 is the third one.
        this.state.update({ selected: event.index });
        return;
      case 'GO_ON':
        // A masked ticket first needs its e-mail address verified; any other can be started into
        // directly.
        this.goingOn.run(() => (event.ticket.ticket?.isMasked ? this.verify(event.ticket) : this.startInto(event.ticket)));
        return;
      case 'CHANGE_USER':
        void this.obstacles.changeUser(event.obstacle, this.location.path());
        return;
    }
  }

  /**
   * Needs at least one ticket, as the first is read without a check. The access by code comes
   * first and the map of events is read after it. Nothing is emitted while the map lacks the event
   * of any ticket, so each `ticketView` gets its event.
   */
  private show(found: readonly FoundAccess[]): Observable<FoundTicketsView> {
    return this.readByCode(found[0]!).pipe(
      switchMap(() =>
        combineLatest([
          this.organizations.organizationMap(new Set(found.map((it) => it.orgId)), true),
          this.login.isLoggedIn() ? this.accounts.accountSoon() : of(undefined),
        ]),
      ),
      filter(([events]) => found.every((it) => events.has(it.orgId))),
      switchMap(([events, account]) => {
        const locale = this.locales.acceptLanguage();
        const tickets = oneOfEach(found.map((it) => ({ ...it, view: ticketView(it.ticket ?? {}, events.get(it.orgId), locale) })));
        const first = firstChoice(tickets, account);
        // No selection becomes index -1, which no array has, so `first` is used; an index beyond
        // the end ends the same way.
        const selected = this.state.select('selected').pipe(map((index) => tickets[index ?? -1] ?? first));
        const orgId = selected.pipe(map((it) => it.orgId));
        return combineLatest([
          selected,
          selected.pipe(switchMap((it) => this.obstacles.of(it.orgId, it.ticket))),
          this.goingOn.state,
          orgId.pipe(switchMap((it) => this.orgTexts.registerHelp(it))),
          orgId.pipe(this.terms.view),
        ]).pipe(
          map(([selected, obstacle, goingOn, registerHelp, termsAndConditions]) => ({
            tickets,
            selected,
            obstacle,
            registerHelp,
            termsAndConditions,
            ...goingOn,
          })),
        );
      }),
    );
  }

  /** A join code also opens an event that is not public. */
  private readByCode({ orgAccess }: FoundAccess): Observable<unknown> {
    // The other kinds of access need no reading, but still have to emit once, or the `switchMap`
    // in `show` would never go on.
    return orgAccess.accessType === 'CONFERENCE_CODE'
      ? this.organizations.authorized({ conferenceCode: orgAccess.conferenceCode })
      : of(undefined);
  }

  /** Opens the next screen, or returns an error text. */
  private async startInto({ orgId, orgAccess, ticket }: FoundTicket): Promise<string | undefined> {
    // `authLink` is read at the moment of the click, so it is the current one and not that of the
    // time the view was built.
    const reply = await firstValueFrom(this.tickets.createHyperlink(orgId, orgAccess, this.params.value.authLink));
    if (!reply.success) return refusalWords(reply);
    // The new link is decoded before any navigation, because the sign-in screens take the decoded
    // object and only an invitation can be continued here.
    const hyperlink = decodeHyperlink(reply.hyperlink);
    if (hyperlink.action.actionType !== 'ORG_INVITE') return invalidLink;
    // A user who is logged in follows the link itself. Otherwise the ticket's address leads to
    // registration, and a ticket without one to the screen that asks for it.
    if (this.login.isLoggedIn()) await this.home.gotoHyperlinkAction(hyperlink.token);
    else if (ticket?.email) await this.routes.gotoRegisterEmail(ticket.email, hyperlink);
    else await this.routes.gotoTicketEmail(hyperlink);
    return undefined;
  }

  /** Like `startInto`, for a user who has only the ticket number. */
  private async verify({ orgTicketId }: FoundTicket): Promise<Outcome> {
    const reply = await firstValueFrom(this.tickets.sendTicketValidationEmail(`${orgTicketId}`));
    // `handle` calls this only for a masked ticket, and the assertion relies on such a ticket
    // having an `orgTicketId`.
    return reply.success ? () => this.routes.gotoResendTicketValidationEmail(orgTicketId!) : reply;
  }
}

/** An unused one for the next event: the user's own, because who buys for colleagues may have given one address for all. */
function firstChoice(tickets: readonly FoundTicket[], account?: AccountModel): FoundTicket {
  const unused = tickets.filter((it) => !it.view.isUsed);
  // Nothing is sorted here: the event of the first unused ticket counts as the next one, so the
  // order of the list matters. If all are used, the first ticket is taken.
  const [next = tickets[0]!] = unused;
  // Both names have to be equal, and the event has to be that of `next`; an own ticket for another
  // event does not win.
  const isOwn = ({ orgId, ticket }: FoundTicket) =>
    orgId === next.orgId && ticket?.firstName === account?.firstName && ticket?.lastName === account?.lastName;
  // With unused tickets of B and A for one event, A gets the second when logged in, and a newcomer
  // the first.
  return (account && unused.find(isOwn)) ?? next;
}

/** Nobody could tell several equal tickets of one person apart. */
function oneOfEach(tickets: readonly FoundTicket[]): readonly FoundTicket[] {
  // A Map keeps the place of a key that is set again, so a merged ticket stays where its first one
  // stood.
  const byLook = new Map<string, FoundTicket>();
  for (const ticket of tickets) {
    // Built from the view before a count is added, so a third equal ticket still matches the first
    // two.
    const look = JSON.stringify([ticket.orgId, ticket.view]);
    const equal = byLook.get(look);
    // The first ticket's access is kept and the count grows: one ticket has no added count, the
    // second equal one makes it 2, the third 3.
    byLook.set(look, equal ? { ...equal, view: { ...equal.view, count: (equal.view.count ?? 1) + 1 } } : ticket);
  }
  return [...byLook.values()];
}
