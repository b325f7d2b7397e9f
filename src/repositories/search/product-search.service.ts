import { inject, Injectable } from '@angular/core';
import { OrgCatalogId, OrgProductId, OrgSubMarkId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { map } from 'rxjs';
import { emptyProductQuery, ProductSearchQuery, searchApi, withDefaults } from './search.api';

/** Finds products of one catalogue. */
@Injectable({ providedIn: 'root' })
export class ProductSearchService {
  private readonly http = inject(HttpApiCallService);

  readonly searchBuilder = searchBuilder(({ orgId, catalogId }: OrgCatalogId, query: ProductSearchQuery, cursor) =>
    this.http.post(searchApi.products, { ...withDefaults(emptyProductQuery, query), orgId, catalogId, cursor }).pipe(
      map((reply) => {
        if (!reply.success) return reply;
        const results = reply.results.map(({ productId, score }) => ({
          orgProductId: OrgProductId.make(orgId, catalogId, productId),
          score,
        }));
        const subMarks = (reply.subMarks ?? []).map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId));
        return { ...reply, results, offered: { subMarks } };
      }),
    ),
  );

  main(orgCatalogId: OrgCatalogId) {
    return this.searchBuilder(orgCatalogId, 'main');
  }
}
