import { Validators } from '@angular/forms';
import { accountJson } from '@repositories/contact/address-book-entry';
import type { MembershipChange } from '@repositories/contact/membership';
import type { GroupModel } from '@repositories/group/group.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { type CardFields, ownField, textField } from '../card/settings-card';
import { groupLabels } from './groups.table';

/** What the form reads. */
export interface GroupRecord {
  /** The record itself: the form reads it again before it saves. */
  readonly group: Pick<GroupModel, 'name' | 'description' | 'photo' | 'admins'>;
  /** Undefined if the user does not belong to the group, and so does not see who does. */
  readonly members?: readonly string[];
}

export interface GroupChanges {
  readonly name?: string;
  readonly description?: string;
  /** The id of a temporary file. */
  readonly photo?: string;
  readonly deletePhoto?: true;
  readonly membership?: MembershipChange;
}

const without = (ids: readonly string[], others: readonly string[]) => ids.filter((it) => !others.includes(it));

/** What organisers change of a group. The templates of the picture and the people are the dialog's. */
export const groupFields: CardFields<GroupRecord, GroupChanges> = {
  name: textField({
    label: groupLabels.name,
    required: true,
    read: ({ group }) => group.name,
    send: (name) => ({ name }),
  }),
  description: textField({
    label: groupLabels.description,
    isLong: true,
    read: ({ group }) => group.description,
    send: (description) => ({ description: description.trim() }),
  }),
  photo: ownField({
    label: $localize`:@@group_lib.photo:Group photo`,
    read: ({ group }): UploadedFile => ({ url: group.photo }),
    send: ({ id }) => (id ? { photo: id } : { deletePhoto: true }),
  }),
  members: ownField({
    label: $localize`:@@org_admin.groups.members:Members`,
    hint: (_, { members }) =>
      members ? '' : $localize`:@@org_admin.groups.members_unknown:Only members see who belongs to the group. You can add people.`,
    read: ({ members = [] }): readonly string[] => members,
    send: (members, _, stored) => ({
      membership: { addMembers: without(members, stored).map(accountJson), removeMembers: without(stored, members) },
    }),
  }),
  admins: ownField({
    label: groupLabels.admins,
    hint: $localize`:@@org_admin.groups.admins_hint:They can edit the group and are also members.`,
    validators: [Validators.required],
    read: ({ group }): readonly string[] => group.admins,
    send: (admins, _, stored) => ({
      membership: { addAdmins: without(admins, stored).map(accountJson), removeAdmins: without(stored, admins) },
    }),
  }),
};
