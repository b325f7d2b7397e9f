import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { type GalleryItemJson, mediaGallery, portfolio, type PortfolioItemJson } from '@repositories/media/media-gallery';
import { ImageViewerService } from '@ui-kit/image-viewer/image-viewer.service';
import type { ViewerItem } from '@ui-kit/image-viewer/viewer-item';
import { FilePreviewComponent } from '@ui-kit/media/file-preview.component';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import { UploadProgressComponent } from '@ui-kit/media/upload-progress.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { of } from 'rxjs';
import { SampleComponent } from './sample.component';

const photos = ['harbour', 'depot', 'stage', 'bikes'] as const;
const photo = (name: string) => `/sample/media/photos/${name}.jpg`;
const image = (name: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url: photo(name) });
const document = (title: string, preview: PortfolioItemJson['preview']): PortfolioItemJson => ({
  portfolioItemType: 'DOCUMENT',
  title,
  preview,
});
const chatBlurbId = ChatBlurbId.make(ChatId.fromOrgId('org'), 'photo');

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FilePreviewComponent, MatButton, MediaGalleryComponent, PortfolioComponent, SampleComponent, UploadProgressComponent],
  template: `
    <mv-sample caption="A gallery: a picture or audio file opens in the image viewer, a video in the player">
      <kiv-media-gallery [mediaGallery]="gallery" />
    </mv-sample>
    <mv-sample caption="Pictures of a chat, of which one cannot be loaded">
      <button matButton="outlined" (click)="viewer.showImages(chat[0]!, of(chat))">Show the pictures</button>
    </mv-sample>
    <mv-sample caption="Documents">
      <kiv-media-lib-portfolio [portfolio]="documents" (itemClick)="toasts.simple($event.title!)" />
    </mv-sample>
    <mv-sample caption="A file without a title, and one that cannot be downloaded yet">
      <div class="files">
        <kiv-org-file-preview-icon [preview]="{ name: 'stand-plan.dwg', size: 340000 }" (previewClick)="toasts.simple('Downloaded')" />
        <kiv-org-file-preview-icon [preview]="{ name: 'notes.txt', size: 800 }" label="Notes of the rehearsal" disabled />
      </div>
    </mv-sample>
    <mv-sample caption="An upload, and one whose end nobody knows">
      <div class="abreast">
        <div class="tile"><kiv-media-lib-gallery-spinner-preview [percent]="64" /></div>
        <div class="tile"><kiv-media-lib-gallery-spinner-preview /></div>
      </div>
    </mv-sample>
  `,
  styles: `
    .files {
      display: grid;
      gap: 10px;
      max-width: 480px;
    }

    .tile {
      position: relative;
      width: 160px;
      height: 160px;
      border: 1px solid var(--mv-line);
      border-radius: var(--mv-r-m);
    }
  `,
})
export class MediaSection {
  protected readonly of = of;
  protected readonly viewer = inject(ImageViewerService);
  protected readonly toasts = inject(ToastService);

  protected readonly gallery = mediaGallery(
    {
      config: { maxCount: 9, teaser: false },
      items: [
        image(photos[0]),
        { galleryItemType: 'VIDEO', fileId: 'talk', vimeo: { url: '/sample/media/talk.mp4', thumbnail: photo(photos[1]) } },
        image(photos[1]),
        { galleryItemType: 'AUDIO', url: '/sample/media/voice.mp3', title: 'A greeting from the harbour' },
        image(photos[2]),
        image(photos[3]),
      ],
    },
    'org',
  );
  protected readonly chat: readonly ViewerItem[] = [
    { url: photo(photos[2]), photo: { isOriginal: true, isDownloadable: true, chatBlurbId } },
    { url: photo('deleted') },
  ];
  protected readonly documents = portfolio(
    {
      config: {},
      items: [
        document('Slides of the talk', { name: 'cold-chains-warm-cities.pdf', size: 1_240_000 }),
        document('Prices of the season', { name: 'prices-2026.xlsx', size: 48_000 }),
        document('A title that is much too long for the two lines that a document has for it, at least on a phone', {
          name: 'harbour-pilots-and-their-night-shifts.pptx',
          size: 24_000_000,
        }),
      ],
    },
    'org',
  );
}
