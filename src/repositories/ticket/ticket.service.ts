import { inject, Injectable } from '@angular/core';
import { OrgEventId, OrgProfileId, OrgTicketId, OrgVendorId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { searchBuilder } from '@core/store/incremental-search';
import { map, type Observable } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridState } from '../grid/grid-state.api';
import { Course } from '../organization/course';
import { ticketApi, type TicketCheckInMessage, type TicketSearchQuery } from './ticket.api';

/** The id from its text, as "expo-MIVORA-4711". Only the number can contain hyphens. */
export function parseTicketId(text: string): OrgTicketId {
  const [orgId = '', provider = '', ...number] = text.split('-');
  return OrgTicketId.make(orgId, provider, number.join('-'));
}

/** The tickets of events, for organisers. Other people read only their own. */
@Injectable({ providedIn: 'root' })
export class TicketService extends entityService({
  name: 'ticket',
  // Reads name tickets by their whole ids.
  id: { prototype: OrgTicketId.prototype, make: (...parts) => OrgTicketId.make(...(parts as [string, string, string])), ownPart: String },
  api: ticketApi,
  readRequest: (ids) => ({
    orgTicketIdList: ids.map(parseTicketId).map(({ orgId, provider, ticketId }) => ({ orgId, provider, ticketId })),
  }),
  pageSize: 50,
  empty: { orgId: '', provider: '', ticketId: '', isUsed: false },
  model: (json, orgTicketId) => {
    const { orgId, provider, ticketId } = orgTicketId;
    const { firstName, lastName } = json;
    return {
      orgTicketId,
      orgId,
      provider,
      ticketId,
      invoiceNumber: json.invoiceNumber || undefined,
      isMasked: json.isMasked ?? false,
      /** The kinds of the ticket; `ticketLabels` of the event has their names. */
      tickets: json.tickets ?? [],
      category: json.category || undefined,
      course: Course.fromJsonOr(json.course, undefined),
      eventIds: OrgEventId.addCommonOrgId(orgId, json.eventIds ?? []),
      vendorIds: OrgVendorId.addCommonOrgId(orgId, json.vendorIds ?? []),
      email: json.email || undefined,
      firstName: firstName ?? '',
      lastName: lastName ?? '',
      fullName: [firstName, lastName].filter(Boolean).join(' '),
      companyName: json.companyName ?? '',
      jobTitle: json.jobTitle ?? '',
      isUsed: json.isUsed,
      isJoined: json.isJoined ?? false,
      checkIns: (json.checkIns ?? []).map((time) => new Date(time)),
      orgProfileId: json.profileId ? OrgProfileId.make(orgId, json.profileId) : undefined,
    };
  },
  reloadOn: [
    MessageType.CHECK_IN,
    // Check-ins to a session name no ticket.
    ({ orgTicketId }: Partial<TicketCheckInMessage>) => (orgTicketId ? [parseTicketId(orgTicketId)] : []),
  ],
}) {
  private readonly http = inject(HttpApiCallService);

  /** Finds tickets by their numbers and holders: `searchBuilder(orgId, 'ticket-list').start({ text, isLocal: true, limit: 20 })`. */
  readonly searchBuilder = searchBuilder(
    (orgId: string, { text, isLocal = null, limit = 50 }: TicketSearchQuery, cursor) =>
      this.http
        .post(ticketApi.search, { orgId, text, isLocal, limit, cursor })
        .pipe(map((reply) => (reply.success ? { ...reply, results: this.put(orgId, reply.orgTickets, reply) } : reply))),
    (found: readonly TicketModel[]) => this.current(found),
  );

  /** A page of the organisers' table, with its tickets as they change; undefined on failure. */
  grid(orgId: string, state: GridState): Observable<GridPage<TicketModel> | undefined> {
    return this.http
      .post(ticketApi.grid, { orgId, state })
      .pipe(gridPage((reply) => this.current(this.put(orgId, reply.orgTickets, reply))));
  }
}

export type TicketModel = ModelOf<TicketService>;
