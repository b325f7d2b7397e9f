import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map } from 'rxjs';
import { OrgAccess, ticketApi } from './ticket.api';

/** The tickets that lead into events, also before the login. Each call answers once, and never with an error. */
@Injectable({ providedIn: 'root' })
export class TicketService {
  private readonly http = inject(HttpApiCallService);

  ticket(orgTicketId: string) {
    return this.http
      .post(ticketApi.read, { orgTicketIdList: [orgTicketId] })
      .pipe(map((reply) => (reply.success ? (reply.ticketById[orgTicketId] ?? { success: false as const }) : reply)));
  }

  /** For an e-mail address, a ticket's number or a join code. `authLink` is the token of a link that proves the address. */
  find(text: string, authLink?: string) {
    return this.http.post(ticketApi.find, { text, authLink });
  }

  /** Answers the token of an invitation that lets its owner in. */
  createHyperlink(orgId: string, orgAccess: OrgAccess, authLink?: string) {
    return this.http.post(ticketApi.createHyperlink, { orgId, orgAccess, authLink });
  }

  sendTicketListEmail(email: string) {
    return this.http.post(ticketApi.sendListEmail, { email });
  }

  sendTicketValidationEmail(orgTicketId: string) {
    return this.http.post(ticketApi.sendValidationEmail, { orgTicketId });
  }
}
