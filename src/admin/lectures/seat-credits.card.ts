/*
 * Describes the settings card with which organisers make sessions cost credits. Each field reads
 * its value from the stored configuration, and all of them share one function for sending, so a
 * change to any field sends the complete enrollment object.
 */
import { inject } from '@angular/core';
import type { FormValues } from '@core/forms/record-form';
import { isPriced } from '@repositories/credit/credit-price';
import { CreditConfigService, type CreditConfigModel as Source } from '@repositories/credit/credit-config.service';
import { numberField, settingsCard, toggle } from '../card/settings-card';

type Changes = Parameters<CreditConfigService['update']>[1];

/** It travels as a whole. Prices and credits of single kinds of tickets stay until seats are free again. */
function sendSeatCredits(_: unknown, { isCharged, initial, price }: FormValues, __: unknown, { enrollment }: Source) {
  // Null amounts and no ticket kinds: this resets the initial credits as well as the price.
  const free = { amount: null, byTicket: {} };
  const charged = {
    initial: { ...enrollment.initial, amount: initial },
    price: { ...enrollment.price, amount: price },
  } as typeof enrollment;
  // With the toggle on, a price that `isPriced` does not accept is still sent as free. A price of
  // 0 beside `business: 3` counts as charged, and the 3 is kept.
  return { enrollment: isCharged && isPriced(charged.price) ? charged : { initial: free, price: free } };
}

/**
 * Both number fields depend on the toggle.
 */
const isShown = ({ isCharged }: FormValues) => !!isCharged;

/** How many sessions each person can take part in. */
export const seatCreditsCard = settingsCard<Source, Changes>({
  title: $localize`:@@org_admin.lectures.credits:Credits for sessions`,
  fields: {
    isCharged: toggle<Source, Changes>({
      label: $localize`:@@org_admin.lectures.seats_cost_credits:Participation in sessions costs credits`,
      // Whether seats are charged is not stored by itself but derived from the price.
      read: ({ enrollment }) => isPriced(enrollment.price),
      send: sendSeatCredits,
    }),
    initial: numberField<number | null, Source, Changes>({
      label: $localize`:@@org_admin.lectures.initial_credits:Credits that each participant starts with`,
      required: true,
      isShown,
      read: ({ enrollment }) => enrollment.initial.amount ?? null,
      send: sendSeatCredits,
    }),
    price: numberField<number, Source, Changes>({
      label: $localize`:@@org_admin.lectures.seat_price:Credits that a session costs`,
      required: true,
      isShown,
      // Where only some kinds of tickets pay, it is free for the others.
      read: ({ enrollment: { price } }) => price.amount || (isPriced(price) ? 0 : 1),
      send: sendSeatCredits,
    }),
  },
  // Services are injected in the outer function, as the inner one may run later, outside an
  // injection context.
  source: () => {
    const credits = inject(CreditConfigService);
    return (orgId) => ({ stored: credits.creditConfigModel(orgId, true), retry: () => credits.reload([orgId]) });
  },
  save: () => {
    const credits = inject(CreditConfigService);
    return (orgId, changes) => credits.update(orgId, changes);
  },
});
