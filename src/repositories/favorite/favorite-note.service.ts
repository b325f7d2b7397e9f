import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { entityService, ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/entity-store';
import { defer, type Observable, of } from 'rxjs';
import { favoriteNoteApi, FavoriteNoteFields, FavoriteNoteJson, OrgFavoriteId, partsOfKey } from './favorite-note.api';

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

  constructor() {
    super();
    inject(IncomingMessageService).on(MessageType.FAVORITE_CHANGE, (change: { readonly orgId: string }) =>
      this.reloadWhere(({ orgId }) => orgId === change.orgId),
    );
  }

  /** Undefined until it is known. */
  of(id: OrgFavoriteId): Observable<FavoriteNoteModel | undefined> {
    if (this.login.isLoggedIn()) return this.favoriteNoteModel(id, true);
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

const notStored = $localize`:@@favorites.not_stored:This device does not let the app store anything.`;

function storageKey({ orgId }: OrgFavoriteId): string {
  return `Mivora-favorite-notes-${orgId}`;
}
