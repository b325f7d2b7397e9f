import type { OrgProfileJson } from '../../../src/repositories/org-profile/org-profile.api';
import { company } from '../exhibitors/exhibitors.data';
import type { EntityRecord } from '../../records/entities';
import type { Session } from '../programme/sessions.data';
import * as words from '../../world/words';
import { list, pick, texts } from '../../world/words';
import type { Account } from '../../world/world';
import { clock } from '../../server/clock';

/** The participants of events, as their organisers know them. */
export type Person = Omit<EntityRecord<OrgProfileJson>, 'rating'> & {
  /** From 0 to 1, by the accounts that gave them. */
  readonly ratings?: Readonly<Record<string, number>>;
};

/** The profile of an account has the account's id; `person7` never logs in. */
export function personId(orgId: string, profileId: string): string {
  return `${orgId}-${profileId}`;
}

export function makePeople(members: readonly Account[], count: number, programme: readonly Session[]): readonly Person[] {
  const speakers = new Set(programme.flatMap((session) => session.speakers ?? []));
  const isSpeaker = (i: number) => speakers.has(`person${i}`);
  return [
    ...members.map((account, i) => member('expo', account, person(i + 7, speakers.has(account.id), false))),
    ...list(count - members.length, (i) => ({
      ...person(i, isSpeaker(i), isSpeaker(i) && i % 5 === 3),
      ratings: isSpeaker(i) && i % 3 < 2 ? ratingsOf(i) : {},
    })),
  ];
}

/** An account as a participant of an event. */
export function member(orgId: string, { id, name, email, locale }: Account, fields: Partial<Person> = {}): Person {
  const [firstName = '', ...lastNames] = name.split(' ');
  return {
    isParticipant: true,
    isPublished: true,
    ctime: clock.now(),
    ...fields,
    id: personId(orgId, id),
    orgId,
    profileId: id,
    accountId: id,
    mtime: fields.mtime ?? clock.now(),
    firstName,
    lastName: lastNames.join(' '),
    email,
    locale,
    isPhony: false,
    isRegistered: true,
  };
}

function person(i: number, isSpeaker: boolean, isPhony: boolean): Person {
  const round = Math.floor(i / words.firstNames.length);
  const initial = i < 2_000 ? '' : ` ${'ABCDEFGH'[Math.floor(i / 2_000)]}.`;
  const profileId = `person${i}`;
  const [position, bio] = [pick(words.positions, i), pick(words.bios, i)];
  const keyword = (offset: number) => pick(words.keywords, i + offset).id;
  return {
    id: personId('expo', profileId),
    orgId: 'expo',
    profileId,
    accountId: isPhony ? undefined : profileId,
    mtime: 0,
    ctime: 0,
    firstName: `${pick(words.firstNames, i)}${initial}`,
    lastName: pick(words.lastNames, i + round),
    email: `${profileId}@sample.test`,
    locale: i % 3 ? 'EN_US' : 'DE_DE',
    isPhony,
    isRegistered: !isPhony,
    isPublished: true,
    isParticipant: !isPhony,
    isSpeaker,
    isHighlight: isSpeaker && i % 4 === 0,
    isVip: i % 20 === 1,
    isLocalWhenHybrid: i % 4 !== 2,
    tickets: isPhony ? [] : [i % 3 ? 'visitor' : 'business'],
    category: pick(words.categories, i).id,
    keywords: [...new Set([keyword(0), keyword(3)])],
    seeking: [keyword(1)],
    topics: [pick(words.topics, i).id],
    jobTitleSource: texts(position.en, position.de),
    companyNameSource: { EN_US: company(i % 20) },
    country: pick(countries, i),
    locationSource: { EN_US: pick(words.towns, i) },
    ...(isSpeaker && { bioSource: texts(bio.en, bio.de) }),
    note: isPhony ? 'Prefers to be called.' : '',
  };
}

/** Three to five stars, from a few of the others. */
function ratingsOf(i: number): Person['ratings'] {
  return Object.fromEntries(list(4 + (i % 9), (k) => [`person${i + 1 + k}`, pick([1, 0.8, 1, 0.6, 0.8], i + k)] as const));
}

/** In which the towns are. */
const countries = [
  'DK',
  'FI',
  'BE',
  'IT',
  'DE',
  'PL',
  'ES',
  'IE',
  'EE',
  'AT',
  'DK',
  'FR',
  'NO',
  'PT',
  'HR',
  'NL',
  'GB',
  'CH',
  'BG',
  'FI',
] as const;
