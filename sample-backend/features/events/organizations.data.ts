/*
 * Builds the records of the sample events, with their formats, ways in for visitors, and texts
 * about registration. `organizations` and `formats` take a function `time`, which turns a day
 * counted from today and an hour into a timestamp, so that events stay past, running or upcoming
 * whenever the sample starts. What doesn't depend on the date is a constant. An event is put
 * together from the settings in `fair`, then its computed times, then its own settings, and later
 * ones win. The other records refer to their event by `orgId`, so an id has to be the same
 * everywhere.
 */
import { addMinutes } from 'date-fns';
import { Day } from '../../../src/core/time/day.api';
import type { FormatJson } from '../../../src/repositories/format/format.api';
import type { AnonConfigJson } from '../../../src/repositories/anon-config/anon-config.api';
import type { OrgTextJson } from '../../../src/repositories/org-text/org-text.api';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { EntityRecord } from '../../records/entities';
import { bookingQuestions } from '../bookings/registrations.data';
import { exhibitorLabels } from '../exhibitors/exhibitors.data';
import { catalogNames } from '../marks/marks.data';
import { pageDocuments } from '../pages/pages.data';
import { discussionTag } from '../programme/discussions.data';
import { eventColors as colors } from '../../world/pictures/covers';
import * as words from '../../world/words';
import { labels, texts } from '../../world/words';
import { questions } from './questions.data';

/** The day on which each event begins, counted from today. */
export const firstDays = { expo: -1, summit: 60, closed: 20, forum: -90 };
/**
 * Derived from the keys above, so that `organization` accepts no event without a first day. The
 * reverse is not checked: `formats` runs over the same keys, and a new key gets formats even
 * before `organizations` has a record for it.
 */
export type OrgId = keyof typeof firstDays;

/**
 * Takes one parameter only, so it can be handed to `map` directly: the index that `map` passes
 * along is ignored.
 */
const tab = (orgMenu: string) => ({ orgMenu });
/**
 * Unlike the entries made by `tab`, this one names a role beside its menu. The order of the menu
 * and the footer on phones both use it, so a change here shows in both.
 */
const exhibitors = { orgMenu: 'VENDORS', vendorRole: 'EXHIBITOR' };

/**
 * Turns the names, which are kept by catalog id, into the list that the products of the Sample
 * Expo expect. The order is that of the keys in `catalogNames`.
 */
const catalogs = Object.entries(catalogNames).map(([catalogId, nameSource]) => ({ catalogId, nameSource }));

/**
 * Spread into the custom fields of the Sample Expo that hold a line of text: optional, empty at
 * first and at most 200 characters long. Fields with a checkbox or a file set their own properties
 * instead.
 */
const shortText = { default: '', required: false, multiline: false, maxlen: 200 };

/**
 * The ids appear again in the groups below, while the labels reach the summit through its
 * `tagLabelsSource`. Whoever renames an id has to change both places, as the groups hold plain
 * strings. 'ferry' stands below both 'sea' and 'river', so a tag may have more than one parent.
 */
const summitTags = [
  { id: 'sea', en: 'Sea', de: 'Meer' },
  { id: 'river', en: 'River', de: 'Fluss' },
  { id: 'ferry', en: 'Ferries', de: 'Fähren' },
  { id: 'freighter', en: 'Freighters', de: 'Frachter' },
  { id: 'barge', en: 'Barges', de: 'Kähne' },
  { id: 'food', en: 'Food', de: 'Lebensmittel' },
  { id: 'fish', en: 'Fish', de: 'Fisch' },
  { id: 'fruit', en: 'Fruit', de: 'Obst' },
];
/** One group of each kind. The tags that are left are in none. */
const summitTagGroups: OrganizationJson['tagSelect'] = [
  { type: 'SINGLE', title: 'Made for', tags: ['beginners', 'research'], required: false, default: 'beginners' },
  {
    type: 'HIERARCHICAL',
    levels: [
      { title: 'Water', tags: [['sea', ['ferry', 'freighter']], ['river', ['ferry', 'barge']]] }, // prettier-ignore
      { title: 'Ships', tags: ['ferry', 'freighter', 'barge'] },
    ],
  },
  {
    type: 'LEAF',
    title: 'Cargo',
    nodes: [
      {
        tag: 'food',
        code: '',
        nodes: [
          { tag: 'fish', code: '' },
          { tag: 'fruit', code: '' },
        ],
      },
    ],
  },
];

