import type { PortfolioItemJson } from '../../../src/repositories/media/media-gallery';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { PerkJson } from '../../../src/repositories/vendor/perk.api';
import type { VendorJson } from '../../../src/repositories/vendor/vendor.api';
import type { EntityRecord } from '../../records/entities';
import { coverUrl, Scene } from '../../world/pictures/covers';
import { labels, list, pick, Subject, subjects, texts, towns } from '../../world/words';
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

/** The packages, by category of exhibitor or sponsor. */
export const packages = {
  standard: {
    vendorChat: 'REGISTERED_USERS',
    products: [{ catalogId: 'innovations', maxCount: 2, imageLimit: 1 }],
    markLimits: [{ catalogId: 'innovations', limit: 3 }],
  },
  premium: {
    dashboardV2: { isAggregatedAnalyticsEnabled: true },
    vendorChat: 'REGISTERED_AND_ANONYMOUS_USERS',
    directCallV2: 'REGISTERED_USERS',
    leadList: { gallery: true, portfolio: true },
    products: [{ catalogId: 'innovations', maxCount: 10, imageLimit: 5, videoLimit: 1, documentLimit: 3 }],
    markLimits: [{ catalogId: 'innovations', limit: 10 }],
  },
} satisfies Record<string, VendorJson['quota']>;

/** The scene on an exhibitor's pictures, and its kind of products. */
const bySubject: Readonly<Record<Subject, { readonly scene: Scene; readonly marks: readonly string[] }>> = {
  vehicles: { scene: 'town', marks: ['vehicles'] },
  planning: { scene: 'tram', marks: ['software'] },
  storage: { scene: 'depot', marks: ['storage'] },
  energy: { scene: 'wind', marks: ['energy'] },
  services: { scene: 'harbour', marks: [] },
};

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

const brochure: PortfolioItemJson = {
  portfolioItemType: 'DOCUMENT',
  preview: { fileId: 'brochure', fileType: 'BINARY', name: 'brochure.html', size: 2_000 },
  url: '/sample/terms',
  titleSource: texts('What we do, on one page', 'Was wir tun, auf einer Seite'),
};

export function makeExhibitors(rows: Readonly<Record<string, ExhibitorRow>>): readonly Exhibitor[] {
  const people = Object.entries({ ...accountRows, ...peopleRows });
  return Object.entries(rows).map(([vendorId, row], i) => {
    const { name, level, subject, town, booth, subtitle, about, guestOf, admins = [], isDraft } = row;
    const { scene, marks } = bySubject[subject];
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
      marks,
      hasVipSpot: i % 8 === 0,
      staff: people.flatMap(([id, [, , , , company]]) => (company === name ? id : [])),
      staffCanMeet: true,
      staffCanChat: i % 6 !== 5,
      admins,
      isSelfSelect: i % 2 === 0,
      isPublished: !isDraft,
      gallery: {
        config: { maxCount: 6, imageLimit: 6, embedLimit: 2, teaser: true },
        items: list(i % 3, (n) => ({
          galleryItemType: 'IMAGE',
          url: coverUrl(n ? 'market' : scene, i + 1),
          analyticsId: `image${n}`,
        })),
      },
      portfolio: { config: { maxCount: 3, documentLimit: 3 }, items: i % 4 ? [] : [brochure] },
      perks: isSponsor ? ['perk0', 'perk1'] : [],
      quota: packages[isSponsor ? 'premium' : level],
    };
  });
}
