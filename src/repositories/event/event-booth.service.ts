import { inject, Injectable } from '@angular/core';
import { combineLatest, ignoreElements, map, merge, type Observable, tap } from 'rxjs';
import { type OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { searchBuilder } from '@core/store/incremental-search';
import { followMutation } from '@core/store/mutation';
import { StatusArray } from '@core/store/status-array';
import { boothEventTypes } from '../organization/event-type';
import {
  type BoothChange,
  type BoothChangeMessage,
  type BoothCreation,
  type BoothQuery,
  BoothQueryFilter,
  eventBoothApi,
} from './event-booth.api';
import { EventState } from './event-readers';
import { type EventModel, EventService } from './event.service';

/** The slots that people book with exhibitors, to meet them at their booth or in a video call. Each slot is a calendar event. */
@Injectable({ providedIn: 'root' })
export class EventBoothService {
  private readonly http = inject(HttpApiCallService);
  private readonly events = inject(EventService);
  private readonly online = inject(OnlineFacade);
  private readonly failedReads = inject(FailedReadsService);

  constructor() {
    const login = inject(LoginService);
    inject(IncomingMessageService).on(MessageType.VENDOR_EVENT_BOOTH, ({ orgId, vendorId, eventIds, iAmAdmin }: BoothChangeMessage) => {
      if (iAmAdmin || login.isAdmin()) this.adminRead(OrgVendorId.make(orgId, vendorId), eventIds);
    });
  }

  /** Reads slots for the exhibitor's admins, who see those of others as well. */
  private adminRead({ orgId, vendorId }: OrgVendorId, eventIdArray: readonly string[]): void {
    const read = () => this.http.post(eventBoothApi.adminRead, { orgId, vendorId, eventIdArray });
    this.failedReads.untilAnswered(read).subscribe((reply) => {
      if (!reply.success) return;
      const answers = Object.entries(reply.eventById);
      const found = answers.flatMap(([, answer]) => (answer.success ? answer.model : []));
      this.events.put('', found, reply);
      this.events.reload(answers.flatMap(([eventId, { success }]) => (success ? [] : eventId))); // the model then says why
    });
  }

  booth({ eventId }: OrgEventId): Observable<EventModel | undefined> {
    return this.events.eventModel(eventId, true);
  }

  /** Returns the id of the new event. */
  createBooth({ orgId, vendorId }: OrgVendorId, creation: BoothCreation) {
    const answer = this.http.post(eventBoothApi.create, { orgId, vendorId, ...creation });
    return followMutation(answer, (reply) => {
      if (reply.event) this.events.put(orgId, [reply.event], reply);
      return reply.eventId;
    });
  }

  /** The exhibitor confirms, rejects or moves a slot, or assigns a staff member. */
  updateBooth({ orgId, eventId }: OrgEventId, vendor: OrgVendorId, change: BoothChange) {
    const [vendorId = ''] = OrgVendorId.removeCommonOrgId(orgId, [vendor]);
    return this.events.updateBy(eventBoothApi.update, eventId, { orgId, vendorId, ...change });
  }

  /** Finds an exhibitor's slots. */
  readonly boothQueryBuilder = searchBuilder(
    ({ orgId, vendorId }: OrgVendorId, query: BoothQuery, cursor) =>
      this.http
        .post(eventBoothApi.query, { orgId, vendorId, ...query, cursor })
        .pipe(map((reply) => (reply.success ? { ...reply, results: this.events.put(orgId, reply.events, reply) } : reply))),
    (found: readonly EventModel[]) => this.events.current(found),
  );

  /** The slots that were booked with an exhibitor, for its admins: what the filter finds, and what is booked meanwhile, except cancelled ones. */
  boothsOf(orgVendorId: OrgVendorId, queryFilter: BoothQueryFilter): Observable<StatusArray<EventModel>> {
    const search = this.boothQueryBuilder(orgVendorId, queryFilter);
    const furtherPages = search.results().pipe(tap(({ status }) => status === 'PARTIAL' && search.more()));
    // Nobody is told of what was booked during an outage, or before this list was opened again.
    const anew = this.online.connectedAt.pipe(tap(() => search.restart()));
    const slots = search.start({ queryFilter: BoothQueryFilter.toJson(queryFilter) });
    const found = merge(anew.pipe(ignoreElements()), slots, furtherPages.pipe(ignoreElements()));
    const isOfVendor = (it: EventModel) =>
      it.orgVendorId === orgVendorId && boothEventTypes.includes(it.eventType) && it.eventState !== EventState.CANCELED;
    return combineLatest([found, this.events.held('')]).pipe(map(([{ status }, held]) => new StatusArray(held.filter(isOfVendor), status)));
  }

  /** For a retry by the user. */
  retryBoothsOf(orgVendorId: OrgVendorId, queryFilter: BoothQueryFilter): void {
    this.boothQueryBuilder(orgVendorId, queryFilter).more();
  }
}
