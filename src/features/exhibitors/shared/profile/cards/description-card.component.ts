import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FormattedText } from '@core/values/formatted-text';
import { RenderedMarkdownComponent } from '@ui-kit/markdown/rendered-markdown.component';
import { CardComponent } from './card.component';

/** What an exhibitor says of itself. */
@Component({
  selector: 'kiv-vendor-display-lib-description-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, RenderedMarkdownComponent],
  template: `
    <mv-vendor-card heading="Details" i18n-heading="@@vendor_detail_lib.description_card.title">
      <ng-content ngProjectAs="[beside]" />
      @if (view().isEmpty()) {
        <p i18n="@@vendor_display_lib.description_card.empty_description">No text deposited yet</p>
      } @else {
        <kiv-rendered-markdown [markdown]="view()" />
      }
    </mv-vendor-card>
  `,
  styles: `
    p {
      color: var(--mv-warning);
    }

    kiv-rendered-markdown {
      max-width: 62ch;
      text-wrap: pretty;
    }
  `,
})
export class DescriptionCardComponent {
  readonly view = input.required<FormattedText>();
}
