/*
 * Searches tickets by a typed text and leads on to the screen that fits the reply. A SEARCH event
 * first puts the text into `SigninStore`, then runs `findAndGoOn` as a `UserAction`, whose state
 * is merged with the start values of the fields into `view`. The outcome is either a refusal,
 * whose error is shown, or a function that navigates.
 */
import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { type ActionState, type Outcome, UserAction } from '@core/view-model/user-action';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { map, type Observable, of, switchMap } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface TicketSearchView extends ActionState {
  readonly email: string;
  readonly joinCode: string;
}

export type TicketSearchEvent = { readonly type: 'SEARCH'; readonly text: string } | { readonly type: 'USE_CODE' };

/** The view model of the screens that search tickets by an e-mail address or a code. */
@Injectable()
export class TicketSearchViewModel {
  private readonly tickets = inject(TicketAccessService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  /**
   * Read once, on creation: a stored address wins over that of the login, and later changes of the
   * store do not reach these values.
   */
  private readonly typed = {
    email: this.store.currentUser.email ?? inject(LoginService).email() ?? '',
    joinCode: this.store.currentUser.joinCode ?? '',
  };
  private readonly searching = new UserAction();

  readonly view: Observable<TicketSearchView> = this.searching.state.pipe(map((searching) => ({ ...this.typed, ...searching })));

  handle(event: TicketSearchEvent): void {
    switch (event.type) {
      case 'SEARCH':
        // The field still has it when the user comes back because nothing was found.
        this.store.updateUser(event.text.includes('@') ? { email: event.text } : { joinCode: event.text });
        this.searching.run(() => this.findAndGoOn(event.text));
        return;
      case 'USE_CODE':
        void this.routes.gotoSearchTicketCode();
        return;
    }
  }

  private findAndGoOn(text: string): Observable<Outcome> {
    // Read once, so that the search and the results screen get the same link.
    const { hyperlink } = this.store.currentUser;
    return this.tickets.find({ text, authLink: hyperlink?.token }).pipe(
      switchMap((reply): Observable<Outcome> => {
        if (!reply.success) {
          this.store.forgetRefusedLink(reply.reason);
          return of(reply);
        }
        // Only a count above 0 leads to an e-mail. A list, a code or a count of 0 opens the
        // results, which get the typed text and the link, not the reply.
        if (reply.resultType !== 'TICKET_COUNT' || !reply.nTickets) return of(() => this.routes.gotoSearchTicketResults(text, hyperlink));
        const showSent = () => this.routes.gotoResendTicketListEmail(text, reply.nTickets);
        // A refused sending is itself the outcome, so its error appears here and the screen stays.
        return this.tickets.sendTicketListEmail(text).pipe(map((sent) => (sent.success ? showSent : sent)));
      }),
    );
  }
}
