import { inject, Injectable } from '@angular/core';
import type { OrgMapLayerId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder, type SearchResults } from '@core/store/incremental-search';
import { defer, map, type Observable, tap } from 'rxjs';
import { type MapFeatureModel, MapFeatureService } from './map-feature.service';
import { type MapArea, mapSearchApi, type RangeJson } from './map.api';

/** Finds what lies in a part of a layer, as much as is worth showing at the zoom. */
@Injectable({ providedIn: 'root' })
export class MapSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly features = inject(MapFeatureService);
  private readonly areas = new Map<string, MapArea>();

  private readonly searchBuilder = searchBuilder(({ orgId, mapLayerId }: OrgMapLayerId, query: MapArea, cursor) =>
    this.http
      .post(mapSearchApi.search, { ...query, orgId, limit: 50, mapLayerId, cursor })
      .pipe(map((reply) => (reply.success ? { ...reply, results: this.features.put(orgId, reply.mapFeatures, reply) } : reply))),
  );

  /** Reads one page after another until all are there. The same area at another zoom is not searched again. */
  search(orgMapLayerId: OrgMapLayerId, queryId: string, area: MapArea): Observable<SearchResults<MapFeatureModel>> {
    return defer(() => {
      const key = `${orgMapLayerId}-${queryId}`;
      const last = this.areas.get(key);
      const wanted = last && isSame(last.x, area.x) && isSame(last.y, area.y) ? last : area;
      this.areas.set(key, wanted);
      const search = this.searchBuilder(orgMapLayerId, queryId);
      return search.start(wanted).pipe(tap(({ status }) => status === 'PARTIAL' && search.more()));
    });
  }
}

function isSame(a: RangeJson, b: RangeJson): boolean {
  return a.min === b.min && a.max === b.max;
}
