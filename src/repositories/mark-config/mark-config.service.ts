import { inject, Injectable } from '@angular/core';
import { OrgCatalogId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { plainId } from '@core/store/declaration';
import { entityService, ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { distinctUntilChanged, map, Observable } from 'rxjs';
import { CatalogService } from '../catalog/catalog.service';
import { TagLabels } from '../organization/tag-select/tag-labels';
import { markConfigApi, replaceMarks } from './mark-config.api';

/** What events call the marks of their catalogues. */
@Injectable({ providedIn: 'root' })
export class MarkConfigService extends entityService({
  name: 'markConfig',
  id: plainId,
  api: markConfigApi,
  empty: { orgId: '', mtime: 0, labels: {} },
  model: ({ labels }) => ({ labels: TagLabels.fromJson(labels) }),
  isCached: true,
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly catalogs = inject(CatalogService);

  markLabels(orgId: string): Observable<TagLabels | undefined> {
    return this.markConfigModel(orgId, true).pipe(
      map((config) => config?.labels),
      distinctUntilChanged(),
    );
  }

  /** Replaces the marks of a catalogue by those in an uploaded file. */
  update(orgCatalogId: OrgCatalogId, tempFileId: string, tempFileName: string) {
    const { orgId, catalogId } = orgCatalogId;
    return followMutation(
      this.http.post(replaceMarks, { orgId, catalogId, tempFileId, tempFileName }),
      (reply) => {
        this.catalogs.put(orgId, [reply.catalog], reply);
        this.put('', [reply.markConfig], reply);
      },
      () => {
        // The backend may have replaced them although its response was lost.
        this.catalogs.reload([orgCatalogId]);
        this.reload([orgId]);
      },
    );
  }
}

export type MarkConfigModel = ModelOf<MarkConfigService>;
