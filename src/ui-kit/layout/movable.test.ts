import { freePlace, placeOver, placeWithin } from './movable.directive';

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

describe('a small window over a dialog on a phone', () => {
  const screen = { width: 390, height: 844 };
  const window = { left: 130, right: 378, top: 524, bottom: 716 };
  const across = { left: 16, right: 374 };

  it.each([
    ['stays beside it', { ...across, top: 300, bottom: 500 }, { right: 12, bottom: 128 }],
    ['moves down', { ...across, top: 290, bottom: 554 }, { right: 12, bottom: 4 }],
    ['moves up', { ...across, top: 400, bottom: 844 }, { right: 12, bottom: 448 }],
    ['moves up to the edge', { ...across, top: 180, bottom: 844 }, { right: 12, bottom: 648 }],
    ['stays where there is no room', { left: 0, right: 390, top: 0, bottom: 844 }, undefined],
  ])('%s', (_, dialog, expected) => expect(freePlace(window, dialog, screen)).toEqual(expected));
});

it.each([
  ['BOTTOM', { right: 12, bottom: 592 }],
  ['TOP', { right: 12, bottom: 68 }],
] as const)('leaves the %s of a chat that fills the screen free', (newestAt, expected) => {
  const [window, chat] = [
    { left: 130, right: 378, top: 524, bottom: 716 },
    { left: 0, right: 390, top: 56, bottom: 780 },
  ];
  expect(placeOver(window, chat, newestAt, { width: 390, height: 844 })).toEqual(expected);
});
