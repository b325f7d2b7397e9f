/*
 * Builds the sample data in memory: fixed accounts and agencies, and the records that the feature
 * modules make from rows, gathered into one object of maps keyed by id. The steps in `createWorld`
 * follow what depends on what: people and seats are made from the programme, chats from the
 * exhibitors and meetings, and read states from the finished chats. Dates hang on one `now` and on
 * the `time` helper, which counts from midnight in Berlin. The constants computed on import, such
 * as the subscription dates, use the clock of that moment instead.
 */
import { TZDate } from '@date-fns/tz';
import { addDays, startOfDay } from 'date-fns';
import type { TranslatedTextJson } from '../src/core/locale/translated-text.api';
import type { AgencyJson } from '../src/repositories/agency/agency.api';
import { DAY } from '../src/core/time/time-units';
import type { AccountJson } from '../src/repositories/account/account.api';
import type { AnnouncementProgress } from '../src/repositories/announcement/announcement.api';
import { type FavoriteIds, noFavorites } from '../src/repositories/favorite/favorite.api';
import type { WhitelabelJson } from '../src/repositories/whitelabel/whitelabel.api';
import { texts } from './world/words';
import { makeAgencyEventDetails } from './features/agency-events/agency-events.data';
import { chatRows } from './features/chats/chats.rows';
import { makeChats, makeReadStates } from './features/chats/chat-row';
import { groups } from './features/chats/groups.data';
import type { Block } from './features/accounts/blocks';
import type { FavoriteNote } from './features/accounts/favorite-notes.calls';
import { makePurchases } from './features/bookings/purchases.data';
import { makeRegistrations } from './features/bookings/registrations.data';
import { earlierLogins } from './features/accounts/login-history';
import { callSettings, type PhoneCall } from './features/calls/calls.data';
import type { BugReport } from './features/reports/bug-reports.calls';
import { connections } from './features/connections/connections.data';
import type { OwnEmailTexts } from './features/emails/built-in-emails.data';
import { makeEmailTemplates } from './features/email-templates/email-templates.data';
import { contacts } from './features/contacts/contacts.data';
import { type CreditConfig, seatCredits } from './features/seats/credits';
import { files, type Upload } from './features/files/files.data';
import { makeInviteConfigs, makeInviteQueues, makeInvites } from './features/invitations/invitations.data';
import type { StoredRelevance } from './features/directories/relevance.calls';
import type { GeneratedFile } from './features/exports/generated-files.calls';
import { atForum, makeExhibitors, perks, ratingCredits } from './features/exhibitors/exhibitors.data';
import { makeMapFeatures, mapLayers } from './features/map/map.data';
import { makeProposals } from './features/proposals/proposals.data';
import { makeDiscussions } from './features/programme/discussions.data';
import { makeLectureForms } from './features/programme/lecture-forms.data';
import { stateOf } from './features/meetings/meeting-state';
import { makeMeetings, type Meeting } from './features/meetings/meetings.data';
import { anonConfigs, formats, organizations, orgTexts } from './features/events/organizations.data';
import { makePeople, member, type Person, portraitUrl, workOf } from './features/people/people.data';
import { accountRows, peopleRows } from './features/people/people.rows';
import { personalMedia } from './features/people/personal-media.data';
import { makeProducts, marksByExhibitor } from './features/products/products.data';
import { productRows, serviceRows } from './features/products/products.rows';
import { makeInvitations, makeSeats } from './features/seats/seats';
import { makeSessions } from './features/programme/sessions.data';
import { expoSessions } from './features/programme/sessions.rows';
import { livestreams } from './features/programme/livestreams.data';
import { rooms } from './features/programme/rooms.data';
import { exhibitorRows } from './features/exhibitors/exhibitors.rows';
import { makeBookings } from './features/slots/bookings.data';
import { makeReservations } from './features/slots/reservations.data';
import { makeRosters } from './features/slots/rosters.data';
import { makeSpots } from './features/slots/spots.data';
import { makeViews } from './features/exhibitors/views.data';
import { craftConfigs, makeCatalogs, subMarkConfigs } from './features/marks/marks.data';
import { innovationMarks } from './features/marks/marks.rows';
import type { SeenNews } from './features/news/org-news.calls';
import { makePosts, postChats } from './features/news/posts.data';
import { postRows } from './features/news/posts.rows';
import { pages } from './features/pages/pages.data';
import type { Payment } from './features/tickets/payments';
import { makeTicketCategories } from './features/tickets/ticket-categories.data';
import { makeTickets } from './features/tickets/tickets.data';
import { largeChats, largeRows } from './large-world';
import { clock } from './server/clock';
import { profileIdOf } from './records/event-access';

