/*
 * Checks what the rating card sends for a given stored state and a few typed values. Each case
 * lists the stored rating with the credits flag, the patch to the form, and the exact changes
 * expected for the event and the credits.
 */
import { RecordForm } from '@core/forms/record-form';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import { ratingCard } from './rating.card';

const categories = { vendorOrder: ['premium'], vendorLabels: new Map(), sponsorOrder: [], sponsorLabels: new Map() };
/** What is sent for an event with stars, and for one without ratings. */
const stars = { ratingSystem: 'STAR', limit: 0, unit: '', isCharged: true, exhibitors: null, sponsors: [] };
/**
 * An event without ratings also carries STAR, so the rating alone cannot tell it from one with
 * stars. The flag in the credits decides, which is why the same rating appears with off and with
 * on.
 */
const none = { ratingSystem: VendorRatingSystem.STAR, limit: 0, unit: '', isCharged: true, exhibitors: [], sponsors: [] };
const coins = { ratingSystem: VendorRatingSystem.SCORE, limit: 5, unit: 'Coins', isCharged: false, exhibitors: ['premium'], sponsors: [] };
const off = { isVoteVendorEnabled: false };
const on = { isVoteVendorEnabled: true };
/**
 * The amount for a ticket has no field on the card and has to survive a change of the general
 * amount.
 */
const budget = { initial: { amount: 20, byTicket: { day: 9 } }, price: { byTicket: {} } };

it.each([
  [
    'switches ratings on, with all that they need',
    [none, off],
    { system: VendorRatingSystem.SCORE, unit: 'Points ' },
    {
      event: { vendorRating: { ratingSystem: 'SCORE', limit: 10, unit: 'Points', isCharged: true, exhibitors: [], sponsors: [] } },
      credits: on,
    },
  ],
  ['lets participants give stars', [none, off], { system: VendorRatingSystem.STAR }, { event: { vendorRating: stars }, credits: on }],
  ['knows an event with stars from one without ratings', [none, on], { system: VendorRatingSystem.STAR }, {}],
  [
    'switches them off, and keeps the rest for the next time',
    [coins, on],
    { system: null },
    { event: { vendorRating: { ratingSystem: 'STAR' } }, credits: off },
  ],
  [
    'switches them on again as they were',
    [{ ...coins, ratingSystem: VendorRatingSystem.STAR }, off],
    { system: VendorRatingSystem.SCORE },
    { event: { vendorRating: { ...coins, ratingSystem: 'SCORE' } }, credits: on },
  ],
  [
    'sends what everybody can give to the event’s credits alone',
    [coins, on],
    { budget: null },
    { credits: { voteVendor: { ...budget, initial: { amount: null, byTicket: { day: 9 } } } } },
  ],
] as const)('%s', (_, [vendorRating, enabled], typed, sent) => {
  const form = new RecordForm(ratingCard.fields, {
    event: { ...categories, vendorRating },
    credits: { ...enabled, voteVendor: budget },
  } as never);
  // Fields left out of the patch keep what was read. In the first case the stored limit of 0 is
  // read as 10, so 10 is sent, and the typed unit loses its trailing space.
  form.group.patchValue(typed);
  // Validity is checked as well: with stars the unit stays empty although it is required, so a
  // field that is not shown must not block the form.
  expect([form.group.valid, form.changes()]).toEqual([true, sent]);
});
