import { ChangeDetectionStrategy, Component, forwardRef, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { OrgCatalogId, OrgSubMarkId } from '@core/ids/org-ids';
import { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import type { SubMarksJson } from '@repositories/organization/tag-select/tag-select.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { ClassificationComponent, type ClassificationEvent } from './classification.component';
import { type ProductMarks, ProductMarkSelectViewModel } from './product-mark-select.view-model';

const nothing: ProductMarks = { marks: [], subMarks: SubMarkSelection.makeEmpty() };

/** A form control for the marks and sub-marks of a product. */
@Component({
  selector: 'form-product-mark-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ClassificationComponent, HelpCardComponent, OrgAdminHelpBoxComponent],
  providers: [
    ProductMarkSelectViewModel,
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ProductMarkSelectComponent), multi: true },
  ],
  template: `
    <kiv-tag-lib-classification [view]="view()" (action)="handle($event)">
      <div class="marks">
        <h3 i18n="@@tag_lib.mark_select.catalog_classification">Catalog classification</h3>
        <kiv-help-lib-org-admin-help-box help="FORM_PRODUCT_MARKS" />
        <kiv-help-lib-help-card help="FORM_PRODUCT_MARKS" />
      </div>
      <h3 class="properties" i18n="@@tag_lib.mark_select.additional_properties">Additional properties</h3>
    </kiv-tag-lib-classification>
  `,
  styleUrl: './headings.scss',
  host: { '[inert]': 'isDisabled()' },
})
export class ProductMarkSelectComponent extends ValueAccessor<ProductMarks> {
  readonly orgCatalogId = input.required<OrgCatalogId>();
  /** The marks that may be chosen, by the exhibitor's package. Undefined: all. */
  readonly constrain = input<readonly string[]>();

  private readonly viewModel = inject(ProductMarkSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  private readonly value = signal(nothing);

  constructor() {
    super();
    this.viewModel.params.bind(() => ({ orgCatalogId: this.orgCatalogId(), constrain: this.constrain(), value: this.value() }));
  }

  writeValue(value: ProductMarks | null): void {
    this.value.set(value ?? nothing);
  }

  protected handle(event: ClassificationEvent<OrgSubMarkId, SubMarksJson>): void {
    switch (event.type) {
      case 'MARKS':
        return this.change({ marks: event.marks });
      case 'PROPERTIES':
        return this.change({ subMarks: event.selection });
      case 'RETRY':
        return this.viewModel.retry();
    }
  }

  private change(changes: Partial<ProductMarks>): void {
    this.value.update((value) => ({ ...value, ...changes }));
    this.onChange?.(this.value());
  }
}