/** A stored account: the fields that its owner receives, and internal ones. */
export interface Account extends AccountJson {
  /**
   * Links the account to its entries in `plans` and `accountRows`, so a new id has to be entered
   * there as well if it is to have a subscription or a portrait.
   */
  readonly id: string;
  readonly email: string;
  readonly name: string;
  /**
   * Free text in the accounts below, such as `in no event, knows a join code`, and not one of a
   * fixed set of values.
   */
  readonly role: string;
  readonly locale: string;
  /** The e-mail address has not been verified yet. */
  readonly isUnproved?: boolean;
  /** A platform administrator, who may in every event what its organisers may. */
  readonly isPlatformAdmin?: boolean;
  /** May no longer use the app. */
  readonly isDisabled?: boolean;
  /** The outside providers that it is connected with, as in `LoginVia`. */
  readonly providers?: readonly string[];
  /** The ids that the user keeps at the top of lists. */
  readonly pins?: { readonly organizations: readonly string[]; readonly agencies: readonly string[] };
}

/** The password of an account that was registered here. The initial accounts use the password from the settings. */
export interface Password {
  /** The account's id. */
  readonly id: string;
  /** Undefined for an account that logs in without a password. */
  readonly hash?: string;
  /** The account's sessions end when it changes. By default the hash. */
  readonly sessionKey?: string;
  /** The session in which the password was changed goes on with its own key. */
  readonly kept?: { readonly sessionId?: string; readonly sessionKey?: string };
}

/** A company that runs several events. */
export interface Agency extends AgencyJson {
  readonly id: string;
  readonly nameSource: TranslatedTextJson;
  /**
   * Ids of accounts, not of people in an event. One account may run several agencies, as `agnes`
   * does.
   */
  readonly admins: readonly string[];
  readonly whitelabel?: WhitelabelJson;
}

/** The records by kind and id. */
export type World = ReturnType<typeof createWorld>;

/**
 * Functions rather than ready objects, so that `largeRows` runs only when a large world is asked
 * for. Both have to return the same keys, because `createWorld` takes them apart without knowing
 * the size.
 */
const sizes = {
  small: () => ({
    people: peopleRows,
    sessions: expoSessions,
    exhibitors: exhibitorRows,
    marks: innovationMarks,
    products: productRows,
    posts: postRows,
  }),
  large: largeRows,
};
/**
 * Follows the keys above, so a further size needs no change here.
 */
export type WorldSize = keyof typeof sizes;

/**
 * Used for the agencies and for the midnight from which the world's dates are counted, so that the
 * two agree wherever the server runs.
 */
const timezone = 'Europe/Berlin';

/**
 * Spread into each account that has joined the expo. `orgTime` is read once, on import, and does
 * not follow the `now` given to `createWorld`. The spread copies only the outer object: those
 * accounts share one `recentOrgIds` array, so replace it instead of pushing to it.
 */
const inExpo = {
  isFirstRunComplete: true,
  orgTime: clock.now(),
  lastJoinedOrgId: 'expo',
  lastSwitchedOrgId: 'expo',
  recentOrgIds: ['expo'],
};

/**
 * A subscription of 365 days that began 90 days ago and has 275 to go, counted from the moment of
 * import. It is therefore running whenever the sample is started.
 */
const paid = { subscriptionStart: clock.now() - 90 * DAY, subscriptionEnd: clock.now() + 275 * DAY };
/** The subscriptions of those who have one, by account. */
const plans: Readonly<Record<string, Partial<Account>>> = {
  anna: { ...paid, subscription: 'PREMIUM', ccLast4: '4242' },
  olga: { ...paid, subscription: 'TEAM', paidBy: 'agnes' },
  agnes: { ...paid, subscription: 'TEAM', ccLast4: '1881' },
};

/**
 * The order counts at one place: `createWorld` takes the first account, `users[0]`, as the one to
 * put in the further events, so Anna has to stay on top. Nina has no `isFirstRunComplete` and so
 * gets an empty login history, whereas Dora has the flag, and thereby a history, without being in
 * an event.
 */
