/*
 * Handles the calls that create, read, change, leave and remove group chats. A call that changes a
 * group first finds it and checks the caller's rights, then builds a new group object and passes
 * it with the old one to save, which stores it and tells those concerned. The old object is not
 * altered, so reports of the change can still compare the two after saving. Throughout, the real
 * members are kept apart from the people in unreached, whom somebody added although they have
 * blocked that person; the one who added them must not learn of the block from any answer or
 * message.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import type { ChannelMessageJson } from '../../../src/core/requests/call';
import type { AddressBookEntryJson } from '../../../src/repositories/contact/contact.api';
import { groupApi, type GroupJson } from '../../../src/repositories/group/group.api';
import { newId, pageOf, readEach } from '../../records/entities';
import { only } from '../../records/present';
import { photoOf } from '../people/people-access';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { asRead, blockersOf, quoted, textsBy } from '../accounts/blocks';
import { checkOrganiser, mayEnter, rightsOf } from '../../records/event-access';
import { putOut } from '../calls/running-calls';
import { addInvited } from '../contacts/contacts.calls';
import { isKnown } from './chat-access';
import { type Group, shownMembers } from './groups.data';
import { beginReading, changeOf, chatMessage, report, send } from './sending';

/**
 * Fields that must not leave the server. A new field of Group that clients should not see has to
 * be added here, as show lets through whatever is not listed.
 */
const internal = ['id', 'members', 'former', 'formerTexts', 'progressId', 'unreached'];

function show(caller: Caller, group: Group): GroupJson {
  return only(asRead(caller.account.id, group), (field) => !internal.includes(field));
}

function chatOf({ groupId }: Group): string {
  return `${ChatId.fromGroupId(groupId)}`;
}

/** The organisers of an event look after its groups, but do not read what is written there. */
function isOrganiserOf(caller: Caller, { organizations = [] }: Group): boolean {
  return organizations.some((orgId) => rightsOf(caller, orgId).isOrganiser);
}

/**
 * An unknown group is refused before the rights are checked. Being an organiser is enough to get
 * the group itself, so a call that is for members only has to check that on its own, as leaving
 * does.
 */
function findGroup(caller: Caller, groupId: string): Group {
  const group = caller.world.group.get(groupId);
  if (!group) throw refuse('NOT_FOUND');
  if (!group.members.includes(caller.account.id) && !isOrganiserOf(caller, group)) throw refuse('FORBIDDEN');
  return group;
}

/** A group that the caller may change. */
function ownGroup(caller: Caller, groupId: string): Group {
  // A lock stops admins and organisers alike, but they learn of it only after their rights are
  // established.
  const group = findGroup(caller, groupId);
  if (!group.admins.includes(caller.account.id) && !isOrganiserOf(caller, group)) throw refuse('GROUP_ADMIN_REQUIRED');
  if (group.isLocked) throw refuse('FORBIDDEN');
  return group;
}

/**
 * The part of a group that decides who is in it and who only seems to be. A group about to be
 * created is compared with one that has no members.
 */
type Members = Pick<Group, 'members' | 'unreached'>;

/** A change of the members as somebody sees it. */
function changeFor(reader: string, held: Members, group: Members) {
  return changeOf(shownMembers(held, reader), shownMembers(group, reader));
}

/**
 * Somebody who is out of the group gets an empty list, so the message does not disclose who
 * remains.
 */
function membershipOf(accountId: string, held: Members, group: Group): ChannelMessageJson {
  const isMember = group.members.includes(accountId);
  const { newMembers, added } = changeFor(accountId, held, group);
  return chatMessage('CHAT_MEMBERSHIP', { chatId: chatOf(group), members: isMember ? newMembers : [], isMember, added });
}

