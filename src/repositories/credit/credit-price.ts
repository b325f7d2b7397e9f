import { flag, object, type ValueOf } from '../json-fields';

/** A number of credits, which can differ by kind of ticket. */
export const creditPrice = object({
  /** Absent where the organiser has not set it; 0 is free. */
  amount: (json?: number) => json,
  byTicket: (json: Readonly<Record<string, number>> = {}) => json,
});
export type CreditPrice = ValueOf<typeof creditPrice>;

/** Somebody has to pay it. */
export function isPriced({ amount, byTicket }: CreditPrice): boolean {
  return [amount, ...Object.values(byTicket)].some((it) => !!it);
}

/** The credits that participants start with, and the price of each use, unless a session has its own price. */
const creditSetting = object({ initial: creditPrice, price: creditPrice });

/** Credits for seats in sessions, and for ratings of exhibitors. */
export const readCreditConfig = object({ isVoteVendorEnabled: flag, enrollment: creditSetting, voteVendor: creditSetting });
