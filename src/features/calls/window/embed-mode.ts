/** A small window; the whole screen; or the lower part of it, below the list of videos or the one that plays. */
export type JitsiEmbedMode = 'PIP' | 'FULL' | 'CINEMA_SELECT' | 'CINEMA_PLAY';

/** Everybody in the call sees a video as soon as one of them starts it. */
export function modeAfterVideo(mode: JitsiEmbedMode, isPlaying: boolean): JitsiEmbedMode {
  if (isPlaying) return 'CINEMA_PLAY';
  return mode === 'CINEMA_PLAY' ? 'FULL' : mode;
}

export function togglePip(mode: JitsiEmbedMode): JitsiEmbedMode {
  return mode === 'PIP' ? 'FULL' : 'PIP';
}

/** Opens or closes the list of videos. */
export function toggleCinema(mode: JitsiEmbedMode): JitsiEmbedMode {
  return mode === 'FULL' || mode === 'PIP' ? 'CINEMA_SELECT' : 'FULL';
}