/** Saves a change, and tells everybody who is or was in the group. Returns what the caller's answer carries. */
function save({ account, backend, claims, world }: Caller, held: Members, changes: Group): readonly ChannelMessageJson[] {
  const before = held.members;
  // Former members include those who are still in: if b leaves a group of a and b, members is [a]
  // and former is [a, b]. Nobody is ever taken off this list here.
  const former = [...new Set([...(changes.former ?? []), ...before])];
  const group = { ...changes, former, mtime: clock.now() };
  // A group lives only as long as it has members; emptying the list is how a group is removed.
  if (group.members.length) world.group.set(group.id, group);
  else world.group.delete(group.id);
  const added = group.members.filter((it) => !before.includes(it));
  beginReading({ backend, world }, chatOf(group), added);
  // Nothing is sent to a reader for whom the members look the same as before.
  const membership = (accountId: string) => {
    const { added, removed } = changeFor(accountId, held, group);
    return added.length || removed.length ? [membershipOf(accountId, held, group)] : [];
  };
  // Goes through old and new members, so that those who were removed hear of it too. People
  // without an account are skipped.
  for (const accountId of new Set([...before, ...group.members].filter((it) => world.account.has(it)))) {
    // Only the caller's own messages are tied to the claims of this call, because its answer
    // carries them as well.
    const answered = accountId === account.id ? claims : undefined;
    for (const message of membership(accountId)) backend.channels.tell(accountId, message, answered);
    backend.channels.tell(accountId, { type: 'GROUP_MINOR', data: { groupId: group.groupId } });
    if (before.includes(accountId) !== group.members.includes(accountId))
      backend.channels.tell(accountId, { type: 'FILOFAX_CHANGE', data: {} });
  }
  const removed = before.filter((it) => !group.members.includes(it));
  putOut({ backend, world }, chatOf(group), removed);
  return membership(account.id);
}

/**
 * The group with the people whom the caller adds. Who has blocked the caller stays out, but not who is a member already; the caller does not
 * learn of that.
 */
function withAdded({ account, world }: Caller, group: Group, added: readonly string[]): Group {
  const blockers = blockersOf(world, account.id).filter((it) => !group.members.includes(it));
  // If a adds b and c, and c has blocked a, then b becomes a member and c is noted under
  // unreached[a]. Lists noted for other people are kept.
  const unreached = [...(group.unreached?.[account.id] ?? []), ...added.filter((it) => blockers.includes(it))];
  return {
    ...group,
    members: [...new Set([...group.members, ...added.filter((it) => !blockers.includes(it))])],
    unreached: { ...group.unreached, [account.id]: unreached },
  };
}

/** What the chat tells of a change by the caller. Of people who have blocked the caller, nobody else reads. */
function reportsOf({ account }: Caller, held: Group, group: Group) {
  // Those who left are taken out of the earlier list first, so that the comparison yields arrivals
  // only.
  const arrivals = (before: readonly string[], now: readonly string[]) =>
    changeOf(
      before.filter((it) => now.includes(it)),
      now,
    );
  // What the caller sees decides which reports there are; what really happened decides who else
  // may read them.
  const { oldMembers, newMembers, added, removed } = changeFor(account.id, held, group);
  const reached = arrivals(held.members, group.members);
  // If nothing really happened, the report is hidden from everybody but the caller. With members a
  // and b, when a adds only c, who has blocked a, it is hidden from b.
  const unless = (isReal: boolean) => ({ hiddenFrom: isReal ? [] : group.members.filter((it) => it !== account.id) });
  const groupName = quoted(held, ({ name }) => ({ groupName: name }));
  return [
    ...(added.length
      ? [
          {
            ...{ blurbType: 'SYS_CHANGE_MEMBERS' as const, ...reached, ...unless(!!reached.added.length) },
            formerTexts: { [account.id]: arrivals(oldMembers, newMembers) },
          },
        ]
      : []),
    ...removed.map((userId) => ({
      ...{ blurbType: 'SYS_KICK_GROUP' as const, userId, ...groupName },
      ...unless(held.members.includes(userId)),
    })),
  ];
}

