import { type JitsiEmbedMode, modeAfterVideo, toggleCinema, togglePip } from './embed-mode';
import { placeWithin } from './window-place';

it.each<[JitsiEmbedMode, Record<'size' | 'films' | 'playing' | 'silent', JitsiEmbedMode>]>([
  ['PIP', { size: 'FULL', films: 'CINEMA_SELECT', playing: 'CINEMA_PLAY', silent: 'PIP' }],
  ['FULL', { size: 'PIP', films: 'CINEMA_SELECT', playing: 'CINEMA_PLAY', silent: 'FULL' }],
  ['CINEMA_SELECT', { size: 'PIP', films: 'FULL', playing: 'CINEMA_PLAY', silent: 'CINEMA_SELECT' }],
  ['CINEMA_PLAY', { size: 'PIP', films: 'FULL', playing: 'CINEMA_PLAY', silent: 'FULL' }],
])('leads from %s to the other modes', (mode, expected) => {
  expect({
    size: togglePip(mode, false),
    films: toggleCinema(mode, false),
    playing: modeAfterVideo(mode, true),
    silent: modeAfterVideo(mode, false),
  }).toEqual(expected);
});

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
