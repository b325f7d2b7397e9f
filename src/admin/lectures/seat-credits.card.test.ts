/*
 * Fills the card's form from stored credits, types into it and checks which changes it would send.
 */
import { RecordForm } from '@core/forms/record-form';
import { seatCreditsCard } from './seat-credits.card';

const byTicket = { business: 3 };
const free = { amount: null, byTicket: {} };

it.each([
  [
    'leaves seats free for those whose ticket has no price',
    { initial: 12 },
    { initial: { amount: 12, byTicket: {} }, price: { amount: 0, byTicket } },
  ],
  ['forgets all prices when seats are free again', { isCharged: false }, { initial: free, price: free }],
])('%s', (_, typed, enrollment) => {
  // Charged through one kind of ticket alone, so the toggle starts on and the price at 0.
  const stored = { initial: { amount: 10, byTicket: {} }, price: { amount: undefined, byTicket } };
  const form = new RecordForm(seatCreditsCard.fields, { enrollment: stored } as never);
  // Fields that are not typed keep their stored values.
  form.group.patchValue(typed);
  expect([form.group.valid, form.changes()]).toEqual([true, { enrollment }]);
});
