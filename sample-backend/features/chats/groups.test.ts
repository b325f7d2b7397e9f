/*
 * Exercises the group endpoints of the sample backend with several signed-in accounts per test, so
 * that one change can be seen from different sides. A helper signs each account in and empties its
 * queue of channel events. Changes are posted with one account's headers, and their effects are
 * read back mainly from the events in a reply or heartbeat, from the newest message of the group's
 * chat and from the account's list of groups. A heartbeat hands over pending events once, so the
 * order of calls matters wherever news is compared.
 */
import { channelApi } from '../../../src/core/push/channel.api';
import { blockApi } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { type AddressBookEntryJson, contactApi } from '../../../src/repositories/contact/contact.api';
import { filofaxApi } from '../../../src/repositories/filofax/filofax.api';
import { groupApi } from '../../../src/repositories/group/group.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { expect, type SampleBackend, test } from '../../fixtures';

/**
 * Anna is the only admin of the first group and a plain member of the second, whose admin is
 * person4. Ben and sam start in the second alone, so tests can add them to the first.
 */
const [annas, others] = ['elmsund', 'nightTable'] as const;
/**
 * An empty membership change. It has to be spread before a test's own lists: those then replace
 * the empty ones, while the reverse order would wipe them out.
 */
const nobody = { addMembers: [], removeMembers: [], addAdmins: [], removeAdmins: [] };
/**
 * The body names only who gets blocked. Who blocks is decided by the headers sent along, which are
 * ben's in these tests.
 */
const blocksAnna = { blockAccounts: ['anna'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
/**
 * Leaves out admins and participants, which each test has to add for itself.
 */
const supper = { progressId: '1', name: 'Supper', description: '', photo: null, organizations: [] };
const entry = (accountId: string): AddressBookEntryJson => ({ accountId, firstName: '', lastName: '', email: null, source: 'NONE' });

/**
 * Signs an account in and returns readers bound to its headers, so that a test can ask the same
 * question as different people.
 */
async function member(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const news = async () => (await backend.post(channelApi.heartbeat, { progressId: '' }, headers)).channel ?? [];
  // Takes away whatever is pending after the sign-in. Later calls of news then return only what
  // the test itself has caused.
  await news();
  // Gives the newest message, or the reason of the refusal in its place. One comparison can thus
  // cover both a member and somebody who is shut out. A chat without messages gives undefined.
  const latest = async (groupId: string) => {
    const request = { chatId: `GROUP-${groupId}`, cursor: null, blurbType: null, limit: 1 };
    const reply = await backend.post(chatApi.blurbs, request, headers);
    return reply.success ? reply.chat.blurbs[0] : reply.reason;
  };
  // A refused read also gives an empty list, so an empty result alone does not prove that the
  // account has no groups.
  const groups = async () => {
    const filofax = await backend.post(filofaxApi.read, {}, headers);
    return filofax.success ? filofax.groups : [];
  };
  return { headers, news, latest, groups };
}

test('who leaves a group is out of its chat, and the others see it', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  const chatId = `GROUP-${others}`;
  await backend.post(channelApi.subscribe, { chatIds: [chatId], orgIds: [] }, anna.headers); // the chat is open
  const reply = await backend.post(groupApi.leave, { groupId: others }, anna.headers);
  // Whoever leaves gets the event in the reply itself, with an empty member list, since the chat's
  // members are no longer theirs to see.
  expect(reply.channel).toContainEqual({ type: 'CHAT_MEMBERSHIP', data: { chatId, members: [], isMember: false, added: [] } });
  expect([await anna.groups(), await anna.latest(others)]).toEqual([[annas], 'FORBIDDEN']);
  // With a single element, the negated matcher accepts any array that lacks anna, whoever else is
  // in it.
  const members = expect.not.arrayContaining(['anna']);
  expect(await ben.news()).toContainEqual({ type: 'CHAT_MEMBERSHIP', data: { chatId, members, isMember: true, added: [] } });
  expect(await ben.latest(others)).toMatchObject({ blurbType: 'SYS_CHANGE_MEMBERS', accountId: 'anna', removed: ['anna'] });

  // Drops the events that are still queued from leaving. Otherwise the empty list expected below
  // would say nothing about ben's message, which must not arrive although anna had subscribed to
  // the chat.
  await anna.news();
  await backend.post(
    chatApi.addBlurb,
    { chatId, progressId: '1', blurb: { blurbType: 'TEXT', preview: 'Gone?', fulltext: null } },
    ben.headers,
  );
  expect(await anna.news()).toEqual([]);
});

test('whom an organiser takes out of the event is out of its groups, which go on', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  const removal = { orgId: 'expo', profileId: 'annaPrf' };
  expect(await backend.post(orgProfileApi.adminRemove, removal, await backend.as('olga'))).toMatchObject({ success: true });
  // Anna loses both groups at once, even the one where she was the only admin. Ben can still read
  // the other group, where the newest message reports her removal.
  expect([await anna.groups(), await anna.latest(annas), await anna.latest(others)]).toEqual([[], 'FORBIDDEN', 'FORBIDDEN']);
  expect(await ben.latest(others)).toMatchObject({ blurbType: 'SYS_KICK_GROUP', userId: 'anna' });
});

