/*
 * Keeps an account's notes and visited marks on favourites. Reading and writing build the same key
 * from account, type and id, so accounts do not see each other's notes. The list of favourites
 * itself is not consulted.
 */
import { favoriteNoteApi, type FavoriteNoteJson } from '../../../src/repositories/favorite/favorite-note.api';
import { readEach } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { findEvent } from '../../records/event-access';

/** Notes are stored per account. They stay when the star is taken away. */
export type FavoriteNote = FavoriteNoteJson & { readonly id: string };

function noteId({ account }: Caller, key: string): string {
  return `${account.id}-${key}`;
}

function shown({ id: _, ...note }: FavoriteNote): FavoriteNoteJson {
  return note;
}

on(favoriteNoteApi.read, ['LOGIN'], ({ favoriteTypes, favoriteIds }, caller) => {
  // The two lists run in parallel: 'VENDOR' and 'exhibitor0' at the same index give
  // 'VENDOR:exhibitor0'.
  const keys = favoriteIds.map((id, i) => `${favoriteTypes[i]}:${id}`);
  const read = (key: string) => {
    const note = caller.world.favoriteNote.get(noteId(caller, key));
    if (!note) throw refuse('NOT_FOUND'); // nothing is noted yet
    return shown(note);
  };
  return { favoriteByKey: readEach(keys, read) };
});

on(favoriteNoteApi.update, ['LOGIN'], ({ orgId, favoriteType, favoriteId, isVisited, note }, caller) => {
  const { account, backend, world } = caller;
  // Called only for its refusal. The event is not part of the key, so a note is the same in every
  // event.
  findEvent(caller, orgId);
  const id = noteId(caller, `${favoriteType}:${favoriteId}`);
  const held = world.favoriteNote.get(id) ?? { id, favoriteType, favoriteId, isVisited: false, note: '' };
  // Fields left out keep their held value, while false or an empty note replaces it.
  const changed = { ...held, isVisited: isVisited ?? held.isVisited, note: note ?? held.note, mtime: clock.now() };
  world.favoriteNote.set(changed.id, changed);
  backend.channels.tell(account.id, { type: 'FAVORITE_CHANGE', data: { orgId } });
  return { favorite: shown(changed) };
});
