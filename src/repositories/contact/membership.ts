import type { AddressBookEntryJson } from './contact.api';

/** Whom to add to a group or a meeting, and which accounts to take out. */
export interface MembershipChange {
  readonly addMembers?: readonly AddressBookEntryJson[];
  readonly removeMembers?: readonly string[];
  readonly addAdmins?: readonly AddressBookEntryJson[];
  readonly removeAdmins?: readonly string[];
}

/** All four lists are sent, empty ones too. */
export function membershipJson(change: MembershipChange): Required<MembershipChange> {
  return { addMembers: [], removeMembers: [], addAdmins: [], removeAdmins: [], ...change };
}
