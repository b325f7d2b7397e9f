import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { ChatId } from '@core/ids/chat-id';
import { MessageType } from '@core/messages/message-type.api';
import { sendAgain } from '@core/requests/once';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { StatusArray } from '@core/store/status-array';
import { filingLetter, searchText } from '@core/values/search-text';
import { map, type Observable } from 'rxjs';
import { type MembershipChange, membershipJson } from '../contact/membership';
import { FilofaxService } from '../filofax/filofax.service';
import { ownModels } from '../filofax/own-models';
import { fileAddress } from '../json-fields';
import { groupApi, type GroupCreation } from './group.api';

/** The groups that chat under a name. */
@Injectable({ providedIn: 'root' })
export class GroupService extends entityService({
  name: 'group',
  id: plainId,
  api: groupApi,
  empty: { groupId: '', mtime: 0, name: '', admins: [], isLocked: true },
  model: ({ name, description = '', photo, photoMedium, admins, organizations = [], isLocked = false }, groupId) => ({
    groupId,
    chatId: ChatId.fromGroupId(groupId),
    name,
    description,
    /** Missing for a group without a picture of its own. */
    photo: fileAddress(photo),
    photoMedium: fileAddress(photoMedium || photo),
    /** Account ids. */
    admins,
    /** The events that the group belongs to. */
    organizations,
    /** Cannot be changed. */
    isLocked,
    searchStr: searchText(name),
    label: filingLetter(name),
  }),
  readRequest: (groupIdList) => ({ groupIdList }),
  reloadOn: [MessageType.GROUP_MINOR, ({ groupId }: { readonly groupId: string }) => [groupId]],
}) {
  private readonly filofax = inject(FilofaxService);

  /** The user's groups, by name. */
  allSorted(): Observable<StatusArray<GroupModel>> {
    return ownModels(this.filofax.groups(), (ids) => this.groupModelArray(ids, true)).pipe(
      map(
        (groups) =>
          new StatusArray(
            [...groups.array].sort((a, b) => a.name.localeCompare(b.name)),
            groups.status,
          ),
      ),
    );
  }

  changeMembership(groupId: string, change: MembershipChange) {
    return this.updateBy(groupApi.membership, groupId, membershipJson(change));
  }

  /** For a form that makes a group. */
  newGroup() {
    return new NewRecord({
      create: (group: Omit<GroupCreation, 'progressId'>, progressId) => sendAgain(() => this.create({ ...group, progressId })),
      // Whoever is no longer to be in the group has not asked for it.
      change: ({ groupId }, { participants, admins, photo, ...texts }) =>
        participants || admins
          ? undefined
          : this.update(groupId, { ...texts, ...(photo ? { photo } : photo === null && { deletePhoto: true }) }),
      remove: ({ groupId }) => this.remove(groupId),
    });
  }

  /** The group stays until the backend has said yes. */
  leave(groupId: string) {
    return this.updateBy(groupApi.leave, groupId, {}, 'GONE');
  }
}

export type GroupModel = ModelOf<GroupService>;
