import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { WaitingRoomComponent } from '@features/speed-date/shared/waiting-room.component';
import { VideoEmbedAvComponent } from '@ui-kit/av-overlay/video-embed-av.component';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import type { LectureDetailView } from '../lecture-detail-view';
import { LectureVideoService } from '../lecture-video.service';

/** The waiting room of a speed date, else the session's video, or its picture while there is no video to watch. */
@Component({
  selector: 'kiv-lecture-detail-lib-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArcadeComponent, NgTemplateOutlet, VideoEmbedAvComponent, WaitingRoomComponent],
  template: `
    @if (view().speedDate; as speedDate) {
      <kiv-lecture-detail-lib-waiting-room [view]="speedDate" (enter)="speedDateClick.emit()" />
    } @else if (video(); as video) {
      @defer (on immediate) {
        <kiv-video-embed-av [view]="video" />
      } @placeholder {
        <ng-container [ngTemplateOutlet]="picture" />
      }
    } @else {
      <ng-container [ngTemplateOutlet]="picture" />
    }

    <ng-template #picture>
      @if (view().cover; as cover) {
        <img alt="" [src]="cover" />
      } @else {
        <mv-arcade />
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      background: var(--mv-field);
    }

    img,
    mv-arcade {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class LectureCoverComponent {
  private readonly videos = inject(LectureVideoService);

  readonly view = input.required<Pick<LectureDetailView, 'orgEventId' | 'cover' | 'video' | 'speedDate'>>();
  readonly speedDateClick = output();

  protected readonly video = computed(() => {
    const { orgEventId, video } = this.view();
    return video && this.videos.video(orgEventId, video.selected);
  });
}
