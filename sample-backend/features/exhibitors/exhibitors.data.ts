import type { GalleryItemJson, PortfolioItemJson } from '../../../src/repositories/media/media-gallery';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import { VendorRole } from '../../../src/repositories/organization/vendor-role';
import type { PerkJson } from '../../../src/repositories/vendor/perk.api';
import type { VendorCraftsJson } from '../../../src/repositories/vendor/vendor-model';
import type { VendorJson } from '../../../src/repositories/vendor/vendor.api';
import type { EntityRecord } from '../../records/entities';
import { coverUrl, Scene } from '../../world/pictures/covers';
import { labels, pick, Subject, subjects, texts, towns } from '../../world/words';
import { fileJson, greeting, loadingBayChecklist, nightShiftVideo } from '../files/files.data';
import { accountRows, peopleRows } from '../people/people.rows';
import type { ExhibitorRow } from './exhibitors.rows';

export type Exhibitor = EntityRecord<VendorJson> & {
  /** The visit that each account has recorded for this exhibitor. */
  readonly visits?: Readonly<Record<string, Visit>>;
};

interface Visit {
  readonly rating?: { readonly score: number };
  readonly isInLeadList?: boolean;
}

const premium = {
  dashboardV2: { isAggregatedAnalyticsEnabled: true },
  vendorChat: 'REGISTERED_AND_ANONYMOUS_USERS',
  directCallV2: 'REGISTERED_USERS',
  leadList: { gallery: true, portfolio: true },
  products: [
    { catalogId: 'innovations', maxCount: 10, imageLimit: 5, videoLimit: 1, documentLimit: 3 },
    { catalogId: 'services', maxCount: 5, imageLimit: 5, videoLimit: 1, documentLimit: 3 },
  ],
  markLimits: [
    { catalogId: 'innovations', limit: 10 },
    { catalogId: 'services', limit: 5 },
  ],
} satisfies VendorJson['quota'];

/** The packages: two for exhibitors, by their category, and the one of all partners. */
export const packages = {
  standard: {
    vendorChat: 'REGISTERED_USERS',
    products: [
      { catalogId: 'innovations', maxCount: 3, imageLimit: 1 },
      { catalogId: 'services', maxCount: 2, imageLimit: 1 },
    ],
    markLimits: [
      { catalogId: 'innovations', limit: 3 },
      { catalogId: 'services', limit: 2 },
    ],
  },
  premium,
  partner: {
    ...premium,
    dashboardV2: { isAggregatedAnalyticsEnabled: true, isPersonalizedAnalyticsEnabled: true },
    leadList: { profile: true, gallery: true, portfolio: true },
  },
} satisfies Record<string, VendorJson['quota']>;

/** What participants of the Sample Expo can give exhibitors. */
export const ratingCredits = { id: 'expo', mtime: 0, isVoteVendorEnabled: true, voteVendor: { initial: { amount: 20 } } };

interface SubjectDetails {
  /** On the cover of an exhibitor's page. */
  readonly scene: Scene;
  /** What most of them are, as in `craftConfigs`. */
  readonly business: string;
  readonly photos: readonly Photo[];
}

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
  return { galleryItemType: 'IMAGE', url: `/sample/media/photos/${name}.jpg`, analyticsId: name };
}

/** The gallery and the documents that a package includes. */
export const mediaConfigs = {
  gallery: { maxCount: 6, imageLimit: 6, videoLimit: 2, audioLimit: 1, embedLimit: 2, teaser: true },
  portfolio: { maxCount: 3, documentLimit: 3 },
};

/** Of the exhibitor whose admin has an account. */
const quaylineGallery: readonly GalleryItemJson[] = [
  {
    galleryItemType: 'VIDEO',
    fileId: nightShiftVideo.id,
    vimeo: { url: '/sample/media/talk.mp4', thumbnail: '/sample/media/talk.jpg' },
    analyticsId: 'video',
  },
  ...bySubject.vehicles.photos.map(photo),
  {
    galleryItemType: 'AUDIO',
    fileId: greeting.id,
    titleSource: texts('Hello from Quayline', 'Ein Gruß von Quayline'),
    analyticsId: 'greeting',
  },
];

const streets = ['Dock Road', 'Foundry Lane', 'Station Yard', 'Canal Street', 'Ropewalk', 'Granary Square', 'Mill Quay'];

