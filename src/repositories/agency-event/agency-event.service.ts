/*
 * Keeps an agency's events in a store that `entityService` builds from the options below: how JSON
 * becomes a list entry or a whole event, what requests contain and how entries are sorted. A
 * change message or a sent form makes the store reload the events concerned.
 */
import { inject, Injectable } from '@angular/core';
import { AgencyOrgId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation, type Mutation } from '@core/store/mutation';
import type { Observable } from 'rxjs';
import { agencyEventDates, agencyEventProjection, readAgencyEvent, startOf } from './agency-event-model';
import { agencyEventApi } from './agency-event.api';

/** The events of an agency, as its administrators edit them. */
@Injectable({ providedIn: 'root' })
export class AgencyEventService extends entityService({
  name: 'agencyEvent',
  id: AgencyOrgId,
  api: agencyEventApi,
  empty: { orgId: '', mtime: 0, occursBegin: 1, occursEnd: 0, formMtime: null },
  projection: (json, agencyOrgId) => ({
    ...agencyEventProjection(json, agencyOrgId.orgId),
    agencyOrgId,
    occurs: agencyEventDates(json),
  }),
  // Tests for the key and not its value, as a read may bring null. Entries from a list lack the
  // key and so get no model.
  model: (json, { orgId }) => ('formMtime' in json ? readAgencyEvent(json, orgId) : undefined),
  readRequest: (orgIdList) => ({ orgIdList }),
  request: () => (agencyId) => ({ agencyId }),
  // Those that wait for a decision come first.
  sort: (a, b) => Number(b.needsApproval) - Number(a.needsApproval) || startOf(a) - startOf(b),
  pageSize: 1000,
}) {
  private readonly http = inject(HttpApiCallService);

  constructor() {
    super();
    // The message has only an `orgId`, while ids here also contain the agency, so the events are
    // found by comparing that part.
    inject(IncomingMessageService).on(MessageType.ORG_CHANGE, (change: { readonly orgId: string }) =>
      this.reload(({ orgId }) => orgId === change.orgId),
    );
  }

  /** Asks people to check what the agency says about the event, and to submit changes. */
  sendForm(id: AgencyOrgId, recipients: readonly string[]): Observable<Mutation> {
    const { agencyId, orgId } = id;
    // The answer does not contain the event, so it is reloaded after a success.
    return followMutation(this.http.post(agencyEventApi.sendForm, { agencyId, orgId, recipients }), () => this.reload([id]));
  }
}

export type AgencyEventProjection = ModelOf<AgencyEventService, 'projection'>;
export type AgencyEventModel = ModelOf<AgencyEventService>;
