/*
 * Pins the requests of the note service to their exact form: each row has a url, the call that
 * leads to it and the expected body, with a product's catalogue inside its id.
 */
import { get, orgId, quayline, saw, wireFormat } from '../wire-format.testing';
import { OrgFavoriteId } from './favorite-note.api';
import { FavoriteNoteService } from './favorite-note.service';

wireFormat([
  [
    '/api/v2/favorite/org/read',
    () => get(FavoriteNoteService).favoriteNoteModelArray([OrgFavoriteId.of(saw)], true),
    { favoriteTypes: ['PRODUCT'], favoriteIds: ['tools:saw'] },
  ],
  [
    '/api/v2/favorite/org/update',
    () => get(FavoriteNoteService).update(OrgFavoriteId.of(quayline), { isVisited: true }),
    { orgId, favoriteType: 'VENDOR', favoriteId: 'quayline', isVisited: true },
  ],
]);