export const accounts: readonly Account[] = [
  { id: 'anna', email: 'anna@sample.test', name: 'Anna Wintermoor', role: 'participant', locale: 'EN_US', ...inExpo },
  { id: 'ben', email: 'ben@sample.test', name: 'Ben Adeyami', role: 'participant', locale: 'DE_DE', ...inExpo },
  { id: 'sam', email: 'sam@sample.test', name: 'Sam Kilbride', role: 'speaker', locale: 'EN_US', ...inExpo },
  { id: 'vera', email: 'vera@sample.test', name: 'Vera Halloran', role: "exhibitor's admin", locale: 'EN_US', ...inExpo },
  { id: 'olga', email: 'olga@sample.test', name: 'Olga Sternfeld', role: 'organiser', locale: 'EN_US', ...inExpo },
  { id: 'agnes', email: 'agnes@sample.test', name: 'Agnes Thorvald', role: 'agency', locale: 'EN_US', ...inExpo, agencyId: 'townway' },
  {
    id: 'paula',
    email: 'paula@sample.test',
    name: 'Paula Quistorp',
    role: 'platform administrator',
    locale: 'EN_US',
    ...inExpo,
    isPlatformAdmin: true,
  },
  { id: 'nina', email: 'nina@sample.test', name: 'Nina Caruana', role: 'registered, in no event yet', locale: 'EN_US' },
  {
    id: 'dora',
    email: 'dora@sample.test',
    name: 'Dora Fairweather',
    role: 'in no event, knows a join code',
    locale: 'EN_US',
    isFirstRunComplete: true,
    suggestConferenceCode: 'EXPO',
  },
];

/**
 * An agency and its whitelabel each hold their own name, logo and `agencyId`, so a change to one
 * has to be repeated in the other. `agencyId` repeats `id`, by which the map of agencies is keyed.
 */
const agencies: readonly Agency[] = [
  {
    id: 'townway',
    agencyId: 'townway',
    mtime: 0,
    nameSource: { EN_US: 'Townway Events', DE_DE: 'Townway Veranstaltungen' },
    photo: '/sample/pictures/1/logo.svg',
    admins: ['agnes'],
    locales: ['EN_US', 'DE_DE'],
    timezone,
    country: 'DE',
    citySource: texts('Bremen', 'Bremen'),
    agencyTagLabelsSource: {
      fair: texts('Trade fair', 'Messe'),
      congress: texts('Congress', 'Kongress'),
      online: texts('Online event', 'Online-Veranstaltung'),
    },
    whitelabel: {
      agencyId: 'townway',
      mtime: 0,
      nameSource: { EN_US: 'Townway Events', DE_DE: 'Townway Veranstaltungen' },
      logo: '/sample/pictures/1/logo.svg',
      background: '/sample/pictures/1/cover.svg',
      primaryColor: '#7a3e9d',
      privacyPolicyUrlSource: { EN_US: '/sample/terms#privacy' },
      termsAndConditionsUrlSource: { EN_US: '/sample/terms' },
    },
  },
  {
    id: 'quayside',
    agencyId: 'quayside',
    mtime: 0,
    nameSource: { EN_US: 'Quayside Fairs', DE_DE: 'Quayside Messen' },
    photo: '/sample/pictures/2/logo.svg',
    admins: ['agnes'],
    locales: ['DE_DE', 'EN_US'],
    timezone,
    country: 'DE',
    agencyTagLabelsSource: {},
    whitelabel: {
      agencyId: 'quayside',
      mtime: 0,
      nameSource: { EN_US: 'Quayside Fairs', DE_DE: 'Quayside Messen' },
      logo: '/sample/pictures/2/logo.svg',
      headerBackground: '/sample/pictures/2/cover.svg',
      primaryColor: '#8a5a2b',
      loginVia: 'QUAYSIDE_ID',
      privacyPolicyUrlSource: { EN_US: '/sample/terms#privacy' },
      termsAndConditionsUrlSource: { EN_US: '/sample/terms' },
    },
  },
];