/** What the events have in common: they are trade fairs. */
const fair: Partial<OrganizationJson> = {
  citySource: texts('Bremen', 'Bremen'),
  locationSource: texts('Harbour quarter', 'Hafenviertel'),
  buildingSource: texts('Harbour Hall', 'Hafenhalle'),
  locales: ['EN_US', 'DE_DE'],
  timezone: 'Europe/Berlin',
  course: 'HYBRID',
  isPublic: true,
  admins: ['olga', 'agnes'],
  agencies: ['townway'],
  ticketSource: texts('https://tickets.sample.test/en', 'https://tickets.sample.test/de'),

  isVendorEnabled: true,
  isSponsorEnabled: true,
  isLecturesEnabled: true,
  isHighlightEnabled: true,
  isLectureSurveyEnabled: true,
  isLecturePartsEnabled: true,
  isLectureFilesEnabled: true,
  videos: { isLectureEnabled: true, isVendorEnabled: true },
  isParticipantsEnabled: true,
  isMatchesEnabled: true,
  isSpotEnabled: true,
  isPhoneSpotEnabled: true,
  isAnonymousAccessEnabled: true,
  lectures: {
    isEnabled: true,
    isSpeedDateEnabled: true,
    isPhoneEnabled: true,
    isChatEnabled: true,
    isUnconferenceEnabled: true,
    programDisplay: ['LIST_VIEW'],
  },
  tagSelect: [{ type: 'MULTI', title: '', tags: words.tags.map(({ id }) => id) }],
  filterConfig: {
    lecture: {
      quick: {
        buttons: [
          ...words.tags.map(({ id, en, de }) => ({ labelSource: texts(en, de), tags: [id] })),
          { labelSource: texts('Learn something', 'Etwas lernen'), tags: ['beginners', 'hands-on'] },
        ],
      },
    },
  },
  durations: [15, 30],

  matchesTabSource: texts('Matches', 'Passende Kontakte'),
  topSpeakersLabelSource: texts('On stage', 'Auf der Bühne'),
  posts: { isEnabled: true },
  menuConfig: {
    initial: tab('LECTURES'),
    order: [...['HOME', 'NOW_LIVE', 'LECTURES', 'PARTICIPANTS'].map(tab), exhibitors, tab('SPONSORS')],
    editAccount: true,
    isSpeakersEnabled: true,
    mobileFooter: [...['HOME', 'LECTURES', 'PARTICIPANTS'].map(tab), exhibitors],
  },
  homeConfig: ['AGENDA', 'MENU', 'SPEAKERS', 'VENDORS'].map((orgHomeItemType) => ({ orgHomeItemType })),

  formats: words.formats.map(({ id }) => id),
  formatLabelsSource: labels(words.formats),
  formatColors: Object.fromEntries(words.formats.map(({ id, color }) => [id, color])),
  formatIsVendorSelfService: ['workshop'],
  topics: words.topics.map(({ id }) => id),
  topicLabelsSource: labels(words.topics),
  tagLabelsSource: labels([...words.tags, discussionTag]),
  keywordLabelsSource: labels([...words.keywords, ...words.keywordSections]),
  geoLabelsSource: labels(words.regions),
  onboardForm: questions.expo,
  categories: words.categories.map(({ id }) => id),
  categoryLabelsSource: labels(words.categories),
  isSpeakerRatingEnabled: true,
  isSpeakerRatingPublic: true,
  ...exhibitorLabels,
  tickets: ['visitor', 'business', 'day', 'tour'],
  ticketLabelsSource: {
    visitor: texts('Visitor', 'Besuch'),
    business: texts('Business', 'Fachbesuch'),
    day: texts('One day', 'Ein Tag'),
    tour: texts('Night tour', 'Nachttour'),
  },
  badges: ['headliner', 'newcomer'],
  badgeLabelsSource: {
    headliner: texts('Headliner', 'Zugpferd'),
    newcomer: texts('First time on stage', 'Zum ersten Mal auf der Bühne'),
  },
};

/** What exhibitors without a question of their own ask those who want to meet them. */
export const partnerQuestion = texts('What would you like to talk about?', 'Worüber möchten Sie sprechen?');

/** Meetings with exhibitors begin every half hour, one at a time. */
const boothMeetings: OrganizationJson['eventBoothConfig'] = {
  isEnabled: true,
  duration: 20,
  pad: 10,
  defaultSlots: 1,
  autoConfirm: false,
  questionSource: partnerQuestion,
  isAnswerRequired: false,
};

/**
 * One event that runs now, one that is still to open but lets its subscribers in, one that its organisers have closed, and one that is over.
 */
