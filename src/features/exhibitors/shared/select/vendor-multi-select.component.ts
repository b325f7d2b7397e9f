import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { OrgVendorId } from '@core/ids/org-ids';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { SetAccessor } from '@ui-kit/controls/paged-select/set-accessor';
import { map } from 'rxjs';
import { VendorOptionsService } from './vendor-options.service';

/** A form control to choose exhibitors and sponsors of an event. Its value is the set of their ids, its content the label. */
@Component({
  selector: 'kiv-org-admin-vendor-select-lib-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => VendorMultiSelectComponent), multi: true }],
  template: `
    <mv-paged-select [source]="source()" [chosen]="chosen()" [isDisabled]="isDisabled()" (add)="add($event)" (remove)="remove($event)">
      <ng-content />
    </mv-paged-select>
  `,
})
export class VendorMultiSelectComponent extends SetAccessor<OrgVendorId> {
  private readonly vendors = inject(VendorOptionsService);

  readonly orgId = input.required<string>();
  /** Not offered. */
  readonly excluded = input<OrgVendorId>();

  protected readonly source = computed(() => {
    const excluded = this.excluded();
    const source = this.vendors.options(this.orgId(), 'org-admin-vendor-multi-select');
    return { ...source, search: (text: string) => source.search(text).pipe(map((found) => found.filter(({ id }) => id !== excluded))) };
  });
}
