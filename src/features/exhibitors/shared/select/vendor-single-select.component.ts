import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { VendorOptionsService } from './vendor-options.service';

/** Chooses one exhibitor or sponsor of an event. Its content is the label. */
@Component({
  selector: 'kiv-org-admin-vendor-select-lib-single-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  template: `
    <mv-paged-select
      isSingle
      [source]="source()"
      [chosen]="chosen()"
      (add)="selectionChange.emit($event)"
      (remove)="selectionChange.emit(undefined)"
    >
      <ng-content />
    </mv-paged-select>
  `,
})
export class VendorSingleSelectComponent {
  private readonly vendors = inject(VendorOptionsService);

  readonly orgId = input.required<string>();
  readonly vendor = input<OrgVendorId>();
  readonly selectionChange = output<OrgVendorId | undefined>();

  protected readonly source = computed(() => this.vendors.options(this.orgId(), 'org-admin-single-select'));
  protected readonly chosen = computed(() => [this.vendor() ?? []].flat());
}
