import { inject, Injectable } from '@angular/core';
import type { OrgCatalogId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { CLOCK_TOLERANCE, Once } from '@core/requests/once';
import { plainId } from '@core/store/declaration';
import { entityService } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { distinctUntilChanged, forkJoin, map, type Observable } from 'rxjs';
import { catalogApi } from '../catalog/catalog.api';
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
  reloadOn: [MessageType.CATALOG_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly catalogs = inject(CatalogService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly once = new Once();

  /** Undefined until they are known. */
  markLabels(orgId: string): Observable<TagLabels | undefined> {
    return this.markConfigModel(orgId, true).pipe(
      map((config) => (config?.isNormal() ? config.labels : undefined)),
      distinctUntilChanged(),
    );
  }

  /** Replaces the marks of a catalogue by those in an uploaded file. */
  update(orgCatalogId: OrgCatalogId, tempFileId: string, tempFileName: string) {
    const { orgId, catalogId } = orgCatalogId;
    const answer = this.once.post(tempFileId, replaceMarks, { orgId, catalogId, tempFileId, tempFileName }, () => {
      const start = this.time.now.getTime() - CLOCK_TOLERANCE;
      return () => this.replaced(orgCatalogId, tempFileName, start);
    });
    return followMutation(answer, (reply) => {
      this.catalogs.put(orgId, [reply.catalog], reply);
      this.put('', [reply.markConfig], reply);
    });
  }

  /** What there is if the marks were replaced after `start`, null if they were not, undefined if that cannot be read. */
  private replaced({ orgId, catalogId }: OrgCatalogId, filename: string, start: number) {
    return forkJoin([
      this.http.post(catalogApi.read, { orgId, catalogIdList: [catalogId], source: true }),
      this.http.post(markConfigApi.read, { orgId }),
    ]).pipe(
      map(([read, labels]) => {
        const answer = read.success ? read.catalogById[catalogId] : undefined;
        if (!answer?.success || !labels.success) return undefined;
        const { model: catalog } = answer;
        const isNew = catalog.markSelectFilename === filename && catalog.mtime > start;
        return isNew ? { success: true as const, catalog, markConfig: labels.markConfig } : null;
      }),
    );
  }
}
