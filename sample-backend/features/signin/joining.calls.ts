/*
 * Lets people into an event and keeps the profile they have there. Each way in passes `checkEntry`
 * first; `prefill` then shows the form with what is already known, and `join` checks the answers,
 * stores the profile and settles everything that hangs on it: speaker records, exhibitor staff,
 * seats, invitation, ticket and account. Profile defaults come from `ownPerson`, and the
 * exhibitors and speakers that a caller may name come from `employers` and `namesakes`, so the
 * form offers what `join` accepts. All state lives in the maps of `caller.world`.
 */
import type { JoinOrgAuthJson, OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { orgProfileApi, type PrefillJson } from '../../../src/repositories/org-profile/org-profile.api';
import { emailsOf } from '../accounts/accounts';
import { recordIn, recordsIn } from '../../records/entities';
import { checkValue } from '../../records/requests';
import { belongsTo, invitationOf, memberId, profileIdOf, rightsOf } from '../../records/event-access';
import { ticketOf } from '../tickets/joining-ticket';
import type { Ticket } from '../tickets/tickets.data';
import { mayChooseAdmins } from '../exhibitors/exhibitor-access';
import { askAdmins, saveWithPeople } from '../exhibitors/exhibitor-changes';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { enterEvent } from '../accounts/own-account';
import { member, type Person } from '../people/people.data';
import { asInvited, invitationTo, listedName, register } from '../invitations/registering';
import { asSpeaker, claim, enteredSpeaker, isExpected, isNamesake, takePlaceOf } from '../people/entered-speakers';
import { changePerson, findPerson, photoOf, showPerson } from '../people/people-access';
import { removePerson } from '../people/leaving';
import { type Caller, on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { enroll } from '../seats/enrolling';
import { checkAnswers } from './answers';

/** Refuses a caller who may not enter the event; returns the caller's ticket, if any. */
function checkEntry(caller: Caller, orgId: string, auth: JoinOrgAuthJson) {
  const event = caller.world.event.get(orgId);
  if (!event) throw refuse('NOT_FOUND');
  // A disabled event stays open to its organisers only; belonging to it or being invited does not
  // help.
  if (event.isDisabled && !rightsOf(caller, orgId).isOrganiser) throw refuse('FORBIDDEN');
  // One of the three is enough: belonging to the event already, being expected there, or holding
  // an invitation.
  if (!belongsTo(caller, orgId) && !isExpected(caller, orgId) && !isInvited(caller, orgId, auth)) throw refuse('FORBIDDEN');
  const { hyperlink } = auth;
  // The link is tested again without the rest of `auth`. Someone let in by a conference code may
  // have sent a link that is not an invitation for them, and that link must not decide which
  // ticket they get.
  return ticketOf(caller, orgId, isInvited(caller, orgId, { hyperlink }) ? hyperlink : undefined);
}

/** Logged-in callers can use only their own invitations. */
function isInvited(caller: Caller, orgId: string, auth: JoinOrgAuthJson): boolean {
  const { orgId: invitedTo, ownerEmail } = invitationOf(caller, auth);
  const account = caller.world.account.get(caller.claims?.accountId ?? '');
  // An invitation without an owner's address is open to everybody. One with an address is compared
  // with the account's addresses, but only if there is an account: callers without a login can
  // still see the form.
  return invitedTo === orgId && (!ownerEmail || !account || emailsOf(account).includes(ownerEmail));
}

/**
 * The caller's profile in the event: the stored one, or the defaults for a first join. An address can hold tickets of several people, so
 * the one that the caller has chosen says who they are.
 */
function ownPerson(
  caller: Caller,
  orgId: string,
  chosen: Ticket | undefined,
  speaker = enteredSpeaker(caller.world, orgId, caller.account),
): Person {
  const { account, world } = caller;
  const held = world.person.get(memberId(orgId, account.id));
  // A stored profile wins over all defaults below; the organisers' speaker record is only merged
  // into it.
  if (held) return speaker ? asSpeaker(speaker, held) : held;
  // A chosen ticket that was issued to another address says nothing about the caller, so the
  // lookup without a link takes its place.
  const ticket = emailsOf(account).includes(chosen?.email ?? '') ? chosen : ticketOf(caller, orgId);
  const known = {
    name: account.name || listedName(caller, orgId, account, speaker, ticket),
    jobTitle: account.jobTitle || ticket?.jobTitle,
    companyName: account.companyName || ticket?.companyName,
  };
  const own = { isFirstRun: true, isLocalWhenHybrid: true, isParticipant: true, isPublished: true };
  // Later spreads win: the speaker record fills in the profile, `own` then marks it as a
  // participant on the first run, and the invitation has the last word.
  return member(orgId, { ...account, ...known }, { ...speaker, ...own, ...asInvited(caller, orgId, account) });
}

/** The exhibitors that the caller can name as their company: those that let everybody do it, and those that have named the caller. */
function employers(caller: Caller, orgId: string): readonly Exhibitor[] {
  return recordsIn(caller.world.exhibitor, orgId).filter((it) => it.isSelfSelect || isCompanyOf(caller, it));
}

/** Whether the exhibitor has named the caller, or the organisers have done so as they invited them. */
function isCompanyOf(caller: Caller, exhibitor: Exhibitor): boolean {
  const account = caller.world.account.get(caller.claims?.accountId ?? '');
  if (!account) return false;
  const { orgId, vendorId } = exhibitor;
  const isNew = !caller.world.person.has(memberId(orgId, account.id));
  // The organisers' invitation counts only until the first join. After that the exhibitor's own
  // lists decide, so an exhibitor once declined does not come back through the old invitation.
  return isNamedBy(account.id, exhibitor) || (isNew && !!invitationTo(caller, orgId, account)?.vendors.includes(vendorId));
}

/** The speakers whom the caller can say to be, and has not yet. */
function namesakes(caller: Caller, orgId: string): readonly Person[] {
  const { claims, world } = caller;
  const account = world.account.get(claims?.accountId ?? '');
  if (!account) return [];
  const known = enteredSpeaker(world, orgId, account)?.id;
  // Left out are the speaker record already tied to the account's address, which `join` takes over
  // without being asked, and those that the caller has claimed before.
  return recordsIn(world.person, orgId).filter((it) => it.id !== known && isNamesake(caller, it) && !it.claimedBy?.includes(account.id));
}

/** Whether the exhibitor has them on its staff or has invited them there, or has to say whether they are. */
function isNamedBy(accountId: string, { staff, staffPending, staffToConfirm }: Exhibitor): boolean {
  // `staff` holds profile ids, the other two lists hold account ids: `ninaPrf` in the first,
  // `nina` in the others. Mixing them up finds nobody.
  return !!staff?.includes(profileIdOf(accountId)) || [staffPending, staffToConfirm].some((ids) => ids?.includes(accountId));
}

function prefill(caller: Caller, orgId: string, person: Person): PrefillJson {
  const companies = Object.values(person.companyNameSource ?? {});
  const vendors = employers(caller, orgId);
  const idsOf = (chosen: readonly Exhibitor[]) => chosen.map(({ vendorId }) => vendorId);
  // An exhibitor is suggested if one of its names, in whichever language, equals one of the
  // person's company names exactly.
  const suggestions = idsOf(vendors.filter((it) => Object.values(it.nameSource ?? {}).some((name) => companies.includes(name))));
  const current = idsOf(vendors.filter((it) => isCompanyOf(caller, it)));
  return {
    orgId,
    profile: showPerson(caller, person, 'source'),
    constraint: {
      category: person.category,
      course: caller.world.event.get(orgId)?.course,
      isExisting: caller.world.person.has(person.id),
    },
    speakers: namesakes(caller, orgId).map(({ profileId }) => profileId),
    vendors: { isSelfSelect: vendors.length > 0, suggestions, current },
  };
}

on(orgProfileApi.prefill, ['LOGIN'], ({ orgId, auth }, caller) => {
  const ticket = checkEntry(caller, orgId, auth);
  return prefill(caller, orgId, ownPerson(caller, orgId, ticket));
});

on(orgProfileApi.prefillLink, ['NONE'], ({ orgId, auth }, caller) => {
  checkEntry(caller, orgId, auth);
  // There need not be an account here, and `ownPerson` requires one, so the form starts from a
  // blank person.
  return prefill(caller, orgId, { id: '', orgId, profileId: '', mtime: 0 });
});

/** The fields that people set themselves. The others are set by the organisers. */
const ownFields = [
  ...['topics', 'text', 'keywords', 'seeking', 'geo', 'remoteDays'],
  ...['bio', 'website', 'facebook', 'twitter', 'linkedin', 'xing', 'instagram'],
] as const;

/** A category can grant earlier access, so people may change theirs only if the event allows it. */
function mayChooseCategory({ onboardForm }: OrganizationJson, person: Person): boolean {
  // Whoever has no category yet may pick one freely. Someone in `town` can move to `research` only
  // while the event's category form has `allowChange`.
  return !person.category || !!onboardForm?.some((form) => form.kind === 'OnboardFormCategory' && form.allowChange);
}

on(orgProfileApi.join, ['LOGIN'], ({ orgId, auth, ...details }, caller) => {
  const { account, world } = caller;
  const ticket = checkEntry(caller, orgId, auth);
  const event = recordIn(world.event, orgId, orgId);
  const { writein, visit, isLocal, category, vendors, enroll: sessionIds = [], requestSpeakerId } = details;
  // The requested speaker must be one that `namesakes` offers, so nobody can claim an arbitrary
  // profile id.
  const claimed = namesakes(caller, orgId).find(({ profileId }) => profileId === requestSpeakerId);
  if (requestSpeakerId && !claimed) throw refuse('BAD_REQUEST', undefined, 'The speaker has another name, or an account.');
  const speaker = enteredSpeaker(world, orgId, account);
  const person = ownPerson(caller, orgId, ticket, speaker);
  // Only the listed fields are copied, so rights such as `isVip` in the request are dropped, and
  // fields that were not sent keep their stored value.
  const answers = Object.fromEntries(ownFields.flatMap((name) => (details[name] === undefined ? [] : [[name, details[name]]])));
  const employerIds = employers(caller, orgId).map(({ vendorId }) => vendorId);
  vendors?.forEach((it) => checkValue(it, employerIds));
  // A function, because the answer is needed twice: before the staff lists change and again after.
  const toConfirm = () => recordsIn(world.exhibitor, orgId).filter((it) => it.staffToConfirm?.includes(account.id));
  // Exhibitors whose admins already have the question are remembered here. For a newcomer the list
  // is empty on purpose: an entry made before they joined has not led to a question yet, so it
  // does so now.
  const asked = world.person.has(person.id) ? toConfirm().map(({ id }) => id) : [];
  // Has to stay ahead of `changePerson`, so that an answer refused here leaves no half-made
  // profile behind.
  checkAnswers(event, person, details);
  // Parts that are undefined or not allowed spread to nothing and leave the stored value.
  // `isLocal` is compared with undefined because false is an answer too. Tickets are merged
  // through a set, so joining again does not list one twice.
  const joined = changePerson(caller, writein ? { ...person, writein } : person, {
    ...answers,
    ...photoOf(caller, details),
    ...(category && mayChooseCategory(event, person) && { category }),
    ...(visit && { visitDays: visit }),
    ...(isLocal !== undefined && { isLocalWhenHybrid: isLocal }),
    tickets: [...new Set([...(person.tickets ?? []), ...(ticket?.tickets ?? [])])],
    isFirstRun: false,
    editMtime: clock.now(),
  });
  if (speaker) takePlaceOf(caller, speaker, person.profileId);
  if (claimed) claim(caller, claimed);
  const invite = invitationTo(caller, orgId, account);
  // Without `vendors` in the request the staff lists are left as they are; an empty list means
  // that the caller names no company and is taken off.
  for (const it of vendors ? employers(caller, orgId) : []) {
    const isNamed = vendors!.includes(it.vendorId);
    // Nothing to do if the lists already say what the caller says. Exhibitors named in the
    // organisers' invitation are skipped too, as the next loop puts the caller on their staff
    // without a question.
    if (isNamed === isNamedBy(account.id, it) || (isNamed && invite?.vendors.includes(it.vendorId))) continue;
    setStaff(caller, it, isNamed && (mayChooseAdmins(caller, it) ? 'STAFF' : 'TO_CONFIRM'));
  }
  // Declined is what the caller could have named but did not: with `a` and `b` on offer and `b`
  // named, it is `a`. This uses the ids from before the changes.
  const declined = vendors ? employerIds.filter((id) => !vendors.includes(id)) : [];
  for (const it of recordsIn(world.exhibitor, orgId).filter(({ vendorId }) => !declined.includes(vendorId))) {
    // Pending alone means that the exhibitor has invited the caller, so joining completes it.
    // Pending and to be confirmed means that an answer is still due, and joining must not
    // anticipate it.
    const isInvited = it.staffPending?.includes(account.id) && !it.staffToConfirm?.includes(account.id);
    if (isInvited || invite?.vendors.includes(it.vendorId)) setStaff(caller, it, 'STAFF');
  }
  const booked = (world.inviteConfig.get(orgId)?.isAutoBooking && invite?.lectures) || [];
  // The set keeps a session that was both chosen and booked by the invitation from being enrolled
  // twice.
  for (const eventId of new Set([...sessionIds, ...booked]))
    enroll(caller, recordIn(world.session, orgId, eventId), !!joined.profile.isLocalWhenHybrid, false);
  register(caller, orgId, account);
  if (ticket) world.ticket.set(ticket.id, { ...ticket, isUsed: true, isJoined: true, profileId: person.profileId });
  // The first name and picture that people have anywhere become those of their account.
  const photo = account.photo ?? joined.profile.photo;
  const name = account.name || listedName(caller, orgId, account, joined.profile);
  world.account.set(account.id, { ...account, ...enterEvent(account, orgId), lastJoinedOrgId: orgId, photo, name });
  // Only exhibitors that are new on the list are asked, so naming the same one again sends no
  // second question. The account is read anew to show the name stored just above.
  for (const it of toConfirm()) if (!asked.includes(it.id)) askAdmins(caller.backend, it, world.account.get(account.id)!);
  caller.backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} });
  return joined;
});

