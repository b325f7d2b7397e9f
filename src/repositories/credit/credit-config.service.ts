/*
 * Keeps one credit configuration per event, under the event's plain id. A `CREDIT_CHANGE` message
 * carries an `orgId`, which names the configuration to load again.
 */
import { Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { readCreditConfig } from './credit-price';
import { creditConfigApi } from './credit.api';

/** What events give to their participants in credits, and what these pay for. */
@Injectable({ providedIn: 'root' })
export class CreditConfigService extends entityService({
  name: 'creditConfig',
  id: plainId,
  api: creditConfigApi,
  empty: { mtime: 0 },
  // Has to accept a record without any settings, since `empty` holds nothing but `mtime`.
  model: (json, orgId) => readCreditConfig(json, orgId),
  reloadOn: [MessageType.CREDIT_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {}
export type CreditConfigModel = ModelOf<CreditConfigService>;
