/*
 * Describes the columns of the ticket list and how each gets its value from a ticket. Labels of
 * ticket types come from the event, and times are written by the clock that the caller passes in.
 */
import type { Clock } from '@core/time/clock';
import type { TicketModel } from '@repositories/ticket/ticket.service';
import type { EventSource } from '../../frame/console-page';
import { type AdminTable, timeWidth } from '../../table/admin-table';

export function eventTicketsTable({ ticketLabels }: Pick<EventSource, 'ticketLabels'>, clock: Clock) {
  return {
    key: 'EVENT_TICKET',
    pageSize: 20,
    // The row is identified by orgTicketId, not by the ticketId that is shown as its title.
    rowId: ({ orgTicketId }) => String(orgTicketId),
    columns: [
      { id: 'ticketId', title: $localize`:@@org_admin.tickets.ticket_id:Ticket ID`, width: 200, isTitle: true, value: (it) => it.ticketId },
      {
        id: 'ticketDate',
        title: $localize`:@@org_admin.event_tickets.date:Date`,
        width: timeWidth(clock),
        // The value stays the plain time, while text below is its written form with the time zone.
        value: ({ mtime }) => mtime,
        text: ({ mtime }) => clock.dateTimeAndZone(mtime),
      },
      {
        id: 'tickets',
        title: $localize`:@@org_admin.event_tickets.type:Type`,
        width: 150,
        // A ticket can have several types. One without a label, or with an empty one, appears by
        // its id: ['vip', 'x'] with a label only for vip gives ['VIP', 'x'].
        value: ({ tickets }) => tickets.map((it) => ticketLabels.get(it) || it),
      },
      { id: 'ownerName', title: $localize`:@@org_admin.event_tickets.owner:Owner name`, width: 200, value: ({ fullName }) => fullName },
      { id: 'ownerEmail', title: $localize`:@@org_admin.event_tickets.contact:Owner contact`, width: 230, value: ({ email }) => email },
    ],
  } satisfies AdminTable<TicketModel>;
}
