/*
 * Builds the participants of the sample event. Accounts become people through `member`, which lays
 * their ids and names over generated fields, and `person` derives the others from an index. Both
 * take their id from `personId`, so a record can be found by event and profile.
 */
import type { OrgProfileJson } from '../src/repositories/org-profile/org-profile.api';
import { company } from './exhibitors';
import type { EntityRecord } from './entities';
import * as words from './words';
import { list, pick } from './words';
import type { Account } from './world';

/** The participants of events, as their organisers know them. */
export type Person = EntityRecord<OrgProfileJson>;

/** The profile of an account has the account's id; `person7` never logs in. */
export function personId(orgId: string, profileId: string): string {
  return `${orgId}-${profileId}`;
}

export function makePeople(members: readonly Account[], count: number): readonly Person[] {
  return [...members.map((account, i) => member('expo', account, person(i))), ...list(count - members.length, person)];
}

/** An account as a participant of an event. */
export function member(orgId: string, { id, name }: Account, fields: Partial<Person> = {}): Person {
  // "Ada King Lovelace" gives "Ada" and "King Lovelace"; a single word leaves the last name empty.
  const [firstName = '', ...lastNames] = name.split(' ');
  // `fields` comes first so that the account's ids and name win. An `mtime` of 0 is kept.
  return {
    ...fields,
    id: personId(orgId, id),
    orgId,
    profileId: id,
    accountId: id,
    mtime: fields.mtime ?? Date.now(),
    firstName,
    lastName: lastNames.join(' '),
  };
}

function person(i: number): Person {
  // With 50 first names, index 50 would take last name 51, which shifts the pairing each round.
  const round = Math.floor(i / words.firstNames.length);
  // Index 4_500 gives " C."; letters start at B and last until 15_999.
  const initial = i < 2_000 ? '' : ` ${'ABCDEFGH'[Math.floor(i / 2_000)]}.`;
  const profileId = `person${i}`;
  return {
    id: personId('expo', profileId),
    orgId: 'expo',
    profileId,
    mtime: 0,
    firstName: `${pick(words.firstNames, i)}${initial}`,
    lastName: pick(words.lastNames, i + round),
    jobTitleSource: { EN_US: pick(words.positions, i) },
    companyNameSource: { EN_US: company(i % 20) },
  };
}
