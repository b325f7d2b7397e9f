import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { map } from 'rxjs';
import { OrgAccess, ticketApi } from './ticket.api';

/** Tickets for events, also before the login. Each call emits once and never errors. */
@Injectable({ providedIn: 'root' })
export class TicketService {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  ticket(orgTicketId: string) {
    const [orgId = '', provider = '', ...number] = orgTicketId.split('-'); // only the number can contain hyphens
    return this.http
      .post(ticketApi.read, { orgTicketIdList: [{ orgId, provider, ticketId: number.join('-') }] })
      .pipe(map((reply) => (reply.success ? (reply.ticketById[orgTicketId] ?? { success: false as const }) : reply)));
  }

  /** Searches by e-mail address, ticket number or join code. `authLink` is the token of a link that verifies the e-mail address. */
  find(text: string, authLink?: string) {
    return this.http.post(this.login.isLoggedIn() ? ticketApi.findAuth : ticketApi.findNoAuth, { text, authLink });
  }

  /** Returns the token of an invitation link to the event. */
  createHyperlink(orgId: string, orgAccess: OrgAccess, authLink?: string) {
    const call = this.login.isLoggedIn() ? ticketApi.createHyperlinkAuth : ticketApi.createHyperlinkNoAuth;
    return this.http.post(call, { orgId, orgAccess, authLink });
  }

  sendTicketListEmail(email: string) {
    return this.http.post(ticketApi.sendListEmail, { email });
  }

  sendTicketValidationEmail(orgTicketId: string) {
    return this.http.post(ticketApi.sendValidationEmail, { orgTicketId });
  }
}
