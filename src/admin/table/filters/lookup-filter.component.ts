/*
 * Filters one column by a single picked person or exhibitor, or by whether the column is empty.
 * Nothing is stored here: the operator and the id are computed from the `condition` input, and
 * every choice is only emitted. The controls therefore go on showing the old condition until the
 * parent passes the new one back in.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { OrgVendorId } from '@core/ids/org-ids';
import { VendorOptionsService } from '@features/exhibitors/shared/select/vendor-options.service';
import { ProfileOptionsService } from '@features/participants/shared/select/profile-options.service';
import type { GridOperator } from '@repositories/grid/grid-state.api';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { adminOrgId } from '../../frame/admin-org-id';
import type { ColumnCondition } from '../admin-table';
import { FilterOperatorComponent, needsValue, operatorLabels } from './filter-operator.component';

/** Looks for a person or an exhibitor of the event by name. */
@Component({
  selector: 'mv-lookup-filter',
  imports: [FilterOperatorComponent, PagedSelectComponent],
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
      <mv-paged-select isSingle [source]="people()" [chosen]="id() ? [id()] : []" (add)="find($event)" (remove)="find()">{{
        title()
      }}</mv-paged-select>
    } @else {
      <mv-paged-select
        isSingle
        [source]="exhibitors()"
        [chosen]="id() ? [vendorId(id())] : []"
        (add)="find($event.vendorId)"
        (remove)="find()"
        >{{ title() }}</mv-paged-select
      >
    }
  `,
  styleUrl: './lookup-filter.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LookupFilterComponent {
  private readonly orgId = adminOrgId();
  private readonly profiles = inject(ProfileOptionsService);
  private readonly vendors = inject(VendorOptionsService);

  readonly title = input.required<string>();
  readonly field = input.required<string>();
  readonly isPerson = input.required<boolean>();
  readonly condition = input<ColumnCondition>();
  readonly conditionChange = output<ColumnCondition | undefined>();

  protected readonly labels = operatorLabels;
  protected readonly operators: readonly GridOperator[] = ['eq', 'isempty', 'isnotempty'];
  /**
   * A condition that has no operator of its own cannot be shown here and counts as none: the
   * filter then falls back to `eq` with nothing chosen.
   */
  private readonly simple = computed(() => {
    const condition = this.condition();
    return condition && 'operator' in condition ? condition : undefined;
  });
  protected readonly operator = computed(() => this.simple()?.operator ?? 'eq');
  protected readonly hasValue = computed(() => needsValue(this.operator()));
  /**
   * A missing or null value becomes an empty string, which the template takes as nothing chosen.
   */
  protected readonly id = computed(() => String(this.simple()?.value ?? ''));
  protected readonly people = computed(() => this.profiles.options(this.orgId));
  protected readonly exhibitors = computed(() => this.vendors.options(this.orgId, 'org-admin-single-select'));
  /**
   * The exhibitor select works with ids that include the event, while the condition holds only the
   * `vendorId`. This puts the two together again for `chosen`.
   */
  protected readonly vendorId = (id: string) => OrgVendorId.make(this.orgId, id);

  /**
   * An operator without a value is a finished condition and goes out at once. One that needs a
   * value has none yet, so undefined is emitted, and `operator` falls back to `eq` when that comes
   * back.
   */
  protected choose(operator: GridOperator): void {
    this.conditionChange.emit(needsValue(operator) ? undefined : { field: this.field(), operator, value: null });
  }

  /**
   * Called without an id when the choice is removed, which emits undefined instead of a comparison
   * with nothing.
   */
  protected find(id?: string): void {
    this.conditionChange.emit(id ? { field: this.field(), operator: 'eq', value: id } : undefined);
  }
}
