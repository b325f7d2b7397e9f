import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { MediaItem } from '@repositories/media/media-list';

/** The recordings of a person. */
export interface AudioPlayerView {
  readonly profileId: string;
  readonly audio: readonly MediaItem[];
}

/** Plays the recordings of a person. It stops when it is left. */
@Component({
  selector: 'kiv-audio-player-lib-player',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: ``,
})
export class AudioPlayerComponent {
  readonly view = input.required<AudioPlayerView>();
}
