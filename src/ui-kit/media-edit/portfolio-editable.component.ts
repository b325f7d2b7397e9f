import { ChangeDetectionStrategy, Component, computed, EventEmitter, inject, input, output, Output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { FileNameRecommenderService } from '@core/files/file-name-recommender.service';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { MimeType } from '@core/values/mime-type';
import { AccountService } from '@repositories/account/account.service';
import type { TempFile } from '@repositories/media/files';
import { packageLimitText, type Portfolio } from '@repositories/media/media-gallery';
import { addedFile, type MediaItem, withItem } from '@repositories/media/media-list';
import { skip } from 'rxjs';
import { PortfolioDownloadService } from '../file-transfer/portfolio-download.service';
import { UploadErrorsComponent } from '../file-upload/upload-errors.component';
import { UploadProgressComponent } from '../media/upload-progress.component';
import { DocumentControlsComponent, type DocumentEdit } from './document-controls.component';
import { type EditedItem, MediaEditor } from './media-editor';
import { UploadCellComponent } from './upload-cell.component';

// prettier-ignore
const documentTypes = [
  MimeType.PDF, MimeType.DOC, MimeType.DOCX, MimeType.PPT, MimeType.PPTX, MimeType.XLS, MimeType.XLSX, MimeType.TXT, MimeType.CSV,
  MimeType.JPG, MimeType.PNG,
];

export interface PortfolioEditableView {
  readonly portfolio: Portfolio;
  /** Of the documents' titles; the main one first. */
  readonly locales: readonly Locale[];
  /** Those who decide on packages need no advice about the limits of theirs. */
  readonly isOrganiser?: boolean;
}

export type PortfolioEditableAction =
  /** The first of the uploads has started. */
  | { readonly type: 'UPLOAD_STARTED' }
  /** No upload runs any more; those that worked have changed the portfolio. */
  | { readonly type: 'UPLOAD_ENDED' }
  | { readonly type: 'CHANGED'; readonly portfolio: Portfolio };

/** Documents that the user edits. The host saves each new portfolio, and hands the saved one back. */
@Component({
  selector: 'kiv-media-gallery-display-lib-portfolio-editable',
  imports: [DocumentControlsComponent, UploadCellComponent, UploadErrorsComponent, UploadProgressComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './portfolio-editable.component.html',
  styleUrl: './portfolio-editable.component.scss',
})
export class PortfolioEditableComponent {
  private readonly titles = inject(FileNameRecommenderService);
  private readonly accounts = inject(AccountService);
  private readonly downloads = inject(PortfolioDownloadService);

  readonly view = input.required<PortfolioEditableView>();
  readonly portfolioEdit = output<Portfolio>();
  /** If a host listens, it gets the document that the user wants to open, and nothing is downloaded. */
  @Output() readonly itemClick = new EventEmitter<MediaItem>();
  readonly action = output<PortfolioEditableAction>();
  /** `current` has changed without an edit. */
  readonly titleTyped = output();

  protected readonly editor = new MediaEditor(
    computed(() => this.view().portfolio),
    (portfolio) => {
      this.portfolioEdit.emit(portfolio);
      this.action.emit({ type: 'CHANGED', portfolio });
    },
    () => 'DOCUMENT',
  );
  /** By the keys of their documents. */
  private readonly typed = signal<ReadonlyMap<string, TranslatedText | undefined>>(new Map());
  /** The portfolio with the titles that are still being typed, for a host whose own button saves them as well. */
  readonly current = computed(() =>
    this.editor.items().reduce((list, { item, key }) => {
      const title = this.typed().get(key);
      return title ? withTitle(list, item, title) : list;
    }, this.editor.list()),
  );
  readonly isUploading = computed(() => !!this.editor.uploads.running().length);
  readonly isIncomplete = this.editor.uploads.isIncomplete;
  protected readonly uploadLabel = $localize`:@@media_gallery_display_lib.upload.document:Add document`;
  protected readonly constraints = { mimeType: documentTypes };
  protected readonly canAdd = computed(() => this.editor.hasRoom(''));
  protected readonly limitText = computed(() => (this.view().isOrganiser ? undefined : packageLimitText(this.editor.list(), 'DOCUMENT')));

  constructor() {
    toObservable(this.isUploading)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe((isRunning) => this.action.emit({ type: isRunning ? 'UPLOAD_STARTED' : 'UPLOAD_ENDED' }));
  }

  protected async upload(files: readonly File[]): Promise<void> {
    const user = await this.accounts.accountSoon();
    if (user) this.titles.setUserData(user);
    this.editor.upload(files, (file) => this.toItem(file));
  }

  protected handle(edited: EditedItem, edit: DocumentEdit): void {
    if (typeof edit === 'object') this.editor.change(withTitle(this.editor.list(), edited.item, edit.title));
    else if (edit === 'VIEW' || edit === 'DOWNLOAD') this.open(edited.item);
    else void this.editor.edit(edited, edit);
  }

  private open(document: MediaItem): void {
    if (this.itemClick.observed) this.itemClick.emit(document);
    else void this.downloads.download(document, this.view().portfolio.config.storage);
  }

  protected type(key: string, title: TranslatedText | undefined): void {
    if (title === this.typed().get(key)) return;
    this.typed.update((typed) => new Map([...typed, [key, title]]));
    this.titleTyped.emit();
  }

  private toItem(file: TempFile): MediaItem {
    const [locale = Locale.EN_US] = this.view().locales;
    return addedFile('DOCUMENT', file, TranslatedText.makeSingle(locale, this.titles.getReadableTitle(file.name)));
  }
}

function withTitle(portfolio: Portfolio, document: MediaItem, titleSource: TranslatedText): Portfolio {
  return withItem(portfolio, { ...document, titleSource }, document);
}
