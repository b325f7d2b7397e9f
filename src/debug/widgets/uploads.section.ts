/*
 * Galleries, a portfolio and two form controls are filled with sample files, so that the editing
 * widgets have something to show without a server. The lists live in signals: a widget gets the
 * current list, emits an edited one, and the template stores it. Picking a featured video takes a
 * longer way, through a mode that the button switches and a method that changes the list and then
 * ends the mode. The form controls keep their own values.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Locale } from '@core/locale/locale.api';
import { FileType, MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { type GalleryItemJson, mediaGallery, portfolio } from '@repositories/media/media-gallery';
import { type MediaItem, withTeaser } from '@repositories/media/media-list';
import { FileFormControlComponent, type UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { GalleryEditableComponent, type MediaGalleryEditableMode } from '@ui-kit/media-edit/gallery-editable.component';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import { SampleComponent } from './sample.component';

/**
 * Takes a bare name and adds folder and extension, so photo('depot') is
 * "/sample/media/photos/depot.jpg". Callers must not pass a path.
 */
const photo = (name: string) => `/sample/media/photos/${name}.jpg`;
const image = (name: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url: photo(name) });
/**
 * The second argument is the name of a photo, not a URL. All sample videos play the same file and
 * differ in their id and thumbnail only, so the id is what tells two of them apart.
 */
