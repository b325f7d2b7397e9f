/*
 * Keeps the invitation settings of each event as a model under the event's id, read and updated
 * through `inviteConfigApi`.
 */
import { Injectable } from '@angular/core';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { inviteConfigApi, InviteSendPolicy } from './invite.api';

/** How events send their invitations. */
@Injectable({ providedIn: 'root' })
export class InviteConfigService extends entityService({
  name: 'inviteConfig',
  id: plainId,
  api: inviteConfigApi,
  empty: { mtime: 0, attachIcal: false, isAutoBooking: false, isTicketEmbedded: false, sendPolicy: 'MANUAL', linkButton: [] },
  // The JSON does not contain the event's id, so it comes from the key. `mtime` is left out of the
  // model.
  model: ({ attachIcal, isAutoBooking, isTicketEmbedded, sendPolicy, linkButton }, orgId) => ({
    ...{ orgId, attachIcal, isAutoBooking, isTicketEmbedded, linkButton },
    sendPolicy: InviteSendPolicy.fromJson(sendPolicy),
  }),
}) {}
export type InviteConfigModel = ModelOf<InviteConfigService>;
