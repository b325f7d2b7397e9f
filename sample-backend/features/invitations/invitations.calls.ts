/*
 * Answers the organisers' calls about invitations, their settings and their queue. Handlers check
 * that the caller organises the event, then work on the records in the world. Single changes are
 * stored directly through save or remove, while e-mails, imports and bulk deletions go through
 * enqueue as tasks of the event. Changing an address or removing an invitation also withdraws the
 * links sent to it, unless the person has registered.
 */
import { type GridSelection, isSelected } from '../../../src/repositories/grid/grid-selection.api';
import { inviteApi, inviteConfigApi, type InviteFields, type InviteJson } from '../../../src/repositories/invite/invite.api';
import { newId, readEach, recordIn, recordsIn } from '../../records/entities';
import { changed, only } from '../../records/present';
import { noAccountYet, refuseWith } from '../../records/refuse-with';
import { type Caller, on, refuse } from '../../server/protocol';
import { systemTexts as texts } from '../../world/words';
import { isAddress, normalizedEmail } from '../accounts/accounts';
import { checkOrganiser } from '../../records/event-access';
import { newFields } from '../../records/sheet';
import { invitationGrid } from './invitation-grid';
import { sendInvitation } from './invitation-mail';
import { readInvitations } from './invitation-sheet';
import { enqueue } from './invite-queue';
import { type Invite, newInvite } from './invitations.data';
import { letIn, registerMember } from './registering';

/**
 * Leaves out the two fields that Invite adds to InviteJson for keeping records.
 */
function toJson(invite: Invite): InviteJson {
  return only(invite, (field) => field !== 'id' && field !== 'orgId');
}

on(inviteApi.read, ['LOGIN'], ({ orgId, inviteIdList }, caller) => {
  checkOrganiser(caller, orgId);
  return { inviteById: readEach(inviteIdList, (id) => toJson(recordIn(caller.world.invite, orgId, id))) };
});

on(inviteApi.grid, ['LOGIN'], ({ orgId, state }, caller) => {
  checkOrganiser(caller, orgId);
  const { page, rest } = invitationGrid(caller, orgId, state);
  return { invites: page.map(toJson), ...rest };
});

/**
 * Stores the changed copy and passes it to registerMember. The record is then read again, so that
 * callers get what the world holds after that step and not the copy made before it.
 */
function save(caller: Caller, invite: Invite, fields: Partial<InviteJson>): Invite {
  const saved = changed(invite, fields) as Invite;
  caller.world.invite.set(invite.id, saved);
  registerMember(caller, saved);
  return recordIn(caller.world.invite, invite.orgId, invite.id);
}

const noAddress = texts(
  'This is not an e-mail address.',
  'Das ist keine E-Mail-Adresse.',
  'Ce n’est pas une adresse e-mail.',
  'Esto no es una dirección de correo.',
  'Isto não é um endereço de e-mail.',
);

const invitedAlready = (email: string) =>
  texts(
    `${email} is invited already.`,
    `${email} ist schon eingeladen.`,
    `${email} a déjà une invitation.`,
    `${email} ya tiene una invitación.`,
    `${email} já tem um convite.`,
  );

/** Refuses what is no address, and whom others on the list have. */
function checkedEmail(caller: Caller, orgId: string, entered: string, ownId?: string): string {
  // Normalizing comes first, so that two spellings with the same normalized form count as one
  // address. An update passes its own id as ownId; otherwise saving an invitation with its address
  // unchanged would be refused as ALREADY_INVITED.
  const email = normalizedEmail(entered);
  if (!isAddress(email)) throw refuseWith(caller, noAddress, 'INVALID_EMAIL');
  const isTaken = recordsIn(caller.world.invite, orgId).some((it) => it.email === email && it.id !== ownId);
  if (isTaken) throw refuseWith(caller, invitedAlready(email), 'ALREADY_INVITED');
  return email;
}

function codeLength({ world }: Caller, orgId: string): number | undefined {
  // Turns null into undefined, since only undefined makes newInvite use its default length.
  return world.event.get(orgId)?.personalCodeLength ?? undefined;
}

function isAutomatic({ world }: Caller, orgId: string): boolean {
  // An event without settings counts as not automatic.
  return world.inviteConfig.get(orgId)?.sendPolicy === 'AUTOMATIC';
}

