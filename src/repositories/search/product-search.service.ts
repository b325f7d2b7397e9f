import { inject, Injectable } from '@angular/core';
import { type OrgCatalogId, OrgProductId, OrgSubMarkId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { BehaviorSubject, map, skip } from 'rxjs';
import { emptyProductSearchQuery, type ProductSearchQuery, searchApi, type SearchConfigJson, withDefaults } from './search.api';

/** Finds products of one catalogue. */
@Injectable({ providedIn: 'root' })
export class ProductSearchService {
  private readonly http = inject(HttpApiCallService);

  readonly config = new BehaviorSubject<SearchConfigJson | undefined>(undefined);

  readonly searchBuilder = searchBuilder(
    ({ orgId, catalogId }: OrgCatalogId, query: ProductSearchQuery, cursor) => {
      const request = { ...withDefaults(emptyProductSearchQuery, query), config: this.config.value, orgId, catalogId, cursor };
      return this.http.post(searchApi.products, request).pipe(
        map((reply) => {
          if (!reply.success) return reply;
          const results = reply.results.map(({ productId, score }) => ({
            orgProductId: OrgProductId.make(orgId, catalogId, productId),
            score,
          }));
          const subMarks = (reply.subMarks ?? []).map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId));
          return { ...reply, results, offered: { subMarks } };
        }),
      );
    },
    undefined,
    this.config.pipe(skip(1)),
  );
}
