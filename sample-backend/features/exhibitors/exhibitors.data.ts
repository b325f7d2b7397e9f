/*
 * Turns the compact exhibitor rows into the full records of the sample events. `makeExhibitors`
 * builds a base record for each row, then lays `detailsOf` and, for exhibitors with a page of
 * their own, `pageOf` over it, so later layers win. `atForum` takes the finished records and
 * derives the few that also appear at the second event. Values that the rows don't give, such as
 * house numbers, photos and chat settings, follow from the row's position, so the same rows in the
 * same order give the same data. Packages, media limits and perks are fixed tables that these
 * functions look up.
 */
import { subHours } from 'date-fns';
import { socialAddress, type SocialNetwork } from '../../../src/core/links/social-link';
import type { GalleryItemJson } from '../../../src/repositories/media/media-gallery';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { VendorRole } from '../../../src/repositories/organization/vendor-role';
import type { PerkJson } from '../../../src/repositories/vendor/perk.api';
import type { VendorCraftsJson } from '../../../src/repositories/vendor/vendor-model';
import type { VendorJson } from '../../../src/repositories/vendor/vendor.api';
import type { EntityRecord } from '../../records/entities';
import { coverUrl, type Scene } from '../../world/pictures/covers';
import { labels, pick, type Subject, subjects, texts, type Town, towns } from '../../world/words';
import { nightShiftVideo } from '../files/files.data';
import { fileJson } from '../../records/files';
import { type Catalog, catalogNames } from '../marks/marks.data';
import { accountRows, peopleRows } from '../people/people.rows';
import type { ExhibitorRow } from './exhibitors.rows';
import { exhibitorPages } from './pages.rows';
import { profileIdOf } from '../../records/event-access';

/**
 * What the sample backend keeps beyond the fields of `VendorJson`. `visits` is keyed by profile
 * id, so a profile has at most one visit for an exhibitor.
 */
export type Exhibitor = EntityRecord<VendorJson> & {
  /** The visit that each profile has recorded for this exhibitor. */
  readonly visits?: Readonly<Record<string, Visit>>;
  /** The uploaded answers to the organisers' questions. */
  readonly answerFiles?: readonly { readonly customId: string; readonly fileId: string }[];
  /** Who of `staffPending` was named by themselves, or by an edit link. An admin of the exhibitor or an organiser has to agree. */
  readonly staffToConfirm?: readonly string[];
};

interface Visit {
  /**
   * A fraction of the full score: `atForum` stores four of five stars as 0.8, and `pageOf` gives
   * its leads 0.2 to 0.4.
   */
  readonly rating?: { readonly score: number };
  readonly isInLeadList?: boolean;
}

/**
 * Stands apart from `packages` because the partner package spreads it. That spread is shallow: the
 * partner's `dashboardV2` and `leadList` replace these whole objects, so they have to repeat the
 * flags that they keep. A flag added to either object here does not reach partners by itself.
 */
const premium = {
  dashboardV2: { isAggregatedAnalyticsEnabled: true },
  vendorChat: 'REGISTERED_AND_ANONYMOUS_USERS',
  directCallV2: 'REGISTERED_USERS',
  leadList: { gallery: true, portfolio: true },
  products: [
    { maxCount: 10, imageLimit: 5, videoLimit: 1, documentLimit: 3 },
    { maxCount: 5, imageLimit: 5, videoLimit: 1, documentLimit: 3 },
  ],
} as const;

/** The packages: two for exhibitors, by their category, and the one of all partners. Each has products for two catalogues. */
const packages = {
  standard: {
    vendorChat: 'REGISTERED_USERS',
    products: [
      { maxCount: 3, imageLimit: 1 },
      { maxCount: 2, imageLimit: 1 },
    ],
  },
  premium,
  partner: {
    ...premium,
    dashboardV2: { isAggregatedAnalyticsEnabled: true, isPersonalizedAnalyticsEnabled: true },
    leadList: { profile: true, gallery: true, portfolio: true },
  },
} as const;

/** What a package includes in an event with these catalogues: in each, as many marks as products. */
export function quotaOf(name: keyof typeof packages, catalogs: readonly Pick<Catalog, 'catalogId'>[]): VendorJson['quota'] {
  const { products, ...others } = packages[name];
  // Products match catalogues by position, and a third or later catalogue gets the first product
  // again. The standard package with two catalogues thus allows 3 products in the first and 2 in
  // the second.
  const included = catalogs.map(({ catalogId }, i) => ({ catalogId, ...(products[i] ?? products[0]) }));
  // The mark limits copy `maxCount`, here 3 and 2, so the two cannot drift apart. Without
  // catalogues, as `atForum` calls it, both lists are empty and the other features remain.
  return { ...others, products: included, markLimits: included.map(({ catalogId, maxCount: limit }) => ({ catalogId, limit })) };
}

