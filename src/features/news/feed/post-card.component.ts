import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';
import { CommentCountComponent } from '../post/comment-count.component';
import { PostHeroComponent } from '../post/post-hero.component';
import { photosOf } from '../post/post-media.component';
import type { PostRow } from '../post/post-rows.service';

export interface PostCardEvent {
  readonly type: 'OPEN' | 'COMMENT' | 'MENU';
}

/** A post in the feed of a phone. The whole card opens it. */
@Component({
  selector: 'kiv-news-lib-mobile-post-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CommentCountComponent, MatIcon, PostHeroComponent, VideoEmbedComponent],
  templateUrl: './post-card.component.html',
  styleUrl: './post-card.component.scss',
})
export class PostCardComponent {
  readonly row = input.required<PostRow>();
  readonly action = output<PostCardEvent>();

  protected readonly images = inject(ImageUrlService);
  protected readonly photos = computed(() => {
    const { whole } = this.row();
    return whole ? photosOf(whole) : [];
  });
}