/** Puts the caller on the staff, or among those to whom the exhibitor has to agree, or takes them out of both. */
function setStaff(caller: Caller, exhibitor: Exhibitor, place: 'STAFF' | 'TO_CONFIRM' | false): void {
  const { id: accountId } = caller.account;
  const profileId = profileIdOf(accountId);
  const { staff, staffPending, staffToConfirm } = exhibitor;
  // Saying again that one works there must not save the exhibitor anew.
  if (place === 'STAFF' && staff?.includes(profileId)) return;
  // Takes the id out before adding it, so it is in the list once at most; a missing list counts as
  // empty.
  const withOwn = (ids: readonly string[] | null | undefined, own: string, isIn: boolean) => [
    ...(ids ?? []).filter((id) => id !== own),
    ...(isIn ? [own] : []),
  ];
  // The three lists are written together, so the caller is either on the staff, or both pending
  // and to be confirmed, or in none of them.
  saveWithPeople(caller, {
    ...exhibitor,
    staff: withOwn(staff, profileId, place === 'STAFF'),
    staffPending: withOwn(staffPending, accountId, place === 'TO_CONFIRM'),
    staffToConfirm: withOwn(staffToConfirm, accountId, place === 'TO_CONFIRM'),
    mtime: clock.now(),
  });
}

// The profile id is derived from the caller's own account, so nobody can remove somebody else this
// way.
on(orgProfileApi.leave, ['LOGIN'], ({ orgId }, caller) => removePerson(caller, findPerson(caller, orgId, profileIdOf(caller.account.id))));
