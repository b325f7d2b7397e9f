/*
 * Joins a person's recordings with the app-wide playback state into one set of controls for the
 * template, and hands the recording to play on to the service. State flows one way: the service
 * publishes it and `controls` is computed from it. A change of the profile id ends the sound.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, LOCALE_ID } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatSlider, MatSliderThumb } from '@angular/material/slider';
import { SECOND } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import type { MediaItem } from '@repositories/media/media-list';
import { mediaLabel } from '@ui-kit/media/media-label';
import { audioControls } from './audio-controls';
import { AudioPlayerService } from './audio-player.service';
import { AudioSpectrumComponent } from './audio-spectrum.component';

/** The recordings of a person. */
export interface AudioPlayerView {
  readonly profileId: string;
  readonly audio: readonly MediaItem[];
}

/** Plays the recordings of a person, until it is left or shows somebody else. */
@Component({
  selector: 'kiv-audio-player-lib-player',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AudioSpectrumComponent, MatIcon, MatIconButton, MatSlider, MatSliderThumb],
  templateUrl: './audio-player.component.html',
  styleUrl: './audio-player.component.scss',
})
export class AudioPlayerComponent {
  readonly view = input.required<AudioPlayerView>();

  protected readonly player = inject(AudioPlayerService);
  private readonly locale = inject(LOCALE_ID);
  /**
   * `requireSync` throws unless a value is there on subscription, which spares the signal an
   * undefined start.
   */
  private readonly playback = toSignal(this.player.playback, { requireSync: true });
  /**
   * A new view of the same person gives an equal string, so the effect below does not run and the
   * recording goes on.
   */
  private readonly profileId = computed(() => this.view().profileId);
  protected readonly controls = computed(() => audioControls(this.view().audio, this.playback()));
  protected readonly mediaLabel = mediaLabel;

  constructor() {
    effect((onCleanup) => {
      this.profileId();
      // Runs before the effect's next run and on destruction; the service outlives both.
      onCleanup(() => this.player.stop());
    });
  }

  protected play(audio?: MediaItem): void {
    if (audio) void this.player.play(this.profileId(), audio);
  }

  protected readonly clock = (seconds: number) => formatTimespan(seconds * SECOND, TimespanFormat.MM_SS, this.locale);
}