/** At the Sample Expo, participants give exhibitors credits, and at the Kerbside Forum stars. */
export const ratingCredits = [
  { id: 'expo', mtime: 0, isVoteVendorEnabled: true, voteVendor: { initial: { amount: 20 } } },
  { id: 'forum', mtime: 0, isVoteVendorEnabled: true },
];

/** The exhibitors of the Sample Expo that were at the Kerbside Forum, too, with the stars that they got. */
const forumStars: Readonly<Record<string, readonly number[]>> = {
  exhibitor1: [4, 5, 4, 5],
  exhibitor2: [5, 3, 4],
  exhibitor7: [4],
  exhibitor11: [],
};

interface SubjectDetails {
  /** On the cover of an exhibitor's page. */
  readonly scene: Scene;
  /** What most of them are, as in `craftConfigs`. */
  readonly business: string;
  /**
   * `detailsOf` shows the first 0 to 3 of them, depending on the row's position, so a fourth would
   * never appear there.
   */
  readonly photos: readonly Photo[];
}

/**
 * The record is keyed by `Subject`, so a new subject does not compile until it has an entry here.
 */
const bySubject: Readonly<Record<Subject, SubjectDetails>> = {
  vehicles: { scene: 'town', business: 'maker', photos: ['bikes', 'depot', 'hall'] },
  planning: { scene: 'tram', business: 'developer', photos: ['stage', 'hall', 'harbour'] },
  storage: { scene: 'depot', business: 'operator', photos: ['market', 'depot', 'hall'] },
  energy: { scene: 'wind', business: 'maker', photos: ['depot', 'bikes', 'stage'] },
  services: { scene: 'harbour', business: 'adviser', photos: ['harbour', 'market', 'hall'] },
};

/** The photos in the sample's media. */
export type Photo = 'bikes' | 'depot' | 'hall' | 'harbour' | 'market' | 'stage';
export function photo(name: Photo): GalleryItemJson {
  // This `analyticsId` is the same wherever the photo is used. `pictureOf` replaces it where views
  // have to count for one exhibitor.
  return { galleryItemType: 'IMAGE', url: `/sample/media/photos/${name}.jpg`, analyticsId: name };
}

/** The galleries and the documents that the packages include. */
export const mediaOf = {
  standard: { gallery: { maxCount: 3, imageLimit: 3 }, portfolio: { maxCount: 1, documentLimit: 1 } },
  premium: {
    gallery: { maxCount: 10, imageLimit: 6, videoLimit: 3, embedLimit: 2 },
    portfolio: { maxCount: 4, documentLimit: 4 },
  },
} as const;
/**
 * `detailsOf` picks a street by the row's position and adds that position plus one as the house
 * number. An exhibitor with a page gets the street of its page instead.
 */
const streets = ['Dock Road', 'Foundry Lane', 'Station Yard', 'Canal Street', 'Ropewalk', 'Granary Square', 'Mill Quay'];

// prettier-ignore
const callingCodes: Readonly<Record<(typeof towns)[Town], number>> = {
  AT: 43, BE: 32, BG: 359, CH: 41, CO: 57, DE: 49, DK: 45, EE: 372, ES: 34, FI: 358, FR: 33, GB: 44, HR: 385, IE: 353, IT: 39, JP: 81,
  KE: 254, NL: 31, NO: 47, PL: 48, PT: 351, SE: 46,
};

/** How an event names the categories and fields of its exhibitors. */
export const exhibitorLabels: Partial<OrganizationJson> = {
  vendorOrder: ['premium', 'standard'],
  vendorLabelsSource: {
    premium: texts('Premium exhibitor', 'Premium-Aussteller'),
    standard: texts('Exhibitor', 'Aussteller'),
  },
  sponsorOrder: ['gold', 'silver'],
  sponsorPublic: ['gold'],
  sponsorLabelsSource: { gold: texts('Gold partner', 'Goldpartner'), silver: texts('Silver partner', 'Silberpartner') },
  subjects: subjects.map(({ id }) => id),
  subjectLabelsSource: labels(subjects),
  createVendorForm: { galleryConfig: mediaOf.standard.gallery, portfolioConfig: mediaOf.standard.portfolio },
};