/** How an event names the categories and fields of its exhibitors. */
export const exhibitorLabels: Partial<OrganizationJson> = {
  vendorOrder: ['premium', 'standard'],
  vendorLabelsSource: { premium: texts('Premium exhibitor', 'Premium-Aussteller'), standard: texts('Exhibitor', 'Aussteller') },
  sponsorOrder: ['gold', 'silver'],
  sponsorLabelsSource: { gold: texts('Gold partner', 'Goldpartner'), silver: texts('Silver partner', 'Silberpartner') },
  subjects: subjects.map(({ id }) => id),
  subjectLabelsSource: labels(subjects),
};

export const perks: readonly EntityRecord<PerkJson>[] = [
  texts('Two tickets for the dinner', 'Zwei Karten für das Abendessen'),
  texts('Logo on the programme', 'Logo auf dem Programm'),
].map((nameSource, order) => ({ id: `perk${order}`, orgId: 'expo', perkId: `perk${order}`, mtime: 0, order, nameSource }));

const checklist: PortfolioItemJson = {
  portfolioItemType: 'DOCUMENT',
  preview: fileJson(loadingBayChecklist),
  titleSource: texts('Checklist: what a loading bay needs (in German)', 'Checkliste: Was eine Ladezone braucht'),
};

const customers = ['towns', 'shops', 'carriers', 'households'];
const supported = ['stages', 'meals', 'young-people'];

function craftsOf(isSponsor: boolean, business: string, i: number): readonly VendorCraftsJson[] {
  if (isSponsor) return [{ vendorRoleId: VendorRole.SPONSOR, craftConfigId: 'support', crafts: [pick(supported, i)] }];
  const inRole = { vendorRoleId: VendorRole.EXHIBITOR };
  return [
    { ...inRole, craftConfigId: 'business', crafts: [business] },
    { ...inRole, craftConfigId: 'customers', crafts: [pick(customers, i), pick(customers, i + 1)] },
  ];
}

/** An exhibitor's marks are those of its products. */
export function makeExhibitors(
  rows: Readonly<Record<string, ExhibitorRow>>,
  marks: ReadonlyMap<string, readonly string[]>,
): readonly Exhibitor[] {
  const people = Object.entries({ ...accountRows, ...peopleRows });
  return Object.entries(rows).map(([vendorId, row], i) => {
    const { name, level, subject, town, booth, subtitle, about, guestOf, admins = [], isDraft } = row;
    const { scene, business, photos } = bySubject[subject];
    const domain = `${name.toLowerCase().replace(/[^a-z]+/g, '-')}.test`;
    const isSponsor = level === 'gold' || level === 'silver';
    return {
      id: vendorId,
      orgId: 'expo',
      vendorId,
      mtime: 0,
      nameSource: { EN_US: name },
      adminNameSource: { EN_US: name },
      subtitleSource: subtitle,
      descriptionSource: about,
      photo: `/sample/pictures/${vendorId}/company.svg`,
      backgroundImage: level === 'standard' ? null : coverUrl(scene, i),
      ...(isSponsor ? { sponsor: level } : { vendor: level }),
      country: towns[town],
      citySource: { EN_US: town },
      address: `${pick(streets, i)} ${i + 1}`,
      email: `hello@${domain}`,
      phone: `+49 421 555 ${1000 + i}`,
      website: `https://${domain}`,
      linkedin: `https://${domain}/linkedin`,
      hall: booth < 'C' ? 'Hall 1' : 'Hall 2',
      booth,
      main: guestOf ? [guestOf] : [],
      subjects: [subject],
      marks: marks.get(vendorId) ?? [],
      crafts: craftsOf(isSponsor, business, i),
      hasVipSpot: i % 8 === 0,
      staff: people.flatMap(([id, [, , , , company]]) => (company === name ? id : [])),
      staffCanMeet: true,
      staffCanChat: i % 6 !== 5,
      admins,
      isSelfSelect: i % 2 === 0,
      isPublished: !isDraft,
      gallery: { config: mediaConfigs.gallery, items: i ? photos.slice(0, i % 4).map(photo) : quaylineGallery },
      portfolio: { config: mediaConfigs.portfolio, items: i % 4 ? [] : [checklist] },
      perks: isSponsor ? ['perk0', 'perk1'] : [],
      quota: packages[isSponsor ? 'partner' : level],
    };
  });
}