export function organizations(time: (day: number, hour: number) => number): EntityRecord<OrganizationJson>[] {
  /** Three days long, and open to participants from a month before. */
  const organization = (number: number, id: OrgId, own: Partial<OrganizationJson>) => {
    // Negative for an event that has begun. With -1 the Sample Expo covers the days -1, 0 and 1,
    // so today is its middle day; with -90 the forum ended on day -88.
    const firstDay = firstDays[id];
    // Gives one range for each of the three days, with the same hours. For the Sample Expo,
    // `hours(9, 18)` yields 9 to 18 on the days -1, 0 and 1. A longer event needs more entries
    // here, and also in `meetUps`, which counts the days for itself.
    const hours = (start: number, end: number) =>
      [0, 1, 2].map((day) => ({ start: time(firstDay + day, start), end: time(firstDay + day, end) }));
    // The order of the spreads matters: `own` comes last and replaces whole properties, without
    // merging what is inside them. That is why events that change one detail of `lectures` or
    // `menuConfig` spread the shared value again, and why a list such as `admins` has to be given
    // in full. The general opening lies 30 days before the first day: day -10 for 'closed', which
    // is past, so only `isDisabled` keeps that event shut, but day 30 for the summit.
    return {
      ...fair,
      id,
      orgId: id,
      mtime: 0,
      occurs: hours(9, 18),
      networking: hours(10, 17),
      phones: { networking: hours(8, 20) },
      eventBoothConfig: { ...boothMeetings, times: hours(10, 17) },
      eventPhoneBoothConfig: { ...boothMeetings, times: hours(9, 18) },
      openingDate: { general: time(firstDay - 30, 9) },
      logo: `/sample/pictures/${number}/logo.svg`,
      photo: `/sample/pictures/${number}/cover.svg`,
      primaryColor: colors[number],
      ...own,
    };
  };

  // The number picks the folder of pictures and the colour, so it has to stay in step with
  // `colors[0]` in the branding of the Sample Expo and `colors[1]` in the theme of the summit. The
  // summit replaces `openingDate` and therefore repeats its general part. Its early day is day -7,
  // already past, and is tied to the ticket 'business', while everybody else waits until day 30.
  // That day is worked out in Europe/Berlin, the time zone in `fair`, because the same moment can
  // fall on different days elsewhere. The forum's `agencies` replace the shared ones.
  return [
    organization(0, 'expo', {
      // Nadia Petrenko writes news.
      admins: ['olga', 'agnes', 'person11'],
      nameSource: texts('Sample Expo', 'Sample Expo'),
      descriptionSource: texts(
        'Three days about moving goods through towns: quieter, cleaner and on time. Meet the people who plan, drive and load.',
        'Drei Tage rund um Waren in der Stadt: leiser, sauberer und pünktlich. Treffen Sie die Menschen, die planen, fahren und laden.',
      ),
      textSource: texts(
        'In the halls you see cargo bikes, depots and the software between them. The test yard is open all day: bring flat shoes.',
        'In den Hallen sehen Sie Lastenräder, Depots und die Software dazwischen. Der Testhof ist den ganzen Tag offen: Bringen Sie flache Schuhe mit.',
      ),
      lectureLanguageSupport: 'MULTI',
      // Organisers write these in one language.
      customFields: [
        { type: 'LectureStringField', customId: 'stage', label: 'Note for the stage crew', ...shortText },
        { type: 'TechCheckboxField', customId: 'sound', label: 'Sound from a computer', default: false },
        { type: 'TechStringField', customId: 'props', label: 'What you bring on stage', ...shortText },
        { type: 'SpeakerStringField', customId: 'arrival', label: 'Arrival', ...shortText },
        { type: 'SpeakerFormCheckboxField', customId: 'hotel', label: 'Needs a hotel room', default: false },
        { type: 'VendorStringField', customId: 'power', label: 'Power that the booth needs', ...shortText },
        { type: 'AdminVendorCheckboxField', customId: 'deposit', label: 'The deposit has been paid', default: false },
        { type: 'ProposalFileField', customId: 'poster', label: 'Poster', mimeTypes: ['PDF'] },
        {
          ...{ type: 'VendorFileField', customId: 'insurance', label: 'Proof of insurance', mimeTypes: ['PDF'] },
          description: 'It has to cover damage to the hall. Your insurer writes it for you.',
        },
        { type: 'ProfileLinkField', customId: 'talks', label: 'Recorded talks', ...shortText },
        ...bookingQuestions,
      ],
      branding: {
        logo: 'ORGANIZATION',
        primaryColor: colors[0],
        textLeft: texts('*Olga Sternfeld*\nand the team of the Sample Expo', '*Olga Sternfeld*\nund das Team der Sample Expo'),
        textRight: texts('Questions? Write to team@sample.test.', 'Fragen? Schreiben Sie an team@sample.test.'),
        textFooter: texts('Sample Expo, Harbour Hall, Bremen', 'Sample Expo, Hafenhalle, Bremen'),
      },
      isBookingEnabled: true,
      isEmailCampaignEnabled: true,
      bookingConfig: { isFormEnabled: true, categories: ['operator', 'town', 'research'], tickets: ['visitor'], defaultTicket: 'visitor' },
      bookingFormAdminEmail: 'registration@sample.test',
      isVendorSpeakerEnabled: true,
      sponsorAnimation: 'FADING',
      isCreateVendorFormEnabled: true,
      isPoweredByVisible: true,
      lectures: {
        ...fair.lectures,
        phoneUnconference: { isEnabled: true },
        isCustomEnrollmentEnabled: true,
        isAttendeeListHideable: true,
        hiddenTags: [discussionTag.id],
        programDisplay: ['LIST_VIEW', 'LINEUP_VIEW', 'TABLE_VIEW'],
      },
      isVipSpotEnabled: true,
      isProposalEnabled: true,
      ticketingConfig: { isEnabled: true, payment: { publicKey: 'pk_sample_expo' } },
      products: { isEnabled: true, catalogs },
      vendorRating: { ratingSystem: 'SCORE', limit: 10, unit: 'Credits', leadList: { isEnabled: true } },
      mapConfig: {
        availability: 'ENABLED',
        initialLayerId: 'ground',
        mapTabSource: texts('Venue map', 'Lageplan'),
      },
      pageConfig: { portfolio: { isEnabled: true, ...pageDocuments } },
      pageMenu: {
        menu: [
          {
            id: 'info',
            icon: 'PAGE_INFO',
            labelSource: texts('Practical info', 'Gut zu wissen'),
            pages: ['info', 'halls', 'help', 'quiz'],
          },
        ],
      },
    }),
    organization(1, 'summit', {
      nameSource: texts('Harbour Summit', 'Hafengipfel'),
      descriptionSource: texts(
        'What comes by water, and how it leaves the quay.',
        'Was über das Wasser kommt, und wie es den Kai verlässt.',
      ),
      onboardForm: questions.summit,
      lectures: { ...fair.lectures, handoutVisibility: 'ALWAYS' },
      tagLabelsSource: labels([...words.tags, ...summitTags]),
      tagSelect: summitTagGroups,
      openingDate: {
        general: time(firstDays.summit - 30, 9),
        early: [{ day: Day.fromDate(new Date(time(-7, 9)), 'Europe/Berlin').toJson(), ticket: 'business' }],
      },
      colorTheme: { isEnabled: true, color: { primary: colors[1], secondary: '#3B7A8C', tertiary: '#E2725B', neutral: '#5C7391' } },
    }),
    organization(2, 'closed', {
      nameSource: texts('Depot Days', 'Depottage'),
      descriptionSource: texts('Behind the gates of the depots.', 'Hinter den Toren der Depots.'),
      isDisabled: true,
    }),
    organization(3, 'forum', {
      nameSource: texts('Kerbside Forum', 'Bordsteinforum'),
      descriptionSource: texts('Who may stop where, and for how long.', 'Wer wo halten darf, und wie lange.'),
      onboardForm: questions.forum,
      menuConfig: { ...fair.menuConfig, connectCalendar: true },
      lectures: { ...fair.lectures, programDisplay: ['TABLE_VIEW'] },
      vendorRating: { ratingSystem: 'STAR' },
      agencies: ['quayside'],
    }),
  ];
}

