import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map, type Observable } from 'rxjs';
import { SearchRelevance, searchRelevanceApi, searchRelevanceId, SearchRelevanceType } from './search-relevance.api';

/** How well an exhibitor fits a search text, in the judgement of the user. */
export interface VendorRelevance {
  readonly orgId: string;
  readonly searchRelevanceId: string;
  /** Both are absent until the user has judged. */
  readonly relevance?: SearchRelevance;
  readonly reason?: string;
}

/** Stores judgements of search results, by which the search is tuned. */
@Injectable({ providedIn: 'root' })
export class SearchRelevanceService {
  private readonly http = inject(HttpApiCallService);

  /** Emits once. */
  vendor({ orgId, vendorId }: OrgVendorId, searchTerm: string): Observable<Reply<{ readonly found: VendorRelevance }, string>> {
    return this.http.post(searchRelevanceApi.readMulti, { orgId, searchRelevanceType: 'VENDOR', searchTerm, resultIds: [vendorId] }).pipe(
      map((reply) => {
        if (!reply.success) return reply;
        const found = reply.foundById[vendorId];
        const id = found?.searchRelevanceId ?? searchRelevanceId(SearchRelevanceType.VENDOR, vendorId, searchTerm);
        const relevance = SearchRelevance.getValueOrUndefined(found?.relevance);
        return { success: true, found: { orgId, searchRelevanceId: id, relevance, reason: found?.reason } };
      }),
    );
  }

  save({ relevance, ...judgement }: Required<VendorRelevance>) {
    return this.http.post(searchRelevanceApi.upsert, { ...judgement, relevance: SearchRelevance.toJson(relevance) });
  }
}
