/*
 * Builds one page of an event's invitations. Each column has a function that reads the raw value
 * from an invitation, and ticket, category and exhibitors also have one that turns the value into
 * readable text. Both sets go to gridPageOf together with the records and the requested state.
 * Selections of invitations run through here too, so they match what the table shows.
 */
import type { GridState } from '../../../src/repositories/grid/grid-state.api';
import type { InviteColumn } from '../../../src/repositories/invite/invite.api';
import { recordsIn } from '../../records/entities';
import { type GridFields, gridPageOf } from '../../records/grid';
import { present } from '../../records/present';
import type { Caller } from '../../server/protocol';
import { labelFields } from '../events/event-labels';
import type { Invite } from './invitations.data';

/** A page of the organisers' table of invitations, the newest first. */
export function invitationGrid(caller: Caller, orgId: string, state: GridState) {
  // Joins both lists of exhibitor ids; an id in both of them comes out twice.
  const employers = ({ vendors, vendorAdmin }: Invite) => [...vendors, ...vendorAdmin];
  const fields: GridFields<Invite, InviteColumn> = {
    firstName: (it) => it.firstName,
    lastName: (it) => it.lastName,
    email: (it) => it.email,
    status: (it) => it.status,
    error: (it) => it.error?.errorType,
    category: (it) => it.category,
    ticket: (it) => it.ticket,
    course: (it) => it.course,
    isVip: (it) => it.isVip,
    jobTitle: (it) => it.jobTitle,
    companyName: (it) => it.companyName,
    location: (it) => it.location,
    website: (it) => it.website,
    extId: (it) => it.extId,
    extUserId: (it) => it.extUserId,
    vendors: employers,
    locale: (it) => it.locale,
  };
  const names = labelFields(caller, orgId);
  const labels: GridFields<Invite> = {
    category: names['category']!,
    // The label function reads a list of tickets, so the single one is wrapped. Without a ticket
    // there is no label.
    ticket: ({ ticket }) => ticket && names['ticket']!({ tickets: [ticket] }),
    vendors: (it) =>
      employers(it).map((id) => (present(caller.world.exhibitor.get(id) ?? {}, caller, false) as { name?: string }).name ?? ''),
  };
  return gridPageOf(recordsIn(caller.world.invite, orgId).reverse(), state, fields, labels);
}
