/*
 * Shows the one document of a portfolio that has an accepted MIME type, or an empty upload area,
 * and puts a newly picked file in its place. A picked file first runs through `uploads`; once it
 * is stored, `start` builds a new portfolio around it, and `change` keeps that portfolio locally
 * and emits it. Removing a document takes the same last step. What the template draws is derived
 * from the running upload, the local portfolio and the view, so it follows each of them without
 * further calls.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { FileNameRecommenderService } from '@core/files/file-name-recommender.service';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { MimeType } from '@core/values/mime-type';
import type { Portfolio } from '@repositories/media/media-gallery';
import { addedFile, isEditable, type MediaItem, withItem, withoutItem } from '@repositories/media/media-list';
import { distinctUntilChanged } from 'rxjs';
import { PortfolioDocumentComponent } from '../media/portfolio-document.component';
import { FileUploadComponent, type FileUploadState } from './file-upload.component';
import { PreviewContainerComponent } from './preview-container.component';
import { UploadErrorsComponent } from './upload-errors.component';
import { Uploads } from './uploads';

/** A portfolio with one document. A new file replaces it. */
@Component({
  selector: 'kiv-file-upload-lib-single-portfolio-upload',
  imports: [FileUploadComponent, PortfolioDocumentComponent, PreviewContainerComponent, UploadErrorsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kiv-file-upload-lib-file-upload [view]="fileUpload()" [existingFile]="existing" (file)="start($event)" />
    <ng-template #existing let-document>
      <kiv-file-upload-lib-preview-container (buttonClick)="remove(document)">
        <kiv-media-lib-portfolio-item-document [document]="document" />
      </kiv-file-upload-lib-preview-container>
    </ng-template>
    <mv-upload-errors [uploads]="uploads" />
  `,
  styles: `
    :host {
      display: block;
    }

    kiv-file-upload-lib-file-upload {
      height: 72px;
    }
  `,
})
export class SinglePortfolioUploadComponent {
  private readonly titles = inject(FileNameRecommenderService);
  private readonly locales = inject(LocaleService);
  /**
   * Created in a field initialiser, because `Uploads` injects its services when it is constructed.
   */
  protected readonly uploads = new Uploads();

  readonly view = input.required<{ readonly portfolio: Portfolio; readonly mimeType: readonly MimeType[] }>();
  /** The new portfolio, and the document in it that was added or marked as removed. */
  readonly upload = output<{ readonly portfolio: Portfolio; readonly change: MediaItem }>();
  /**
   * Progress reports change `running` many times, but the boolean lets only the beginning and the
   * end through. When a new file replaces one that is still uploading, the list is emptied and
   * filled again before the effect behind `toObservable` runs, so the host sees no end in between.
   */
  readonly inProgress = outputFromObservable(toObservable(computed(() => !!this.uploads.running().length)).pipe(distinctUntilChanged()));

  /** Holds what the user has changed until the host hands in a new view. */
  private readonly portfolio = linkedSignal(() => this.view().portfolio);
  /**
   * Takes the first editable item whose file has an accepted type. Other items stay in the
   * portfolio but are not shown here, and a new file does not replace them.
   */
  private readonly document = computed(() =>
    this.portfolio().items.find((it) => isEditable(it) && it.file?.mimeType && this.view().mimeType.includes(it.file.mimeType)),
  );
  protected readonly fileUpload = computed(() => {
    // `start` abandons what was running before, so looking at the first upload is enough.
    const [running] = this.uploads.running();
    const data = this.document();
    // A running upload hides the document that it will replace; if it fails, it leaves `running`
    // and the old document shows again. NaN stands for unknown progress, while a real 0 is kept,
    // as `??` replaces only null and undefined.
    const upload: FileUploadState<MediaItem> = running
      ? { state: 'IN_PROGRESS', progress: running.percent ?? NaN }
      : data
        ? { state: 'EXISTING', data }
        : { state: 'EMPTY' };
    return { upload, constraints: { mimeType: this.view().mimeType } };
  });

  protected start(file: File): void {
    // Without this, `Uploads` would wait for both files and hand them over together, while the
    // callback below takes only the first.
    this.uploads.abandon();
    this.uploads.start([file], (tempFile) => {
      const title = TranslatedText.makeSingle(this.locales.locale, this.titles.getReadableTitle(file.name));
      const added = addedFile('DOCUMENT', tempFile, title);
      // Read when the upload is done rather than when it begins, because the host may have handed
      // in another portfolio meanwhile.
      const replaced = this.document();
      this.change(withItem(replaced ? withoutItem(this.portfolio(), replaced) : this.portfolio(), added), added);
    });
  }

  protected remove(document: MediaItem): void {
    // The emitted change is a copy with another state; the document object itself is not altered.
    this.change(withoutItem(this.portfolio(), document), { ...document, state: 'REMOVE' });
  }

  private change(portfolio: Portfolio, change: MediaItem): void {
    // Kept locally, so that a further change builds on this one even before the host has answered.
    this.portfolio.set(portfolio);
    this.upload.emit({ portfolio, change });
  }
}
