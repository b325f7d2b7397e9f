/*
 * Draws the filter panel from a finished view and reports each change as one NARROW event. It
 * holds no selection of its own: the event goes up to the parent, and the changed state comes back
 * through the `view` input. Sections for categories, marks, properties and countries appear only
 * if there is something to choose, while the first letter can be picked at any time.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DebugSwitches } from '@core/config/debug-switches';
import { MarkBranchSelectComponent } from '@features/tags/shared/mark-branch-select.component';
import { TagButtonsComponent } from '@features/tags/shared/tag-buttons.component';
import { AlphabetLetterSelectComponent } from '@ui-kit/controls/alphabet-letter-select.component';
import type { NarrowEvent } from '@ui-kit/directory/directory-controls';
import { FilterSectionComponent } from '@ui-kit/directory/filter-section.component';
import { LeafSelectComponent } from '@ui-kit/tags/select/leaf-select.component';
import { MultiSelectComponent } from '@ui-kit/tags/select/multi-select.component';
import type { VendorQuery } from '../data/vendor-directory.service';
import type { ChoiceView, VendorFiltersView } from './vendor-filters-view';

/** Narrows the exhibitors down by what they are, what they do and where they come from. */
@Component({
  selector: 'kiv-vendor-lib-vendor-search-filters',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AlphabetLetterSelectComponent,
    FilterSectionComponent,
    LeafSelectComponent,
    MarkBranchSelectComponent,
    MultiSelectComponent,
    NgComponentOutlet,
    TagButtonsComponent,
  ],
  template: `
    @let it = view();
    <ng-container [ngComponentOutlet]="searchForms().vendors ?? null" />
    @for (choice of it.choices; track choice.field) {
      <mv-filter-section isOpen [heading]="choice.title">
        <form-generic-multi-select [view]="choice" (tagsSelect)="choose(choice, $event)" />
      </mv-filter-section>
    }
    @if (it.marks.length) {
      <kiv-tag-lib-mark-branch-select
        [view]="it.marks"
        (markSelect)="action.emit({ type: 'NARROW', changes: { mark: $event, text: '' } })"
      />
    }
    @if (it.crafts.buttons.length || it.subMarks.buttons.length) {
      <mv-filter-section isOpen heading="Properties" i18n-heading="@@product_lib.filters.properties">
        <div class="buttons">
          <kiv-tag-lib-craft-buttons [view]="it.crafts" (selectionChange)="action.emit({ type: 'NARROW', changes: { crafts: $event } })" />
          <kiv-tag-lib-sub-mark-buttons
            [view]="it.subMarks"
            (selectionChange)="action.emit({ type: 'NARROW', changes: { subMarks: $event } })"
          />
        </div>
      </mv-filter-section>
    }
    @if (it.countries; as countries) {
      <mv-filter-section [heading]="countries.tagSelect.title">
        <form-generic-leaf-select [view]="countries" (tagSelect)="action.emit({ type: 'NARROW', changes: { countries: $event } })" />
      </mv-filter-section>
    }
    <mv-filter-section heading="First letter" i18n-heading="@@product_lib.filters.initial">
      <kiv-alphabet-letter-select [view]="it.letters" (letterSelect)="action.emit({ type: 'NARROW', changes: { initial: $event } })" />
    </mv-filter-section>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: var(--mv-5);
    }

    // As in the programme's filters: the boxes are in line with the headings.
    form-generic-multi-select {
      margin-left: -7px;

      @media (pointer: fine) {
        --row: 32px;
      }
    }

    .buttons {
      display: grid;
      gap: var(--mv-2);
    }
  `,
})
export class VendorFiltersComponent {
  /**
   * Required, so the parent may create the panel only once it has a view.
   */
  readonly view = input.required<VendorFiltersView>();
  /**
   * Each event names just the keys that change, with their complete new value. Choosing a mark
   * also empties the text, the same as picking a mark among the search hints does; the other
   * filters leave the text alone.
   */
  readonly action = output<NarrowEvent<VendorQuery>>();
  /**
   * With requireSync, toSignal throws unless the source emits as soon as it is subscribed to. In
   * return the template can read `vendors` without a check for undefined. If there is no such
   * component, the outlet gets null and renders nothing.
   */
  protected readonly searchForms = toSignal(inject(DebugSwitches).searchForms, { requireSync: true });

  /**
   * Serves all sections made from `choices`, as `field` is the key of the query to set. For the
   * sponsors with keys 'a' and 'b' it emits { sponsors: ['a', 'b'] }; an empty list of keys is
   * sent on as it is. A new kind of choice therefore needs a field of the same name in the query.
   */
  protected choose({ field }: ChoiceView, keys: readonly string[]): void {
    this.action.emit({ type: 'NARROW', changes: { [field]: keys } });
  }
}
