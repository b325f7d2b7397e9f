import {
  favoriteNoteApi,
  type FavoriteNoteJson,
  type FavoriteType,
  partsOfKey,
} from '../../../src/repositories/favorite/favorite-note.api';
import { clock } from '../../server/clock';
import { type Caller, on } from '../../server/protocol';
import { findEvent } from '../events/event-access';

/** Notes are stored per account. They stay when the star is taken away. */
export type FavoriteNote = FavoriteNoteJson & { readonly id: string };

/** Also of what has no notes yet. */
function noteOf({ account, world }: Caller, favoriteType: FavoriteType, favoriteId: string): FavoriteNote {
  const id = `${account.id}-${favoriteType}:${favoriteId}`;
  return world.favoriteNote.get(id) ?? { id, favoriteType, favoriteId, isVisited: false, note: '', mtime: 0 };
}

function shown({ id: _, ...note }: FavoriteNote): FavoriteNoteJson {
  return note;
}

on(favoriteNoteApi.read, ['LOGIN'], ({ favoriteTypes, favoriteIds }, caller) => {
  const keys = favoriteIds.map((id, i) => `${favoriteTypes[i]}:${id}`);
  const answers = keys.map((key) => [key, { success: true as const, model: shown(noteOf(caller, ...partsOfKey(key))) }]);
  return { favoriteByKey: Object.fromEntries(answers) };
});

on(favoriteNoteApi.update, ['LOGIN'], ({ orgId, favoriteType, favoriteId, isVisited, note }, caller) => {
  const { account, backend, world } = caller;
  findEvent(caller, orgId);
  const held = noteOf(caller, favoriteType, favoriteId);
  const changed = { ...held, isVisited: isVisited ?? held.isVisited, note: note ?? held.note, mtime: clock.now() };
  world.favoriteNote.set(changed.id, changed);
  backend.channels.tell(account.id, { type: 'FAVORITE_CHANGE', data: { orgId } });
  return { favorite: shown(changed) };
});
