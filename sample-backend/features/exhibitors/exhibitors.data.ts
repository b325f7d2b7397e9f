import type { PortfolioItemJson } from '../../../src/repositories/media/media-gallery';
import type { OrganizationJson } from '../../../src/repositories/organization/organization.api';
import type { PerkJson } from '../../../src/repositories/vendor/perk.api';
import type { VendorJson } from '../../../src/repositories/vendor/vendor.api';
import type { EntityRecord } from '../../records/entities';
import * as words from '../../world/words';
import { list, pick, texts } from '../../world/words';

export type Exhibitor = EntityRecord<VendorJson> & {
  /** What each account has told of it. */
  readonly visits?: Readonly<Record<string, Visit>>;
};

interface Visit {
  readonly rating?: { readonly score: number };
  readonly isInLeadList?: boolean;
}

/** By the categories of exhibitors and sponsors. */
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

const fields = [
  {
    id: 'vehicles',
    label: texts('Vehicles', 'Fahrzeuge'),
    about: texts(
      'We build small electric vans that fit where big ones do not. Come and sit in one: the coffee holder was designed by drivers.',
      'Wir bauen kleine Elektrotransporter für Straßen, in die große nicht passen. Setzen Sie sich hinein: Den Becherhalter haben Fahrerinnen entworfen.',
    ),
  },
  {
    id: 'planning',
    label: texts('Route planning', 'Tourenplanung'),
    about: texts(
      'Our planners know which street is closed before the driver does.\n\n**At our booth:** bring a tour of yours, and we shorten it together.',
      'Unsere Planung weiß vor dem Fahrer, welche Straße gesperrt ist.\n\n**An unserem Stand:** Bringen Sie eine Tour mit, wir kürzen sie gemeinsam.',
    ),
  },
  {
    id: 'storage',
    label: texts('Storage', 'Lager'),
    about: texts(
      'A warehouse the size of a garage, in the middle of town. Parcels spend one night there and leave on foot.',
      'Ein Lager, so groß wie eine Garage, mitten in der Stadt. Pakete bleiben eine Nacht und gehen dann zu Fuß weiter.',
    ),
  },
  {
    id: 'energy',
    label: texts('Charging', 'Laden'),
    about: texts(
      'We charge whole fleets overnight without waking the neighbours, or the fuse box.',
      'Wir laden ganze Flotten über Nacht, ohne die Nachbarn zu wecken. Oder den Sicherungskasten.',
    ),
  },
];

const places = [
  { city: 'Bremen', country: 'DE', zipCode: '28195' },
  { city: 'Utrecht', country: 'NL', zipCode: '3511' },
  { city: 'Aarhus', country: 'DK', zipCode: '8000' },
  { city: 'Tampere', country: 'FI', zipCode: '33100' },
  { city: 'Gdynia', country: 'PL', zipCode: '81-001' },
  { city: 'Porto', country: 'PT', zipCode: '4000' },
] as const;

/** How an event names the categories and fields of its exhibitors. */
export const exhibitorLabels: Partial<OrganizationJson> = {
  vendorOrder: ['premium', 'standard'],
  vendorLabelsSource: { premium: texts('Premium exhibitor', 'Premium-Aussteller'), standard: texts('Exhibitor', 'Aussteller') },
  sponsorOrder: ['gold', 'silver'],
  sponsorLabelsSource: { gold: texts('Gold partner', 'Goldpartner'), silver: texts('Silver partner', 'Silberpartner') },
  subjects: fields.map(({ id }) => id),
  subjectLabelsSource: Object.fromEntries(fields.map(({ id, label }) => [id, label])),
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

/** Vera edits the first one. The last of each forty is still to be published. */
export function makeExhibitors(count: number): readonly Exhibitor[] {
  return list(count, (i) => {
    const vendorId = `exhibitor${i}`;
    const name = company(i);
    const domain = `${name.toLowerCase().replaceAll(' ', '-')}.test`;
    const { id: subject, label, about } = pick(fields, i);
    const { city, ...place } = pick(places, i);
    const vendor = i % 4 === 1 ? 'premium' : 'standard';
    // Of the first companies, the second ones of the same name share the booth.
    const booth = i >= 20 && i < 25 ? i - 20 : i;
    return {
      id: vendorId,
      orgId: 'expo',
      vendorId,
      mtime: 0,
      nameSource: { EN_US: name },
      adminNameSource: { EN_US: name },
      subtitleSource: label,
      descriptionSource: about,
      photo: `/sample/pictures/${i}/company.svg`,
      backgroundImage: i % 3 ? null : `/sample/pictures/${i % 4}/cover.svg`,
      ...(i % 5 === 0 ? { sponsor: i % 10 === 0 ? 'gold' : 'silver' } : { vendor }),
      ...place,
      citySource: { EN_US: city },
      address: `${pick(words.towns, i)} Quay ${i + 1}`,
      email: `hello@${domain}`,
      phone: `+49 421 555 ${1000 + i}`,
      website: `https://${domain}`,
      linkedin: `https://${domain}/linkedin`,
      hall: `Hall ${1 + (Math.floor(booth / 20) % 5)}`,
      booth: `${'ABCD'[booth % 4]}${10 + (booth % 20)}`,
      main: booth === i ? [] : [`exhibitor${booth}`],
      subjects: [subject],
      marks: [pick(['vehicles', 'software', 'storage'], i)],
      hasVipSpot: i % 8 === 0,
      staff: i < 20 ? [...(i === 0 ? ['vera'] : []), `person${i}`, `person${i + 20}`] : [],
      staffCanMeet: true,
      staffCanChat: i % 6 !== 5,
      admins: i === 0 ? ['vera'] : [],
      isSelfSelect: i % 2 === 0,
      isPublished: i % 40 !== 39,
      gallery: {
        config: { maxCount: 6, imageLimit: 6, embedLimit: 2, teaser: true },
        items: list(i % 3, (n) => ({
          galleryItemType: 'IMAGE',
          url: `/sample/pictures/${(i + n) % 4}/cover.svg`,
          analyticsId: `image${n}`,
        })),
      },
      portfolio: { config: { maxCount: 3, documentLimit: 3 }, items: i % 4 ? [] : [brochure] },
      perks: i % 5 ? [] : ['perk0', 'perk1'],
      quota: i % 5 === 0 ? packages.premium : packages[vendor],
    };
  });
}

/** "Quayline", then "Quayline Systems", then "Quayline Systems Nordic". */
export function company(i: number): string {
  const branch = Math.floor(i / words.companies.length);
  const country = Math.floor(branch / (words.branches.length + 1));
  return [pick(words.companies, i), pick(['', ...words.branches], branch), pick(['', ...words.countries], country)]
    .filter(Boolean)
    .join(' ');
}
