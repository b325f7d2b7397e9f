import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';
import type { VendorFeaturedVideoView } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** The video that stands at the top of an exhibitor's page. */
@Component({
  selector: 'kiv-vendor-display-lib-featured-video-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, VideoEmbedComponent],
  template: `
    @if (video(); as video) {
      <mv-vendor-card heading="Featured video" i18n-heading="@@vendor_detail_lib.featured_video_card.title">
        <kiv-video-embed startsOnPress [video]="video" />
      </mv-vendor-card>
    }
  `,
  styles: `
    kiv-video-embed {
      border-radius: var(--mv-r-m);
      overflow: clip;
    }
  `,
})
export class FeaturedVideoCardComponent {
  readonly featured = input.required<VendorFeaturedVideoView>();

  protected readonly video = computed(() => this.featured().video ?? this.featured().teaser?.vimeo);
}
