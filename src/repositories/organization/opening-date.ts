import { Day, type DayJson } from '@core/time/day.api';
import { min } from 'date-fns';
import { date, list, object } from '../json-fields';

interface EarlyAccessJson {
  readonly day: DayJson;
  readonly ticket?: string | null;
  readonly category?: string | null;
}

/** When participants get in: some categories of tickets or participants earlier than the others. */
export const openingDate = object(
  {
    general: date,
    early: list(({ day, ticket, category }: EarlyAccessJson) => ({
      day: Day.fromJson(day),
      ticket: ticket ?? '',
      category: category ?? '',
    })),
  },
  ({ general, early }) => ({
    /** The earliest opening date for a participant with these tickets and this category. Days begin at midnight in the event's time zone. */
    earliest: ({ tickets, category }: { readonly tickets: readonly string[]; readonly category?: string }, zone: string) => {
      const own = early.filter((it) => tickets.includes(it.ticket) || (it.category && it.category === category));
      return min([general, ...own.map(({ day }) => day.startDate(zone))]);
    },
  }),
);
