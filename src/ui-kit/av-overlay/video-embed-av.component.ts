import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Observable } from 'rxjs';
import { VideoEmbedComponent } from '../video/video-embed.component';
import { VideoView } from './video-view';

/** The place of a page's video. On a desktop it plays on when it is scrolled away or the page is left. */
@Component({
  selector: 'kiv-video-embed-av',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AsyncPipe, VideoEmbedComponent],
  template: `
    @if (view() | async; as view) {
      <kiv-video-embed [video]="view.video" />
    }
  `,
  styles: `
    :host {
      display: block;
      aspect-ratio: 16 / 9;
    }
  `,
})
export class VideoEmbedAvComponent {
  readonly view = input.required<Observable<VideoView | undefined>>();
}
