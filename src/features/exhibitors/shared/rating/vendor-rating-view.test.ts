import { makeVendorRatingView } from './vendor-rating-view';

function view(limit: number, own: number | undefined, voteVendor: { readonly initial?: number; readonly remaining?: number }) {
  const rating = { own: own === undefined ? undefined : { score: own / limit } };
  return makeVendorRatingView({ rating } as never, { vendorRating: { limit } } as never, { voteVendor } as never);
}

it.each([
  ['counts back what this exhibitor has', 30, 10, { initial: 100, remaining: 40 }, { remaining: 50, spent: 50, maxRating: 30 }],
  ['is limited by the credit', 30, 10, { initial: 100, remaining: 0 }, { remaining: 10, spent: 90, maxRating: 10 }],
  ['is limited by the event alone', 30, undefined, {}, { remaining: undefined, spent: undefined, maxRating: 30 }],
])('what an exhibitor can get %s', (_, limit, own, credit, { maxRating, ...credits }) => {
  expect(view(limit, own, credit)).toMatchObject({ rating: own ?? 0, maxRating, credits });
});

it('rounds to whole units, as the backend keeps a percentage', () => {
  const rating = { own: { score: 0.33 } };
  expect(makeVendorRatingView({ rating } as never, { vendorRating: { limit: 3 } } as never).rating).toBe(1);
});