const video = (fileId: string, thumbnail: string): GalleryItemJson => ({
  galleryItemType: 'VIDEO',
  fileId,
  vimeo: { url: '/sample/media/talk.mp4', thumbnail: photo(thumbnail) },
});

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FileFormControlComponent,
    GalleryEditableComponent,
    MatButton,
    PortfolioEditableComponent,
    ReactiveFormsModule,
    SampleComponent,
  ],
  template: `
    <mv-sample caption="Up to six pictures, each smaller than 5 MB. Uploads need a login">
      <kiv-media-gallery-display-lib-gallery-editable
        [mediaGallery]="pictures()"
        [config]="{ uploadEnabled: true, constraints: { fileSizeMb: 5242880, mimeType: pictures().config.mimeTypes } }"
        (galleryEdit)="pictures.set($event)"
      />
    </mv-sample>
    <mv-sample caption="Videos, of which one can be featured: it becomes the first">
      <kiv-media-gallery-display-lib-gallery-editable
        [mediaGallery]="videos()"
        [mode]="mode()"
        (galleryEdit)="videos.set($event)"
        (itemPick)="feature($event)"
      />
      <button
        class="feature"
        [matButton]="mode() === 'PICK' ? 'tonal' : 'outlined'"
        [attr.aria-pressed]="mode() === 'PICK'"
        (click)="mode.set(mode() === 'PICK' ? 'EDIT' : 'PICK')"
      >
        Select featured video
      </button>
    </mv-sample>
    <mv-sample caption="Audio files">
      <kiv-media-gallery-display-lib-gallery-editable [mediaGallery]="recordings()" (galleryEdit)="recordings.set($event)" />
    </mv-sample>
    <mv-sample caption="Up to four documents, with titles in two languages">
      <kiv-media-gallery-display-lib-portfolio-editable
        class="narrow"
        [view]="{ portfolio: documents(), locales }"
        (portfolioEdit)="documents.set($event)"
      />
    </mv-sample>
    <mv-sample caption="A portrait, and a file of any kind, as controls of a form">
      <div class="abreast">
        <kiv-file-upload-lib-form-control label="Portrait" [options]="portraitOptions" [formControl]="portrait" />
        <kiv-file-upload-lib-form-control class="file" label="Attachment" [options]="fileOptions" [formControl]="file" />
      </div>
    </mv-sample>
  `,
  styles: `
    .feature {
      margin-top: var(--mv-3);
    }

    .narrow {
      max-width: 560px;
    }

    .abreast {
      gap: var(--mv-5);
    }

    .file {
      flex: 0 1 400px;
    }
  `,
})
export class UploadsSection {
  protected readonly locales = [Locale.EN_US, Locale.DE_DE];
  /**
   * Narrows the types to JPG and PNG, in contrast to the options below, which set no constraints
   * at all.
   */
  protected readonly portraitOptions = {
    tempFileType: TempFileType.ACCOUNT_PHOTO,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG] },
    isRound: true,
  };
  protected readonly fileOptions = { tempFileType: TempFileType.GENERIC };

  /**
   * Decides what a press on a video means: in "PICK", the gallery reports the item and feature()
   * handles it. The button switches between the two modes and shows itself as pressed while
   * picking.
   */
  protected readonly mode = signal<MediaGalleryEditableMode>('EDIT');
  /**
   * Three of six places are taken, so there is room to add and to remove. The template also reads
   * the allowed types from this gallery's config, which keeps its upload constraints in step with
   * the list.
   */
  protected readonly pictures = signal(
    mediaGallery({ config: { maxCount: 6, imageLimit: 6 }, items: [image('harbour'), image('depot'), image('market')] }, 'org'),
  );
  /**
   * Two items are the fewest with which featuring can be seen, as one of them has to move ahead of
   * the other. Two of the four places stay free.
   */
  protected readonly videos = signal(
    mediaGallery({ config: { maxCount: 4, videoLimit: 4 }, items: [video('harbour', 'harbour'), video('bikes', 'bikes')] }, 'org'),
  );
  /**
   * One of three places is taken. Unlike the pictures, the recording carries a title, since it has
   * no image to be recognized by.
   */
  protected readonly recordings = signal(
    mediaGallery(
      {
        config: { maxCount: 3, audioLimit: 3 },
        items: [{ galleryItemType: 'AUDIO', url: '/sample/media/voice.mp3', title: 'A greeting from the harbour' }],
      },
      'org',
    ),
  );
  /**
   * Each document has its title twice: as the text to show, and as the source in both languages.
   * The shown title equals the English source here, so a change to one sample text has to be made
   * in both places. Two of four places are taken.
   */
  protected readonly documents = signal(
    portfolio(
      {
        config: { maxCount: 4, documentLimit: 4 },
        items: [
          {
            portfolioItemType: 'DOCUMENT',
            title: 'Prices of the season',
            titleSource: { EN_US: 'Prices of the season', DE_DE: 'Preise der Saison' },
            preview: { fileId: 'prices', name: 'prices-2026.xlsx', size: 48_000 },
          },
          {
            portfolioItemType: 'DOCUMENT',
            title: 'Slides of the talk',
            titleSource: { EN_US: 'Slides of the talk', DE_DE: 'Folien des Vortrags' },
            preview: { fileId: 'slides', name: 'cold-chains-warm-cities.pdf', size: 1_240_000 },
          },
        ],
      },
      'org',
    ),
  );
  /**
   * Starts with a URL alone, while the attachment below starts with the details of a file and no
   * URL. Between them, the two controls cover both forms of an uploaded file.
   */
  protected readonly portrait = new FormControl<UploadedFile>({ url: photo('market') });
  protected readonly file = new FormControl<UploadedFile>({
    fileInfo: { fileId: 'plan', fileType: FileType.BINARY, mimeType: MimeType.PDF, name: 'stand-plan.pdf', size: 340_000 },
  });

  /**
   * Called when an item is picked. The parameter hides the module's function of the same name, so
   * "video" means the picked item in here.
   */
  protected feature(video: MediaItem): void {
    // Works on the list as it is at this moment, including earlier edits, and stores what
    // withTeaser returns. The caption promises that the featured video becomes the first.
    this.videos.update((videos) => withTeaser(videos, video));
    // Ends the picking after one choice. Without it, the button would stay pressed and the next
    // press on a video would feature that one instead.
    this.mode.set('EDIT');
  }
}
