/*
 * Pins down how sets of date-time ranges are normalized, intersected and bounded, with small
 * numbers of milliseconds in place of real dates. `toEqual` compares the ranges in order, so the
 * right ranges in another order fail.
 */
import { DateTimeRange, DateTimeRangeSet } from './date-time-range.api';

const hours = (...pairs: [number, number][]) => DateTimeRangeSet.fromJson(pairs.map(([start, end]) => ({ start, end })));

describe('DateTimeRangeSet', () => {
  it.each([
    ['touch', hours([11, 12], [10, 11]), hours([10, 12])],
    ['lie within another', hours([10, 14], [11, 12], [13, 15]), hours([10, 15])],
    ['are apart', hours([12, 13], [10, 11]), hours([10, 11], [12, 13])],
  ])('normalizes ranges that %s', (_, set, expected) => {
    expect(set.normalized()).toEqual(expected);
  });

  it('intersects range by range, in the order of the other set, leaving out what only touches', () => {
    // [3, 7] meets both ranges, in [3, 4] and [6, 7]; [0, 2] gives [1, 2]; [4, 6] only touches at
    // 4 and 6, and gives nothing.
    expect(hours([1, 4], [6, 9]).intersection(hours([3, 7], [0, 2], [4, 6]))).toEqual(hours([3, 4], [6, 7], [1, 2]));
  });

  it('tells its interior from its edge', () => {
    const set = hours([1, 2], [5, 6]);
    // Fills the gap exactly, so that it shares only the instants 2 and 5 with the set.
    const touching = new DateTimeRange(new Date(2), new Date(5));
    expect([set.contains(new Date(6)), set.interiorContains(new Date(6))]).toEqual([true, false]);
    expect([set.intersects(touching), set.interiorIntersects(touching)]).toEqual([true, false]);
  });

  it('has bounds that every range moves', () => {
    expect(hours([5, 6], [1, 2])).toMatchObject({ lowerBound: new Date(1), upperBound: new Date(6) });
    // An empty set has its lower bound above its upper one. Invalid dates would fail here, as they
    // compare as false.
    expect(hours().lowerBound > hours().upperBound).toBe(true);
  });
});
