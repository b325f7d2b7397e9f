/*
 * Serves the organisers' table of an event's exhibitors. It builds one table of functions that
 * read a column's value from an exhibitor, uses it for the default order, and passes it on to
 * `gridPageOf` together with the requested state. Only the exhibitors of the resulting page are
 * then converted for sending.
 */
import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { sortRows } from '../../../src/repositories/grid/grid-evaluator';
import { type VendorColumn, vendorGridApi } from '../../../src/repositories/vendor/vendor-grid.api';
import { averageRating } from '../../records/average-rating';
import { type GridFields, gridPageOf } from '../../records/grid';
import { present } from '../../records/present';
import { on, refuse } from '../../server/protocol';
import { checkOrganiser, findEvent, mainText } from '../../records/event-access';
import { givenTo, showExhibitor, visibleExhibitors } from './exhibitor-access';
import type { Exhibitor } from './exhibitors.data';

/** Without another order, those whose edit waits for the organisers come first, then all by their names in the requested language. */
on(vendorGridApi, ['LOGIN'], ({ orgId, state, locale }, caller) => {
  // Needed although `visibleExhibitors` checks access too, because that also lets in an
  // exhibitor's own admins.
  checkOrganiser(caller, orgId);
  const event = findEvent(caller, orgId);
  // The locale becomes part of a column name in the default order below. One that the event lacks
  // would have no function in `fields`, and sorting would fail.
  if (!event.locales?.includes(locale)) throw refuse('BAD_REQUEST');
  const { vendorLabels, sponsorLabels } = present(event, caller, false);
  // Makes two columns per locale, so EN_US and DE_DE give four. The first locale reads its text
  // through `mainText`; the others take exactly their own translation, which may be undefined.
  const names = event.locales.flatMap((it, i) => {
    const textOf = i ? (texts?: TranslatedTextJson | null) => texts?.[it] : mainText(caller, orgId);
    return [
      [`adminName:${it}`, ({ adminNameSource }: Exhibitor) => textOf(adminNameSource)] as const,
      [`displayName:${it}`, ({ nameSource }: Exhibitor) => textOf(nameSource)] as const,
    ];
  });
  const ofAllLocales: GridFields<Exhibitor, Exclude<VendorColumn, 'adminName' | 'displayName'>> = {
    isPublished: (it) => !!it.isPublished,
    needsApproval: (it) => !!it.needsApproval,
    extId: (it) => it.extId,
    sponsor: (it) => it.sponsor,
    exhibitor: (it) => it.vendor,
    hall: (it) => it.hall,
    booth: (it) => it.booth,
    isPhotoSet: (it) => !!it.photo,
    isBackgroundSet: (it) => !!it.backgroundImage,
    // A description whose texts are all empty counts as not set.
    isDescriptionSet: (it) => Object.values(it.descriptionSource ?? {}).some(Boolean),
    adminCount: (it) => it.admins?.length ?? 0,
    staffCount: (it) => (it.staff?.length ?? 0) + (it.staffPending?.length ?? 0),
    // With a score of 0.5, a count of 4 and a limit of 10, the SCORE system shows 20 and any other
    // shows 2.5. Without ratings the result is 0.
    rating: (it) => {
      const { score, count } = averageRating(givenTo(it)) ?? { score: 0, count: 0 };
      const { ratingSystem, limit } = event.vendorRating ?? {};
      return ratingSystem === 'SCORE' ? Math.round(score * count * (limit ?? 0)) : 5 * score;
    },
    formMtime: (it) => it.form?.mtime ?? 0,
  };
  const fields: GridFields<Exhibitor> = { ...ofAllLocales, ...Object.fromEntries(names) };
  const order = [{ field: 'needsApproval', dir: 'desc' } as const, { field: `adminName:${locale}`, dir: 'asc' } as const];
  const inOrder = sortRows(visibleExhibitors(caller, orgId), order, (it, field) => fields[field]!(it));
  // The fields hold the ids of the categories, so these two functions supply the matching labels.
  const { page, rest } = gridPageOf(inOrder, state, fields, {
    sponsor: (it) => sponsorLabels?.[it.sponsor ?? ''],
    exhibitor: (it) => vendorLabels?.[it.vendor ?? ''],
  });
  // `showExhibitor` merges a waiting edit into the fields only for callers who fail
  // `mayChooseAdmins`. Organisers get the stored values, with the edit apart in `form`.
  return { vendors: page.map((it) => showExhibitor(caller, it, 'source')), ...rest };
});
