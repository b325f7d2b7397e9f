import { readSpreadsheet } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import { mainLocale } from '../events/event-access';
import type { Cell } from '../exports/spreadsheet';
import type { Exhibitor } from './exhibitors.data';

/** The columns of exported exhibitors and partners, which can be imported again. The names are in the event's first language. */
export function exhibitorColumns(caller: Caller, orgId: string) {
  const locale = mainLocale(caller, orgId);
  return {
    ID: ({ vendorId }) => vendorId,
    Name: ({ nameSource }) => nameSource?.[locale],
    'As exhibitor': ({ vendor }) => vendor,
    'As partner': ({ sponsor }) => sponsor,
    Hall: ({ hall }) => hall,
    Booth: ({ booth }) => booth,
  } satisfies Readonly<Record<string, (exhibitor: Exhibitor) => Cell>>;
}

/** What each row of an imported sheet says. One with the id of an exhibitor of the event is about that one, any other about a new one. */
export async function readExhibitors(caller: Caller, orgId: string, file: string) {
  const { event, exhibitor } = caller.world;
  const columns = Object.keys(exhibitorColumns(caller, orgId)) as (keyof ReturnType<typeof exhibitorColumns>)[];
  return (await readSpreadsheet(file, columns)).map((row) => {
    const known = exhibitor.get(row.ID ?? '');
    const held = known?.orgId === orgId ? known : undefined;
    const { Name = held?.nameSource?.[mainLocale(caller, orgId)], Hall, Booth } = row;
    const wrong = <R extends string>(reason: R, value = '') =>
      refuse(reason, undefined, `"${value}", in the row of "${Name || row.ID || ''}"`);
    if (!Name) throw wrong('INVALID_VALUE');
    const [asExhibitor, asPartner] = [row['As exhibitor'], row['As partner']];
    const { vendorOrder, sponsorOrder } = event.get(orgId) ?? {};
    if (asExhibitor && !vendorOrder?.includes(asExhibitor)) throw wrong('INVALID_EXHIBITOR', asExhibitor);
    if (asPartner && !sponsorOrder?.includes(asPartner)) throw wrong('INVALID_SPONSOR', asPartner);
    const name = { ...held?.nameSource, [mainLocale(caller, orgId)]: Name };
    const fields = {
      name,
      ...(!held && { adminName: name }),
      ...(asExhibitor !== undefined && { vendor: asExhibitor || null }),
      ...(asPartner !== undefined && { sponsor: asPartner || null }),
      ...(Hall !== undefined && { hall: Hall }),
      ...(Booth !== undefined && { booth: Booth }),
    };
    return { held, fields };
  });
}
