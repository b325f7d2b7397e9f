/*
 * Keeps the sub-mark configurations of an organisation in the shared entity store, with the
 * conversion of the JSON left to the multi-config helpers. Each model also carries its own id,
 * which `listCatalog` needs to pick out one catalogue.
 */
import { Injectable } from '@angular/core';
import { type OrgCatalogId, OrgSubMarkId } from '@core/ids/org-ids';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { StatusArray } from '@core/store/status-array';
import { map, type Observable } from 'rxjs';
import { emptyMultiConfig, multiConfigSource, readMultiConfig } from '../organization/tag-select/multi-config';
import { subMarkConfigApi } from './sub-mark-config.api';

/** The further properties ("sub-marks") by which the products of a catalogue are classified. */
@Injectable({ providedIn: 'root' })
export class SubMarkConfigService extends entityService({
  name: 'subMarkConfig',
  id: OrgSubMarkId,
  api: subMarkConfigApi,
  empty: { ...emptyMultiConfig, catalogId: '', subMarkId: '' },
  model: (json, orgSubMarkConfigId) => ({ orgSubMarkConfigId, ...readMultiConfig(json) }),
  source: multiConfigSource,
  sort: (a, b) => a.select.title.localeCompare(b.select.title),
}) {
  subMarkConfigArray(ids: readonly OrgSubMarkId[], load: boolean) {
    return this.subMarkConfigModelArray(ids, load);
  }

  /**
   * The list request knows only the organisation, so all its configurations are loaded and then
   * filtered here. The ids are compared with `===`, which relies on equal catalogue ids being
   * identical values.
   */
  listCatalog(orgCatalogId: OrgCatalogId, load: boolean): Observable<StatusArray<SubMarkConfigModel>> {
    return this.list(orgCatalogId.orgId, load).pipe(
      map((configs) => configs.filter(({ orgSubMarkConfigId }) => orgSubMarkConfigId.orgCatalogId === orgCatalogId)),
    );
  }
}

export type SubMarkConfigModel = ModelOf<SubMarkConfigService>;
