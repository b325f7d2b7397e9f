import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { VendorSingleSelectComponent } from '@features/exhibitors/shared/select/vendor-single-select.component';
import { ProfileSingleSelectComponent } from '@features/participants/shared/select/profile-single-select.component';
import type { GridOperator } from '@repositories/grid/grid-state.api';
import { adminOrgId } from '../../frame/admin-org-id';
import type { ColumnCondition } from '../admin-table';
import { FilterOperatorComponent, needsValue, operatorLabels } from './filter-operator.component';

/** Looks for a person or an exhibitor of the event by name. */
@Component({
  selector: 'mv-lookup-filter',
  imports: [FilterOperatorComponent, ProfileSingleSelectComponent, VendorSingleSelectComponent],
  template: `
    <mv-filter-operator
      [title]="title()"
      [labels]="labels"
      [operators]="operators"
      [operator]="operator()"
      (operatorChange)="choose($event)"
    />
    @if (!hasValue()) {
      <span>{{ labels[operator()] }}</span>
    } @else if (isPerson()) {
      <kiv-org-admin-profile-select-lib-single-select
        [orgId]="orgId"
        [profile]="id() ? profileId(id()) : undefined"
        (selectionChange)="find($event?.profileId)"
      >
        {{ title() }}
      </kiv-org-admin-profile-select-lib-single-select>
    } @else {
      <kiv-org-admin-vendor-select-lib-single-select
        [orgId]="orgId"
        [vendor]="id() ? vendorId(id()) : undefined"
        (selectionChange)="find($event?.vendorId)"
      >
        {{ title() }}
      </kiv-org-admin-vendor-select-lib-single-select>
    }
  `,
  styleUrl: './lookup-filter.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LookupFilterComponent {
  protected readonly orgId = adminOrgId();
  readonly title = input.required<string>();
  readonly field = input.required<string>();
  readonly isPerson = input.required<boolean>();
  readonly condition = input<ColumnCondition>();
  readonly conditionChange = output<ColumnCondition | undefined>();

  protected readonly labels = operatorLabels;
  protected readonly operators: readonly GridOperator[] = ['eq', 'isempty', 'isnotempty'];
  private readonly simple = computed(() => {
    const condition = this.condition();
    return condition && 'operator' in condition ? condition : undefined;
  });
  protected readonly operator = computed(() => this.simple()?.operator ?? 'eq');
  protected readonly hasValue = computed(() => needsValue(this.operator()));
  protected readonly id = computed(() => String(this.simple()?.value ?? ''));
  protected readonly profileId = (id: string) => OrgProfileId.make(this.orgId, id);
  protected readonly vendorId = (id: string) => OrgVendorId.make(this.orgId, id);

  protected choose(operator: GridOperator): void {
    this.conditionChange.emit(needsValue(operator) ? undefined : { field: this.field(), operator, value: null });
  }

  protected find(id: string | undefined): void {
    this.conditionChange.emit(id ? { field: this.field(), operator: 'eq', value: id } : undefined);
  }
}
