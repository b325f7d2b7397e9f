import { makeVendorRatingView, RatingSteps, spentUnits } from './vendor-rating-view';

function view(limit: number, own: number | undefined, voteVendor: { readonly initial?: number; readonly remaining?: number }) {
  const rating = { own: own === undefined ? undefined : { score: own / limit } };
  return makeVendorRatingView({ rating } as never, { vendorRating: { limit } } as never, { voteVendor } as never);
}

it.each([
  ['counts back what this exhibitor has', 30, 10, { initial: 100, remaining: 40 }, { remaining: 50, spent: 50, maxRating: 30 }],
  ['is limited by the credit', 30, 10, { initial: 100, remaining: 0 }, { remaining: 10, spent: 90, maxRating: 10 }],
  ['is at least what it has', 30, 10, { initial: 20, remaining: -40 }, { remaining: 10, spent: 50, maxRating: 10 }],
  ['is limited by the event alone', 30, undefined, {}, { remaining: undefined, spent: undefined, maxRating: 30 }],
])('what an exhibitor can get %s', (_, limit, own, credit, { maxRating, ...credits }) => {
  expect(view(limit, own, credit)).toMatchObject({ rating: own ?? 0, maxRating, credits });
});

it.each([0, 3, 10, 99, 100, 101, 150, 1000])('gives only what is stored as it is given, with a limit of %d', (limit) => {
  const steps = new RatingSteps(limit);
  for (let most = 0; most <= limit; most++) {
    const units = steps.unitsOf(steps.nearest(limit, most));
    const percent = Math.round((100 * units) / (limit || 1));
    expect(spentUnits({ rating: { own: { score: percent / 100 } } } as never, { vendorRating: { limit } } as never)).toBe(units);
    expect(units).toBeLessThanOrEqual(most);
    expect(units).toBeGreaterThan(most - Math.max(1, limit / 100) - 1e-9 - (limit > 100 ? 0.5 : 0));
  }
});

it('rounds to whole units, as the backend keeps a percentage', () => {
  const rating = { own: { score: 0.33 } };
  expect(makeVendorRatingView({ rating } as never, { vendorRating: { limit: 3 } } as never).rating).toBe(1);
});