/**
 * The ids come from the position in this list, and `detailsOf` gives partners `perk0` and `perk1`
 * by name. Reordering the list changes what those ids mean, and a third perk would reach nobody
 * until it is named there.
 */
export const perks: readonly EntityRecord<PerkJson>[] = [
  texts('Two tickets for the dinner', 'Zwei Karten für das Abendessen'),
  texts('Logo on the programme', 'Logo auf dem Programm'),
].map((nameSource, order) => ({ id: `perk${order}`, orgId: 'expo', perkId: `perk${order}`, mtime: 0, order, nameSource }));

const customers = ['towns', 'shops', 'carriers', 'households'];
const supported = ['stages', 'meals', 'young-people'];

/**
 * Crafts belong to a role, so the answer depends on the roles that the row has. Halvoro, a premium
 * exhibitor, gets the two business entries; Ortavia, gold without a booth category, gets only the
 * support entry; Quayline, gold with `isExhibitor`, gets all three. Tables pass through here as
 * well, but `detailsOf` leaves their result out.
 */
function craftsOf({ level, isExhibitor, subject }: ExhibitorRow, i: number): readonly VendorCraftsJson[] {
  const inRole = { vendorRoleId: VendorRole.EXHIBITOR };
  const business = [
    { ...inRole, craftConfigId: 'business', crafts: [bySubject[subject].business] },
    { ...inRole, craftConfigId: 'customers', crafts: [pick(customers, i), pick(customers, i + 1)] },
  ];
  const support = [{ vendorRoleId: VendorRole.SPONSOR, craftConfigId: 'support', crafts: [pick(supported, i)] }];
  return [...(isSponsor(level) ? support : []), ...(isSponsor(level) && !isExhibitor ? [] : business)];
}

/**
 * TypeScript infers a type predicate from this comparison, and `makeExhibitors` needs it: once
 * partners and standard levels are ruled out, `level` can only be 'premium', which `quotaOf`
 * accepts. Declaring the return type as boolean would lose that narrowing.
 */
const isSponsor = (level: ExhibitorRow['level']) => level === 'gold' || level === 'silver';

/** An exhibitor's marks are those of its products. */
export function makeExhibitors(
  rows: Readonly<Record<string, ExhibitorRow>>,
  marks: ReadonlyMap<string, readonly string[]>,
  now: number,
): readonly Exhibitor[] {
  // Accounts and other people are searched together for staff. If an id is in both, the entry in
  // `peopleRows` wins, since it is spread last.
  const people = Object.entries({ ...accountRows, ...peopleRows });
  // The order of the keys in `catalogNames` decides which product of a package goes with which
  // catalogue in `quotaOf`.
  const catalogs = Object.keys(catalogNames).map((catalogId) => ({ catalogId }));
  // The position `i` feeds the house number, phone number, photos, crafts and several switches. A
  // row inserted in the middle therefore changes these for every row after it; one added at the
  // end changes no others.
  return Object.entries(rows).map(([vendorId, row], i) => {
    const {
      name,
      nameInGerman,
      level,
      booth,
      guestOf,
      table,
      tableFor,
      admins = [],
      hosts = [],
      invited = [],
      isExhibitor,
      isBare,
      isDraft,
      edit,
    } = row;
    // A meeting table has no package of its own and gets the standard media and quota.
    const isStandard = level === 'standard' || level === 'table';
    const { gallery, portfolio } = mediaOf[isStandard ? 'standard' : 'premium'];
    // Spreading `false` adds nothing, so optional fields are absent where they don't apply. A
    // partner has a `vendor` category only with `isExhibitor`, and then it is 'premium'; a table
    // has none. The hall comes from comparing strings: 'B25' sorts before 'C' and is in Hall 1,
    // 'C10' does not and is in Hall 2. Staff are the people whose company equals `name` exactly,
    // so renaming only the row loses them; hosts are added after them, and all become profile ids.
    const exhibitor: Exhibitor = {
      id: vendorId,
      orgId: 'expo',
      vendorId,
      mtime: 0,
      nameSource: nameInGerman ? texts(name, nameInGerman) : { EN_US: name },
      adminNameSource: { EN_US: name },
      ...(isSponsor(level) && { sponsor: level }),
      ...(isExhibitor ? { vendor: 'premium' } : !isSponsor(level) && level !== 'table' && { vendor: level }),
      hall: booth < 'C' ? 'Hall 1' : 'Hall 2',
      booth,
      main: guestOf ? [guestOf] : [],
      marks: marks.get(vendorId) ?? [],
      hasVipSpot: !!table,
      ...(table && { vipQuestionSource: table, vipAnswerRequired: i % 2 === 0, vipCategories: tableFor }),
      staff: [...people.flatMap(([id, [, , , , company]]) => (company === name ? id : [])), ...hosts].map(profileIdOf),
      staffPending: invited,
      admins,
      isPublished: !isDraft,
      ...(edit && { form: { ...edit, mtime: subHours(now, 5).getTime() }, needsApproval: true }),
      gallery: { config: gallery, items: [] },
      portfolio: { config: portfolio, items: [] },
      quota: quotaOf(isSponsor(level) ? 'partner' : isStandard ? 'standard' : level, catalogs),
    };
    // The order of the spreads matters: where an exhibitor has a page, its address, description
    // and gallery replace those of `detailsOf`. Both functions get the base record, so the page's
    // gallery starts from the empty one and does not add to the photos of `detailsOf`. A bare
    // exhibitor skips both.
    return isBare ? exhibitor : { ...exhibitor, ...detailsOf(exhibitor, row, i), ...pageOf(exhibitor, row) };
  });
}