test('a group is changed by its admins, of whom one stays', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  // Sends as anna unless a third argument names another member. The lists that a call leaves out
  // stay empty.
  const change = (groupId: string, changes: object, { headers } = anna) =>
    backend.post(groupApi.membership, { groupId, ...nobody, ...changes }, headers);
  expect(await backend.post(groupApi.update, { groupId: others, name: 'Mine' }, anna.headers)).toMatchObject({
    reason: 'GROUP_ADMIN_REQUIRED',
  });
  // Two different refusals for people without admin rights: anna is a member of the group above
  // and gets GROUP_ADMIN_REQUIRED, while ben is not in this one at all and gets FORBIDDEN.
  expect(await change(annas, { addMembers: [entry('sam')] }, ben)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await change(annas, { addMembers: [entry('nina')] })).toMatchObject({ reason: 'NOT_FOUND' });
  // Anna is the only admin here, so giving up the role would leave the group without one.
  expect(await change(annas, { removeAdmins: ['anna'] })).toMatchObject({ reason: 'ADMIN_REQUIRED' });

  const { channel } = await change(annas, { addMembers: [entry('ben')] });
  const report = expect.objectContaining({ blurb: expect.objectContaining({ blurbType: 'SYS_CHANGE_MEMBERS', added: ['ben'] }) });
  expect(channel).toContainEqual({ type: 'CHAT_MESSAGE', data: report }); // whoever makes a change sees it in the chat as well
  expect(await ben.latest(annas)).toMatchObject({ blurbType: 'SYS_CHANGE_MEMBERS', accountId: 'anna', added: ['ben'], removed: [] });
  // With ben as a second admin, the next refusal cannot come from the rule that one admin must
  // stay. Anna still cannot take herself out by way of removeMembers.
  await change(annas, { addAdmins: [entry('ben')] });
  expect(await change(annas, { removeMembers: ['anna'] })).toMatchObject({ reason: 'BAD_REQUEST' });
  await change(annas, { removeMembers: ['ben'] });
  expect(await anna.latest(annas)).toMatchObject({ blurbType: 'SYS_KICK_GROUP', userId: 'ben', groupName: 'Elmsund delegation' });
  expect(await ben.latest(annas)).toBe('FORBIDDEN');
  // A read of several groups answers for each one separately: the refusal for the group that ben
  // was put out of does not spoil the answer for the other.
  expect(await backend.post(groupApi.read, { groupIdList: [annas, others] }, ben.headers)).toMatchObject({
    groupById: { [annas]: { reason: 'FORBIDDEN' }, [others]: { model: { name: 'Night logistics table', admins: ['person4'] } } },
  });
});