/** Whoever is in the event needs no e-mail. */
function send(caller: Caller, orgId: string, invites: readonly Invite[], status: 'SUCCESS' | 'REMINDED' = 'SUCCESS') {
  // Filtered when the task is made, not when it runs. sendInvitation gets only the id and reads
  // the invitation afresh, so later edits still reach the e-mail.
  const open = invites.filter((it) => it.status !== 'REGISTERED');
  return enqueue(caller, orgId, 'SENDING', open, ({ id }) => sendInvitation(caller, id, status));
}

on(inviteApi.invite, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const inviteId = newId();
  const email = checkedEmail(caller, orgId, fields.email);
  // The checked address follows the spread fields and so replaces the one that was typed in.
  const invite = save(caller, newInvite({ orgId, inviteId, email }, codeLength(caller, orgId)), { ...fields, email });
  // The answer holds a task in either case. Without automatic sending, its list is empty and the
  // invitation keeps waiting.
  return { task: send(caller, orgId, isAutomatic(caller, orgId) ? [invite] : []) };
});

on(inviteApi.update, ['LOGIN'], ({ orgId, inviteId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  // Checked before anything is touched, so a refused address leaves the invitation and its links
  // as they were.
  const email = checkedEmail(caller, orgId, fields.email, inviteId);
  const invite = recordIn(caller.world.invite, orgId, inviteId);
  // Must come before save: the links are found by the old address, which the invitation passed
  // here still has.
  if (email !== invite.email) withdraw(caller, invite);
  return { invite: toJson(save(caller, invite, { ...fields, email } satisfies InviteFields)) };
});

on(inviteApi.remove, ['LOGIN'], ({ orgId, inviteId }, caller) => {
  checkOrganiser(caller, orgId);
  remove(caller, recordIn(caller.world.invite, orgId, inviteId));
  return {};
});

/**
 * Shared by the single removal and by the DELETING tasks, so both also withdraw the links.
 */
function remove(caller: Caller, invite: Invite): void {
  caller.world.invite.delete(invite.id);
  withdraw(caller, invite);
}

/** What was sent to this address no longer lets anybody in. Whoever is in the event already stays there. */
function withdraw({ backend }: Caller, { orgId, email, status }: Invite): void {
  if (status !== 'REGISTERED') backend.links.withdraw(orgId, [email]);
}

/**
 * Resolves a selection to invitations. The check for organisers is in here, so removeSelected is
 * covered without one of its own, and a refusal comes before a task is queued.
 */
function selected(caller: Caller, orgId: string, selection: GridSelection): readonly Invite[] {
  checkOrganiser(caller, orgId);
  // Only ALL_BUT depends on the table's filter: it means all rows the filter lets through, except
  // those named. Other selections are matched against the whole list.
  const filter = selection.mode === 'ALL_BUT' ? selection.filter : undefined;
  // Taking an infinite number of rows from the start makes the page hold everything that passes
  // the filter, not just what is on the screen.
  return invitationGrid(caller, orgId, { skip: 0, take: Infinity, sort: [], filter }).page.filter((it) => isSelected(selection, it.id));
}

on(inviteApi.removeSelected, ['LOGIN'], ({ orgId, selection }, caller) => {
  enqueue(caller, orgId, 'DELETING', selected(caller, orgId, selection), (invite) => remove(caller, invite));
  return {};
});

/** A row with an address of the list changes that invitation. */
on(inviteApi.addCsv, ['LOGIN'], async ({ orgId, data }, caller) => {
  // The sheet is read in full before a task is made. If reading it fails, no row has been added.
  checkOrganiser(caller, orgId);
  const rows = await readInvitations(caller, orgId, data);
  // The event's first language, given to new invitations; a language in the row replaces it.
  const locale = caller.world.event.get(orgId)?.locales?.[0];
  const add = (fields: (typeof rows)[number]) => {
    // Looked up when the row's turn comes, not when the sheet is read, so invitations added in the
    // meantime are found and changed instead of being added a second time.
    const held = recordsIn(caller.world.invite, orgId).find((it) => it.email === fields.email);
    const invite = held ?? newInvite({ orgId, inviteId: newId(), email: '', locale }, codeLength(caller, orgId));
    // Compares the row with the invitation. If nothing is new, save is skipped and the record
    // stays untouched.
    const changes = newFields(invite, fields);
    if (Object.keys(changes).length) save(caller, invite, changes as Partial<InviteJson>);
  };
  // The first row is to be at the top of the list.
  const tasks = [enqueue(caller, orgId, 'ADDING', rows.toReversed(), add)];
  // The sending task is queued after the adding one, so that it finds the invitations the sheet
  // has brought.
  return { tasks: isAutomatic(caller, orgId) ? [...tasks, sendWaiting(caller, orgId)] : tasks };
});

/** Finds out who waits when it is their turn, as tasks before this one may add some. */
function sendWaiting(caller: Caller, orgId: string) {
  // Only those never sent count as waiting. A bounced invitation has the status ERROR and is not
  // tried again here.
  const waiting = () => recordsIn(caller.world.invite, orgId).filter(({ status }) => status === 'NOT_SEND');
  // The list has one item, the search itself, so the whole mailing is a single part of the task.
  return enqueue(caller, orgId, 'SENDING', [waiting], (find) => find().forEach(({ id }) => sendInvitation(caller, id, 'SUCCESS')));
}

on(inviteApi.send, ['LOGIN'], ({ orgId, selection }, caller) => {
  checkOrganiser(caller, orgId);
  // A selection also reaches people who were invited before or whose e-mail bounced; only
  // registered ones are left out. Without a selection, only waiting invitations go out.
  if (selection) send(caller, orgId, selected(caller, orgId, selection));
  else sendWaiting(caller, orgId);
  return {};
});

on(inviteApi.remind, ['LOGIN'], ({ orgId, selection }, caller) => {
  checkOrganiser(caller, orgId);
  // Reminders go to those who have already had an e-mail, whether an invitation or a reminder.
  // Waiting, bounced and registered people are passed over, even when they are selected.
  const invites = selection ? selected(caller, orgId, selection) : recordsIn(caller.world.invite, orgId);
  send(
    caller,
    orgId,
    invites.filter(({ status }) => status === 'SUCCESS' || status === 'REMINDED'),
    'REMINDED',
  );
  return {};
});

on(inviteApi.forceJoin, ['LOGIN'], ({ orgId, inviteId }, caller) => {
  checkOrganiser(caller, orgId);
  // letIn gives nothing truthy back when the person cannot be let in, which is reported as having
  // no account yet.
  if (!letIn(caller, recordIn(caller.world.invite, orgId, inviteId))) return refuseWith(caller, noAccountYet, 'NO_ACCOUNT');
  return {};
});

on(inviteApi.queue, ['LOGIN'], ({ orgId }, caller) => {
  checkOrganiser(caller, orgId);
  // An event without a queue is treated like one with an empty queue: the operation is NONE and
  // isRunning is false. Otherwise the first task names the operation.
  const { tasks = [], lastError } = caller.world.inviteQueue.get(orgId) ?? {};
  return { queueStatus: { pendingOperation: tasks[0]?.operation ?? 'NONE', stats: { isRunning: tasks.length > 0, lastError } } };
});

/**
 * Includes the check for organisers, so both calls below rely on it and need none of their own.
 */
function findConfig(caller: Caller, orgId: string) {
  checkOrganiser(caller, orgId);
  const config = caller.world.inviteConfig.get(orgId);
  if (!config) throw refuse('NOT_FOUND');
  return config;
}

on(inviteConfigApi.read, ['LOGIN'], ({ orgId }, caller) => ({
  inviteConfig: only(findConfig(caller, orgId), (field) => field !== 'id'),
}));

on(inviteConfigApi.update, ['LOGIN'], ({ orgId, inviteSendPolicy, ...fields }, caller) => {
  // The call says inviteSendPolicy where the record says sendPolicy. If the call leaves it out,
  // nothing is spread and the stored policy remains.
  const config = changed(findConfig(caller, orgId), { ...fields, ...(inviteSendPolicy && { sendPolicy: inviteSendPolicy }) });
  caller.world.inviteConfig.set(orgId, config);
  return { inviteConfig: only(config, (field) => field !== 'id') };
});
