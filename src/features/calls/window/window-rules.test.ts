import { type JitsiEmbedMode, modeAfterVideo, toggleCinema, togglePip } from './embed-mode';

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
