import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { readSpreadsheet } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import { findEvent, mainLocale } from '../../records/event-access';
import type { Cell } from '../exports/spreadsheet';
import type { Exhibitor } from './exhibitors.data';

type Labels = Readonly<Record<string, TranslatedTextJson>> | null | undefined;

/** The columns of exported exhibitors and partners, which can be imported again. All names are in the event's first language. */
export function exhibitorColumns(caller: Caller, orgId: string) {
  const locale = mainLocale(caller, orgId);
  const { vendorLabelsSource, sponsorLabelsSource } = findEvent(caller, orgId);
  const labelOf = (labels: Labels, id?: string | null) => labels?.[id ?? '']?.[locale] || id;
  return {
    ID: ({ vendorId }) => vendorId,
    Name: ({ adminNameSource, nameSource }) => adminNameSource?.[locale] || nameSource?.[locale],
    'As exhibitor': ({ vendor }) => labelOf(vendorLabelsSource, vendor),
    'As partner': ({ sponsor }) => labelOf(sponsorLabelsSource, sponsor),
    Hall: ({ hall }) => hall,
    Booth: ({ booth }) => booth,
  } satisfies Readonly<Record<string, (exhibitor: Exhibitor) => Cell>>;
}

/** What each row of an imported sheet says. One with the id of an exhibitor of the event is about that one, any other about a new one. */
export async function readExhibitors(caller: Caller, orgId: string, file: string) {
  const locale = mainLocale(caller, orgId);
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
    const categoryOf = <R extends string>(label: string | undefined, ids: readonly string[] | null = [], labels: Labels, reason: R) => {
      if (!label) return label === '' ? null : undefined;
      const id = ids?.find((it) => labels?.[it]?.[locale] === label) ?? ids?.find((it) => it === label);
      if (!id) throw wrong(reason, label);
      return id;
    };
    const vendor = categoryOf(row['As exhibitor'], vendorOrder, vendorLabelsSource, 'INVALID_EXHIBITOR');
    const sponsor = categoryOf(row['As partner'], sponsorOrder, sponsorLabelsSource, 'INVALID_SPONSOR');
    // Participants may see another name, which stays.
    const isShown = !held || held.nameSource?.[locale] === before;
    const fields = {
      ...(Name !== before && { adminName: { ...held?.adminNameSource, [locale]: Name } }),
      ...(Name !== before && isShown && { name: { ...held?.nameSource, [locale]: Name } }),
      ...(vendor !== undefined && { vendor }),
      ...(sponsor !== undefined && { sponsor }),
      ...(Hall !== undefined && { hall: Hall }),
      ...(Booth !== undefined && { booth: Booth }),
    };
    return { held, fields };
  });
}
