/*
 * Describes the spreadsheet of an event's exhibitors in both directions. `exhibitorColumns` says
 * how a record becomes cells, and `readExhibitors` uses the same columns to open an imported
 * sheet, to find the exhibitor of a row and to work out which fields change. Both get the category
 * names from `categoriesIn`, so that a category is written and read with the same text. Nothing is
 * stored here: the result pairs the record held, if there is one, with its new fields.
 */
import type { VendorFields } from '../../../src/repositories/vendor/vendor.api';
import { recordsIn } from '../../records/entities';
import { findEvent } from '../../records/event-access';
import type { ColumnsFor } from '../../records/field-uses';
import { only } from '../../records/present';
import { finder, Names, openSheet, sheetTexts } from '../../records/sheet';
import type { Caller } from '../../server/protocol';
import type { exhibitorFields } from './exhibitor-fields';
import type { Exhibitor } from './exhibitors.data';

function categoriesIn(caller: Caller, orgId: string) {
  const { vendorOrder, vendorLabelsSource, sponsorOrder, sponsorLabelsSource } = findEvent(caller, orgId);
  const { cellOf } = sheetTexts(caller, orgId);
  // The default covers an order that is undefined, and `ids ?? []` one that is null; both give an
  // empty list of names. The names keep the event's order, and an id without a label is still
  // listed.
  const names = (ids: readonly string[] | null = [], labels: typeof vendorLabelsSource) =>
    new Names(
      (ids ?? []).map((id) => [id, labels?.[id]]),
      cellOf,
    );
  return { vendor: names(vendorOrder, vendorLabelsSource), sponsor: names(sponsorOrder, sponsorLabelsSource) };
}

/** The columns of exported exhibitors and partners, which can be imported again. */
export function exhibitorColumns(caller: Caller, orgId: string) {
  const { cellOf } = sheetTexts(caller, orgId);
  const categories = categoriesIn(caller, orgId);
  const { isVendorEnabled, isSponsorEnabled } = findEvent(caller, orgId);
  const columns = {
    ID: ({ vendorId }) => vendorId,
    // The organisers' own name comes first, and the name shown to participants stands in when that
    // cell is empty. `readExhibitors` finds rows by this same function, so a change here also
    // changes which exhibitor an imported name matches.
    Name: ({ adminNameSource, nameSource }) => cellOf(adminNameSource) || cellOf(nameSource),
    'Exhibitor category': ({ vendor }) => vendor && categories.vendor.cellOf(vendor),
    'Partner category': ({ sponsor }) => sponsor && categories.sponsor.cellOf(sponsor),
    Hall: ({ hall }) => hall,
    Booth: ({ booth }) => booth,
  } satisfies ColumnsFor<typeof exhibitorFields, Exhibitor>;
  // A category column disappears when the event has that kind switched off. `Name` always stays,
  // and `readExhibitors` depends on that when it calls `columns.Name`.
  return only(
    columns,
    (title) => !(title === 'Exhibitor category' && !isVendorEnabled) && !(title === 'Partner category' && !isSponsorEnabled),
  );
}

/** What an imported sheet changes. A row is about the exhibitor with its id, or else with its name, and any other about a new one. */
export async function readExhibitors(caller: Caller, orgId: string, file: string) {
  const { cellOf, changed } = sheetTexts(caller, orgId);
  const categories = categoriesIn(caller, orgId);
  const columns = exhibitorColumns(caller, orgId);
  // The titles are those left after `exhibitorColumns` has dropped disabled categories.
  // `Object.keys` returns plain strings, so the cast brings back the literal titles that type the
  // cells of a row.
  const sheet = await openSheet(caller, file, Object.keys(columns) as (keyof typeof columns)[]);
  const exhibitors = recordsIn(caller.world.exhibitor, orgId);
  const [byId, byName] = [finder(exhibitors, (it) => [it.id]), finder(exhibitors, (it) => [columns.Name(it)])];
  return sheet.changes((row) => {
    const { ID = '', Name, Hall, Booth } = row.cells;
    const held = row.recordOf(Name || ID, byId(ID), byName(Name));
    const before = held && columns.Name(held);
    // A row found by its id may leave the name out, since `before` fills in. A row for a new
    // exhibitor has no `before` and needs one.
    if (!(Name ?? before)) row.missing('Name');
    // An unchanged name becomes undefined, so importing an export again does not count as
    // renaming.
    const name = Name === before ? undefined : Name;
    // Participants may see another name, which stays.
    const isShown = !held || cellOf(held.nameSource) === before;
    // The keys are column titles, and each holds the record fields that its cell sets. `Name` sets
    // two: with "Norrvik" as both names, a new cell changes both, but if participants see another
    // name, only `adminName` changes.
    const fields = row.fields<VendorFields>({
      Name: { adminName: changed(held?.adminNameSource, name), name: isShown ? changed(held?.nameSource, name) : undefined },
      'Exhibitor category': { vendor: row.id('Exhibitor category', categories.vendor, held?.vendor, 'INVALID_EXHIBITOR') },
      'Partner category': { sponsor: row.id('Partner category', categories.sponsor, held?.sponsor, 'INVALID_SPONSOR') },
      Hall: { hall: Hall },
      Booth: { booth: Booth },
    });
    return { held, fields };
  });
}
