import { booleanAttribute, ChangeDetectionStrategy, Component, computed, forwardRef, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { fixedOptions, type SelectOption } from './option-source';
import { PagedSelectComponent } from './paged-select.component';
import { SetAccessor } from './set-accessor';

/** A form control to choose some of a few options, such as topics. Its value is the set of their ids, its content the label. */
@Component({
  selector: 'mv-options-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PagedSelectComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => OptionsMultiSelectComponent), multi: true }],
  template: `
    <mv-paged-select
      [emptyLabel]="emptyLabel()"
      [source]="source()"
      [chosen]="chosen()"
      [isSingle]="isSingle()"
      [isDisabled]="isDisabled()"
      (add)="choose($event)"
      (remove)="remove($event)"
    >
      <ng-content />
    </mv-paged-select>
  `,
})
export class OptionsMultiSelectComponent extends SetAccessor<string> {
  readonly options = input.required<readonly SelectOption<string>[]>();
  /** The next choice replaces the one before. */
  readonly isSingle = input(false, { transform: booleanAttribute });
  /** What it means that none is chosen. */
  readonly emptyLabel = input('');

  protected readonly source = computed(() => fixedOptions(this.options()));

  protected choose(id: string): void {
    if (this.isSingle()) this.replace([id]);
    else this.add(id);
  }
}
