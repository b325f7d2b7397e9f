import { booleanAttribute, ChangeDetectionStrategy, Component, computed, forwardRef, inject, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { SetAccessor } from '@ui-kit/controls/paged-select/set-accessor';
import { ProfileOptionsService } from './profile-options.service';

/** A form control to choose people of an event. Its value is the set of their profile ids, its content the label. */
@Component({
  selector: 'kiv-org-admin-profile-select-lib-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ProfileMultiSelectComponent), multi: true }],
  template: `
    <mv-paged-select [source]="source()" [chosen]="chosen()" [isDisabled]="isDisabled()" (add)="add($event)" (remove)="remove($event)">
      <ng-content />
    </mv-paged-select>
  `,
})
export class ProfileMultiSelectComponent extends SetAccessor<string> {
  private readonly options = inject(ProfileOptionsService);

  readonly orgId = input.required<string>();
  readonly onlySpeakers = input(false, { transform: booleanAttribute });
  /** If given, only these profiles are offered. */
  readonly onlyFrom = input<Iterable<string>>();

  protected readonly source = computed(() => this.options.options(this.orgId(), this.onlySpeakers(), this.onlyFrom()));
}
