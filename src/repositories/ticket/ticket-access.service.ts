import { inject, Injectable } from '@angular/core';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { map, type Observable, of, switchMap } from 'rxjs';
import { type FindRequest, type OrgAccess, ticketAccessApi, type TicketFindResult } from './ticket-access.api';

/** Tickets as a way into events, also before the login. Each call emits once and never errors. */
@Injectable({ providedIn: 'root' })
export class TicketAccessService {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  /** The tickets of all pages. */
  find(request: FindRequest): Observable<Reply<TicketFindResult, string>> {
    return this.http.post(this.findCall(request), { onlyValidated: false, limit: 50, ...request }).pipe(
      switchMap((page) => {
        if (!page.success || page.resultType !== 'TICKET_LIST' || !page.more || !page.cursor) return of(page);
        return this.find({ ...request, cursor: page.cursor }).pipe(
          map((rest) =>
            rest.success && rest.resultType === 'TICKET_LIST' ? { ...rest, tickets: [...page.tickets, ...rest.tickets] } : rest,
          ),
        );
      }),
    );
  }

  /** Returns the token of an invitation link to the event. */
  createHyperlink(orgId: string, orgAccess: OrgAccess, authLink?: string) {
    const call = this.login.isLoggedIn() ? ticketAccessApi.createHyperlinkAuth : ticketAccessApi.createHyperlinkNoAuth;
    return this.http.post(call, { orgId, orgAccess, authLink });
  }

  /** Returns the ticket that an invitation link belongs to, if any. */
  ofHyperlink(hyperlink: string) {
    return this.http.post(ticketAccessApi.readHyperlink, { hyperlink });
  }

  /** Whether an invitation link belongs to a ticket that nobody has used yet. Its owner can pass it on. */
  hasFreeTicket(hyperlink: string): Observable<boolean> {
    return this.ofHyperlink(hyperlink).pipe(map((found) => found.success && !!found.ticket && !found.ticket.isUsed));
  }

  sendTicketListEmail(email: string, orgId?: string) {
    return this.http.post(ticketAccessApi.sendListEmail, { email, orgId });
  }

  sendTicketValidationEmail(orgTicketId: string) {
    return this.http.post(ticketAccessApi.sendValidationEmail, { orgTicketId });
  }

  private findCall({ text, onlyValidated }: FindRequest) {
    if (!this.login.isLoggedIn()) return ticketAccessApi.findNoAuth;
    return !text && onlyValidated ? ticketAccessApi.findOwn : ticketAccessApi.findAuth;
  }
}
