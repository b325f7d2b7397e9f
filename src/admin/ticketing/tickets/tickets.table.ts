/*
 * Describes the columns of the ticket table: what each one takes from a ticket, how it is filtered
 * and whether it starts out hidden. The columns are built by a function because labels and filter
 * choices depend on the event. `ticketFlags` stands apart from it since its titles need no event,
 * and the page uses it to draw the cells.
 */
import { categoryLabel } from '@repositories/organization/category-label';
import type { TicketColumn } from '@repositories/ticket/ticket.api';
import type { TicketModel } from '@repositories/ticket/ticket.service';
import { categoryChoices, courseChoices, courseLabels, ticketChoices } from '../../card/event-choices';
import type { EventSource } from '../../frame/console-page';
import type { AdminTable } from '../../table/admin-table';

/** What may have been done with a ticket. */
export const ticketFlags = [
  { id: 'isUsed', title: $localize`:@@org_admin.tickets.used:Used`, isOn: ({ isUsed }: TicketModel) => isUsed },
  { id: 'isJoined', title: $localize`:@@org_admin.tickets.joined:Joined`, isOn: ({ isJoined }: TicketModel) => isJoined },
  {
    id: 'isCheckedIn',
    title: $localize`:@@program_lib.attendee.checked_in:Checked in`,
    // One check-in is enough, however many the ticket has.
    isOn: ({ checkIns }: TicketModel) => checkIns.length > 0,
  },
] as const;

/**
 * The id doubles as the name of the ticket property: `textColumn('email')` has the id `email` and
 * reads `ticket.email`. The union therefore admits only names of properties. `as const` keeps the
 * id a literal type, which the check against `TicketColumn` at the end needs.
 */
function textColumn(id: 'invoiceNumber' | 'ticketId' | 'firstName' | 'lastName' | 'email' | 'companyName' | 'jobTitle') {
  return { id, value: (ticket: TicketModel) => ticket[id], filter: { kind: 'TEXT' } } as const;
}

/** The event has the names of the kinds of tickets, and of the categories of participants. */
export function ticketsTable(
  event: Pick<EventSource, 'tickets' | 'ticketLabels' | 'categories' | 'categoryLabels' | 'categoryShortLabels'>,
) {
  // The flag columns come first, and of these only `isUsed` is visible at the start. `satisfies`
  // checks the object and still leaves the caller its exact type.
  return {
    key: 'TICKET',
    // The id is turned into text as a whole, so its text form has to differ between tickets.
    rowId: ({ orgTicketId }) => String(orgTicketId),
    columns: [
      ...ticketFlags.map(({ id, title, isOn }) => ({
        ...{ id, title, width: 100, value: isOn, filter: { kind: 'YES_NO' } as const },
        isHidden: id !== 'isUsed',
      })),
      { ...textColumn('invoiceNumber'), title: $localize`:@@org_admin.tickets.invoice:Invoice`, width: 210 },
      { ...textColumn('ticketId'), title: $localize`:@@org_admin.tickets.ticket_id:Ticket ID`, width: 200 },
      { ...textColumn('firstName'), title: $localize`:@@first_name:First name`, width: 200 },
      { ...textColumn('lastName'), title: $localize`:@@last_name:Last name`, width: 200, isTitle: true },
      { ...textColumn('email'), title: $localize`:@@org_admin.tickets.email:Email`, width: 200 },
      {
        id: 'ticket',
        title: $localize`:@@org_admin.tickets.ticket:Ticket`,
        width: 150,
        // `||` falls back to the id for an empty label as well as for a missing one. With the
        // labels a → “Day pass” and b → “”, the tickets a, b and c show as “Day pass”, b and c.
        value: ({ tickets }) => tickets.map((it) => event.ticketLabels.get(it) || it),
        filter: { kind: 'CHOICE', choices: ticketChoices(event), canBeEmpty: true },
      },
      {
        id: 'category',
        title: $localize`:@@participant_lib.hint.category:Category`,
        width: 180,
        // A ticket without a category keeps its empty value, which fits `canBeEmpty` in the
        // filter. A category without a label shows its own key.
        value: ({ category }) => category && (categoryLabel(event, category) ?? category),
        filter: { kind: 'CHOICE', choices: categoryChoices(event), canBeEmpty: true },
      },
      {
        id: 'course',
        title: $localize`:@@org_admin.tickets.course:Attendance`,
        width: 180,
        // A missing course is passed through and not looked up, so the cell stays empty.
        value: ({ course }) => course && courseLabels[course],
        filter: { kind: 'CHOICE', choices: courseChoices, canBeEmpty: true },
      },
      { ...textColumn('companyName'), title: $localize`:@@company:Company`, width: 100 },
      { ...textColumn('jobTitle'), title: $localize`:@@onboard_lib.step_work.job_title:Job title`, width: 100 },
      {
        id: 'vendorIds',
        title: $localize`:@@org_admin.menu.vendors:Exhibitors`,
        width: 200,
        isHidden: true,
        // Shows the plain ids of the exhibitors, since the event type asked for above brings no
        // names for them.
        value: ({ vendorIds }) => vendorIds.map((it) => it.vendorId),
        filter: { kind: 'EXHIBITOR' },
      },
    ],
  } satisfies AdminTable<TicketModel, TicketColumn>;
}
