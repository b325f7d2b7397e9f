/*
 * Answers requests to read, change, rate and remove the people of an event, and to look people up
 * across events. The handlers for one event find the person with findPerson, which throws if the
 * caller may not see them, and save through changePerson, which also builds the reply. The lookups
 * without an event go through showKnown, which cuts a person down to names and pictures. The full
 * profile starts from that and adds more only for people in a shared event or for one's own
 * profile.
 */
import { fullProfileApi } from '../../../src/repositories/full-profile/full-profile.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import type { PersonJson } from '../../../src/repositories/org-profile/person';
import { profileApi } from '../../../src/repositories/org-profile/profile.api';
import { readEach } from '../../records/entities';
import { present } from '../../records/present';
import { accountJson } from '../accounts/own-account';
import { findAcquaintance } from '../chats/acquaintances';
import { isReachable } from '../chats/chat-access';
import { takeOutOfGroups } from '../chats/groups.calls';
import { contactId } from '../contacts/contacts.data';
import { accountIdOf, checkOrganiser, findEvent, profileIdOf, rightsOf } from '../../records/event-access';
import { changePerson, findFellow, findInEvents, findPerson, showPerson } from './people-access';
import { removePerson } from './leaving';
import { type Caller, on, refuse } from '../../server/protocol';

// Each id passes the check in findPerson on its own, so what an anonymous caller gets is decided
// per person. The level 'page' leaves out e-mail, note and the other source fields, even for
// organisers.
on(orgProfileApi.read, ['LOGIN', 'ORG_ANON', 'ORG_EDIT'], ({ orgId, profileIdList }, caller) => ({
  profileById: readEach(profileIdList, (id) => showPerson(caller, findPerson(caller, orgId, id), 'page')),
}));

// The ids and isLocal are taken out of the request, so that the rest holds only fields which go
// into the record under their own names.
on(orgProfileApi.adminUpdate, ['LOGIN'], ({ orgId, profileId, isLocal, ...changes }, caller) => {
  // Comes before the lookup, so that nothing is read or changed until the caller has passed as an
  // organiser of this event.
  checkOrganiser(caller, orgId);
  // The record calls the field isLocalWhenHybrid. The test is for undefined and not for truth, so
  // that false is saved too, while a request without isLocal adds no key.
  return changePerson(caller, findPerson(caller, orgId, profileId), {
    ...changes,
    ...(isLocal !== undefined && { isLocalWhenHybrid: isLocal }),
  });
});

on(orgProfileApi.adminRemove, ['LOGIN'], ({ orgId, profileId }, caller) => {
  checkOrganiser(caller, orgId);
  const person = findPerson(caller, orgId, profileId);
  // The reply is kept until the groups are done. The person was read before the removal, so their
  // accountId is still at hand for the next step.
  const reply = removePerson(caller, person);
  // A guest speaker has no account, and so there is nobody to take out of the groups.
  if (person.accountId) takeOutOfGroups(caller, orgId, person.accountId);
  return reply;
});

