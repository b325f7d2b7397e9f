import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  LOCALE_ID,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { log } from '@core/log/logger';
import shaka from 'shaka-player/dist/shaka-player.ui-es2021.js';
import { VideoStageComponent } from './video-stage.component';

const controls = {
  controlPanelElements: ['play_pause', 'time_and_duration', 'spacer', 'mute', 'volume', 'fullscreen', 'overflow_menu'],
  overflowMenuButtons: ['quality', 'picture_in_picture'],
  documentPictureInPicture: { enabled: false }, // it inserts styles that the page's policy forbids
};

shaka.polyfill.installAll();

/** Plays an HLS stream. It brings a large library: load it with `@defer`, or take `kiv-video-embed`, which does. */
@Component({
  selector: 'kiv-video-player-lib-hls',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [VideoStageComponent],
  template: `
    <mv-video-stage (retry)="load()">
      <div #container><video #video playsinline></video></div>
    </mv-video-stage>
  `,
  styleUrl: './hls-player.component.scss',
  encapsulation: ViewEncapsulation.None, // the library creates the controls
})
export class HlsPlayerComponent {
  /** The URL of the playlist. */
  readonly m3u8 = input.required<string>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly stage = viewChild.required(VideoStageComponent);
  private readonly locale = inject(LOCALE_ID);
  private readonly player = new shaka.Player();

  constructor() {
    let overlay: shaka.ui.Overlay | undefined;
    afterNextRender(async () => {
      const video = this.video().nativeElement;
      overlay = new shaka.ui.Overlay(this.player, this.container().nativeElement, video);
      overlay.configure(controls);
      overlay.getControls()?.getLocalization()?.changeLocale([this.locale]);
      this.player.addEventListener('error', (event) => this.tell((event as CustomEvent<shaka.extern.Error>).detail));
      await this.player.attach(video);
      await this.load();
    });
    inject(DestroyRef).onDestroy(() => void (overlay ?? this.player).destroy());
  }

  protected async load(): Promise<void> {
    try {
      await this.player.load(this.m3u8());
    } catch (error) {
      this.tell(error as shaka.extern.Error);
    }
  }

  private tell({ code, severity }: shaka.extern.Error): void {
    if (code === shaka.util.Error.Code.LOAD_INTERRUPTED) return; // the player was destroyed meanwhile
    log.error('a stream has failed:', code);
    if (severity === shaka.util.Error.Severity.CRITICAL) this.stage().fail();
  }
}
