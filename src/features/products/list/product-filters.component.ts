import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DebugSwitches } from '@core/config/debug-switches';
import { MarkBranchSelectComponent } from '@features/tags/shared/mark-branch-select.component';
import { TagButtonsComponent } from '@features/tags/shared/tag-buttons.component';
import { AlphabetLetterSelectComponent } from '@ui-kit/controls/alphabet-letter-select.component';
import type { NarrowEvent } from '@ui-kit/directory/directory-controls';
import { FilterSectionComponent } from '@ui-kit/directory/filter-section.component';
import type { ProductQuery } from '../data/product-directory.service';
import type { ProductFiltersView } from './product-list.view-model';

/** Narrows the products down by their marks, properties and names. */
@Component({
  selector: 'kiv-product-lib-search-filters',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AlphabetLetterSelectComponent, FilterSectionComponent, MarkBranchSelectComponent, NgComponentOutlet, TagButtonsComponent],
  template: `
    <ng-container [ngComponentOutlet]="searchForms().products ?? null" />
    @if (view().marks.length) {
      <kiv-tag-lib-mark-branch-select
        [view]="view().marks"
        (markSelect)="action.emit({ type: 'NARROW', changes: { mark: $event, text: '' } })"
      />
    }
    @if (view().subMarks.buttons.length) {
      <mv-filter-section isOpen heading="Properties" i18n-heading="@@product_lib.filters.properties">
        <kiv-tag-lib-sub-mark-buttons
          [view]="view().subMarks"
          (selectionChange)="action.emit({ type: 'NARROW', changes: { subMarks: $event } })"
        />
      </mv-filter-section>
    }
    <mv-filter-section isOpen heading="First letter" i18n-heading="@@product_lib.filters.initial">
      <kiv-alphabet-letter-select [view]="view().letters" (letterSelect)="action.emit({ type: 'NARROW', changes: { initial: $event } })" />
    </mv-filter-section>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: var(--mv-5);
    }
  `,
})
export class ProductFiltersComponent {
  readonly view = input.required<ProductFiltersView>();
  readonly action = output<NarrowEvent<ProductQuery>>();
  protected readonly searchForms = toSignal(inject(DebugSwitches).searchForms, { requireSync: true });
}
