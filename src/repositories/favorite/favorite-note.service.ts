import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/mutation';
import { defer, first, forkJoin, last, type Observable, of, switchMap } from 'rxjs';
import { favoriteNoteApi, type FavoriteNoteFields, type FavoriteNoteJson, OrgFavoriteId, partsOfKey } from './favorite-note.api';
import { notStored } from './kept-note';

/** Nobody has pressed anything, and it is tried again. */
const unasked = { ...favoriteNoteApi.update, isBackground: true };

type NotesOnDevice = Readonly<Record<string, FavoriteNoteJson>>;

/**
 * What users note down about their favourites. It stays when a star is taken away, and shows again with the star. The device keeps the notes of
 * visitors who are not logged in.
 */
@Injectable({ providedIn: 'root' })
export class FavoriteNoteService extends entityService({
  name: 'favoriteNote',
  id: OrgFavoriteId,
  api: favoriteNoteApi,
  empty: { favoriteType: 'PAGE', favoriteId: '', isVisited: false, note: '', mtime: 0 },
  model: ({ isVisited, note }) => ({ isVisited: !!isVisited, note: note || '' }),
  readKey: ({ key }) => key,
  readRequest: (keys) => {
    const parts = keys.map(partsOfKey);
    return { favoriteTypes: parts.map(([type]) => type), favoriteIds: parts.map(([, id]) => id) };
  },
  isCached: true,
}) {
  private readonly login = inject(LoginService);
  private readonly storage = inject(AccountStorageService);
  /** The events whose notes of a visitor were looked for. */
  private readonly taken = new Set<string>();

  constructor() {
    super();
    inject(IncomingMessageService).on(MessageType.FAVORITE_CHANGE, (change: { readonly orgId: string }) =>
      this.reload(({ orgId }) => orgId === change.orgId),
    );
  }

  /** Undefined until it is known. */
  of(id: OrgFavoriteId): Observable<FavoriteNoteModel | undefined> {
    if (this.login.isLoggedIn()) {
      this.takeOver(id.orgId);
      return this.favoriteNoteModel(id, true);
    }
    return defer(() => {
      this.put(id.orgId, [this.onDevice(id)], {});
      return this.favoriteNoteModel(id, false);
    });
  }

  change(id: OrgFavoriteId, changes: Partial<FavoriteNoteFields>): Observable<Mutation<FavoriteNoteModel>> {
    if (this.login.isLoggedIn()) return this.update(id, changes);
    const changed = { ...this.onDevice(id), ...changes, mtime: Date.now() };
    this.storage.set(storageKey(id), { ...this.storage.get<NotesOnDevice>(storageKey(id)), [id.key]: changed });
    if (this.onDevice(id).mtime !== changed.mtime) return of({ status: 'ERROR', message: notStored });
    const [model] = this.put(id.orgId, [changed], {});
    return of({ status: 'SUCCESS', model: model! });
  }

  /** Gives the account what its user has noted down before, as a visitor. The account's own notes stay. */
  private takeOver(orgId: string): void {
    const notes = this.taken.has(orgId) ? undefined : this.storage.getOfVisitor<'DEVICE', NotesOnDevice>(storageKey({ orgId }));
    this.taken.add(orgId);
    const moves = Object.entries(notes ?? {}).map(([key, { isVisited, note }]) => {
      const id = OrgFavoriteId.make(orgId, ...partsOfKey(key));
      return this.favoriteNoteModel(id, true).pipe(
        first(isNoteKnown),
        switchMap((own) =>
          own.note || own.isVisited ? of({ status: 'SUCCESS' } as const) : this.updateBy(unasked, id, { isVisited, note }),
        ),
        last(),
      );
    });
    forkJoin(moves).subscribe((ends) => {
      if (ends.every(({ status }) => status === 'SUCCESS')) this.storage.del(storageKey({ orgId }));
      else this.taken.delete(orgId); // tried again with the next favourite
    });
  }

  private onDevice(id: OrgFavoriteId): FavoriteNoteJson {
    const [favoriteType, favoriteId] = partsOfKey(id.key);
    return this.storage.get<NotesOnDevice>(storageKey(id))?.[id.key] ?? { favoriteType, favoriteId, isVisited: false, note: '', mtime: 0 };
  }
}

export type FavoriteNoteModel = ModelOf<FavoriteNoteService>;

/** Also of a favourite without a record, about which nothing is noted yet. */
export function isNoteKnown(notes: FavoriteNoteModel | undefined): notes is FavoriteNoteModel {
  return !!notes && (notes.isNormal() || notes.isSpecialExists());
}

function storageKey({ orgId }: Pick<OrgFavoriteId, 'orgId'>) {
  return `Mivora-favorite-notes-${orgId}` as const;
}
