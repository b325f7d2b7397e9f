/** A small window; the whole screen; or the lower part of it, below the list of videos or the one that plays. */
export type JitsiEmbedMode = 'PIP' | 'FULL' | 'CINEMA_SELECT' | 'CINEMA_PLAY';

/** Everybody in the call sees a video as soon as one of them starts it. */
export function modeAfterVideo(mode: JitsiEmbedMode, isPlaying: boolean): JitsiEmbedMode {
  if (isPlaying) return 'CINEMA_PLAY';
  return mode === 'CINEMA_PLAY' ? 'FULL' : mode;
}

/** A video that plays goes on while the window is small, out of sight. */
export function togglePip(mode: JitsiEmbedMode, isPlaying: boolean): JitsiEmbedMode {
  if (mode !== 'PIP') return 'PIP';
  return isPlaying ? 'CINEMA_PLAY' : 'FULL';
}

/** Opens or closes the list of videos, or returns to the one that plays. */
export function toggleCinema(mode: JitsiEmbedMode, isPlaying: boolean): JitsiEmbedMode {
  if (mode === 'CINEMA_SELECT' || mode === 'CINEMA_PLAY') return 'FULL';
  return isPlaying ? 'CINEMA_PLAY' : 'CINEMA_SELECT';
}