/** Without the people, products and files that they show at the Sample Expo. */
export function atForum(exhibitors: readonly Exhibitor[]): readonly Exhibitor[] {
  return exhibitors.flatMap((exhibitor) => {
    const stars = forumStars[exhibitor.id];
    // Only a missing entry drops the exhibitor. The empty list of `exhibitor11` is truthy, so it
    // takes part without a rating.
    if (!stars) return [];
    // The prefix keeps the two records apart, since both events hold exhibitors that come from the
    // same row.
    const id = `forum-${exhibitor.id}`;
    // Names, texts, categories and media limits are carried over from the first event, while
    // whatever is tied to its people, booths, marks or perks is emptied. `visits` is replaced, not
    // merged: the stars [4, 5, 4, 5] become scores 0.8, 1, 0.8 and 1 from `person0` to `person3`.
    // The `!` on gallery and portfolio holds because `makeExhibitors` sets both on every record.
    return {
      ...exhibitor,
      ...{ id, vendorId: id, orgId: 'forum', hall: '', booth: '' },
      ...{ staff: [], staffPending: [], admins: [], marks: [], crafts: [], perks: [], main: [], hasVipSpot: false, isSelfSelect: false },
      gallery: { ...exhibitor.gallery!, items: [] },
      portfolio: { ...exhibitor.portfolio!, items: [] },
      quota: quotaOf('standard', []),
      visits: Object.fromEntries(stars.map((count, i) => [profileIdOf(`person${i}`), { rating: { score: count / 5 } }])),
    };
  });
}

/** What all but a few have filled in. */
function detailsOf({ vendorId, gallery }: Exhibitor, row: ExhibitorRow, i: number): Partial<Exhibitor> {
  const { name, level, subject, town, subtitle, about } = row;
  const { scene, photos } = bySubject[subject];
  const domain = domainOf(name);
  // The town decides the country, and through it the calling code. At position 1, a town in FI
  // gives +358 555 1001.
  const country = towns[town];
  // The number of photos cycles with the position: none at 0 and 4, one at 1, three at 3. The
  // config has to be spread along, because this gallery replaces that of the base record as a
  // whole.
  const contact: Partial<Exhibitor> = {
    address: `${pick(streets, i)} ${i + 1}`,
    email: `hello@${domain}`,
    phone: `+${callingCodes[country]} 555 ${1000 + i}`,
    website: `https://${domain}`,
    linkedin: profileIn('linkedin', name),
    crafts: craftsOf(row, i),
    gallery: { ...gallery!, items: photos.slice(0, i % 4).map((it) => pictureOf(vendorId, it)) },
  };
  // A table is no company, so it goes without contact data, crafts and photos, but it does get a
  // cover. Standard exhibitors have null as their cover. Staff can't chat at positions 5, 11, 17
  // and so on, and every second exhibitor, from position 0, has `isSelfSelect`.
  return {
    ...(level !== 'table' && contact),
    subtitleSource: subtitle,
    descriptionSource: about,
    photo: `/sample/pictures/${vendorId}/company.svg`,
    backgroundImage: level === 'standard' ? null : coverUrl(scene, i),
    country,
    citySource: { EN_US: town },
    subjects: [subject],
    staffCanMeet: true,
    staffCanChat: i % 6 !== 5,
    isSelfSelect: i % 2 === 0,
    perks: isSponsor(level) ? ['perk0', 'perk1'] : [],
  };
}

