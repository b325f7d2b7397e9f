import { inject, Injectable } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import type { Mutation } from '@core/store/mutation';
import { ViewState } from '@core/view-model/view-state';
import { ContactSelection } from '@features/contacts/shared/picker/contact-selection';
import { ChatService } from '@repositories/chat/chat.service';
import { type AddressBookEntry, contactEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import type { MembershipChange } from '@repositories/contact/membership';
import { type GroupModel, GroupService } from '@repositories/group/group.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { combineLatest, EMPTY, filter, map, type Observable, switchMap, take, tap } from 'rxjs';
import { groupTextControls } from '../details/group-fields.component';

interface DraftState {
  /** The group whose members are being changed; undefined for a new one. */
  readonly groupId?: string;
  /** Who was in that group at the start, by account id, without the user; undefined until they are loaded. */
  readonly members?: readonly string[];
  /** The group does not exist, or is not the user's. */
  readonly isUnavailable?: boolean;
  /** Only its administrators change it. */
  readonly isLocked?: boolean;
}

/** The group that the user is making, or whose members are being changed. It is kept here because on phones that takes several pages. */
@Injectable({ providedIn: 'root' })
export class GroupDraftService {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly groups = inject(GroupService);

  /** Without the user, who is always a member. */
  readonly selection = new ContactSelection();
  readonly form = new FormGroup({ ...groupTextControls(), photo: new FormControl<UploadedFile>({}, { nonNullable: true }) });
  readonly state = new ViewState<DraftState>({});
  /** Somebody is selected for a new group, or the members of an existing one are changed. */
  readonly hasChange: Observable<boolean> = combineLatest([this.selection.entries, this.state]).pipe(
    map(([selected, { groupId, members }]) => {
      if (!groupId) return selected.length > 0;
      return !!members && Object.values(changesOf(members, selected)).some((it) => it.length > 0);
    }),
  );
  private group = this.groups.newGroup();

  /** Forgets what was entered before. */
  start(groupId?: string): void {
    this.selection.reset();
    this.form.reset();
    this.group = this.groups.newGroup();
    this.state.next({ groupId });
  }

  /** Ticks the members of the group, once they are all known. */
  loadMembers(): Observable<unknown> {
    const { groupId, members } = this.state.value;
    if (!groupId || members) return EMPTY;
    return combineLatest([this.chats.chatModel(ChatId.fromGroupId(groupId), true), this.groups.groupModel(groupId, true)]).pipe(
      filter((models) => models.every((it) => it && !it.isSpecialNetwork())),
      map(([chat, group]) => {
        const isUnavailable = !chat!.isNormal() || !group!.isNormal();
        const isLocked = !isUnavailable && !group!.admins.includes(this.accountId);
        this.state.update({ isUnavailable, isLocked });
        return isUnavailable || isLocked ? undefined : chat;
      }),
      switchMap((chat) => (chat ? this.contacts.contactModelArray(chat.members, true) : EMPTY)),
      filter((contacts) => contacts.every((it) => it && !it.isSpecialNetwork())),
      take(1),
      tap((contacts) => {
        const others = contacts.flatMap((it) => (it?.isNormal() && it.accountId !== this.accountId ? it : []));
        this.selection.reset(others.map(contactEntry));
        this.state.update({ members: others.map(({ accountId }) => accountId) });
      }),
    );
  }

  /** Creates or changes the group. Can be repeated after a refusal or without an answer: the same draft makes one group only. */
  save(): Observable<Mutation<GroupModel>> {
    const { groupId, members = [] } = this.state.value;
    const selected = this.selection.value;
    if (groupId) return this.groups.changeMembership(groupId, changesOf(members, selected));
    const { name, description, photo } = this.form.getRawValue();
    return this.group.save({
      name: name.trim(),
      description: description.trim(),
      photo: photo.id ?? null,
      admins: [this.accountId],
      participants: selected.map(({ json }) => json),
      organizations: [],
    });
  }
}

/** Takes out only people who were there and are no longer ticked, and adds only those who were not there. */
function changesOf(members: readonly string[], selected: readonly AddressBookEntry[]) {
  const selectedIds = selected.map(({ json }) => json.accountId);
  return {
    addMembers: selected.flatMap(({ json }) => (json.accountId && members.includes(json.accountId) ? [] : json)),
    removeMembers: members.filter((it) => !selectedIds.includes(it)),
  } satisfies MembershipChange;
}
