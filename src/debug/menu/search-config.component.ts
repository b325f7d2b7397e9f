/*
 * Edits a search weight that lives in a BehaviorSubject of a search service. Two thin wrappers
 * pick the service and hand its subject to the shared field, which reads it once on init and from
 * then on writes to it. Values that others put into the subject later don't reach the field.
 */
import { ChangeDetectionStrategy, Component, inject, input, type OnInit } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { ProductSearchService } from '@repositories/search/product-search.service';
import type { SearchConfigJson } from '@repositories/search/search.api';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import { FilterSectionComponent } from '@ui-kit/directory/filter-section.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { BehaviorSubject } from 'rxjs';

/** The field for how much the marks count that lead some results to the top. */
@Component({
  selector: 'mv-search-config',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FilterSectionComponent, FormFieldModule, ReactiveFormsModule],
  template: `
    <mv-filter-section isOpen heading="Config">
      <mat-form-field>
        <mat-label>Optional marks × 10</mat-label>
        <input matInput type="number" min="0" max="99" [formControl]="optional" />
        <mat-hint>The backend’s own choice, if empty</mat-hint>
        <mat-error>From 0 to 99</mat-error>
      </mat-form-field>
    </mv-filter-section>
  `,
  styles: `
    mat-form-field {
      width: 100%;
      margin-block: var(--mv-2);
    }
  `,
})
export class SearchConfigComponent implements OnInit {
  /**
   * The subject itself is passed, not its value, because the field also writes to it. It holds
   * undefined when no weight has been chosen.
   */
  readonly config = input.required<BehaviorSubject<SearchConfigJson | undefined>>();

  /**
   * Ten times the weight, or null when the field is empty. Both bounds are inclusive, and both
   * validators accept null, so an empty field is valid.
   */
  protected readonly optional = new FormControl<number | null>(null, [Validators.min(0), Validators.max(99)]);

  /**
   * The required input can't be read in the constructor, where it isn't set yet and would throw.
   */
  ngOnInit(): void {
    const config = this.config();
    // Runs before the subscription, so filling the field doesn't write back. A weight of 0.34
    // shows as 3, while the subject keeps 0.34 until somebody edits the field.
    if (config.value) this.optional.setValue(Math.round(config.value.mark.optional * 10));
    // An entry of 25 is sent as 2.5, and an emptied field as undefined. Numbers out of range are
    // held back, so the subject keeps the last valid choice.
    this.optional.valueChanges.subscribe(
      (tenths) => this.optional.valid && config.next(tenths === null ? undefined : { mark: { optional: tenths / 10 } }),
    );
  }
}

/** Lets developers try how the backend weighs products, while the results show. */
@Component({
  selector: 'mv-product-search-config',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SearchConfigComponent],
  template: '<mv-search-config [config]="config" />',
})
export class ProductSearchConfigComponent {
  protected readonly config = inject(ProductSearchService).config;
}

/** The same for exhibitors. */
@Component({
  selector: 'mv-vendor-search-config',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SearchConfigComponent],
  template: '<mv-search-config [config]="config" />',
})
export class VendorSearchConfigComponent {
  protected readonly config = inject(VendorSearchService).config;
}
