/*
 * Declares the store service through which agencies are read by id, and read again when an
 * AGENCY_CHANGE message names their id. One record yields two views: a model for everybody, and a
 * source for those to whom the backend shows the administrators.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { StatusArray } from '@core/store/status-array';
import { FilofaxService } from '../filofax/filofax.service';
import { ownModels } from '../filofax/own-models';
import { agencyApi, readAgency } from './agency.api';

/** The companies that run several events. */
@Injectable({ providedIn: 'root' })
export class AgencyService extends entityService({
  name: 'agency',
  id: plainId,
  api: agencyApi,
  empty: { agencyId: '', mtime: 0 },
  // The spread comes first, so that the id and the name below it win over what readAgency returns.
  model: (json) => ({
    ...readAgency(json, ''),
    agencyId: json.agencyId,
    name: json.name || $localize`:@@agency.no_name:No name`,
  }),
  // A record without admins gives no source, so that a missing list is not taken for an empty one.
  source: (json) => (json.admins ? readAgency.source(json, '') : undefined),
  isCached: true,
  reloadOn: [MessageType.AGENCY_CHANGE, ({ agencyId }: { agencyId: string }) => [agencyId]],
}) {
  private readonly filofax = inject(FilofaxService);

  /** The user's own agencies, without deleted or inaccessible ones. */
  allNormal(load: boolean): Observable<StatusArray<AgencyModel>> {
    return ownModels(this.filofax.agencies(), (ids) => this.agencyModelArray(ids, load));
  }
}

export type AgencyModel = ModelOf<AgencyService>;
export type AgencySource = ModelOf<AgencyService, 'source'>;