/** The accounts of people whom the caller adds. */
function invited(caller: Caller, entries: readonly AddressBookEntryJson[]): readonly string[] {
  return entries.map((entry) => {
    // An entry without an account id is a person who first has to be entered among the contacts,
    // which yields the id.
    const id = entry.accountId ?? addInvited(caller, entry);
    if (id !== caller.account.id && !isKnown(caller, id)) throw refuse('NOT_FOUND');
    return id;
  });
}

on(groupApi.ofEvent, ['LOGIN'], ({ orgId, cursor }, caller) => {
  checkOrganiser(caller, orgId);
  const groups = [...caller.world.group.values()].filter(({ organizations }) => organizations?.includes(orgId));
  const { page, rest } = pageOf(groups, { limit: 20, cursor });
  return { orgId, groups: page.map(({ groupId }) => ({ groupId })), ...rest };
});

on(groupApi.read, ['LOGIN'], ({ groupIdList }, caller) => ({
  groupById: readEach(groupIdList, (id) => show(caller, findGroup(caller, id))),
}));

on(groupApi.create, ['LOGIN'], ({ progressId, name, description, photo, admins, participants, organizations }, caller) => {
  const { account, world } = caller;
  if (!name.trim()) return refuse('BAD_REQUEST');
  if (!organizations.every((it) => mayEnter(caller, it))) return refuse('FORBIDDEN');
  // Looks for the group that an earlier call with the same progressId made for this caller.
  const same = [...world.group.values()].find((it) => it.progressId === progressId && it.admins.includes(account.id));
  const id = newId();
  // Starts with the caller alone, so that everybody else counts as an arrival in the reports. The
  // mtime of 0 is replaced on saving.
  const own: Group = {
    ...{ id, groupId: id, progressId, mtime: 0, name, description, members: [account.id], admins: [account.id], organizations },
    ...photoOf(caller, { photo }),
  };
  const added = withAdded(caller, own, invited(caller, participants));
  // Admins are picked from the real members, so a person who could not be reached does not become
  // one. The caller always does.
  const group = same ?? { ...added, admins: added.members.filter((it) => it === account.id || admins.includes(it)) };
  // The answer to the first call may have been lost, so a repeated one gets the same.
  const channel = same ? [membershipOf(account.id, { members: [] }, same)] : save(caller, { members: [] }, group);
  const reports = reportsOf(caller, own, group);
  const told = reports.length ? send(caller, chatOf(group), progressId, () => reports) : [];
  return { groupId: group.groupId, chatId: chatOf(group), group: show(caller, world.group.get(group.id)!), channel: [...channel, ...told] };
});

on(groupApi.update, ['LOGIN'], ({ groupId, name, description, photo, deletePhoto }, caller) => {
  const group = ownGroup(caller, groupId);
  if (name !== undefined && !name.trim()) return refuse('BAD_REQUEST');
  // The name can only be missing or filled at this point, whereas an empty description is a valid
  // change that clears the text.
  const changes = { ...(name && { name }), ...(description !== undefined && { description }), ...photoOf(caller, { photo, deletePhoto }) };
  const channel = save(caller, group, { ...group, ...textsBy(caller, group, changes) });
  return { group: show(caller, caller.world.group.get(groupId)!), channel };
});

