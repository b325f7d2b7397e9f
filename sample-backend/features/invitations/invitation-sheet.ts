/*
 * Turns invitations into the columns of a sheet and the rows of a sheet back into fields of
 * invitations. Both directions build their lookups of tickets, categories, attendance and
 * exhibitors with namesIn, and the reader takes its headers from the exported columns. Reading
 * stores nothing: it returns what the rows say, and the caller decides which invitations to add or
 * change.
 */
import { Locale } from '../../../src/core/locale/locale.api';
import type { InviteJson } from '../../../src/repositories/invite/invite.api';
import type { Columns } from '../../records/columns';
import { recordsIn } from '../../records/entities';
import { findEvent, mainText } from '../../records/event-access';
import { localeOf } from '../../records/present';
import { finder, Names, openSheet } from '../../records/sheet';
import { sheetFaults } from '../../records/sheet-faults';
import { courseNames, stateName } from '../../records/sheet-titles';
import type { Caller } from '../../server/protocol';
import { isAddress, normalizedEmail } from '../accounts/accounts';
import type { Invite } from './invitations.data';

/** "de", "de-DE", "DE_DE" and "Deutsch". */
const languages = Locale.values
  .map((it) => Locale.toJson(it))
  .flatMap((it) => {
    // Each locale gets three names that lead back to it. For EN_US these are "EN", "EN-US" and
    // "English", the last one being the language's name in that language itself.
    const tag = it.replace('_', '-');
    const code = tag.slice(0, 2);
    return [code, tag, new Intl.DisplayNames([code], { type: 'language' }).of(code) ?? tag].map((name) => [it, name] as const);
  });

/**
 * Built anew for each export or import, from the labels and exhibitors the event has at that time.
 */
function namesIn(caller: Caller, orgId: string) {
  const { ticketLabelsSource, categoryLabelsSource } = findEvent(caller, orgId);
  const exhibitors = recordsIn(caller.world.exhibitor, orgId);
  const textOf = mainText(caller, orgId);
  return {
    language: new Names(languages, textOf),
    ticket: new Names(Object.entries(ticketLabelsSource ?? {}), textOf),
    category: new Names(Object.entries(categoryLabelsSource ?? {}), textOf),
    course: new Names(courseNames, textOf),
    exhibitor: new Names(
      exhibitors.map((it) => [it.vendorId, it.nameSource]),
      textOf,
    ),
  };
}

/** The columns of exported invitations, which can be imported again. The status is only for reading. */
export function invitationColumns(caller: Caller, orgId: string) {
  const names = namesIn(caller, orgId);
  return {
    'First name': ({ firstName }) => firstName,
    'Last name': ({ lastName }) => lastName,
    'E-mail': ({ email }) => email,
    // Written as the stored locale value, unlike ticket and category, which go through their
    // names.
    Language: ({ locale }) => locale,
    // An invitation without a ticket keeps its empty value and is not looked up; the category
    // below works the same way.
    Ticket: ({ ticket }) => ticket && names.ticket.cellOf(ticket),
    Category: ({ category }) => category && names.category.cellOf(category),
    Attendance: ({ course }) => stateName(course, localeOf(caller)),
    VIP: ({ isVip }) => isVip,
    'Job title': ({ jobTitle }) => jobTitle,
    Company: ({ companyName }) => companyName,
    Location: ({ location }) => location,
    Website: ({ website }) => website,
    // Several exhibitors share one cell, separated by "; ".
    Exhibitors: ({ vendors }) => vendors.map((id) => names.exhibitor.cellOf(id)).join('; '),
    // The reader has no entry for this column, so an edited status in a sheet changes nothing.
    Status: ({ status }) => stateName(status, localeOf(caller)),
  } satisfies Columns<Invite>;
}

/** What the rows of an imported sheet say. What it has no column for is undefined. */
export async function readInvitations(caller: Caller, orgId: string, file: string) {
  const names = namesIn(caller, orgId);
  // The keys of the export are the headers of the import. Renaming a column there needs the same
  // new name in the reader below.
  const columns = Object.keys(invitationColumns(caller, orgId)) as (keyof ReturnType<typeof invitationColumns>)[];
  const sheet = await openSheet(caller, file, columns);
  // Finds the event's present invitations by address. It is set up once, before the rows are read.
  const byEmail = finder(recordsIn(caller.world.invite, orgId), (it) => [it.email]);
  return sheet.read((row) => {
    const { cells } = row;
    // The address is normalized before it is checked and looked up, because it decides which
    // invitation a row belongs to. An empty cell is reported as missing, other text that is no
    // address as wrong.
    const email = normalizedEmail(cells['E-mail'] ?? '');
    if (!email) row.missing('E-mail');
    else if (!isAddress(email)) row.wrong(sheetFaults.noAddress(email));
    // The invitation that already has this address, if there is one. Its present ticket, category
    // and exhibitors go along when those cells are resolved.
    const held = row.recordOf(email, byEmail(email));
    // Null and undefined differ here: null, from an empty cell, becomes HYBRID below, while
    // undefined stays undefined and so leaves the attendance alone.
    const course = row.id('Attendance', names.course);
    return row.fields<Partial<InviteJson>>({
      'First name': { firstName: cells['First name'] },
      'Last name': { lastName: cells['Last name'] },
      'E-mail': { email },
      // An empty cell leaves what they have, at first the event's language.
      Language: { locale: (row.id('Language', names.language) ?? undefined) as InviteJson['locale'] },
      Ticket: { ticket: row.id('Ticket', names.ticket, held?.ticket) },
      Category: { category: row.id('Category', names.category, held?.category) },
      Attendance: { course: course === null ? 'HYBRID' : (course as InviteJson['course'] | undefined) },
      VIP: { isVip: row.isTrue('VIP') },
      'Job title': { jobTitle: cells['Job title'] },
      Company: { companyName: cells.Company },
      Location: { location: cells.Location },
      Website: { website: cells.Website },
      Exhibitors: { vendors: row.ids('Exhibitors', names.exhibitor, held?.vendors) },
    });
  });
}
