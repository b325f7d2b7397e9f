/*
 * Defines the record of a participant and builds the sample people from tables of accounts and
 * rows. The programme decides who is a speaker in which event and on which days there is something
 * to visit. A table row becomes a record in person; for people with a login, member then lays the
 * data of their account over it. Whatever the tables leave open is computed from a row's index, so
 * the result is the same each time apart from the clock in member.
 */
import { Day, type DayJson } from '../../../src/core/time/day.api';
import type { OrgProfileJson } from '../../../src/repositories/org-profile/org-profile.api';
import { exhibitorRows } from '../exhibitors/exhibitors.rows';
import type { EntityRecord } from '../../records/entities';
import { memberId, personId, profileIdOf } from '../../records/event-access';
import type { Session } from '../programme/sessions.data';
import { list, pick, regions, texts, topics, towns } from '../../world/words';
import type { Account } from '../../world';
import { accountRows, bios, employers, guestSpeakers, type PersonRow, topSpeakers } from './people.rows';
import { ownWords } from './profiles.rows';
import { clock } from '../../server/clock';

/** The participants of events, with all the data that organisers see. */
export type Person = Omit<EntityRecord<OrgProfileJson>, 'rating'> & {
  /** Scores from 0 to 1, keyed by the account that gave them. */
  readonly ratings?: Readonly<Record<string, number>>;
  /** The accounts that say to be this speaker, who has none. */
  readonly claimedBy?: readonly string[];
};

export interface Named {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}

export function fullName({ firstName, lastName }: Named): string {
  // Missing, null and empty parts are dropped before joining, so a person with only a last name
  // gets no leading space, and one without either gets an empty string.
  return [firstName, lastName].filter(Boolean).join(' ');
}

export function portraitUrl(id: string): string {
  return `/sample/pictures/${id}/portrait.svg`;
}

/** Everybody is in the Sample Expo; the other events have only their speakers. */
export function makePeople(
  accounts: readonly Account[],
  rows: Readonly<Record<string, PersonRow>>,
  programme: readonly Session[],
): readonly Person[] {
  // The keys combine event and person, so that speaking in one event does not make somebody a
  // speaker in another.
  const speakers = new Set(programme.flatMap(({ orgId, speakers }) => (speakers ?? []).map((id) => personId(orgId, id))));
  /** Who is on stage on which day. */
  const onStage = new Set(programme.flatMap((it) => (it.speakers ?? []).map((id) => [personId(it.orgId, id), daysOf([it])].join())));
  // Taken from the sessions, so an event without a programme gets nobody from the rows.
  const orgIds = [...new Set(programme.map(({ orgId }) => orgId))];
  // Sessions list profile ids, while the tables use account ids. This works because memberId and
  // personId yield the same key for the two ids of one person.
  const isSpeaker = (orgId: string, id: string) => speakers.has(memberId(orgId, id));
  // The days of each event in order, which the filter below relies on when it counts them by
  // position.
  const days = new Map(orgIds.map((orgId) => [orgId, daysOf(programme.filter((it) => it.orgId === orgId))]));

  const members = accounts.flatMap((account) => {
    const [id, row] = [account.id, accountRows[account.id]];
    // An account without a row takes no part, and the empty list makes flatMap skip it.
    if (!row) return [];
    // Replaces the ticket that person would derive from its index: all accounts are passed with
    // index 0, which would make each of them 'business'.
    const tickets = [id === 'sam' ? 'business' : 'visitor'];
    return member('expo', account, { ...person('expo', id, row, 0, isSpeaker('expo', id)), tickets, visitDays: days.get('expo') });
  });
  // Visit days vary with the index: an odd one comes on all days, an even one on the day numbered
  // i % 3, and speakers also on the days they are on stage. Row 4 thus comes on the second day (4
  // % 3 = 1), counting from 0. The lookup in onStage works because a list of one day joins to the
  // same text as the day itself. Two in three of the Expo's speakers get ratings.
  const others = Object.entries(rows).flatMap(([id, row], i) =>
    orgIds
      .filter((orgId) => orgId === 'expo' || isSpeaker(orgId, id))
      .map((orgId) => ({
        ...person(orgId, id, row, i, isSpeaker(orgId, id)),
        visitDays: days.get(orgId)?.filter((it, day) => day === i % 3 || i % 2 || onStage.has([memberId(orgId, id), it].join())),
        ratings: orgId === 'expo' && isSpeaker(orgId, id) && i % 3 < 2 ? ratingsOf(i) : {},
      })),
  );
  // Numbers rise by 13 with the position in the joint list: R20417, R20430, R20443. Guest speakers
  // get none but still use up their position, which leaves a gap.
  return [...members, ...others].map((it, i) => (it.isPhony ? it : { ...it, extId: `R${20_417 + 13 * i}` }));
}

/** The days on which sessions begin. */
function daysOf(programme: readonly Session[]): readonly DayJson[] {
  // The time zone decides the day: a session that starts at 23:30 UTC already belongs to the next
  // day in Berlin.
  const days = programme.map(({ period }) => Day.fromDate(new Date(period.start), 'Europe/Berlin'));
  // The map is keyed by day.key because two Day objects for the same date are different objects,
  // which a Set would keep both. Sorting comes before toJson, as the comparison works on Day.
  return [...new Map(days.map((day) => [day.key, day])).values()].sort(Day.chronologicalCmp).map((day) => day.toJson());
}

