import { Locale } from '../../../src/core/locale/locale.api';
import { searchText } from '../../../src/core/values/search-text';
import type { InviteJson } from '../../../src/repositories/invite/invite.api';
import { recordsIn } from '../../records/entities';
import { present } from '../../records/present';
import { readSpreadsheet } from '../../records/sheet';
import { type Caller, refuse } from '../../server/protocol';
import { isAddress, normalizedEmail } from '../accounts/accounts';
import { findEvent } from '../../records/event-access';
import type { Cell } from '../exports/spreadsheet';
import type { Invite } from './invitations.data';

const courses = { 'On-site': 'ON_PREMISE', 'Online only': 'ONLINE', Both: 'HYBRID' } as const;

/** The columns of exported invitations, which can be imported again. The status is only for reading. */
export function invitationColumns(caller: Caller, orgId: string) {
  const { ticketLabels, categoryLabels } = present(findEvent(caller, orgId), caller, false);
  const nameOf = (id: string) => present(caller.world.exhibitor.get(id) ?? {}, caller, false);
  return {
    'First name': ({ firstName }) => firstName,
    'Last name': ({ lastName }) => lastName,
    'E-mail': ({ email }) => email,
    Language: ({ locale }) => locale,
    Ticket: ({ ticket }) => ticket && (ticketLabels?.[ticket] ?? ticket),
    Category: ({ category }) => category && (categoryLabels?.[category] ?? category),
    Attendance: ({ course }) => Object.entries(courses).find(([, it]) => it === course)?.[0],
    VIP: ({ isVip }) => isVip,
    'Job title': ({ jobTitle }) => jobTitle,
    Company: ({ companyName }) => companyName,
    Location: ({ location }) => location,
    Website: ({ website }) => website,
    Exhibitors: ({ vendors }) => vendors.map((id) => (nameOf(id) as { readonly name?: string }).name ?? id).join('; '),
    Status: ({ status }) => status,
  } satisfies Readonly<Record<string, (invite: Invite) => Cell>>;
}

type Names = readonly (readonly [key: string, names: object | null | undefined])[];

const keys = (values: readonly string[]): Names => values.map((it) => [it, {}]);

/** Finds a record by its key, or by its name in any language. */
function find(records: Names, text: string): string | undefined {
  const wanted = searchText(text);
  return records.find(([key, names]) => [key, ...Object.values(names ?? {})].some((it) => searchText(String(it)) === wanted))?.[0];
}

type Column = keyof ReturnType<typeof invitationColumns>;

/** What the rows of an imported sheet say, without what it has no column for. If any row has a fault, all faults are named. */
export async function readInvitations(caller: Caller, orgId: string, file: string): Promise<readonly Partial<InviteJson>[]> {
  const { ticketLabelsSource, categoryLabelsSource } = findEvent(caller, orgId);
  const exhibitors = recordsIn(caller.world.exhibitor, orgId).map((it) => [it.vendorId, it.nameSource] as const);
  const known: Partial<Record<Column, Names>> = {
    Language: keys(Locale.values.map((it) => Locale.toJson(it))),
    Ticket: Object.entries(ticketLabelsSource ?? {}),
    Category: Object.entries(categoryLabelsSource ?? {}),
    Attendance: keys(Object.keys(courses)),
    Exhibitors: exhibitors,
  };
  const rows = await readSpreadsheet(file, Object.keys(invitationColumns(caller, orgId)) as Column[]);
  const faults: string[] = [];
  const seen = new Set<string>();

  const invites = rows.map((row): Partial<InviteJson> => {
    const email = normalizedEmail(row['E-mail'] ?? '');
    const name = [row['First name'], row['Last name']].filter(Boolean).join(' ') || email;
    const fault = (text: string) => void faults.push(`${name}: ${text}`);
    if (!email) fault('The e-mail address is missing.');
    else if (!isAddress(email)) fault(`“${email}” is not an e-mail address.`);
    else if (seen.has(email)) fault(`“${email}” is there twice.`);
    seen.add(email);

    const keyOf = (column: Column, text = row[column]) => {
      const key = text && find(known[column]!, text);
      if (text && !key) fault(`“${text}” is not known as ${column}.`);
      return key || null;
    };
    const fields: Partial<Record<Column, () => Partial<InviteJson>>> = {
      'First name': () => ({ firstName: row['First name'] }),
      'Last name': () => ({ lastName: row['Last name'] }),
      Language: () => ({ locale: keyOf('Language') as InviteJson['locale'] }),
      Ticket: () => ({ ticket: keyOf('Ticket') }),
      Category: () => ({ category: keyOf('Category') }),
      Attendance: () => ({ course: courses[(keyOf('Attendance') ?? 'Both') as keyof typeof courses] }),
      VIP: () => ({ isVip: ['true', 'yes', 'ja', 'x', '1'].includes(row.VIP!.toLowerCase()) }),
      'Job title': () => ({ jobTitle: row['Job title'] }),
      Company: () => ({ companyName: row.Company }),
      Location: () => ({ location: row.Location }),
      Website: () => ({ website: row.Website }),
      Exhibitors: () => ({ vendors: row.Exhibitors!.split(';').flatMap((text) => keyOf('Exhibitors', text.trim()) ?? []) }),
    };
    return Object.assign({ email }, ...Object.keys(row).map((column) => fields[column as Column]?.()));
  });
  if (faults.length) throw refuse('INVALID_VALUE', undefined, faults.join('\n'));
  if (!invites.length) throw refuse('INVALID_CSV', undefined, 'There is nobody in this sheet.');
  return invites;
}
