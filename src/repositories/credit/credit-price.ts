import { flag, object, ValueOf } from '../organization/json-fields';

/** A number of credits. The holders of some kinds of tickets can have another one. */
export const creditPrice = object({
  /** Absent where the organiser has not set it; 0 is free. */
  amount: (json?: number) => json,
  byTicket: (json: Readonly<Record<string, number>> = {}) => json,
});
export type CreditPrice = ValueOf<typeof creditPrice>;

/** What participants have from the beginning, and what they spend each time, unless a session has a price of its own. */
const creditSetting = object({ initial: creditPrice, price: creditPrice });

/** Credits for seats in sessions, and for ratings of exhibitors. */
export const creditConfigFields = object({ isVoteVendorEnabled: flag, enrollment: creditSetting, voteVendor: creditSetting });
