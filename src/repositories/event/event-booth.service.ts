import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { followMutation } from '@core/store/mutation';
import { BoothChange, BoothCreation, BoothQuery, eventBoothApi } from './event-booth.api';
import { EventModel, EventService } from './event.service';

/** The slots that people book with exhibitors, to meet them at their booth or in a video call. Each slot is a calendar event. */
@Injectable({ providedIn: 'root' })
export class EventBoothService {
  private readonly http = inject(HttpApiCallService);
  private readonly events = inject(EventService);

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
        .pipe(map((reply) => (reply.success ? { ...reply, results: this.events.put(orgId, reply.events, reply) } : undefined))),
    (found: readonly EventModel[]) => this.events.current(found),
  );
}
