import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { AudioPlayerComponent, type AudioPlayerView } from '@features/participants/shared/audio/audio-player.component';
import { AudioPlayerService, type Playback } from '@features/participants/shared/audio/audio-player.service';
import type { MediaItem } from '@repositories/media/media-list';
import { of } from 'rxjs';
import { SampleComponent } from './sample.component';

const recording = (fileId: string, title?: string): MediaItem => ({ kind: 'AUDIO', state: 'KEEP', fileId, title });
const [hello, rules] = [recording('hello', 'Hello from Amara'), recording('rules', 'Three rules for a good kerb')];
/**
 * A made-up spectrum of 128 bars: waves that fade out towards the high end. Bar 0 is 0, and bar 11
 * is about 255 × 1 × 0.914, stored as 233 because the array drops fractions. The product stays
 * within 0 to 255, so no value wraps round in a byte.
 */
const levels = Uint8Array.from({ length: 128 }, (_, pitch) => 255 * Math.abs(Math.sin(pitch / 7)) * (1 - pitch / 128));

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgComponentOutlet, SampleComponent],
  template: `
    @for (sample of samples; track sample.caption) {
      <mv-sample [caption]="sample.caption">
        <ng-container *ngComponentOutlet="player; inputs: { view: sample.view }; injector: sample.injector" />
      </mv-sample>
    }
  `,
})
export class RecordingsSection {
  /**
   * Must stay above the samples, whose initialiser calls a method that reads it.
   */
  private readonly parent = inject(Injector);
  protected readonly player = AudioPlayerComponent;
  /**
   * Built once, so each player keeps its injector and view between checks. The single recording is
   * created twice, for the playback and for the list: two objects with the same file id.
   */
  protected readonly samples = [
    this.sample('A person’s recordings', {}),
    this.sample('While one is loading', { status: 'LOADING', audio: hello }),
    this.sample('While one is heard', { status: 'PLAYING', audio: hello, position: 42, duration: 95 }),
    this.sample('After a failure', { audio: rules, error: 'This file no longer exists.' }),
    this.sample('A single one without a title', { status: 'PAUSED', audio: recording('single'), position: 7, duration: 31 }, [
      recording('single'),
    ]),
  ];

  /** A player without sound. */
  private sample(caption: string, playback: Partial<Playback>, audio: AudioPlayerView['audio'] = [hello, rules]) {
    const nothing = () => undefined;
    // Picking from the real service lets the compiler complain here when one of these members
    // changes its signature.
    const silent: Pick<AudioPlayerService, 'playback' | 'play' | 'pause' | 'stop' | 'seek' | 'spectrum'> = {
      playback: of({ status: 'STOPPED', position: 0, duration: 0, ...playback }),
      play: async () => undefined,
      pause: nothing,
      stop: nothing,
      seek: nothing,
      spectrum: () => levels,
    };
    // Only the audio service is replaced; whatever else the player injects is looked up in the
    // injector of this component.
    const injector = Injector.create({ providers: [{ provide: AudioPlayerService, useValue: silent }], parent: this.parent });
    return { caption, injector, view: { profileId: 'amara', audio } };
  }
}
