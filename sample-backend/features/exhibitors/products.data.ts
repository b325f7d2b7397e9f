/*
 * Expands a compact table of eighteen rows into full product records when the module loads. A
 * row's key becomes the product's id, its place in the table becomes the creation time, and its
 * columns become the vendor, the marks and the translated texts. What all products have in common,
 * such as the event and the catalogue, is filled in by the mapping and not repeated in the table.
 * Whether a product is published depends on a separate list of drafts.
 */
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { SubMarksJson } from '../../../src/repositories/organization/tag-select/tag-select.api';
import { texts } from '../../world/words';

/** What exhibitors show, in the event's catalogues. */
export interface Product {
  /**
   * Has the same value as productId in these records, since both come from the row's key.
   */
  readonly id: string;
  readonly orgId: string;
  readonly catalogId: string;
  readonly productId: string;
  readonly mtime: number;
  /**
   * The row's index and not a real time: product0 has 0 and product17 has 17. Moving a row
   * therefore changes the order by creation.
   */
  readonly ctime: number;
  readonly isPublished: boolean;
  readonly nameSource: TranslatedTextJson;
  readonly subtitleSource: TranslatedTextJson;
  /**
   * Always one mark in these records, taken from the row's second column.
   */
  readonly marks: readonly string[];
  /**
   * Empty for a product whose row has no drive.
   */
  readonly subMarks: readonly SubMarksJson[];
  /**
   * A list, although each row names one vendor. A view of the product counts for every vendor in
   * it, as viewedAnywhere in views.data.ts shows.
   */
  readonly vendors: readonly string[];
}

/**
 * All seven columns are strings, so the compiler notices a missing column but not two that were
 * swapped. The two subtitles must stay last and in this order, because the mapping collects them
 * as a rest and spreads them into texts.
 */
type ProductRow = readonly [
  vendorId: string,
  mark: string,
  drive: string,
  name: string,
  nameInGerman: string,
  subtitle: string,
  subtitleInGerman: string,
];

// prettier-ignore
const rows: Readonly<Record<string, ProductRow>> = {
  product0:  ['exhibitor0',  'vehicles', 'electric', 'Cargo bike with a cold box', 'Lastenrad mit Kühlbox',    'Keeps fish at two degrees uphill', 'Hält Fisch auch bergauf bei zwei Grad'],
  product1:  ['exhibitor1',  'vehicles', 'electric', 'Quiet tail lift',            'Leise Ladebordwand',       'For deliveries before six',        'Für Lieferungen vor sechs'],
  product2:  ['exhibitor31', 'vehicles', 'manual',   'Folding hand truck',         'Klappbare Sackkarre',      'Two hundred kilos, three stairs',  'Zweihundert Kilo, drei Stufen'],
  product3:  ['exhibitor3',  'vehicles', 'electric', 'River barge for parcels',    'Paketkahn',                'Shallow enough for canals',        'Flach genug für Kanäle'],
  product4:  ['exhibitor8',  'storage',  '',         'Shared parcel locker',       'Gemeinsamer Paketschrank', 'One door for every carrier',       'Eine Tür für alle Dienste'],
  product5:  ['exhibitor1',  'storage',  'electric', 'Night depot on wheels',      'Nachtlager auf Rädern',    'Parked by day, open by night',     'Tags geparkt, nachts geöffnet'],
  product6:  ['exhibitor25', 'storage',  '',         'Reusable crate',             'Mehrwegkiste',             'Comes back four hundred times',    'Kommt vierhundertmal zurück'],
  product7:  ['exhibitor5',  'software', '',         'Kerb planner',               'Ladezonenplaner',          'Shows who may stop where',         'Zeigt, wer wo halten darf'],
  product8:  ['exhibitor22', 'software', '',         'Shift board',                'Schichttafel',             'Plans that people keep',           'Pläne, die eingehalten werden'],
  product9:  ['exhibitor11', 'software', '',         'Snow route map',             'Winterroutenkarte',        'Finds the cleared streets',        'Findet die geräumten Straßen'],
  product10: ['exhibitor0',  'vehicles', 'electric', 'Lane van',                   'Gassentransporter',        'Two pallets, 1.30 metres wide',    'Zwei Paletten, 1,30 Meter breit'],
  product11: ['exhibitor2',  'software', '',         'Tour planner',               'Tourenplaner',             'Learns from its drivers',          'Lernt von den Fahrern'],
  product12: ['exhibitor4',  'energy',   '',         'Charging rail',              'Ladeschiene',              'Twelve vans on one cable',         'Zwölf Transporter an einem Kabel'],
  product13: ['exhibitor12', 'storage',  '',         'Cold plate',                 'Kälteplatte',              'Fourteen hours without power',     'Vierzehn Stunden ohne Strom'],
  product14: ['exhibitor16', 'software', '',         'Bay sensor',                 'Ladezonensensor',          'Counts without a camera',          'Zählt ohne Kamera'],
  product15: ['exhibitor20', 'energy',   '',         'Yard battery',               'Hofspeicher',              'Made of eight used packs',         'Aus acht gebrauchten Akkus'],
  product16: ['exhibitor21', 'vehicles', 'manual',   'Silent roll cage',           'Leiser Rollbehälter',      '52 decibels on cobbles',           '52 Dezibel auf Kopfsteinpflaster'],
  product17: ['exhibitor34', 'energy',   '',         'Swap cabinet',               'Wechselschrank',           'A full battery in forty seconds',  'Voller Akku in vierzig Sekunden'],
};

/**
 * Ids of the products that are not published. An id that matches no row has no effect.
 */
const drafts = ['product9'];

/**
 * Object.entries keeps the order in which the rows are written, because keys such as product10 are
 * not integers; ctime relies on that. Product4, for example, gets ctime 4, the mark 'storage' and,
 * since its drive is an empty string, no subMarks. Product2 gets one entry in subMarks, which
 * holds 'manual'.
 */
export const products: readonly Product[] = Object.entries(rows).map(
  ([id, [vendorId, mark, drive, name, nameInGerman, ...subtitle]], i) => ({
    id,
    orgId: 'expo',
    catalogId: 'innovations',
    productId: id,
    mtime: 0,
    ctime: i,
    isPublished: !drafts.includes(id),
    nameSource: texts(name, nameInGerman),
    subtitleSource: texts(...subtitle),
    marks: [mark],
    subMarks: drive ? [{ catalogId: 'innovations', subMarkConfigId: 'drive', subMarks: [drive] }] : [],
    vendors: [vendorId],
  }),
);