test('a group whose creation is repeated exists once', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  const group = { progressId: '1', name: 'Supper', description: '', photo: null, admins: [], organizations: ['expo'] };
  // Both calls send the same progressId from the same account, by which the second is recognised
  // as a repetition and answered with the group that exists already.
  const create = () => backend.post(groupApi.create, { ...group, participants: [entry('ben')] }, anna.headers);
  const [first, second] = [await create(), await create()];
  const groupId = first.success ? first.groupId : '';
  expect(second).toMatchObject({ groupId, chatId: `GROUP-${groupId}`, group: { name: 'Supper', admins: ['anna'] } });
  expect(await ben.groups()).toEqual(expect.arrayContaining([groupId]));
  // Two groups from the sample data and one new one. A second creation would make it four.
  expect((await anna.groups()).length).toBe(3);
});

test('nobody gets into a group by somebody whom they have blocked', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  await backend.post(blockApi.update, blocksAnna, ben.headers);
  const before = await ben.groups();
  const participants = ['ben', 'sam'].map((it) => entry(it));
  const created = await backend.post(groupApi.create, { ...supper, admins: ['ben'], participants }, anna.headers);
  // Ben was asked for as an admin too, but is left out without an error. The creator is an admin
  // though the request did not name her.
  expect(created).toMatchObject({ group: { admins: ['anna'] } });
  const changes = { ...nobody, addMembers: [entry('ben')], addAdmins: [entry('ben')] };
  // The change is reported as a success even though ben does not get in, so the reply does not
  // tell anna that he has blocked her.
  expect(await backend.post(groupApi.membership, { groupId: annas, ...changes }, anna.headers)).toMatchObject({ success: true });
  expect(await ben.groups()).toEqual(before);
});

test('who has blocked somebody is not in their groups, which only the others learn', async ({ backend }) => {
  const [anna, ben, sam] = [await member(backend, 'anna'), await member(backend, 'ben'), await member(backend, 'sam')];
  await backend.post(blockApi.update, blocksAnna, ben.headers);
  await ben.news();
  const created = await backend.post(groupApi.create, { ...supper, admins: [], participants: [entry('ben')] }, anna.headers);
  const groupId = created.success ? created.groupId : '';
  // Reads the members from the chat, as the given account sees them, or the reason why it may not.
  const members = async ({ headers }: typeof anna) => {
    const reply = await backend.post(chatApi.blurbs, { chatId: `GROUP-${groupId}`, cursor: null, blurbType: null, limit: 1 }, headers);
    return reply.success ? reply.chat.members : reply.reason;
  };
  const change = (changes: object) => backend.post(groupApi.membership, { groupId, ...nobody, ...changes }, anna.headers);
  // To anna it looks as if ben had been added, message included, while ben himself is refused.
  expect([await members(anna), await anna.latest(groupId), await members(ben)]).toEqual([
    ['anna', 'ben'],
    expect.objectContaining({ blurbType: 'SYS_CHANGE_MEMBERS', added: ['ben'] }),
    'FORBIDDEN',
  ]);
  const { channel } = await change({ addMembers: [entry('sam')] });
  // The order follows from shownMembers: the real members anna and sam come first, then those whom
  // anna could not reach, here ben. Sam gets the same event without ben.
  expect(channel).toContainEqual({ type: 'CHAT_MEMBERSHIP', data: expect.objectContaining({ members: ['anna', 'sam', 'ben'] }) });
  const toSam = { type: 'CHAT_MEMBERSHIP', data: expect.objectContaining({ members: ['anna', 'sam'] }) };
  expect([await sam.news(), await members(sam)]).toEqual([expect.arrayContaining([toSam]), ['anna', 'sam']]);
  await change({ removeMembers: ['ben'] });
  // Removing ben is reported to anna alone, as only she had seen him there. For sam the newest
  // message is still the one about his own arrival.
  expect([await members(anna), await anna.latest(groupId), await sam.latest(groupId)]).toEqual([
    ['anna', 'sam'],
    expect.objectContaining({ blurbType: 'SYS_KICK_GROUP', userId: 'ben' }),
    expect.objectContaining({ blurbType: 'SYS_CHANGE_MEMBERS', added: ['sam'] }),
  ]);
  // Neither the adding nor the removing may reach ben as an event.
  expect(await ben.news()).toEqual([]);

  // Anna's attempt again only makes ben appear in her own view. Sam, whom ben has not blocked,
  // then adds him for real, for which sam must be an admin first.
  await change({ addMembers: [entry('ben')], addAdmins: [entry('sam')] });
  await backend.post(groupApi.membership, { groupId, ...nobody, addMembers: [entry('ben')] }, sam.headers);
  expect([await members(anna), await members(ben)]).toEqual([expect.arrayContaining(['ben']), expect.arrayContaining(['ben'])]);
  await backend.post(groupApi.leave, { groupId }, ben.headers);
  // Once ben has left, he must be gone from anna's view too. An entry left under her name in
  // unreached would make shownMembers list him again.
  expect([await members(anna), await members(ben)]).toEqual([['anna', 'sam'], 'FORBIDDEN']);
});

