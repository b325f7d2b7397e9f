import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import type { QuickFilterButtonsView } from './quick-filter-buttons-view';

/** Buttons for the sets of tags that the organisers have defined. A second press clears the filter. */
@Component({
  selector: 'kiv-lecture-list-lib-quick-filter-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ScrollContainerComponent],
  template: `
    <kiv-horizontal-scroll-lib-scroll-container>
      <div class="row" role="group" aria-label="Quick filters" i18n-aria-label="@@lecture_list_lib.quick_filter_buttons.label">
        @for (button of view().buttons; track $index) {
          <button
            type="button"
            [title]="button.label"
            [attr.aria-pressed]="button.isSelected"
            (click)="filterClick.emit(button.isSelected ? [] : button.tags)"
          >
            <span>{{ button.label }}</span>
          </button>
        }
      </div>
    </kiv-horizontal-scroll-lib-scroll-container>
  `,
  styleUrl: './quick-filter-buttons.component.scss',
})
export class QuickFilterButtonsComponent {
  readonly view = input.required<QuickFilterButtonsView>();
  /** The tags to filter by. */
  readonly filterClick = output<readonly string[]>();
}
