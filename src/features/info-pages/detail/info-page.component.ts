/*
 * Gives the template of an info page its data and helpers. The content arrives ready-made in the
 * view, with the video as a separate stream, and actions on the staff have an output, so no
 * contact service is called here. The one thing the class does itself is to open a picture in
 * full.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ImageUrlService } from '@core/config/image-url.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import type { StaffAction } from '@features/participants/shared/contact/staff-item';
import type { MediaItem } from '@repositories/media/media-list';
import { VideoEmbedAvComponent } from '@ui-kit/av-overlay/video-embed-av.component';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import { mediaLabel } from '@ui-kit/media/media-label';
import { MediaOpenService } from '@ui-kit/media/media-open.service';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import type { Observable } from 'rxjs';
import type { InfoPageView } from './info-page-view';

/** A page that the organisers have written, with its photos, its documents and the people to contact. Its content joins the heading. */
@Component({
  selector: 'kiv-page-lib-info-page-type',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardTitleComponent,
    MediaGalleryComponent,
    PortfolioComponent,
    RenderedMarkdownComponent,
    StaffItemComponent,
    VideoEmbedAvComponent,
  ],
  templateUrl: './info-page.component.html',
  styleUrl: './info-page.component.scss',
  host: { '[class.phone]': 'isPhone' },
})
export class InfoPageComponent {
  readonly view = input.required<InfoPageView>();
  /**
   * Missing for a page without a video. The stream may also emit undefined, so both cases need
   * handling.
   */
  readonly video = input<Observable<VideoView | undefined>>();
  readonly action = output<StaffAction>();

  private readonly opener = inject(MediaOpenService);
  protected readonly images = inject(ImageUrlService);
  /**
   * Read once; the host binding derives the class `phone` from it.
   */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  /**
   * A template reaches only members of its class, so the imported function is held in a field.
   */
  protected readonly labelOf = mediaLabel;

  /**
   * Hands over all pictures of the page along with the chosen one. These include the first picture
   * and the logo, which makeInfoPage leaves out of the gallery, so the gallery would be too small
   * a set here.
   */
  protected open(picture: MediaItem): void {
    void this.opener.open(this.view().pictures, picture, () => undefined);
  }
}