test('a member can become an admin also by somebody whom they have blocked', async ({ backend }) => {
  const [anna, ben] = [await member(backend, 'anna'), await member(backend, 'ben')];
  const created = await backend.post(groupApi.create, { ...supper, admins: [], participants: [entry('ben')] }, anna.headers);
  // The block has to come after the creation. Had ben blocked anna before, he would not have
  // become a member, and there would be nobody to promote.
  await backend.post(blockApi.update, blocksAnna, ben.headers);
  const changes = { ...nobody, groupId: created.success ? created.groupId : '', addAdmins: [entry('ben')] };
  expect(await backend.post(groupApi.membership, changes, anna.headers)).toMatchObject({ group: { admins: ['anna', 'ben'] } });
});

test('what a blocked person makes of a group reaches the others alone', async ({ backend }) => {
  const [anna, ben, sam] = [await member(backend, 'anna'), await member(backend, 'ben'), await member(backend, 'sam')];
  const created = await backend.post(
    groupApi.create,
    { ...supper, admins: ['sam'], participants: ['ben', 'sam'].map(entry) },
    anna.headers,
  );
  const groupId = created.success ? created.groupId : '';
  await backend.post(blockApi.update, blocksAnna, ben.headers);
  // Returns name and description as a pair, to compare both texts in one go. A refused read gives
  // a falsy value.
  const read = async ({ headers }: typeof anna) => {
    const reply = await backend.post(groupApi.read, { groupIdList: [groupId] }, headers);
    const group = reply.success && reply.groupById[groupId];
    return group && group.success && [group.model.name, group.model.description];
  };
  const why = 'Why did you block me?';
  expect(await backend.post(groupApi.update, { groupId, name: why, description: why }, anna.headers)).toMatchObject({
    group: { name: why },
  });
  // Ben has blocked the author of the new texts and keeps seeing the ones from before, while sam
  // sees the change.
  expect([await read(sam), await read(ben)]).toEqual([
    [why, why],
    ['Supper', ''],
  ]);
  // Adding and removing olga serves only to leave a message that carries the group's name. That
  // same message shows each reader the name that they see on the group.
  await backend.post(groupApi.membership, { groupId, ...nobody, addMembers: [entry('olga')] }, sam.headers);
  await backend.post(groupApi.membership, { groupId, ...nobody, removeMembers: ['olga'] }, sam.headers);
  expect([await anna.latest(groupId), await ben.latest(groupId)]).toMatchObject([{ groupName: why }, { groupName: 'Supper' }]);
  await backend.post(groupApi.update, { groupId, name: 'Late supper' }, sam.headers);
  // The texts are kept apart by field. Sam's new name reaches ben, but the description is still
  // anna's, so ben goes on seeing the former, empty one.
  expect([await read(anna), await read(ben)]).toEqual([
    ['Late supper', why],
    ['Late supper', ''],
  ]);
});

test('the members of a group know each other by name, also who has left', async ({ backend }) => {
  const [anna, sam] = [await member(backend, 'anna'), await member(backend, 'sam')];
  const tessa = async () => {
    const reply = await backend.post(contactApi.read, { accountIdList: ['tessa'] }, sam.headers);
    return reply.success && reply.contactById['tessa'];
  };
  const change = (changes: object) => backend.post(groupApi.membership, { groupId: annas, ...nobody, ...changes }, anna.headers);
  // Makes sure that sam cannot see tessa beforehand, so that the later success must come from the
  // group they shared.
  expect(await tessa()).toMatchObject({ success: false });
  await change({ addMembers: [entry('sam'), entry('tessa')] });
  await change({ removeMembers: ['tessa'] });
  // Tessa has left by now, but isGroupFellow also looks through the former members. The name is
  // shown and the email stays empty.
  expect(await tessa()).toMatchObject({ model: { firstName: 'Tessa', email: '' } });
});

