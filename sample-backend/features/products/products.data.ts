/*
 * Turns the short rows in which the sample's products are written down into the full records that
 * the calls work with. The texts are taken over as they are, while media, marks, staff and dates
 * are derived from the row and from its exhibitor. The limits of the media come from one function,
 * which is also used when somebody creates a product later, so both kinds have the same form. A
 * second reading of the same rows gathers the marks by exhibitor, because an exhibitor has to have
 * the marks that its products carry.
 */
import { DAY } from '../../../src/core/time/time-units';
import type { ProductJson } from '../../../src/repositories/product/product.api';
import type { SubMarksJson } from '../../../src/repositories/organization/tag-select/tag-select.api';
import type { EntityRecord } from '../../records/entities';
import { texts } from '../../world/words';
import { type Exhibitor, photo } from '../exhibitors/exhibitors.data';
import { nightShiftVideo } from '../files/files.data';
import { fileJson, type StoredFile } from '../../records/files';
import { withMarksAbove } from '../marks/marks.data';
import type { ProductRow } from './products.rows';

/**
 * The record as it is stored, which is the JSON of the API together with the fields that each
 * entity has in the world.
 */
export type Product = EntityRecord<ProductJson>;

/** The rows of each catalogue, by the ids of the products. */
export type ProductRows = Readonly<Record<string, Readonly<Record<string, ProductRow>>>>;

/** The gallery and the documents of a new product: as large as its exhibitor's package allows, or the most that there is. */
export function emptyMedia(catalogId: string, exhibitor?: Exhibitor) {
  // For a product without an exhibitor, where no package sets a limit. It names the catalogue that
  // was asked for, so that the search below finds it in the same way as an entry of a quota.
  const largest = { catalogId, imageLimit: 6, videoLimit: 2, documentLimit: 3 };
  // An exhibitor without a quota doesn't get the largest size: the list is undefined then, and all
  // limits become 0.
  const perks = exhibitor ? exhibitor.quota?.products : [largest];
  // Missing entries and missing numbers both end as 0. For a product without an exhibitor, this
  // gives 6 pictures and 2 videos, so the gallery holds at most 6 + 2 = 8 items, and the portfolio
  // 3. An exhibitor whose quota doesn't have the catalogue gets a gallery for 0 items.
  const { imageLimit = 0, videoLimit = 0, documentLimit = 0 } = perks?.find((it) => it.catalogId === catalogId) ?? {};
  return {
    gallery: { config: { maxCount: imageLimit! + videoLimit!, imageLimit, videoLimit }, items: [] },
    portfolio: { config: { maxCount: documentLimit, documentLimit }, items: [] },
  };
}

/**
 * Gives the products of all catalogues in one flat list. The exhibitors have to be made before,
 * since their quota and their staff go into the products. The time is passed in, so that all dates
 * of a run count from the same moment.
 */
export function makeProducts(rows: ProductRows, exhibitors: ReadonlyMap<string, Exhibitor>, now: number): readonly Product[] {
  // The order of the rows is kept within a catalogue, and the index below starts at 0 again for
  // each. It decides the date of creation, so a row that is put in between moves the dates of all
  // rows after it.
  return Object.entries(rows).flatMap(([catalogId, products]) =>
    Object.entries(products).map(([id, row], i): Product => {
      // The defaults stand for what most rows leave out, so that the code below can spread and map
      // the lists without asking whether they are there.
      const { vendorId, mark, otherMarks = [], partners = [], photos = [], hasVideo, documents = [] } = row;
      // The ids in the rows are plain strings, so the compiler doesn't notice one that has no
      // exhibitor. The product would then get no staff and the limits of a product without an
      // exhibitor.
      const exhibitor = exhibitors.get(vendorId);
      const { gallery, portfolio } = emptyMedia(catalogId, exhibitor);
      // Without an order that anybody could see in it.
      const ctime = now - (1 + ((i * 37) % 120)) * DAY;
      // The days back run from 1 to 120: index 0 gives 1 day, 1 gives 38, 2 gives 75, 3 gives 112,
      // and 4 gives 1 + 148 % 120 = 29. As 37 and 120 have no common divisor, up to 120 products
      // of a catalogue have different dates. The exhibitor that made the product stands first
      // among the vendors, before its partners. A product with documents gets up to three of the
      // exhibitor's staff and any other one at most. The items are put into the media without
      // being counted against the limits, so the rows have to keep within them.
      return {
        ...{ id, orgId: 'expo', catalogId, productId: id, mtime: 0, ctime, editMtime: ctime },
        isPublished: !row.isDraft,
        isNew: !!row.isNew,
        nameSource: row.name,
        subtitleSource: row.subtitle,
        descriptionSource: row.about,
        photo: `/sample/pictures/${id}/product.svg`,
        marks: withMarksAbove(mark, ...otherMarks),
        subMarks: subMarksOf(catalogId, row),
        vendors: [vendorId, ...partners],
        creator: vendorId,
        staff: (exhibitor?.staff ?? []).slice(0, documents.length ? 3 : 1),
        gallery: { ...gallery, items: [...(hasVideo ? [video] : []), ...photos.map(photo)] },
        portfolio: { ...portfolio, items: documents.map(documentJson) },
      };
    }),
  );
}

