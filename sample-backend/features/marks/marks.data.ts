import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { TagNodeJson } from '../../../src/repositories/organization/tag-select/tag-select.api';
import { VendorRole } from '../../../src/repositories/organization/vendor-role';
import { labels, texts } from '../../world/words';
import { innovationMarks, type Mark, type MarkRow, serviceMarks } from './marks.rows';

type Labels = Readonly<Record<string, TranslatedTextJson>>;

interface InEvent {
  readonly id: string;
  readonly orgId: string;
  readonly mtime: number;
}

/** A catalogue with the trees of marks that classify its products. */
export interface Catalog extends InEvent {
  readonly catalogId: string;
  readonly nameSource: TranslatedTextJson;
  readonly nodes: readonly TagNodeJson[];
  readonly markLabelsSource: Labels;
  /** The name of the file that an organiser has uploaded. */
  readonly markSelectFilename?: string;
}

/** A list of tags, any number of which can be chosen. */
export interface TagList extends InEvent {
  readonly titleSource: TranslatedTextJson;
  /** By tag, in the order in which they are offered. */
  readonly labelsSource: Labels;
}

/** A further property of a catalogue's products. */
export type SubMarkConfig = TagList & { readonly catalogId: string; readonly subMarkId: string };
/** A property of the exhibitors of a role. */
export type CraftConfig = TagList & { readonly vendorRoleId: VendorRole; readonly craftId: string };

export interface CodedTag {
  readonly code: string;
  readonly tag: string;
}

/** The code of the tag above; empty for the top of a tree. */
export function codeAbove(code: string): string {
  return code.slice(0, Math.max(0, code.lastIndexOf('.')));
}

/** The trees that the codes describe. A tag has to come after the one above it. */
export function treesOf(tags: readonly CodedTag[]): readonly TagNodeJson[] {
  const top = { nodes: [] as TagNodeJson[] };
  const byCode = new Map([['', top]]);
  for (const { code, tag } of tags) {
    const node = { tag, code, nodes: [] };
    byCode.get(codeAbove(code))!.nodes.push(node);
    byCode.set(code, node);
  }
  return top.nodes;
}

/** The marks with those above them, as products and exhibitors hold them. */
export function withMarksAbove(...marks: readonly Mark[]): readonly string[] {
  const rows: readonly MarkRow[] = [...innovationMarks, ...serviceMarks];
  const codes = rows.flatMap(([code, mark]) => (marks.includes(mark as Mark) ? code : []));
  return rows.flatMap(([code, mark]) => (codes.some((it) => `${it}.`.startsWith(`${code}.`)) ? mark : []));
}

/** They stand in the menu, and are therefore in all languages of the app. */
export const catalogNames = {
  innovations: texts('Products', 'Produkte'),
  services: texts('Services', 'Dienstleistungen'),
};

const catalog = (id: keyof typeof catalogNames, marks: readonly MarkRow[]): Catalog => ({
  ...{ id, orgId: 'expo', mtime: 0, catalogId: id },
  nameSource: catalogNames[id],
  nodes: treesOf(marks.map(([code, tag]) => ({ code, tag }))),
  markLabelsSource: labels(marks.map(([, tag, en, de]) => ({ id: tag, en, de }))),
});

export function makeCatalogs(marks: readonly MarkRow[]): readonly Catalog[] {
  return [catalog('innovations', marks), catalog('services', serviceMarks)];
}

/** Tags as `[id, English, German]`. */
type TagRow = readonly [id: string, en: string, de: string];
const tagList = (title: TranslatedTextJson, ...tags: readonly TagRow[]) => ({
  ...{ orgId: 'expo', mtime: 0 },
  titleSource: title,
  labelsSource: labels(tags.map(([id, en, de]) => ({ id, en, de }))),
});

const subMark = (
  catalogId: keyof typeof catalogNames,
  id: string,
  title: TranslatedTextJson,
  ...tags: readonly TagRow[]
): SubMarkConfig => ({
  ...tagList(title, ...tags),
  ...{ id, catalogId, subMarkId: id },
});

export const subMarkConfigs: readonly SubMarkConfig[] = [
  subMark(
    'innovations',
    'drive',
    texts('Drive', 'Antrieb'),
    ['electric', 'Electric', 'Elektrisch'],
    ['manual', 'By hand or foot', 'Mit Muskelkraft'],
    ['hydrogen', 'Hydrogen', 'Wasserstoff'],
  ),
  subMark(
    'innovations',
    'load',
    texts('Load', 'Zuladung'),
    ['up-to-50', 'Up to 50 kg', 'Bis 50 kg'],
    ['up-to-250', 'Up to 250 kg', 'Bis 250 kg'],
    ['up-to-1000', 'Up to a tonne', 'Bis eine Tonne'],
    ['above-1000', 'More than a tonne', 'Mehr als eine Tonne'],
  ),
  subMark(
    'innovations',
    'availability',
    texts('Availability', 'Verfügbarkeit'),
    ['in-stock', 'In stock', 'Ab Lager'],
    ['on-order', 'Made to order', 'Auf Bestellung'],
    ['prototype', 'Prototype', 'Prototyp'],
  ),
  subMark(
    'services',
    'area',
    texts('Where', 'Wo'),
    ['in-town', 'In one town', 'In einer Stadt'],
    ['in-country', 'In the whole country', 'Im ganzen Land'],
    ['abroad', 'Across borders', 'Über Grenzen'],
  ),
  subMark(
    'services',
    'languages',
    texts('Spoken languages', 'Gesprochene Sprachen'),
    ['english', 'English', 'Englisch'],
    ['german', 'German', 'Deutsch'],
    ['danish', 'Danish', 'Dänisch'],
    ['dutch', 'Dutch', 'Niederländisch'],
  ),
];

const craft = (vendorRoleId: VendorRole, id: string, title: TranslatedTextJson, ...tags: readonly TagRow[]): CraftConfig => ({
  ...tagList(title, ...tags),
  ...{ id, vendorRoleId, craftId: id },
});

export const craftConfigs: readonly CraftConfig[] = [
  craft(
    VendorRole.EXHIBITOR,
    'business',
    texts('Business', 'Geschäft'),
    ['maker', 'Manufacturer', 'Hersteller'],
    ['operator', 'Operator', 'Betreiber'],
    ['developer', 'Software developer', 'Softwareentwicklung'],
    ['adviser', 'Adviser', 'Beratung'],
  ),
  craft(
    VendorRole.EXHIBITOR,
    'customers',
    texts('Serves', 'Beliefert'),
    ['towns', 'Towns', 'Städte'],
    ['shops', 'Shops', 'Geschäfte'],
    ['carriers', 'Carriers', 'Paketdienste'],
    ['households', 'Households', 'Haushalte'],
  ),
  craft(
    VendorRole.SPONSOR,
    'support',
    texts('Supports', 'Fördert'),
    ['stages', 'Stages', 'Bühnen'],
    ['meals', 'Meals', 'Verpflegung'],
    ['young-people', 'Young people', 'Nachwuchs'],
  ),
];
