import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { MediaItem } from '@repositories/media/media-list';
import { FilePreviewComponent } from './file-preview.component';

/** A document of a portfolio. One that is not saved yet cannot be opened. */
@Component({
  selector: 'kiv-media-lib-portfolio-item-document',
  imports: [FilePreviewComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (document().file; as file) {
      <kiv-org-file-preview-icon
        [preview]="file"
        [label]="label()"
        [disabled]="document().state !== 'KEEP'"
        (previewClick)="itemClick.emit(document())"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PortfolioDocumentComponent {
  readonly document = input.required<MediaItem>();
  /** Its title for this reader. */
  readonly label = input<string>();
  readonly itemClick = output<MediaItem>();
}
