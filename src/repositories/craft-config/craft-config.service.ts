/*
 * Declares the store of craft configurations, keyed by event, role and craft, with its reading,
 * listing and updating derived from `craftConfigApi`.
 */
import { Injectable } from '@angular/core';
import { OrgCraftId } from '@core/ids/org-ids';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { emptyMultiConfig, multiConfigSource, readMultiConfig } from '../organization/tag-select/multi-config';
import { craftConfigApi } from './craft-config.api';

/** The properties ("crafts") by which the exhibitors of a role are classified. */
@Injectable({ providedIn: 'root' })
export class CraftConfigService extends entityService({
  name: 'craftConfig',
  id: OrgCraftId,
  api: craftConfigApi,
  empty: { ...emptyMultiConfig, vendorRoleId: '', craftId: '' },
  // The reader's fields are spread last, so one named `orgCraftConfigId` would replace the id.
  model: (json, orgCraftConfigId) => ({ orgCraftConfigId, ...readMultiConfig(json) }),
  source: multiConfigSource,
  // `localeCompare` orders by language rules, not by code units: "apple" comes before "Zebra".
  sort: (a, b) => a.select.title.localeCompare(b.select.title),
}) {
  craftConfigArray(ids: readonly OrgCraftId[], load: boolean) {
    return this.craftConfigModelArray(ids, load);
  }
}

export type CraftConfigModel = ModelOf<CraftConfigService>;
