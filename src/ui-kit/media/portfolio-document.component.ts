import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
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
        [label]="title()"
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
  readonly itemClick = output<MediaItem>();

  private readonly locales = inject(LocaleService);
  protected readonly title = computed(() => {
    const { title, titleSource } = this.document();
    return titleSource?.getTranslation(this.locales.locale) || title;
  });
}
