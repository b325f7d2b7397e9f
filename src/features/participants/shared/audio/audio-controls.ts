import type { MediaItem } from '@repositories/media/media-list';
import type { Playback } from './audio-player.service';

/** The buttons and the slider of the player. A button that cannot be pressed has no recording to start. */
export interface AudioControls extends Omit<Playback, 'audio'> {
  /** The recording that plays, is paused, or has failed. */
  readonly current?: MediaItem;
  readonly play?: MediaItem;
  readonly previous?: MediaItem;
  readonly next?: MediaItem;
}

/** The controls for a person's recordings. They do not show what is heard of somebody else. */
export function audioControls(recordings: readonly MediaItem[], { audio, ...playback }: Playback): AudioControls {
  const index = audio ? recordings.findIndex(({ fileId }) => fileId === audio.fileId) : -1;
  const current = recordings[index];
  if (!current) return { status: 'STOPPED', position: 0, duration: 0, play: recordings[0] };
  return { ...playback, current, play: current, previous: recordings[index - 1], next: recordings[index + 1] };
}
