/*
 * Serves favourite records from a cached entity store, and writes changes to them through the
 * backend. The record that answers a change is put into the same store, where those who read it
 * find the new state.
 */
import { inject, Injectable } from '@angular/core';
import { OrgFavoriteId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { decodeIdAndType, favoriteRecordApi, FavoriteRecordChanges } from './favorite-record.api';

/** Favourites as single records, with a note and whether the user has visited them. To mark favourites, screens use `FavoriteService`. */
@Injectable({ providedIn: 'root' })
export class FavoriteRepoService extends entityService({
  name: 'favorite',
  id: OrgFavoriteId,
  api: favoriteRecordApi,
  empty: { key: '', mtime: 0 },
  // Type and id come from the key passed beside the record, so they do not depend on what the
  // record holds.
  model: ({ isFavorite = false, isVisited = false, note = '' }, { key }) => ({ ...decodeIdAndType(key), isFavorite, isVisited, note }),
  readRequest: (keys) => {
    // Both lists are made from one array, so a type and its id share an index.
    const ids = keys.map(decodeIdAndType);
    return { favoriteTypes: ids.map((it) => it.favoriteType), favoriteIds: ids.map((it) => it.favoriteId) };
  },
  pageSize: 100,
  isCached: true,
}) {
  private readonly http = inject(HttpApiCallService);

  /** Takes the changed fields only. */
  update({ orgId, key }: OrgFavoriteId, changes: FavoriteRecordChanges) {
    const answer = this.http.post(favoriteRecordApi.change, { orgId, ...decodeIdAndType(key), ...changes });
    // One record is put, so one model comes back.
    return followMutation(answer, (reply) => this.put(orgId, [reply.favorite], reply)[0]!);
  }
}
