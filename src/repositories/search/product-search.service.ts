import { inject, Injectable } from '@angular/core';
import { OrgCatalogId, OrgProductId, OrgSubMarkId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { IncrementalSearch } from '@core/store/incremental-search';
import { memoizeSelector } from '@core/store/memoize-selector';
import { map } from 'rxjs';
import { ProductSearchQuery, searchApi } from './search.api';

/** Finds products of one catalogue. */
@Injectable({ providedIn: 'root' })
export class ProductSearchService {
  private readonly http = inject(HttpApiCallService);

  readonly searchBuilder = memoizeSelector(
    { nargs: 2, arg: 'object', limit: 20 },
    ({ orgId, catalogId }: OrgCatalogId, _queryId: string) =>
      new IncrementalSearch((query: ProductSearchQuery, cursor: string | null) =>
        this.http.post(searchApi.products, { ...query, orgId, catalogId, cursor }).pipe(
          map((reply) => {
            if (!reply.success) return undefined;
            const { results, subMarks } = reply;
            return {
              ...reply,
              results: results.map(({ productId, score }) => ({ orgProductId: OrgProductId.make(orgId, catalogId, productId), score })),
              offered: { subMarks: subMarks.map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId)) },
            };
          }),
        ),
      ),
  );

  main(orgCatalogId: OrgCatalogId) {
    return this.searchBuilder(orgCatalogId, 'main');
  }
}
