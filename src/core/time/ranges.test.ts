import { DateRange, DateRangeSet } from './date-range';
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
    expect(hours([1, 4], [6, 9]).intersection(hours([3, 7], [0, 2], [4, 6]))).toEqual(hours([3, 4], [6, 7], [1, 2]));
  });

  it('tells its interior from its edge', () => {
    const set = hours([1, 2], [5, 6]);
    const touching = new DateTimeRange(new Date(2), new Date(5));
    expect([set.contains(new Date(6)), set.interiorContains(new Date(6))]).toEqual([true, false]);
    expect([set.intersects(touching), set.interiorIntersects(touching)]).toEqual([true, false]);
  });

  it('has bounds that every range moves', () => {
    expect(hours([5, 6], [1, 2])).toMatchObject({ lowerBound: new Date(1), upperBound: new Date(6) });
    expect(hours().lowerBound > hours().upperBound).toBe(true);
  });
});

describe('DateRangeSet', () => {
  const range = (begin: number, end: number) => new DateRange(new Date(begin), new Date(end));

  it('closes a gap', () => {
    expect(new DateRangeSet([range(1, 2), range(5, 6)]).unionWithRange(range(2, 5)).ranges).toEqual([range(1, 6)]);
  });

  it('is connected once everything back to the beginning is known', () => {
    const latest = DateRangeSet.makeNone().unionWithRange(range(7, 9));
    expect(latest.isConnected()).toBe(false);
    expect(latest.union(new DateRangeSet([range(3, 4), range(6, 7)])).ranges).toEqual([range(0, 0), range(3, 4), range(6, 9)]);

    const all = latest.unionWithRange(DateRange.endingAt(new Date(7)));
    expect(all.ranges).toEqual([range(0, 9)]);
    expect([all.isConnected(), all.isInfinite()]).toEqual([true, true]);
  });

  it('reports wrong ranges, and refuses to unite separate ones', () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    range(NaN, 1);
    range(2, 1);
    expect(error.mock.calls.map(([kind]) => kind)).toEqual(['invalid begin:', 'invalid range:']);
    expect(() => range(1, 2).union(range(3, 4))).toThrow('ranges not overlapping');
  });
});
