import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { readSpreadsheet, sheetTexts } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import { findEvent } from '../../records/event-access';
import type { Cell } from '../exports/spreadsheet';
import type { Exhibitor } from './exhibitors.data';

type Labels = Readonly<Record<string, TranslatedTextJson>> | null | undefined;

/** The columns of exported exhibitors and partners, which can be imported again. */
export function exhibitorColumns(caller: Caller, orgId: string) {
  const { cellOf } = sheetTexts(caller, orgId);
  const { vendorLabelsSource, sponsorLabelsSource } = findEvent(caller, orgId);
  const labelOf = (labels: Labels, id?: string | null) => cellOf(labels?.[id ?? '']) || id;
  return {
    ID: ({ vendorId }) => vendorId,
    Name: ({ adminNameSource, nameSource }) => cellOf(adminNameSource) || cellOf(nameSource),
    'As exhibitor': ({ vendor }) => labelOf(vendorLabelsSource, vendor),
    'As partner': ({ sponsor }) => labelOf(sponsorLabelsSource, sponsor),
    Hall: ({ hall }) => hall,
    Booth: ({ booth }) => booth,
  } satisfies Readonly<Record<string, (exhibitor: Exhibitor) => Cell>>;
}

/** What each row of an imported sheet says. One with the id of an exhibitor of the event is about that one, any other about a new one. */
export async function readExhibitors(caller: Caller, orgId: string, file: string) {
  const { cellOf, changed } = sheetTexts(caller, orgId);
  const { vendorOrder, vendorLabelsSource, sponsorOrder, sponsorLabelsSource } = findEvent(caller, orgId);
  const columns = exhibitorColumns(caller, orgId);
  return (await readSpreadsheet(file, Object.keys(columns) as (keyof typeof columns)[])).map((row) => {
    const known = caller.world.exhibitor.get(row.ID ?? '');
    const held = known?.orgId === orgId ? known : undefined;
    const before = held && columns.Name(held);
    const { Name = before, Hall, Booth } = row;
    const wrong = <R extends string>(reason: R, value = '') =>
      refuse(reason, undefined, `"${value}", in the row of "${Name || row.ID || ''}"`);
    if (!Name) throw wrong('INVALID_VALUE');
    const categoryOf = <R extends string>(
      column: 'As exhibitor' | 'As partner',
      ids: readonly string[] | null = [],
      labels: Labels,
      reason: R,
    ) => {
      const label = row[column];
      if (label === undefined || label === ((held && columns[column](held)) ?? '')) return undefined;
      if (!label) return null;
      const id = ids?.find((it) => cellOf(labels?.[it]) === label) ?? ids?.find((it) => it === label);
      if (!id) throw wrong(reason, label);
      return id;
    };
    const vendor = categoryOf('As exhibitor', vendorOrder, vendorLabelsSource, 'INVALID_EXHIBITOR');
    const sponsor = categoryOf('As partner', sponsorOrder, sponsorLabelsSource, 'INVALID_SPONSOR');
    // Participants may see another name, which stays.
    const isShown = !held || cellOf(held.nameSource) === before;
    const fields = {
      ...(Name !== before && { adminName: changed(held?.adminNameSource, Name) }),
      ...(Name !== before && isShown && { name: changed(held?.nameSource, Name) }),
      ...(vendor !== undefined && { vendor }),
      ...(sponsor !== undefined && { sponsor }),
      ...(Hall !== undefined && { hall: Hall }),
      ...(Booth !== undefined && { booth: Booth }),
    };
    return { held, fields };
  });
}
