import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { OrgCraftId } from '@core/ids/org-ids';
import { FlagSet } from '@core/values/flag-set';
import { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import type { VendorCraftsJson } from '@repositories/vendor/vendor-model';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { ClassificationComponent, type ClassificationEvent } from './classification.component';
import type { MarkLimits } from './mark-views';
import { VendorMarkSelectViewModel } from './vendor-mark-select.view-model';

/** The marks of an exhibitor in all catalogues of the event, within the limits of its package, and its crafts. */
@Component({
  selector: 'form-vendor-mark-select', // eslint-disable-line @angular-eslint/component-selector
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ClassificationComponent, HelpCardComponent, HelpTriggerButtonComponent, OrgAdminHelpBoxComponent],
  providers: [VendorMarkSelectViewModel],
  template: `
    <kiv-tag-lib-classification [view]="view()" (action)="handle($event)">
      <div class="marks">
        <div class="head">
          <h3 i18n="@@tag_lib.vendor_mark_select.catalog_classification">Product catalog classification</h3>
          <kiv-help-lib-help-trigger-button />
        </div>
        <kiv-help-lib-help-card help="FORM_VENDOR_MARKS" />
      </div>
      <div class="properties">
        <h3 i18n="@@tag_lib.vendor_mark_select.additional_properties">Company properties</h3>
        <kiv-help-lib-org-admin-help-box help="FORM_VENDOR_CRAFTS" />
        <kiv-help-lib-help-card help="FORM_VENDOR_CRAFTS" />
      </div>
    </kiv-tag-lib-classification>
  `,
  styleUrl: './headings.scss',
})
export class VendorMarkSelectComponent {
  readonly orgId = input.required<string>();
  readonly roles = input(FlagSet.fromArray<string>([]));
  readonly marks = input<readonly string[]>([]);
  readonly limit = input<MarkLimits>();
  readonly crafts = input(CraftSelection.makeEmpty());
  /** The chosen marks, each with all marks above it. */
  readonly markSelect = output<readonly string[]>();
  readonly craftSelect = output<CraftSelection>();

  private readonly viewModel = inject(VendorMarkSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  /** The event offers nothing to choose from. */
  readonly isEmpty = computed(() => {
    const view = this.view();
    return !!view && !view.hasFailed && !view.marks.trees.length && !view.note && !view.buttons.buttons.length;
  });

  constructor() {
    this.viewModel.params.bind(() => ({
      orgId: this.orgId(),
      marks: this.marks(),
      limit: this.limit(),
      roles: this.roles(),
      crafts: this.crafts(),
    }));
  }

  protected handle(event: ClassificationEvent<OrgCraftId, VendorCraftsJson>): void {
    switch (event.type) {
      case 'MARKS':
        return this.markSelect.emit(event.marks);
      case 'PROPERTIES':
        return this.craftSelect.emit(event.selection);
      case 'RETRY':
        return this.viewModel.retry();
    }
  }
}
