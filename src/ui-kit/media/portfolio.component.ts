/*
 * Shows the documents of a portfolio in one or two columns and decides what a press on one does. A
 * host that listens to `itemClick` takes over completely; otherwise the guard is asked, and the
 * download starts if it does not refuse.
 */
import { ChangeDetectionStrategy, Component, computed, EventEmitter, inject, input, Output } from '@angular/core';
import { isShown, type MediaItem } from '@repositories/media/media-list';
import type { Portfolio } from '@repositories/media/media-gallery';
import { PortfolioDownloadService } from '../file-transfer/portfolio-download.service';
import { gridColumns } from './cells-per-row';
import { type Guard, isAllowed } from './guard';
import { PortfolioDocumentComponent } from './portfolio-document.component';

/** Documents to download. */
@Component({
  selector: 'kiv-media-lib-portfolio',
  imports: [PortfolioDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (document of documents(); track $index) {
      <kiv-media-lib-portfolio-item-document [document]="document" [label]="document.title" (itemClick)="open($event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 10px;
    }
  `,
  host: { '[style.grid-template-columns]': 'columns()' },
})
export class PortfolioComponent {
  readonly portfolio = input.required<Portfolio>();
  readonly guard = input<Guard>();
  /** If a host listens, it gets the clicked document, and nothing is downloaded. */
  @Output() readonly itemClick = new EventEmitter<MediaItem>();

  private readonly downloads = inject(PortfolioDownloadService);
  protected readonly columns = gridColumns('portfolio');
  /**
   * Documents that `isShown` turns down get no row at all.
   */
  protected readonly documents = computed(() => this.portfolio().items.filter(isShown));

  protected async open(document: MediaItem): Promise<void> {
    // Read before the guard is awaited, so the download uses the storage that belonged to the
    // document when it was pressed, even if the portfolio input changes meanwhile.
    const { storage } = this.portfolio().config;
    // `observed` exists on an `EventEmitter` but not on the result of `output()`, so the
    // declaration above cannot simply be converted. With a listener, the guard is not asked.
    if (this.itemClick.observed) this.itemClick.emit(document);
    else if (await isAllowed(this.guard())) await this.downloads.download(document, storage);
  }
}