/** A trade fair for moving goods through towns, and the events around it: the same each time, with dates relative to now. */
export function createWorld(size: WorldSize, now = clock.now()) {
  const { people, sessions, exhibitors, marks, products, posts } = sizes[size]();
  // One object for both `marksByExhibitor` and `makeProducts`, so that an exhibitor's marks come
  // from the same rows as the products. The services are the same in either size; only the
  // innovations differ.
  const catalogs = { innovations: products, services: serviceRows };
  // The start of the day in Berlin, not on the server. At 00:05 on 17 June in Berlin it is still
  // 22:05 on the 16th in UTC, yet this gives midnight of the 17th, since `TZDate` carries its zone
  // through the date functions.
  const today = startOfDay(new TZDate(now, timezone));
  // Gives milliseconds, as `setHours` returns the timestamp: `time(1, 9, 30)` is 09:30 tomorrow in
  // Berlin, and a negative day lies in the past. `addDays` returns a new date, so setting the
  // hours leaves `today` as it is. Adding calendar days instead of multiples of 24 hours keeps the
  // local hour when the clocks change.
  const time = (day: number, hour: number, minute = 0) => addDays(today, day).setHours(hour, minute);
  // Has to come before the people, seats and invitations, which are made from it. It gets `now`
  // besides `time` because a session has to be running at whatever hour the world is created.
  const programme = makeSessions(sessions, time, now);
  // Yields sessions and their calls together. They part ways below: the sessions join the
  // programme in `session`, and the calls go to `phone`.
  const discussions = makeDiscussions(now);
  const users = accounts.map((account): Account => {
    const { id, isFirstRunComplete } = account;
    // An account that has not finished its first run cannot have logged in before.
    const history = isFirstRunComplete ? earlierLogins(now) : [];
    // Later spreads win over earlier ones. An account without a plan spreads undefined, and one
    // without a row spreads false, and neither adds a field. Olga, for example, gets the plan
    // `TEAM` with `paidBy: 'agnes'`, while Ben keeps just his own fields and the history, plus a
    // portrait if he has a row.
    return { ...account, history, ...plans[id], ...(id in accountRows && { photo: portraitUrl(id), ...workOf(account) }) };
  });
  // Takes the finished users, with their portraits and work, and the programme, because whoever
  // speaks has to be at the event on the day of the session.
  const members = makePeople(users, people, programme);
  const atExpo = makeExhibitors(exhibitors, marksByExhibitor(catalogs), now);
  // The forum's exhibitors are derived from those of the expo and share one map with them, so
  // their ids have to differ: with equal ids, the forum's record would replace the expo's.
  const exhibitor = byId([...atExpo, ...atForum(atExpo)]);
  const meetings = [...makeMeetings(time, now), ...makeBookings(time), ...makeReservations(time)];
  // The state is worked out here, once for meetings, bookings and reservations alike, and after
  // all three exist. It is the state at `now` and is not updated as time passes, so code that
  // changes a meeting has to see to its state.
  const meeting = byId(meetings.map((it): Meeting => ({ ...it, eventState: stateOf(it, now) })));
  const session = byId([...programme, ...discussions.sessions]);
  // Made from the programme alone, so discussions bring no seats into the world here.
  const seat = byId(makeSeats(programme));
  const group = byId(groups);
  // Its keys also decide which events get an invitation configuration and queue below, so a new
  // event receives both without further entries.
  const event = byId(organizations(time));
  // Kept in a variable because the chats and the read states both need it: made from different
  // rows, they could disagree about which messages there are.
  const allChatRows = [...chatRows, ...postChats(posts)];
  // Exhibitors and meetings are handed over as maps, so both have to be complete by now, the
  // meetings with their state.
  const written = makeChats(allChatRows, { exhibitor, meeting }, time, now);
  // The extra chats are made from the written ones and appended, so the written ones keep their
  // place at the front in both sizes.
  const chats = size === 'large' ? [...written, ...largeChats(written, now)] : written;

  // Each key becomes part of the type `World`. Maps that start empty name their record type, since
  // nothing could be inferred from an empty array. Where a record belongs to a pair, its id joins
  // both parts, as in `expo-anna`, and a lookup has to build it in the same order. Each call makes
  // new maps, but records from constants such as `rooms` or `pages` are the same objects in each
  // world: replace such a record in its map, because changing it in place would reach the other
  // worlds.
  return {
    account: byId(users),
    password: byId<Password>([]),
    agency: byId(agencies),
    event,
    /** By event. */
    agencyEvent: byId(makeAgencyEventDetails(now)),
    orgText: byId(orgTexts),
    conferenceCode: byId([{ id: 'EXPO', orgId: 'expo' }]),
    ticket: byId(makeTickets(members, time, now)),
    ticketCategory: byId(makeTicketCategories(time, now)),
    /** To an event; `invitation` has those to sessions. */
    invite: byId(makeInvites(members, [...exhibitor.values()])),
    /** By event. */
    inviteConfig: byId(makeInviteConfigs(event.keys())),
    inviteQueue: byId(makeInviteQueues(event.keys())),
    /** By event and kind of e-mail. */
    emailTexts: byId<OwnEmailTexts>([]),
    /** Of events and of agencies. */
    emailTemplate: byId(makeEmailTemplates(members, now)),
    /** For tickets. */
    payment: byId<Payment>([]),
    /** Registrations by the booking form. */
    booking: byId(makeRegistrations(now)),
    /** Packages and sessions that exhibitors have bought. */
    purchase: byId(makePurchases(now, size === 'large' ? 250 : 0)),
    announcement: byId<AnnouncementProgress & { readonly id: string }>([]),
    format: byId(formats(time)),
    anonConfig: byId(anonConfigs),
    connection: byId(connections),
    /** By event and account. */
    favorites: byId<{ readonly id: string; readonly ids: FavoriteIds }>([
      {
        id: 'expo-anna',
        ids: { ...noFavorites, profiles: ['sam', 'person2', 'person11'].map(profileIdOf), vendors: ['exhibitor0', 'exhibitor10'] },
      },
    ]),
    /** By account, and the key of the favourite. */
    favoriteNote: byId<FavoriteNote>([
      { ...{ id: 'anna-VENDOR:exhibitor0', favoriteType: 'VENDOR', favoriteId: 'exhibitor0' }, isVisited: true, note: '', mtime: 0 },
      {
        ...{ id: 'anna-VENDOR:exhibitor10', favoriteType: 'VENDOR', favoriteId: 'exhibitor10' },
        ...{ isVisited: false, note: 'Ask what a permit costs for the old town', mtime: 0 },
      },
    ]),
    /** By their owner and account. */
    contact: byId(contacts),
    /** By the id of the chat. */
    chat: byId(chats),
    /** By account and chat. */
    readState: byId(makeReadStates(chats, allChatRows, { event, exhibitor, group, meeting, seat, session })),
    group,
    /** Video calls. */
    phone: byId<PhoneCall>(discussions.calls),
    callSettings: byId([callSettings]),
    /** By the blocking account and the blocked one. */
    block: byId<Block>([]),
    bugReport: byId<BugReport>([]),
    /** By event and profile. */
    person: byId([
      ...members,
      // Anna is in all events.
      ...['summit', 'closed', 'forum'].map((orgId) => member(orgId, users[0]!)),
    ]),
    /** Those without an account who have left an event. Chats still name them. */
    formerPerson: byId<Person>([]),
    /** By profile. */
    personalMedia: byId(personalMedia),
    room: byId(rooms),
    livestream: byId(livestreams),
    session,
    lectureForm: byId(makeLectureForms(now)),
    proposal: byId(makeProposals(now)),
    /** By event. */
    creditConfig: byId<CreditConfig>([...ratingCredits, seatCredits]),
    meeting,
    /** Where participants meet. */
    spot: byId(makeSpots(time)),
    /** By exhibitor. */
    boothRoster: byId(makeRosters(time)),
    seat,
    invitation: byId(makeInvitations(programme)),
    exhibitor,
    /** What was looked at of exhibitors. */
    view: byId(makeViews(['exhibitor0', 'exhibitor1', 'exhibitor10', 'exhibitor2'], now)),
    /** The judgements of search results. */
    searchRelevance: byId<StoredRelevance>([]),
    catalog: byId(makeCatalogs(marks)),
    subMarkConfig: byId(subMarkConfigs),
    craftConfig: byId(craftConfigs),
    product: byId(makeProducts(catalogs, exhibitor, now)),
    perk: byId(perks),
    mapLayer: byId(mapLayers),
    mapFeature: byId(makeMapFeatures([...exhibitor.values()])),
    post: byId(makePosts(posts, time, now)),
    /** By event and account. */
    seenNews: byId<SeenNews>([{ id: 'expo-anna', until: now - DAY }]),
    page: byId(pages),
    file: byId(files),
    upload: byId<Upload>([]),
    generatedFile: byId<GeneratedFile>([]),
  };
}

function byId<T extends { readonly id: string }>(records: readonly T[]): Map<string, T> {
  // Keeps the order of the records, which is the order in which the map is later iterated. With a
  // repeated id the last record wins but takes the place of the first: a, b, a gives two entries,
  // with the third record in front.
  return new Map(records.map((record) => [record.id, record]));
}
