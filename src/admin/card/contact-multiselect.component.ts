import { ChangeDetectionStrategy, Component, forwardRef, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';

/** People chosen from the user's contacts: a form control of account ids. */
@Component({
  selector: 'form-contact-multiselect', // eslint-disable-line @angular-eslint/component-selector
  template: ``,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ContactMultiselectComponent), multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactMultiselectComponent extends ValueAccessor<readonly string[]> {
  readonly label = input.required<string>();

  protected readonly accountIds = signal<readonly string[]>([]);

  writeValue(accountIds: readonly string[] | null): void {
    this.accountIds.set(accountIds ?? []);
  }
}
