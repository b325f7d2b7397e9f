import { placeWithin } from './movable.directive';

it.each([
  [
    { right: 100, bottom: 50 },
    { right: 100, bottom: 50 },
  ],
  [
    { right: -5, bottom: 5000 },
    { right: 0, bottom: 400 },
  ],
])('puts a window that is dragged to %o at %o', (wanted, expected) => {
  expect(placeWithin(wanted, { width: 500, height: 400 }, { width: 1000, height: 800 })).toEqual(expected);
});

it('keeps the upper left corner of a window that is larger than the screen at the edge', () => {
  expect(placeWithin({ right: 10, bottom: 10 }, { width: 500, height: 400 }, { width: 390, height: 300 })).toEqual({ right: 0, bottom: 0 });
});
