import { inject, Injectable } from '@angular/core';
import type { OrgTicketId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { inDoubt } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { Once } from '@core/requests/once';
import { OnlineFacade } from '@core/requests/online.facade';
import { followMutation } from '@core/store/mutation';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { MINUTE, SECOND } from '@core/time/time-units';
import { filter, first, map, type Observable, scan, startWith, Subject, switchMap, timer } from 'rxjs';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { eventToday } from '../organization/event-days';
import { OrganizationService } from '../organization/organization.service';
import { ticketApi, type TicketCheckInMessage, type TicketIdJson } from './ticket.api';
import { parseTicketId, TicketService } from './ticket.service';

/** The ticket that somebody shows at the entrance, or one that was picked from the list. */
export type TicketCheckIn = { readonly orgId: string; readonly code: string } | { readonly orgTicketId: OrgTicketId };

type TicketNumber = Pick<TicketIdJson, 'orgId' | 'ticketId'>;

export interface TicketCheckInCount {
  /** How many participants were let in. */
  readonly checkIns: number;
  /** How many there are. */
  readonly participants: number;
}

/** Lets people into events by their tickets, and counts them. */
@Injectable({ providedIn: 'root' })
export class TicketCheckInService {
  private readonly http = inject(HttpApiCallService);
  private readonly tickets = inject(TicketService);
  private readonly profiles = inject(OrgProfileService);
  private readonly events = inject(OrganizationService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly connectedAt = inject(OnlineFacade).connectedAt;
  private readonly failedReads = inject(FailedReadsService);
  private readonly once = new Once(MINUTE); // later, it is another entry
  /** The check-ins under way, by ticket. */
  private readonly running = new Map<string, ReturnType<TicketCheckInService['letIn']>>();
  /** How many entries of a ticket this device has heard of. */
  private readonly known = new Map<string, number>();
  private readonly messages = new Subject<Partial<TicketCheckInMessage>>();

  constructor() {
    inject(IncomingMessageService).on(MessageType.CHECK_IN, (message: Partial<TicketCheckInMessage>) => {
      if (message.orgTicketId) this.hear(parseTicketId(message.orgTicketId), message.checkInCount);
      this.messages.next(message);
    });
  }

  /**
   * Lets somebody in. Check-ins run side by side, and each returns its own result. An error without a `reason` means that the backend
   * could not be reached: the ticket may be good. While an answer is awaited, and after a lost or late one, whoever is in is not let in again.
   */
  checkIn(data: TicketCheckIn) {
    const shown = 'code' in data ? { orgId: data.orgId, ticketId: data.code } : data.orgTicketId;
    const ticket = keyOf(shown);
    const running = this.running.get(ticket);
    if (running) return running;
    const end = () => this.running.get(ticket) === entry && this.running.delete(ticket);
    const doubt = inDoubt().subscribe(end); // another attempt then looks whether the person is in
    const entry = this.letIn(data, shown);
    this.running.set(ticket, entry);
    entry.subscribe({ complete: () => (doubt.unsubscribe(), end()) });
    return entry;
  }

  private letIn(data: TicketCheckIn, shown: TicketNumber) {
    const request = 'code' in data ? data : { orgTicketId: `${data.orgTicketId}` };
    const answer = this.once.post(keyOf(shown), ticketApi.checkIn, request, () => {
      const known = this.known.get(keyOf(shown)) ?? 0;
      const start = this.time.now.getTime() - 5 * SECOND; // not all clocks of the backend need to be equal
      return () => this.entry(shown, known, start);
    });
    return followMutation(answer, (reply) => {
      const { orgId } = reply.ticket;
      const ticket = this.tickets.put(orgId, [reply.ticket], reply)[0]!;
      this.hear(ticket, ticket.checkIns.length);
      const orgProfile = reply.profile && this.profiles.put(orgId, [reply.profile], reply)[0];
      /** How often the ticket has been let in today. */
      const dailyCount = reply.dailyCount ?? ticket.checkIns.length;
      return { ticket, orgProfile, dailyCount };
    });
  }

  /** How many were let in during the period: read now, after each reconnection and every five minutes, and raised by each first entry. */
  checkInCount(orgId: string, period: Period): Observable<TicketCheckInCount> {
    const firstEntries = this.messages.pipe(filter((it) => it.dailyCount === 1 && !!it.orgTicketId?.startsWith(`${orgId}-`)));
    return this.connectedAt.pipe(
      switchMap(() => timer(0, 5 * MINUTE)),
      switchMap(() => this.failedReads.untilAnswered(() => this.http.post(ticketApi.checkInCount, { orgId, period: period.toJson() }))),
      filter((reply) => reply.success),
      switchMap(({ checkIns, participants }) =>
        firstEntries.pipe(
          scan((count) => count + 1, checkIns),
          startWith(checkIns),
          map((count) => ({ checkIns: count, participants })),
        ),
      ),
    );
  }

  private hear(ticket: TicketNumber, count = 0): void {
    this.known.set(keyOf(ticket), Math.max(count, this.known.get(keyOf(ticket)) ?? 0));
  }

  /** The ticket if it was let in after `start`, by none of the `known` entries, null if not, undefined if that cannot be read. */
  private entry(shown: TicketNumber, known: number, start: number) {
    const { orgId, ticketId: text } = shown;
    return this.http.post(ticketApi.search, { orgId, text, isLocal: null, limit: 50, cursor: null }).pipe(
      switchMap((reply) =>
        this.events.organizationModel(orgId, true).pipe(
          first((event) => !!event),
          map((event) => {
            if (!reply.success) return undefined;
            const ticket = reply.orgTickets.find((it) => keyOf(it) === keyOf(shown));
            const times = ticket?.checkIns?.map((time) => new Date(time)) ?? [];
            if (!ticket || !times.slice(known).some((time) => time.getTime() > start)) return null;
            const today = eventToday(event!, times.at(-1)!);
            return { success: true as const, ticket, dailyCount: times.filter((time) => eventToday(event!, time).equals(today)).length };
          }),
        ),
      ),
    );
  }
}

/** Codes are read in small letters, too. */
function keyOf({ orgId, ticketId }: TicketNumber): string {
  return `${orgId}-${ticketId.toUpperCase()}`;
}
