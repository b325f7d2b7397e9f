import { MINUTE } from '../../../src/core/time/time-units';
import type { TicketCategoryFields, TicketCategoryJson } from '../../../src/repositories/ticket-category/ticket-category.api';
import type { EntityRecord } from '../../records/entities';
import { texts } from '../../world/words';

type Shown = 'nameSource' | 'descriptionSource' | 'ticketCategoryId' | 'ctime' | 'order';

/** A kind of ticket on sale, with how many there are and how many are sold. */
export type TicketCategory = Required<Pick<EntityRecord<TicketCategoryJson>, Shown | 'id' | 'orgId' | 'mtime'>> &
  Omit<TicketCategoryFields, 'name' | 'description'> & {
    readonly sold: number;
    /** The kind of the tickets, which the event has names for. Organisers choose none for the categories that they add. */
    readonly ticket: string;
  };

type Row = Omit<TicketCategory, 'id' | 'orgId' | 'ticketCategoryId' | 'ctime' | 'mtime' | 'order' | 'isPublished' | 'isVip' | 'category'> &
  Partial<TicketCategory>;

export function makeTicketCategories(time: (day: number, hour: number) => number, now: number): readonly TicketCategory[] {
  const untilTheEnd = { start: time(-90, 9), end: time(1, 18) };
  // At the end of the last day, there is still something to buy for those who try the shop.
  const onSale = { ...untilTheEnd, end: Math.max(untilTheEnd.end, now + 60 * MINUTE) };
  const rows: Readonly<Record<string, Row>> = {
    earlyBird: {
      nameSource: texts('Early bird', 'Frühbucher'),
      descriptionSource: texts(
        'All three days, for those who decide before spring.',
        'Alle drei Tage, für alle, die sich früh entscheiden.',
      ),
      availability: { start: time(-180, 9), end: time(-60, 18) },
      ...{ price: 89, quantity: 150, sold: 143, ticket: 'visitor' },
    },
    threeDays: {
      nameSource: texts('Three days', 'Drei Tage'),
      descriptionSource: texts(
        'The halls, all talks and the test yard, on each of the three days. Trams and night buses in Bremen are free with this ticket, from the evening before until the morning after. Lunch is not included: the market stalls at the quay open at 11:30, and most of them take cards.',
        'Die Hallen, alle Vorträge und der Testhof, an jedem der drei Tage. Straßenbahnen und Nachtbusse in Bremen sind mit diesem Ticket frei, vom Vorabend bis zum Morgen danach. Mittagessen ist nicht dabei: Die Marktstände am Kai öffnen um 11:30 Uhr, und die meisten nehmen Karten.',
      ),
      availability: onSale,
      ...{ price: 149, quantity: 600, sold: 212, ticket: 'visitor' },
    },
    oneDay: {
      nameSource: texts('One day', 'Ein Tag'),
      descriptionSource: texts(
        'The halls, the talks and the test yard, on a day of your choice.',
        'Die Hallen, die Vorträge und der Testhof, an einem Tag Ihrer Wahl.',
      ),
      availability: onSale,
      ...{ price: 59.5, quantity: 200, sold: 194, ticket: 'day' },
    },
    business: {
      nameSource: texts('Business', 'Fachbesuch'),
      descriptionSource: texts(
        'Three days, with the lounge above the harbour and its meeting tables.',
        'Drei Tage, mit der Lounge über dem Hafen und ihren Tischen.',
      ),
      availability: onSale,
      ...{ price: 320, quantity: 120, sold: 61, ticket: 'business', category: 'operator', isVip: true },
    },
    students: {
      nameSource: texts('Students and apprentices', 'Studium und Ausbildung'),
      descriptionSource: texts(
        'Free on all three days. Please bring your student card.',
        'Frei an allen drei Tagen. Bitte bringen Sie Ihren Ausweis mit.',
      ),
      availability: onSale,
      ...{ price: 0, quantity: 300, sold: 88, ticket: 'visitor', category: 'research' },
    },
    nightTour: {
      nameSource: texts('Night tour of the depots', 'Nachttour durch die Depots'),
      descriptionSource: texts(
        'By cargo bike from depot to depot, with soup at midnight.',
        'Mit dem Lastenrad von Depot zu Depot, mit Suppe um Mitternacht.',
      ),
      availability: onSale,
      ...{ price: 25, quantity: 24, sold: 24, ticket: 'tour' },
    },
    group: {
      nameSource: texts('Group of ten', 'Zehnergruppe'),
      descriptionSource: texts('A draft.', 'Ein Entwurf.'),
      availability: onSale,
      ...{ price: 1100, quantity: 20, sold: 0, ticket: 'visitor', isPublished: false },
    },
  };
  return Object.entries(rows).map(([id, row], order) => {
    const common = { id, orgId: 'expo', ticketCategoryId: id, ctime: 0, mtime: 0, order, isPublished: true, isVip: false, category: null };
    return { ...common, ...row };
  });
}
