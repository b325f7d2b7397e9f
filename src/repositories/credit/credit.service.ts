import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { type BudgetJson, creditApi } from './credit.api';

const budget = ({ initial, remaining }: BudgetJson = {}) => ({ initial: initial ?? undefined, remaining: remaining ?? undefined });

/** The user's own credit in events. */
@Injectable({ providedIn: 'root' })
export class CreditService extends entityService({
  name: 'credit',
  id: plainId,
  api: creditApi,
  empty: { mtime: 0 },
  model: ({ enrollment, voteVendor }) => ({ enrollment: budget(enrollment), voteVendor: budget(voteVendor) }),
  reloadOn: [MessageType.CREDIT_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {
  private readonly http = inject(HttpApiCallService);

  /** The budget for seats, from a new request: right after a change, the stored one is still outdated. Emits once. */
  enrollmentBudgetNow(orgId: string): Observable<BudgetJson | undefined> {
    return this.http.post(creditApi.read, { orgId }).pipe(map((reply) => (reply.success ? reply.credit.enrollment : undefined)));
  }
}
export type CreditModel = ModelOf<CreditService>;
