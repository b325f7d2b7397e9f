import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { Changes, JsonOf } from '../json-fields';
import { readCreditConfig } from './credit-price';
import { type BudgetJson, creditApi, creditConfigApi } from './credit.api';

const budget = ({ initial, remaining }: BudgetJson = {}) => ({ initial: initial ?? undefined, remaining: remaining ?? undefined });

@Injectable({ providedIn: 'root' })
class CreditStore extends entityService({
  name: 'credit',
  id: plainId,
  api: creditApi,
  empty: { mtime: 0 },
  model: ({ enrollment, voteVendor }) => ({ enrollment: budget(enrollment), voteVendor: budget(voteVendor) }),
  reloadOn: [MessageType.CREDIT_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {}
export type CreditModel = ModelOf<CreditStore>;

@Injectable({ providedIn: 'root' })
class CreditConfigStore extends entityService({
  name: 'creditConfig',
  id: plainId,
  api: creditConfigApi,
  empty: { mtime: 0 },
  model: (json, orgId) => readCreditConfig(json, orgId),
  reloadOn: [MessageType.CREDIT_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {}
export type CreditConfigModel = ModelOf<CreditConfigStore>;

/** The credits that an event gives to its participants. */
@Injectable({ providedIn: 'root' })
export class CreditService {
  private readonly http = inject(HttpApiCallService);
  private readonly credits = inject(CreditStore);
  private readonly configs = inject(CreditConfigStore);

  /** The user's own credit. */
  credit(orgId: string, load: boolean): Observable<CreditModel | undefined> {
    return this.credits.creditModel(orgId, load);
  }

  reload(orgId: string): void {
    this.credits.reload([orgId]);
  }

  /** The user's budget for seats, from a new request: right after a change, `credit` is still outdated. Emits once. */
  enrollmentBudgetNow(orgId: string): Observable<BudgetJson | undefined> {
    return this.http.post(creditApi.read, { orgId }).pipe(map((reply) => (reply.success ? reply.credit.enrollment : undefined)));
  }

  config(orgId: string, load: boolean): Observable<CreditConfigModel | undefined> {
    return this.configs.creditConfigModel(orgId, load);
  }

  reloadConfig(orgId: string): void {
    this.configs.reload([orgId]);
  }

  updateConfig(orgId: string, changes: Changes<JsonOf<typeof readCreditConfig>>) {
    return this.configs.update(orgId, changes);
  }
}