/** Each event has the same formats. Their ids begin with the event's id, except at the Sample Expo. */
export function formats(time: (day: number, hour: number, minute?: number) => number): EntityRecord<FormatJson>[] {
  // Combines each event with each format, so the number of records is the product of both. The
  // first day is passed on because the time ranges of meet-ups depend on it.
  return Object.entries(firstDays).flatMap(([orgId, firstDay]) =>
    words.formats.map(({ id: extId, en, de, color }) => {
      // The same formats occur in all events, so the bare id would be taken several times. With
      // the prefix, 'meet-up' becomes 'summit_meet-up' at the summit, but stays 'meet-up' at the
      // Sample Expo.
      const id = orgId === 'expo' ? extId : `${orgId}_${extId}`;
      // `extId` keeps the bare id, which is the same in all events, while `id` and `formatId` tell
      // the events apart.
      const common = { id, orgId, formatId: id, extId, mtime: 0, ctime: 0, color, nameSource: texts(en, de) };
      // Compares `extId`, not `id`: the latter has a prefix in all events but one, and meet-ups
      // there would turn into ordinary formats. Those get an empty description and sessions of 45
      // minutes.
      return extId === 'meet-up'
        ? { ...common, ...meetUps(time, firstDay) }
        : { ...common, descriptionSource: {}, lectureCreationMode: 'STANDARD', lectureCreateConfig: { course: 'HYBRID', duration: 45 } };
    }),
  );
}