test('a group is deleted by its admins, and is gone for everybody', async ({ backend }) => {
  const [anna, ben, olga] = [await member(backend, 'anna'), await member(backend, 'ben'), await member(backend, 'olga')];
  const remove = (groupId: string, { headers }: typeof anna) => backend.post(groupApi.remove, { groupId }, headers);
  expect(await remove(others, anna)).toMatchObject({ reason: 'NOT_PERMITTED' });
  expect(await remove(annas, olga)).toMatchObject({ reason: 'NOT_PERMITTED' });
  await backend.post(groupApi.membership, { groupId: annas, ...nobody, addMembers: [entry('ben')] }, anna.headers);
  // Clears the events from being added, so that what ben gets next comes from the deletion.
  await ben.news();
  const { success, channel } = await remove(annas, anna);
  const gone = { type: 'CHAT_MEMBERSHIP', data: { chatId: `GROUP-${annas}`, members: [], isMember: false, added: [] } };
  expect([success, channel, await ben.news()]).toEqual([true, expect.arrayContaining([gone]), expect.arrayContaining([gone])]);
  expect([...(await anna.groups()), ...(await ben.groups())]).not.toContain(annas);
});

test("an event's organisers list its groups and change them, but neither read nor write there", async ({ backend }) => {
  const [olga, anna] = [await member(backend, 'olga'), await member(backend, 'anna')];
  // Each creation needs a progressId of its own, or it would count as a repetition of the one
  // before.
  for (const progressId of Array.from({ length: 20 }, (_, i) => `crew${i}`))
    await backend.post(
      groupApi.create,
      { ...supper, progressId, admins: ['olga'], participants: [], organizations: ['expo'] },
      olga.headers,
    );
  const page = async (cursor?: string) => {
    const reply = await backend.post(groupApi.ofEvent, { orgId: 'expo', ...(cursor && { cursor }) }, olga.headers);
    return reply.success ? reply : { groups: [], cursor: undefined };
  };
  const first = await page();
  const ids = [...first.groups, ...(await page(first.cursor!)).groups].map(({ groupId }) => groupId);
  // The 20 new groups and the three of the sample make 23. The set drops ids that come twice, so a
  // group missing from both pages would show.
  expect([new Set(ids).size, ids.includes(annas)]).toEqual([23, true]);
  expect(await backend.post(groupApi.ofEvent, { orgId: 'expo' }, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });

  const change = { groupId: annas, ...nobody, addMembers: [entry('sam')] };
  // An organiser can change the group without becoming one of its admins: anna remains the only
  // one.
  expect(await backend.post(groupApi.membership, change, olga.headers)).toMatchObject({ success: true, group: { admins: ['anna'] } });
  expect(await backend.post(groupApi.update, { groupId: annas, name: 'Elmsund' }, olga.headers)).toMatchObject({
    group: { name: 'Elmsund' },
  });
  // The right to change a group does not extend to letting oneself in, neither as a member nor as
  // an admin.
  for (const own of [{ addMembers: [entry('olga')] }, { addAdmins: [entry('olga')] }])
    expect(await backend.post(groupApi.membership, { groupId: annas, ...nobody, ...own }, olga.headers)).toMatchObject({
      reason: 'GROUP_ADMIN_REQUIRED',
    });
  expect([await olga.latest(annas), (await olga.groups()).includes(annas)]).toEqual(['FORBIDDEN', false]);
  expect(await backend.post(groupApi.leave, { groupId: annas }, olga.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  // The newest message is still the one about sam, so neither the new name nor the refused
  // attempts have left a later one.
  expect(await anna.latest(annas)).toMatchObject({ blurbType: 'SYS_CHANGE_MEMBERS', added: ['sam'] });
});