// Visibility is checked first, then whether this speaker can be rated by this caller, and last the
// score itself.
on(orgProfileApi.rate, ['LOGIN'], ({ orgId, profileId, score }, caller) => {
  const speaker = findPerson(caller, orgId, profileId);
  const { account, world } = caller;
  // Ratings need an event that has them switched on, a speaker, and somebody other than the
  // speaker. An unknown event gives undefined here, which counts as not rated.
  const isRated = world.event.get(orgId)?.isSpeakerRatingEnabled && speaker.isSpeaker && profileId !== profileIdOf(account.id);
  if (!isRated || !rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  // Written as a negated range so that NaN is refused as well: its comparisons are both false,
  // whereas a test for below 0 or above 1 would let it pass. The bounds 0 and 1 are themselves
  // valid.
  if (!(score >= 0 && score <= 1)) return refuse('BAD_REQUEST');
  // Scores are keyed by account, so rating again replaces the earlier score: 0.6 followed by 0.8
  // from one account leaves just 0.8. The spread keeps the scores of others, and adds nothing when
  // there are none yet.
  return changePerson(caller, speaker, { ratings: { ...speaker.ratings, [account.id]: score } });
});

/** Names and pictures are visible to people who share an event, or know each other in another way. */
function showKnown(caller: Caller, id: string): PersonJson {
  // A shared event is tried first, and acquaintances only if there is none. With several shared
  // events, the person appears as in the first that findInEvents returns.
  const person = findFellow(caller, id) ?? findAcquaintance(caller, accountIdOf(id));
  // An id that does not exist and a person whom the caller does not know get the same answer, so
  // the reply does not tell them apart.
  if (!person) throw refuse('NOT_FOUND');
  // The fields are named one by one because the record found may hold much more, such as an e-mail
  // address or notes. A field added to Person stays out of this reply until it is listed here.
  const { profileId, accountId, mtime, firstName, lastName, photo, isPhony, isRegistered } = person;
  return { profileId, accountId, mtime, firstName, lastName, photo, isPhony, isRegistered };
}

on(profileApi.read, ['LOGIN'], ({ profileIdList }, caller) => ({
  profileById: readEach(profileIdList, (id) => showKnown(caller, id)),
}));

// Differs from the lookup above only in turning each account id into a profile id first, so both
// follow the same rule of who is known.
on(profileApi.readByAccount, ['LOGIN'], ({ accountIdList }, caller) => ({
  profileById: readEach(accountIdList, (id) => showKnown(caller, profileIdOf(id))),
}));

/** Only people who share an event see more than names and pictures. */
on(fullProfileApi.read, ['LOGIN'], ({ profileId }, caller) => {
  // The steps build on each other: showKnown refuses strangers before anything else is collected,
  // and isOpen then decides whether the work details and personal media are added. A guest speaker
  // has no owner, so isReachableVideo falls back to true, but isRegistered still keeps isReachable
  // false. For an acquaintance without a shared event, inEvents is empty and the six work fields
  // stay undefined. In an open profile the first shared event wins over the account where both
  // have a field.
  const { account, backend, world } = caller;
  const person = showKnown(caller, profileId);
  const { isRegistered } = person;
  const owner = world.account.get(accountIdOf(profileId));
  const { isReachableVideo = true, ...own } = owner ? accountJson(backend, owner) : {};
  const inEvents = findInEvents(caller, profileId).map((it) => showPerson(caller, it, 'page'));
  const isOpen = profileId === profileIdOf(account.id) || !!inEvents.length;
  const { jobTitle, companyName, location, country, website, workingDay } = isOpen ? { ...own, ...inEvents[0] } : {};
  // The account id is repeated as contactAccountId only if the caller has this person as a
  // contact, and is null otherwise. Spreading a false isOpen adds no keys, so a closed profile has
  // no personal media.
  return {
    ...person,
    contactAccountId: world.contact.has(contactId(account.id, accountIdOf(profileId))) ? person.accountId : null,
    ...{ jobTitle, companyName, location, country, website, workingDay },
    isReachable: !!isRegistered && isReachableVideo,
    isReachableChat: !!isRegistered && isReachable(caller, accountIdOf(profileId)),
    ...(isOpen && present(world.personalMedia.get(profileId) ?? {}, caller, false)),
    profiles: inEvents.map(({ orgId, score = 0, category, keywords, seeking, writein, text, textHtml, bio, bioHtml }) => {
      // This runs once for each shared event. The score above defaults to 0 because showPerson
      // leaves it out when the caller has no profile of their own in that event.
      const { name, logo } = present(findEvent(caller, orgId), caller, false);
      const organization = { orgId, name, logo };
      return { organization, match: { score }, category, keywords, seeking, writein, text, textHtml, bio, bioHtml };
    }),
  };
});