/** The marks of all products of each exhibitor. */
export function marksByExhibitor(rows: ProductRows): ReadonlyMap<string, readonly string[]> {
  // Collects the marks as the rows have them; those above are added at the end, once for each
  // exhibitor.
  const marks = new Map<string, ProductRow['mark'][]>();
  // Partners get the marks of a product like its main exhibitor: product0 gives cargo-bikes and
  // cold-boxes to exhibitor0 and to exhibitor12. Drafts count too, as nothing here looks at
  // isDraft, so their marks are there when they are published. The catalogues are put together
  // first, since an exhibitor may have rows in several, as exhibitor0 has in products and
  // services.
  for (const { vendorId, partners = [], mark, otherMarks = [] } of Object.values(rows).flatMap((it) => Object.values(it)))
    for (const id of [vendorId, ...partners]) marks.set(id, [...(marks.get(id) ?? []), mark, ...otherMarks]);
  // The lists can have the same mark several times: exhibitor0 has cargo-bikes from three
  // products. They are passed on as they are, all marks of an exhibitor in one call. An exhibitor
  // without any product isn't in the map, so whoever reads it has to expect undefined.
  return new Map([...marks].map(([id, held]) => [id, withMarksAbove(...held)]));
}

/**
 * One and the same object for each product that has a video, so it must not be changed in place.
 * It stands first in the gallery, before the photos. Being a constant, it exists only after this
 * line has run; makeProducts can use it because it is called later, not while this module loads.
 */
const video = {
  galleryItemType: 'VIDEO',
  fileId: nightShiftVideo.id,
  vimeo: { url: '/sample/media/talk.mp4', thumbnail: '/sample/media/talk.jpg' },
  analyticsId: 'product-video',
} as const;

/**
 * The title is the name of the file without its ending: "study.pdf" gives "study". Only the last
 * ending goes, so "study.v2.pdf" gives "study.v2". The same text serves as the German title if the
 * table below has none.
 */
function documentJson(file: StoredFile) {
  const name = file.name.replace(/\.\w+$/, '');
  return { portfolioItemType: 'DOCUMENT', preview: fileJson(file), titleSource: texts(name, titlesInGerman[file.id] ?? name) } as const;
}

/**
 * The keys are the ids of the stored files, and the type allows any string. A misspelt one isn't
 * reported: the document just keeps its English name in German.
 */
const titlesInGerman: Readonly<Record<string, string>> = {
  coldBoxBikeData: 'Lastenrad mit Kühlbox: Datenblatt',
  cargoBikeSlides: 'Lastenräder nach der Pilotphase (auf Englisch)',
  lockerStudy: 'Sechs Monate mit gemeinsamen Paketschränken',
  coldChainSlides: 'Kühlketten, warme Städte (auf Englisch)',
};

/**
 * Turns the short form of the rows into the one of the API, which repeats the catalogue in each
 * entry. A row without further properties gives an empty list.
 */
function subMarksOf(catalogId: string, { subMarks = {} }: ProductRow): readonly SubMarksJson[] {
  // Wrapping and flattening makes a list of either form: 'in-country' becomes ['in-country'],
  // while ['english', 'danish'] stays as it is. So service7 gives two entries, one for area with
  // one value and one for languages with two.
  return Object.entries(subMarks).map(([subMarkConfigId, chosen]) => ({ catalogId, subMarkConfigId, subMarks: [chosen].flat() }));
}
