/*
 * Finds who gets an e-mail that is sent to a group of an event. Organisers come from the accounts
 * that the event lists, all others from the person records of the event; recipientsOf then merges
 * entries with the same address.
 */
import type { World } from '../../world';
import { recordsIn } from '../../records/entities';
import type { TargetGroup } from './variables';
import { accountIdOf } from '../../records/event-access';
import { fullName } from '../people/people.data';

export interface Recipient {
  /** Of the account. */
  readonly id: string;
  readonly name: string;
  readonly email: string;
  readonly locale: string;
  readonly photo?: string | null;
}

/** Everybody in a group of an event, each address once. */
export function recipientsOf(world: World, orgId: string, group: TargetGroup): readonly Recipient[] {
  const found = group === 'ADMIN' ? organisers(world, orgId) : people(world, orgId, group);
  // Addresses that differ only in case count as one. The map keeps the place of the first entry
  // but the data of the last.
  return [...new Map(found.map((it) => [it.email.toLowerCase(), it])).values()];
}

function organisers({ account, event }: World, orgId: string): readonly Recipient[] {
  // An unknown event gives nobody, and an id without an account is dropped.
  return (event.get(orgId)?.admins ?? []).flatMap((id) => account.get(id) ?? []);
}

/** The language that somebody has chosen for their account counts, not the one that the organisers know. */
function people({ account, exhibitor, person }: World, orgId: string, group: TargetGroup): readonly Recipient[] {
  const staff = new Set(recordsIn(exhibitor, orgId).flatMap((it) => it.staff ?? []));
  return recordsIn(person, orgId).flatMap((it) => {
    const { profileId, email, photo } = it;
    const id = accountIdOf(profileId);
    const locale = account.get(id)?.locale ?? it.locale ?? 'EN_US';
    // Staff are known by profile id from the exhibitors, speakers by their own flag; any other
    // group means the participants.
    const isWanted = group === 'VENDOR' ? staff.has(profileId) : group === 'SPEAKER' ? it.isSpeaker : it.isParticipant;
    return isWanted && email ? { id, name: fullName(it), email, locale, photo } : [];
  });
}
