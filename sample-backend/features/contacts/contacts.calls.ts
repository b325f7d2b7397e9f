import {
  type AcceptContactRequest,
  type AddressBookEntryJson,
  contactApi,
  type ContactJson,
  orgContactApi,
} from '../../../src/repositories/contact/contact.api';
import { isAddress, isUnclaimed, normalizedEmail, ownerOfEmail } from '../accounts/accounts';
import { blockersOf } from '../accounts/blocks';
import { findAcquaintance } from '../chats/acquaintances';
import { isGroupFellow } from '../chats/groups.data';
import { hasUsedEditLink, isColleague } from '../exhibitors/exhibitor-access';
import { haveMeeting } from '../meetings/meeting-state';
import { bookOwnerOf, contact, type Contact, contactId } from './contacts.data';
import { newId, pageOf, readEach, recordIn, recordsIn } from '../../records/entities';
import { accountIdOf, checkOrganiser, hasOnlyEditLink, memberId, profileIdOf, rightsOf } from '../../records/event-access';
import { accountJson } from '../accounts/own-account';
import { findFellow } from '../people/people-access';
import { checkKeys, checkTextCursor } from '../../records/requests';
import { type Caller, on, refuse } from '../../server/protocol';

function own(caller: Caller, accountId: string): Contact | undefined {
  return caller.world.contact.get(contactId(bookOwnerOf(caller), accountId));
}

/**
 * Refuses people whom the caller does not know. The e-mail address is sent only if the caller entered it, or is in the address book of its
 * owner, or if a colleague has nothing else yet.
 */
function show(caller: Caller, accountId: string): ContactJson {
  const { backend, world } = caller;
  const reader = bookOwnerOf(caller);
  const held = own(caller, accountId);
  const worksWith = isColleague(caller, accountId);
  const isTrusted = accountId === reader || accountId === caller.claims?.accountId || world.contact.has(contactId(accountId, reader));
  const isFellow = isGroupFellow(world.group.values(), reader, accountId) || haveMeeting(world, reader, accountId);
  const known = held || isTrusted || isFellow || worksWith ? world.account.get(accountId) : undefined;
  const isKnownByAddress = isTrusted || (worksWith && !!known && isUnclaimed(backend, known));
  const person = known ? accountJson(backend, known) : (findFellow(caller, profileIdOf(accountId)) ?? findAcquaintance(caller, accountId));
  // Somebody without an account has the name under which they were added to the group, or invited to the meeting or the exhibitor's staff.
  const invited = isFellow || worksWith ? [...world.contact.values()].find((it) => it.accountId === accountId) : undefined;
  if (!held && !invited && !person?.accountId) throw refuse('NOT_FOUND');
  return {
    accountId,
    firstName: held?.firstName ?? person?.firstName ?? invited?.firstName ?? '',
    lastName: held?.lastName ?? person?.lastName ?? invited?.lastName ?? '',
    email: (held?.email ?? (isKnownByAddress && person?.email)) || (!person && worksWith && invited?.email) || '',
    photo: person?.photo,
    isRegistered: !!person && !known?.isUnproved,
    isBot: !!known?.isBot,
    source: held?.source,
    isOwn: !!held,
    isFavorite: !!held?.isFavorite,
  };
}

function save(caller: Caller, added: readonly Contact[], removed: readonly string[] = []): void {
  const { backend, world } = caller;
  const ownerId = bookOwnerOf(caller);
  for (const it of added) world.contact.set(it.id, it);
  for (const accountId of removed) world.contact.delete(contactId(ownerId, accountId));
  const accountIds = [...added.map(({ accountId }) => accountId), ...removed];
  backend.channels.tell(ownerId, { type: 'CONTACT_CHANGE', data: { accountIds } });
}

/** The caller's contact with these changes, or a new one. */
function withFields(caller: Caller, accountId: string, fields: Partial<Contact> = {}): Contact {
  return contact(bookOwnerOf(caller), accountId, { ...own(caller, accountId), ...fields });
}

/**
 * Whoever the caller adds by e-mail address: an account, or else somebody who counts as invited. A contact who is added again stays the same
 * one, with the names that were entered last.
 */
function entered(caller: Caller, { accountId, firstName, lastName, email, source }: AddressBookEntryJson): Contact {
  const { backend, world } = caller;
  if (accountId) return withFields(caller, show(caller, accountId).accountId);
  const address = normalizedEmail(email ?? '');
  const owner = ownerOfEmail(backend, address);
  if (!isAddress(address) || owner?.id === bookOwnerOf(caller)) throw refuse('BAD_REQUEST');
  if (owner) return withFields(caller, owner.id, { email: address, source });
  const held = [...world.contact.values()].find((it) => it.email === address);
  const names = firstName || lastName ? { firstName, lastName } : {};
  return withFields(caller, held?.accountId ?? newId(), { email: address, source, ...names });
}

/** Adds somebody whom the caller invites by e-mail to the address book. Returns the id of the account, which may not exist yet. */
export function addInvited(caller: Caller, entry: AddressBookEntryJson): string {
  const added = entered(caller, entry);
  save(caller, [added]);
  return added.accountId;
}

