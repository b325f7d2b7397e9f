import { count, object, ValueOf } from '../organization/json-fields';

/** What something costs or how much is granted, in credits. Some kinds of tickets can have amounts of their own. */
export const creditPrice = object({
  amount: count,
  byTicket: (json: Readonly<Record<string, number>> = {}) => json,
});
export type CreditPrice = ValueOf<typeof creditPrice>;
