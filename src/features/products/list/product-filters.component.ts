import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MarkBranchSelectComponent } from '@features/tags/shared/mark-branch-select.component';
import { TagButtonsComponent } from '@features/tags/shared/tag-buttons.component';
import { AlphabetLetterSelectComponent } from '@ui-kit/controls/alphabet-letter-select.component';
import type { ProductFilterEvent, ProductFiltersView } from './product-list.view-model';

/** Narrows the products down by their marks, properties and names. */
@Component({
  selector: 'kiv-product-lib-search-filters',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AlphabetLetterSelectComponent, MarkBranchSelectComponent, TagButtonsComponent],
  template: `
    @if (view().marks.length) {
      <kiv-tag-lib-mark-branch-select [view]="view().marks" (markSelect)="action.emit({ type: 'MARK_SELECT', mark: $event })" />
    }
    @if (view().subMarks.buttons.length) {
      <section>
        <h3 i18n="@@product_lib.filters.properties">Properties</h3>
        <kiv-tag-lib-sub-mark-buttons
          [view]="view().subMarks"
          (selectionChange)="action.emit({ type: 'SUB_MARK_SELECT', subMarks: $event })"
        />
      </section>
    }
    <section>
      <h3 i18n="@@product_lib.filters.initial">First letter</h3>
      <kiv-alphabet-letter-select [view]="view().letters" (letterSelect)="action.emit({ type: 'INITIAL_SELECT', initial: $event })" />
    </section>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: var(--mv-5);
    }

    section {
      padding: var(--mv-3) 0;
      border-top: 1px solid var(--mv-line);
    }

    h3 {
      margin-bottom: var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-label);
    }
  `,
})
export class ProductFiltersComponent {
  readonly view = input.required<ProductFiltersView>();
  readonly action = output<ProductFilterEvent>();
}
