import { contactApi } from '../../../src/repositories/contact/contact.api';
import { recordsIn } from '../../records/entities';
import { type Caller, on } from '../../server/protocol';
import { mayEnter, personId, profileIdOf } from '../../records/event-access';
import { maySee } from '../people/people-access';

/** The invented people who have the app open. Those with an account count as present, too. */
const present = [
  ...['person0', 'person1', 'person4', 'person6', 'person7', 'person11', 'person13', 'person15', 'person17', 'person20', 'person23'],
  ...['person26', 'person31', 'person36', 'person39', 'person41', 'person47', 'person49'],
];

on(contactApi.presence, ['LOGIN', 'ORG_ANON'], (_, caller) => {
  const { account, event } = caller.world;
  const reachable = [...account.values()].flatMap(({ id, isReachableChat }) => (isReachableChat === false ? [] : id));
  const orgIds = [...event.keys()].filter((orgId) => mayEnter(caller, orgId));
  return { online: [...reachable, ...present].map(profileIdOf).filter((id) => orgIds.some((orgId) => isSeen(caller, orgId, id))) };
});

/** Visitors also learn who answers for an exhibitor. */
function isSeen(caller: Caller, orgId: string, profileId: string): boolean {
  const person = caller.world.person.get(personId(orgId, profileId));
  const isStaff = () => recordsIn(caller.world.exhibitor, orgId).some((it) => it.isPublished && it.staff?.includes(profileId));
  return !!person && (maySee(caller, person) || isStaff());
}