/** Participants propose meet-ups, which begin in the breaks and in the evening. */
function meetUps(time: (day: number, hour: number, minute?: number) => number, firstDay: number): Partial<FormatJson> {
  // Three days with four starts make twelve ranges of 45 minutes: 12:15 to 13:00, 15:30 to 16:15,
  // 17:00 to 17:45 and 18:00 to 18:45. `addMinutes` returns a Date, and `getTime` turns it back
  // into milliseconds, the form that `start` has.
  const timeRanges = [0, 1, 2].flatMap((day) =>
    [time(firstDay + day, 12, 15), time(firstDay + day, 15, 30), time(firstDay + day, 17), time(firstDay + day, 18)].map((start) => ({
      start,
      end: addMinutes(start, 45).getTime(),
    })),
  );
  // The duration equals the length of the ranges above, so a meet-up fills its range exactly.
  // Whoever changes one of the two should change the other as well.
  return {
    descriptionSource: texts(
      'Bring a question, a plan or a problem. You need no slides: a table and a few people who care are enough.',
      'Bringen Sie eine Frage, einen Plan oder ein Problem mit. Folien braucht es nicht: Ein Tisch und ein paar Interessierte genügen.',
    ),
    lectureCreationMode: 'UNCONFERENCE',
    lectureCreateConfig: { course: 'HYBRID', duration: 45, timeRanges, autoPublish: { mode: 'ATTENDEES_CREATOR', limit: 3 } },
  };
}

/**
 * Also the base for the two records below, which spread it and name only what differs. A setting
 * added here therefore applies to them too, unless they override it.
 */
const visitors: EntityRecord<AnonConfigJson> = {
  id: 'visitors',
  orgId: 'expo',
  anonConfigId: 'visitors',
  mtime: 0,
  name: 'Visitors',
  tickets: ['visitor'],
  registrationOption: 'MIVORA',
  loginOrgSubscription: 'TICKET',
  isMainMenuEnabled: true,
  isOrgMenuEnabled: true,
  url: '/go/visitors',
  ticketUrlSource: {},
};

/**
 * A record made from `visitors` needs its own `id`, `anonConfigId` and `url`, or it would share
 * them with the first. 'trade' stays at the Sample Expo with the same ticket, but registers people
 * elsewhere and so has addresses for tickets, one per language. 'taster' moves to the summit and
 * gives the ticket 'business', the one for which the summit opens early.
 */
export const anonConfigs: readonly EntityRecord<AnonConfigJson>[] = [
  visitors,
  {
    ...visitors,
    id: 'trade',
    anonConfigId: 'trade',
    name: 'Trade visitors, who get their tickets elsewhere',
    registrationOption: 'EXTERNAL',
    url: '/go/trade',
    ticketUrlSource: texts('https://tickets.sample.test/trade-en', 'https://tickets.sample.test/trade-de'),
  },
  {
    ...visitors,
    id: 'taster',
    orgId: 'summit',
    anonConfigId: 'taster',
    name: 'A taste of the summit, for people without a subscription',
    tickets: ['business'],
    loginOrgSubscription: 'SUBSCRIPTION',
    url: '/go/taster',
  },
];

/**
 * One record per event, with the event's id as its own. The ids are written out here and not
 * checked against `firstDays`, so a new event has to be added by hand. The summit asks for a
 * subscription and the others for a ticket, which agrees with `loginOrgSubscription` in the
 * records above. The links are the same in both languages, but still go through `texts`, because
 * these fields hold a text for each language.
 */
export const orgTexts: readonly EntityRecord<OrgTextJson>[] = ['expo', 'summit', 'closed', 'forum'].map((id) => ({
  id,
  orgId: id,
  mtime: 0,
  registerHelpSource: texts(
    'Questions about your ticket? Write to tickets@sample.test.',
    'Fragen zum Ticket? Schreiben Sie an tickets@sample.test.',
  ),
  termsAndConditionsSource: texts('/sample/terms', '/sample/terms'),
  privacyPolicySource: texts('/sample/terms#privacy', '/sample/terms#privacy'),
  loginOrgSubscription: id === 'summit' ? 'SUBSCRIPTION' : 'TICKET',
}));
