import { ChangeDetectionStrategy, Component, computed, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { fixedOptions, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { roleOptionId, type VendorRoleWhitelist } from './vendor-role-options';

const lists = ['sponsors', 'exhibitors'] as const;

/** A form control to choose categories of sponsors and exhibitors. */
@Component({
  selector: 'kiv-org-admin-vendor-select-lib-vendor-role-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => VendorRoleMultiSelectComponent), multi: true }],
  template: `
    <mv-paged-select
      [emptyLabel]="emptyLabel()"
      [source]="source()"
      [chosen]="chosen()"
      [isDisabled]="isDisabled()"
      (add)="toggle($event, true)"
      (remove)="toggle($event, false)"
    >
      <ng-container i18n="@@org_admin_vendor_select_lib.vendor_roles.title">Partner categories</ng-container>
    </mv-paged-select>
  `,
})
export class VendorRoleMultiSelectComponent extends ValueAccessor<VendorRoleWhitelist> {
  /** From `vendorRoleOptions`. */
  readonly options = input.required<readonly SelectOption<string>[]>();

  private readonly value = signal<VendorRoleWhitelist>({ sponsors: [], exhibitors: [] });
  protected readonly source = computed(() => fixedOptions(this.options()));
  protected readonly chosen = computed(() => lists.flatMap((list) => this.value()[list].map((tag) => roleOptionId(list, tag))));

  protected readonly emptyLabel = computed(() => {
    const { sponsors, exhibitors } = this.value();
    return sponsors.length || exhibitors.length
      ? ''
      : $localize`:@@org_admin_vendor_select_lib.vendor_roles.empty:All sponsors and exhibitors`;
  });

  writeValue(value: VendorRoleWhitelist | null): void {
    if (value) this.value.set(value);
  }

  protected toggle(id: string, isOn: boolean): void {
    const list = lists.find((it) => id.startsWith(roleOptionId(it, '')))!;
    const tag = id.slice(roleOptionId(list, '').length);
    const others = this.value()[list].filter((it) => it !== tag);
    this.value.update((value) => ({ ...value, [list]: isOn ? [...others, tag] : others }));
    this.onChange?.(this.value());
  }
}
