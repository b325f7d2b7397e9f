import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import type { QuickFilterButtonsView } from './quick-filter-buttons-view';

/**
 * Buttons for the sets of tags that the organisers have defined. A second press clears the filter. They are in a row that scrolls sideways, and on
 * phones it begins with the other filters that are on:
 *
 *     <kiv-lecture-list-lib-quick-filter-buttons [view]="…" (filterClick)="…"><mv-picked-hints … /></kiv-lecture-list-lib-quick-filter-buttons>
 */
@Component({
  selector: 'kiv-lecture-list-lib-quick-filter-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ScrollContainerComponent],
  template: `
    <kiv-horizontal-scroll-lib-scroll-container>
      <div class="row">
        <ng-content />
        @if (view(); as view) {
          <div class="group" role="group" aria-label="Quick filters" i18n-aria-label="@@lecture_list_lib.quick_filter_buttons.label">
            @for (button of view.buttons; track $index) {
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
        }
      </div>
    </kiv-horizontal-scroll-lib-scroll-container>
  `,
  styleUrl: './quick-filter-buttons.component.scss',
})
export class QuickFilterButtonsComponent {
  /** Undefined if the event has none. */
  readonly view = input.required<QuickFilterButtonsView | undefined>();
  /** The tags to filter by. */
  readonly filterClick = output<readonly string[]>();
}
