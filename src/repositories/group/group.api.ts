/*
 * Describes the backend's calls about groups, and the shape in which a group travels. GroupService
 * hands `groupApi` to its entity store, which turns each `GroupJson` into a model.
 * OrgGroupListService pages through `ofEvent` by cursor, takes nothing but ids from it and leaves
 * the groups themselves to GroupService. `update`, `create` and `membership` answer with a group;
 * `leave` and `remove` have none in their replies and list NOT_FOUND as a done reason.
 */
import { type ById, call, type ChannelMessageJson } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { AddressBookEntryJson } from '../contact/contact.api';
import type { MembershipChange } from '../contact/membership';

/** Several accounts that chat under a name. */
export interface GroupJson {
  readonly groupId: string;
  readonly mtime: number;
  readonly name: string;
  /**
   * Becomes '' in the model when missing. That default does not replace a null.
   */
  readonly description?: string;
  readonly photo?: string | null;
  /**
   * When missing, null or empty, the model shows `photo` in its place.
   */
  readonly photoMedium?: string | null;
  /** Account ids. */
  readonly admins: readonly string[];
  /** The events that the group belongs to. */
  readonly organizations?: readonly string[];
  /** Cannot be changed. */
  readonly isLocked?: boolean;
}

/**
 * Every field is required, so what is absent has to be spelled out: '' for no description, null
 * for no picture.
 */
export interface GroupCreation {
  /** Made up by the client, so that a repeated request creates no second group. */
  readonly progressId: string;
  readonly name: string;
  readonly description: string;
  /** The id of a temporary file. */
  readonly photo: string | null;
  readonly admins: readonly string[];
  readonly participants: readonly AddressBookEntryJson[];
  readonly organizations: readonly string[];
}

/**
 * `leave` replies with this alone, so GroupService passes 'GONE' along instead of waiting for a
 * group.
 */
type Told = { readonly channel?: readonly ChannelMessageJson[] };
type Changed = Told & { readonly group: GroupJson };

export const groupApi = {
  names: { id: 'groupId', byId: 'groupById', one: 'group' },
  read: call<{ readonly groupIdList: readonly string[] }, { readonly groupById: ById<GroupJson> }>()({
    url: '/api/v1/group/read-multi',
    log: 'Group read multi',
    reasonEnum: reasonEnum('GroupReadReason'),
    payload: ['groupById'],
  }),
  /** Those that belong to an event, for its organisers. Only their ids are listed. */
  ofEvent: call<
    { readonly orgId: string; readonly cursor?: string },
    { readonly groups: readonly { readonly groupId: string }[]; readonly cursor?: string | null; readonly more?: boolean }
  >()({
    url: '/api/v1/org/group/list',
    log: 'Org group list',
    reasonEnum: reasonEnum('OrgGroupListReason'),
    payload: ['groups'],
  }),
  /** `photo` is the id of a temporary file. */
  update: call<
    {
      readonly groupId: string;
      readonly name?: string;
      readonly description?: string;
      readonly photo?: string;
      /**
       * `photo` takes no null here, so removal needs a flag of its own. The form of GroupService
       * turns a photo of null into `deletePhoto: true`, a file id into `photo`, and undefined into
       * neither.
       */
      readonly deletePhoto?: true;
    },
    Changed
  >()({
    url: '/api/v1/group/update',
    log: 'Group update',
    reasonEnum: reasonEnum('GroupUpdateReason', ['GROUP_ADMIN_REQUIRED']),
    payload: ['group'],
  }),
  create: call<GroupCreation, Changed & { readonly groupId: string; readonly chatId: string }>()({
    url: '/api/v1/group/create',
    log: 'Group create',
    reasonEnum: reasonEnum('GroupCreateReason'),
    payload: ['group'],
    skipRetry: true,
  }),
  remove: call<{ readonly groupId: string }>()({
    url: '/api/v1/group/delete',
    log: 'Group delete',
    reasonEnum: reasonEnum('GroupDeleteReason', ['NOT_PERMITTED']),
    doneReasons: ['NOT_FOUND'],
  }),
  membership: call<{ readonly groupId: string } & Required<MembershipChange>, Changed>()({
    url: '/api/v1/group/membership',
    log: 'Group membership',
    reasonEnum: reasonEnum('GroupMembershipReason', ['GROUP_ADMIN_REQUIRED', 'ADMIN_REQUIRED']),
    payload: ['group'],
  }),
  leave: call<{ readonly groupId: string }, Told>()({
    url: '/api/v1/group/leave',
    log: 'Group leave',
    reasonEnum: reasonEnum('GroupLeaveReason'),
    doneReasons: ['NOT_FOUND'],
  }),
};