on(groupApi.membership, ['LOGIN'], ({ groupId, addMembers, removeMembers, addAdmins, removeAdmins }, caller) => {
  const group = ownGroup(caller, groupId);
  const isOwn = ({ accountId }: AddressBookEntryJson) => accountId === caller.account.id;
  // Or organisers could read what is written there.
  if (!group.members.includes(caller.account.id) && [...addMembers, ...addAdmins].some(isOwn)) return refuse('GROUP_ADMIN_REQUIRED');
  const newAdmins = invited(caller, addAdmins);
  // New admins are added as members too, so they need not be named in both lists.
  const added = withAdded(caller, group, [...invited(caller, addMembers), ...newAdmins]);
  const stays = (it: string) => !removeMembers.includes(it);
  const members = added.members.filter(stays);
  // A person stays noted as unreached only until being removed or becoming a real member, for
  // instance because somebody else added them.
  const isUnreached = (it: string) => stays(it) && !members.includes(it);
  const unreached = Object.fromEntries(Object.entries(added.unreached ?? {}).map(([by, ids]) => [by, ids.filter(isUnreached)]));
  // Removal wins if somebody is named in both lists of admins. With a as the only admin, adding b
  // and removing a leaves [b]; removing a alone leaves nobody and is refused before anything is
  // saved.
  const admins = [...new Set([...group.admins, ...newAdmins])].filter((it) => members.includes(it) && !removeAdmins.includes(it));
  if (!admins.length) return refuse('ADMIN_REQUIRED');
  if (removeMembers.includes(caller.account.id)) return refuse('BAD_REQUEST'); // there is a call for leaving
  const changed = { ...group, members, admins, unreached };
  const channel = save(caller, group, changed);
  const reports = reportsOf(caller, group, changed);
  const answer = { group: show(caller, caller.world.group.get(groupId)!) };
  // An organiser from outside the group does not read the chat, so the reports are written there
  // but the answer carries no messages.
  if (!members.includes(caller.account.id)) {
    for (const it of reports) report(caller.backend, chatOf(group), caller.account.id, it);
    return { ...answer, channel: [] };
  }
  const told = reports.length ? send(caller, chatOf(group), newId(), () => reports) : [];
  return { ...answer, channel: [...channel, ...told] };
});

/** If no admin stays, the member who has been there longest becomes one. */
function without(group: Group, accountId: string): Group {
  // Members are added at the end of the list, so the first is the one of longest standing. If a,
  // the only admin of [a, b, c], leaves, b becomes admin; if the last member leaves, both lists
  // are empty and save deletes the group.
  const stay = (it: string) => it !== accountId;
  const members = group.members.filter(stay);
  const admins = group.admins.filter(stay);
  return { ...group, members, admins: admins.length ? admins : members.slice(0, 1) };
}

/** Takes somebody out of all groups of an event. */
export function takeOutOfGroups(caller: Caller, orgId: string, userId: string): void {
  // Works on a copy of the groups, because saving changes the map during the loop.
  for (const group of [...caller.world.group.values()]) {
    if (!group.organizations?.includes(orgId) || !group.members.includes(userId)) continue;
    save({ ...caller, claims: undefined }, group, without(group, userId)); // the answer carries nothing
    const groupName = quoted(group, ({ name }) => ({ groupName: name }));
    report(caller.backend, chatOf(group), caller.account.id, { blurbType: 'SYS_KICK_GROUP', userId, ...groupName });
  }
}

on(groupApi.leave, ['LOGIN'], ({ groupId }, caller) => {
  const group = findGroup(caller, groupId);
  if (!group.members.includes(caller.account.id)) return refuse('FORBIDDEN'); // organisers do not write there
  const left = without(group, caller.account.id);
  const { members } = left;
  const channel = save(caller, group, left);
  // Compares the real members instead of what the caller sees, since the others read this news.
  const news = { blurbType: 'SYS_CHANGE_MEMBERS', ...changeOf(group.members, members) };
  // After the last member has left, the group is gone and nobody is there to read the news.
  if (members.length) report(caller.backend, chatOf(group), caller.account.id, news);
  return { channel };
});

on(groupApi.remove, ['LOGIN'], ({ groupId }, caller) => {
  const group = findGroup(caller, groupId);
  if (!group.admins.includes(caller.account.id)) return refuse('NOT_PERMITTED');
  // Without members the group is deleted, and each former member with an account is told of being
  // out.
  save({ ...caller, claims: undefined }, group, { ...group, members: [], admins: [] }); // the answer carries nothing
  return {};
});
