import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  LOCALE_ID,
  output,
  viewChild,
} from '@angular/core';
import { log } from '@core/log/logger';
import controlsStyle from 'shaka-player/dist/controls.modern.css' with { loader: 'text' };
import shaka from 'shaka-player/dist/shaka-player.ui-es2021.js';
import { VideoStageComponent } from './video-stage.component';

const { Code, Severity } = shaka.util.Error;

const controls = {
  controlPanelElements: ['play_pause', 'time_and_duration', 'spacer', 'mute', 'volume', 'fullscreen', 'overflow_menu'],
  overflowMenuButtons: ['quality', 'picture_in_picture'],
  topControlPanelElements: [],
  customContextMenu: false,
  enableFullscreenOnRotation: false, // who turns a tablet may be writing beside the video
  documentPictureInPicture: { enabled: false }, // it inserts styles that the page's policy forbids
};

/** The library's controls have a button and a heading without text, which screen readers would announce. */
const emptyParts = '.shaka-ad-info:empty, .shaka-content-title:empty { display: none }';

/** Otherwise what matters less would push other buttons out of a small picture. */
const smallPicture = `
  @container (width < 400px) { .shaka-current-time { display: none } }
  @container (width < 300px) { .shaka-volume-bar-container { display: none } }
  @container (width < 200px) { .shaka-overflow-menu-button { display: none } }
  @container (width < 150px) { .shaka-fullscreen-button, .shaka-spacer { display: none } }`;

/** The style of the library's controls, without a font that it would load from another server. */
const sheet = new CSSStyleSheet();
sheet.replaceSync(controlsStyle.replace(/@font-face\s*{[^}]*}/g, '') + emptyParts + smallPicture);

shaka.polyfill.installAll();

/** Plays an HLS stream. It brings a large library: load it with `@defer`, or take `kiv-video-embed`, which does. */
@Component({
  selector: 'kiv-video-player-lib-hls',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [VideoStageComponent],
  template: `
    <mv-video-stage [url]="m3u8()" (reload)="load($event)" (failed)="failed.emit($event)">
      <div #container><video #video playsinline [attr.poster]="poster()"></video></div>
    </mv-video-stage>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      height: 100%;
    }

    div {
      --shaka-font-family: var(--mv-font);
      forced-color-adjust: none; /* the controls are white on the video */
      container-type: inline-size;
      isolation: isolate; // keeps the controls below the stage's own button
    }

    div,
    video {
      width: 100%;
      height: 100%;
    }
  `,
})
export class HlsPlayerComponent {
  /** The URL of the playlist. */
  readonly m3u8 = input.required<string>();
  /** A picture, until there is one of the stream. */
  readonly poster = input<string>();
  /** As that of `mv-video-stage`. */
  readonly failed = output<boolean>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly stage = viewChild.required(VideoStageComponent);
  private readonly locale = inject(LOCALE_ID);
  private readonly player = new shaka.Player();

  constructor() {
    if (!document.adoptedStyleSheets.includes(sheet)) document.adoptedStyleSheets.push(sheet);
    let overlay: shaka.ui.Overlay | undefined;
    let screens: RemotePlayback | undefined;
    afterNextRender(() => {
      const video = this.video().nativeElement;
      screens = video.remote;
      overlay = new shaka.ui.Overlay(this.player, this.container().nativeElement, video);
      overlay.configure(controls);
      overlay.getControls()?.getLocalization()?.changeLocale([this.locale]);
      this.serveScreenReaders(overlay.getControls());
      this.player.addEventListener('error', (event) => this.tell((event as CustomEvent<shaka.extern.Error>).detail));
      void this.load();
    });
    inject(DestroyRef).onDestroy(() => {
      void (overlay ?? this.player).destroy();
      // The library can forget that it looks out for other screens, for which the browser would keep the whole page.
      void screens?.cancelWatchAvailability().catch(() => undefined);
    });
  }

  protected async load(start?: number): Promise<void> {
    try {
      await this.player.attach(this.video().nativeElement);
      await this.player.load(this.m3u8(), start);
    } catch (error) {
      this.tell(error as shaka.extern.Error);
    }
  }

  /** The library minds pointers and keys, and screen readers need neither. */
  private serveScreenReaders(controls: shaka.ui.Controls | null): void {
    if (!controls) return;
    const panel = controls.getControlsContainer();
    const [slider, time] = ['.shaka-seek-bar', '.shaka-current-time'].map((it) => panel.querySelector(it));

    // They would read the slider's value, in fractions of a second. While it has the focus, they say only where the user moves it.
    controls.addEventListener('timeandseekrangeupdated', () => {
      if (controls.isSeeking() || slider !== document.activeElement) slider?.setAttribute('aria-valuetext', time?.textContent ?? '');
    });

    // They find the controls also while these are out of sight. The library lets the time stand still then, and ignores presses.
    const video = this.video().nativeElement;
    video.addEventListener('timeupdate', () => {
      if (controls.isOpaque()) return;
      const { start, end } = this.player.seekRange();
      Object.assign(slider ?? {}, { min: start, max: end, value: video.currentTime });
      controls.dispatchEvent(new shaka.util.FakeEvent('timeandseekrangeupdated'));
    });
    panel.addEventListener('focusin', () => {
      if (controls.isOpaque()) return;
      controls.showUI();
      panel.classList.add('shaka-keyboard-navigation'); // keeps them until a pointer moves there
    });
  }

  /** Of what is not critical, the library makes another attempt itself. */
  private tell({ code, severity }: shaka.extern.Error): void {
    const isLeft = code === Code.LOAD_INTERRUPTED || code === Code.OBJECT_DESTROYED;
    if (isLeft || severity !== Severity.CRITICAL) return;
    log.error('a stream has failed:', code);
    this.stage().fail();
  }
}