/** What the profiles in all events take from the account. */
export function sharedFields({ photo, jobTitle, companyName, location, country }: Partial<Account>): Partial<Person> {
  // The text is filed under EN_US whatever the language of the account. Empty or missing text
  // gives an empty object and not an entry without content.
  const source = (text?: string | null): Readonly<Record<string, string>> => (text ? { EN_US: text } : {});
  return {
    photo,
    country,
    jobTitleSource: source(jobTitle),
    companyNameSource: source(companyName),
    locationSource: source(location),
  };
}

/** An account as a participant of an event. */
export function member(orgId: string, account: Account, fields: Partial<Person> = {}): Person {
  const { id, name, email, locale } = account;
  // Splits at the first space, so everything after the first word is the last name: 'One Two
  // Three' gives 'One' and 'Two Three'. A single word leaves the last name empty.
  const [firstName = '', ...lastNames] = name.split(' ');
  // The order sets the precedence. The given fields override what stands above them, such as
  // photo, isPublished and ctime, but not the identity, name and registration below. An mtime of
  // 0, as person sets it, is kept, because ?? replaces only null and undefined.
  return {
    ...sharedFields(account),
    isParticipant: true,
    isPublished: true,
    ctime: clock.now(),
    ...fields,
    id: memberId(orgId, id),
    orgId,
    profileId: profileIdOf(id),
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

/** The same in an account as in its owner's profile. */
export function workOf({ id, locale }: Pick<Account, 'id' | 'locale'>): Pick<Account, 'jobTitle' | 'companyName' | 'location' | 'country'> {
  // Skips the name and the look at the start of the row. An account without a row falls back to an
  // empty list, so its job is undefined.
  const [, , job, jobInGerman, companyName = ''] = accountRows[id] ?? [];
  const [, location] = workplaces.get(companyName) ?? [];
  // Only the locale DE_DE gets the German job title, and any other gets the English one. The
  // country is looked up only if a location was found.
  return { jobTitle: locale === 'DE_DE' ? jobInGerman : job, companyName, location, country: location && towns[location] };
}

/**
 * Category and town by company name, for both kinds of employer. Exhibitors all count as
 * 'supplier' and come last, so an exhibitor would win over an employer of the same name.
 */
const workplaces = new Map([
  ...Object.entries(employers),
  ...Object.values(exhibitorRows).map(({ name, town }) => [name, ['supplier', town]] as const),
]);

/** The row's index determines what the table does not specify: ticket, topic, and whether the person is on site. */
function person(orgId: string, id: string, row: PersonRow, i: number, isSpeaker: boolean): Person {
  const [name, , job, jobInGerman, company, offers, seeks] = row;
  const workplace = workplaces.get(company);
  // Stops the building of the sample data at a misspelt company, since category, town and country
  // all come from the workplace.
  if (!workplace) throw new Error(`${company}, where ${name} works, is neither an exhibitor nor an employer.`);
  const [category, town] = workplace;
  // Splits at the last space, unlike member, which splits at the first. The names in both tables
  // contain a space, which the two slices rely on.
  const lastSpace = name.lastIndexOf(' ');
  // Decides several fields at once: a guest has no account, no ticket and no registration, and is
  // not a participant, but is published like the others.
  const isPhony = guestSpeakers.includes(id);
  // Index 5 gives a VIP (5 % 20 = 5) with a 'visitor' ticket (5 % 3 = 2), who as an odd number is
  // on site only as a speaker. The next VIPs are 25 and 45. The spread of ownWords can override
  // any field above it, but not the note, which comes after.
  return {
    id: memberId(orgId, id),
    orgId,
    profileId: profileIdOf(id),
    accountId: isPhony ? undefined : id,
    mtime: 0,
    ctime: 0,
    firstName: name.slice(0, lastSpace),
    lastName: name.slice(lastSpace + 1),
    // The others have the picture of their account.
    photo: isSpeaker || id in accountRows ? portraitUrl(id) : undefined,
    email: `${id}@sample.test`,
    locale: ['DE', 'AT', 'CH'].includes(towns[town]) ? 'DE_DE' : 'EN_US',
    isPhony,
    isRegistered: !isPhony,
    isPublished: true,
    isParticipant: !isPhony,
    isSpeaker,
    isHighlight: isSpeaker && topSpeakers.includes(id),
    badges: isSpeaker && topSpeakers.includes(id) ? ['headliner'] : [],
    isVip: i % 20 === 5,
    isLocalWhenHybrid: isSpeaker || i % 2 === 0,
    tickets: isPhony ? [] : [i % 3 ? 'visitor' : 'business'],
    category,
    keywords: offers.split(' '),
    seeking: seeks.split(' '),
    topics: [pick(topics, i).id],
    jobTitleSource: texts(job, jobInGerman),
    companyNameSource: { EN_US: company },
    country: towns[town],
    geo: { country: towns[town], regions: regions.flatMap(({ id, countries }) => (countries.includes(towns[town]) ? id : [])) },
    locationSource: { EN_US: town },
    ...(bios[id] && { bioSource: bios[id] }),
    ...ownWords[id],
    note: isPhony ? 'Prefers to be called.' : '',
  };
}

/** Three to five stars, from a few of the others. */
function ratingsOf(i: number): Person['ratings'] {
  // The number of ratings runs from 4 to 12. For i = 10 it is 4 + 1 = 5, and k = 0 gives the key
  // person11. The keys start one after the speaker and span far fewer than 50, so nobody rates
  // themselves or appears twice. The remainder by 50 keeps the guest speakers out, who have no
  // account to rate with.
  return Object.fromEntries(list(4 + (i % 9), (k) => [`person${(i + 1 + k) % 50}`, pick([1, 0.8, 1, 0.6, 0.8], i + k)] as const));
}
