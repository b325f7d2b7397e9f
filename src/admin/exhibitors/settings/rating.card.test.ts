import { RecordForm } from '@core/forms/record-form';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import { ratingCard } from './rating.card';

const categories = { vendorOrder: ['premium'], vendorLabels: new Map(), sponsorOrder: [], sponsorLabels: new Map() };
const none = { ratingSystem: VendorRatingSystem.STAR, limit: 0, unit: '', isCharged: true, exhibitors: [], sponsors: [] };
const coins = { ratingSystem: VendorRatingSystem.SCORE, limit: 5, unit: 'Coins', isCharged: false, exhibitors: ['premium'], sponsors: [] };
const budget = { initial: { amount: 20, byTicket: { day: 9 } }, price: { byTicket: {} } };

it.each([
  [
    'switches ratings on, with all that they need',
    none,
    { isRated: true, unit: 'Stars ' },
    {
      event: { vendorRating: { ratingSystem: 'SCORE', limit: 10, unit: 'Stars', isCharged: true, exhibitors: [], sponsors: [] } },
      credits: { isVoteVendorEnabled: true },
    },
  ],
  [
    'switches them off, and forgets the rest',
    coins,
    { isRated: false },
    {
      event: { vendorRating: { ratingSystem: 'STAR', limit: 0, unit: '', isCharged: false, exhibitors: null, sponsors: [] } },
      credits: { isVoteVendorEnabled: false },
    },
  ],
  [
    'sends what everybody can give to the event’s credits alone',
    coins,
    { budget: null },
    { credits: { voteVendor: { ...budget, initial: { amount: null, byTicket: { day: 9 } } } } },
  ],
])('%s', (_, vendorRating, typed, sent) => {
  const form = new RecordForm(ratingCard.fields, { event: { ...categories, vendorRating }, credits: { voteVendor: budget } } as never);
  form.group.patchValue(typed);
  expect([form.group.valid, form.changes()]).toEqual([true, sent]);
});