/** The account id of the person whose badge or code was scanned. */
function ownerOf(caller: Caller, code: string, orgId = ''): string {
  const { backend, world } = caller;
  if (backend.tokens.isLink(code)) {
    const { action } = backend.links.read(code);
    if (action.actionType !== 'CONTACT_REQUEST') throw refuse('HYPERLINK_UNSUPPORTED');
    return accountIdOf(action.profileId);
  }
  if (/[:.]/.test(code)) throw refuse('HYPERLINK_UNSUPPORTED'); // an address, or a link that was not signed here
  const ticket = rightsOf(caller, orgId).isMember && world.ticket.get(`${orgId}-MIVORA-${code.trim().toUpperCase()}`);
  if (!ticket) throw refuse('TICKET_NOT_FOUND');
  if (!ticket.email) throw refuse('TICKET_NOT_PERSONALIZED');
  const owner = ownerOfEmail(backend, ticket.email);
  if (!owner) throw refuse('UNKNOWN_EXT_USER_ID');
  return owner.id;
}

function accepted(caller: Caller, request: AcceptContactRequest): string {
  if ('code' in request) return ownerOf(caller, request.code, request.orgId);
  return show(caller, 'accountId' in request ? request.accountId : accountIdOf(request.profileId)).accountId;
}

/** Those with an edit link see only the accounts that belong to the exhibitor, and whom they have added themselves. */
on(contactApi.read, ['LOGIN', 'ORG_EDIT'], ({ accountIdList }, caller) => ({
  contactById: readEach(accountIdList, (id) => {
    if (hasOnlyEditLink(caller) && id !== caller.account.id && !own(caller, id) && !isColleague(caller, id)) throw refuse('FORBIDDEN');
    return show(caller, id);
  }),
}));

on(contactApi.list, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['limit', 'cursor']);
  checkTextCursor(request);
  const all = [...caller.world.contact.values()].filter(({ ownerId }) => ownerId === caller.account.id);
  const { page, rest } = pageOf(all, request);
  return { contacts: page.map(({ accountId }) => show(caller, accountId)), ...rest };
});

on(contactApi.readEmail, ['LOGIN'], ({ emailList }, caller) => {
  const found = emailList.map((email) => ownerOfEmail(caller.backend, email)?.id ?? '');
  const contactById = readEach(found.filter(Boolean), (id) => show(caller, id));
  return { contactById, notFound: emailList.filter((_, i) => !found[i]) };
});

/** By an edit link, people can only be added, and by their e-mail addresses. */
on(contactApi.manage, ['LOGIN', 'ORG_EDIT'], ({ contacts: { add, remove } }, caller) => {
  if (hasOnlyEditLink(caller) && (remove.length || add.some(({ accountId }) => accountId))) return refuse('FORBIDDEN');
  const contacts = add.map((entry) => entered(caller, entry));
  save(caller, contacts, remove);
  return { add: contacts.map(({ accountId }) => accountId), remove };
});

on(contactApi.update, ['LOGIN'], ({ accountId, ...changes }, caller) => {
  const held = own(caller, accountId);
  if (!held) return refuse('NOT_FOUND');
  const { firstName = held.firstName, lastName = held.lastName, isFavorite = held.isFavorite } = changes;
  save(caller, [{ ...held, firstName, lastName, isFavorite }]);
  return { contact: show(caller, accountId) };
});

on(contactApi.accept, ['LOGIN'], (request, caller) => {
  const { account, backend, world } = caller;
  const accountId = accepted(caller, request);
  if (accountId === account.id) return refuse('BAD_REQUEST');
  save(caller, [withFields(caller, accountId)]);
  // Whoever hands out a link wants the contact, too, unless they have blocked the caller since.
  const isWanted = 'code' in request && backend.tokens.isLink(request.code) && !blockersOf(world, account.id).includes(accountId);
  if (isWanted && !world.contact.has(contactId(accountId, account.id))) {
    const added = contact(accountId, account.id);
    world.contact.set(added.id, added);
    backend.channels.tell(accountId, { type: 'CONTACT_CHANGE', data: { accountIds: [account.id] } });
  }
  return { contact: show(caller, accountId), profileId: profileIdOf(accountId) };
});

on(orgContactApi.read, ['LOGIN'], ({ accountIdList, auth: { orgId } }, caller) => ({
  contactById: readEach(accountIdList, (accountId) => {
    const { account, agency, contact, event, person, purchase } = caller.world;
    const { admins, agencies } = event.get(orgId) ?? {};
    const isOrganiser = admins?.includes(accountId);
    // An agency decides who organises its events.
    if (!isOrganiser || !agencies?.some((id) => agency.get(id)?.admins.includes(caller.account.id))) checkOrganiser(caller, orgId);
    // Somebody who was added by e-mail address may have no account yet.
    const invited = isOrganiser && !account.has(accountId) && [...contact.values()].find((it) => it.accountId === accountId);
    if (invited) return { accountId, firstName: invited.firstName, lastName: invited.lastName, email: invited.email, isRegistered: false };
    // Organisers need not take part in their event, nor those who have bought a stand or used an exhibitor's edit link.
    const isKnown =
      isOrganiser ||
      recordsIn(purchase, orgId).some((it) => it.purchase.accountId === accountId) ||
      hasUsedEditLink(caller, orgId, accountId);
    const known = isKnown ? account.get(accountId) : undefined;
    const found = known
      ? { ...accountJson(caller.backend, known), isRegistered: true }
      : recordIn(person, orgId, memberId(orgId, accountId));
    if (!found.accountId) throw refuse('NOT_FOUND');
    const { firstName, lastName, email, photo, isRegistered } = found;
    return { accountId, firstName: firstName ?? '', lastName: lastName ?? '', email: email ?? '', photo, isRegistered };
  }),
}));