function domainOf(name: string): string {
  // The ending `.test` is reserved for testing, so no real company can own the domain.
  return `${plainName(name)}.test`;
}

function profileIn(network: SocialNetwork, name: string): string {
  // The `!` assumes that `socialAddress` accepts the name. The suffix `-sample` marks the profile
  // as made up.
  return socialAddress(network, `${plainName(name)}-sample`, true)!;
}

function plainName(name: string): string {
  // A whole run of other characters becomes one hyphen, so "Brindle + Fenn" gives "brindle-fenn".
  // Digits and accented letters count as other characters, too, and names that differ only in
  // these would share a domain.
  return name.toLowerCase().replace(/[^a-z]+/g, '-');
}

/** The views of a picture count for one exhibitor, although others show it, too. */
function pictureOf(vendorId: string, name: Photo): GalleryItemJson {
  return { ...photo(name), analyticsId: `${vendorId}-${name}` };
}

const streams = { EN_US: '/sample/media/stream/index.m3u8', DE_DE: '/sample/media/stream-de/index.m3u8' };

/** What makes a page complete. */
function pageOf({ vendorId, gallery, portfolio }: Exhibitor, { name, about }: ExhibitorRow): Partial<Exhibitor> {
  const page = exhibitorPages[vendorId];
  // Without a page, or without an `about` text to extend, the empty result leaves everything from
  // `detailsOf` in place.
  if (!page || !about) return {};
  const { more, street, zipCode, networks, buttons, photos, scenes = [], videos, documents, leads, hasStream, cover } = page;
  // `film` and `recording` are the two names that a page may list in `videos`; the lookup further
  // down turns each name into its fields.
  const film = { fileId: nightShiftVideo.id, vimeo: { url: '/sample/media/talk.mp4', thumbnail: '/sample/media/talk.jpg' } };
  const recording = { url: streams.EN_US, vimeo: { url: streams.EN_US, thumbnail: coverUrl('town', 3) } };
  // Makes the id unique between exhibitors. Within one page the kind has to differ, so a scene
  // listed twice would share one count.
  const analyticsId = (kind: string) => `${vendorId}-${kind}`;
  // The gallery shows videos first, then photos, then scenes, each in the order of the page.
  // Scenes pass `i + 4` to `coverUrl`, starting from 4 for the first.
  const items: readonly GalleryItemJson[] = [
    ...videos.map((it) => ({ galleryItemType: 'VIDEO' as const, ...{ film, recording }[it], analyticsId: analyticsId(it) })),
    ...photos.map((it) => pictureOf(vendorId, it)),
    ...scenes.map((it, i) => ({ galleryItemType: 'IMAGE' as const, url: coverUrl(it, i + 4), analyticsId: analyticsId(it) })),
  ];
  // The longer text follows the short one as a new markdown paragraph in both languages. Networks
  // become fields under their own names, so 'linkedin' would replace the link from `detailsOf`.
  // The cover is only spread when the page has one; otherwise the earlier background stays. All
  // leads are in the lead list, but only the first three have a rating: 0.2, 0.3 and 0.4.
  return {
    descriptionSource: texts(`${about.EN_US}\n\n${more.EN_US}`, `${about.DE_DE}\n\n${more.DE_DE}`),
    ...(cover && { backgroundImage: coverUrl(cover, 5) }),
    address: street,
    zipCode,
    ...Object.fromEntries(networks.map((it) => [it, profileIn(it, name)])),
    buttons,
    video: hasStream ? { kind: 'EMBED', url: streams.EN_US, urlSource: streams } : undefined,
    gallery: { ...gallery!, items },
    portfolio: {
      ...portfolio!,
      items: documents.map(([file, titleSource]) => ({ portfolioItemType: 'DOCUMENT', preview: fileJson(file), titleSource })),
    },
    visits: Object.fromEntries(
      leads.map((id, i) => [profileIdOf(id), { isInLeadList: true, rating: i < 3 ? { score: (i + 2) / 10 } : undefined }]),
    ),
  };
}
