import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormRecord, ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatOption, MatSelect } from '@angular/material/select';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { type AccountFieldName, AccountFieldsViewModel, type AccountValues } from './account-fields.view-model';

export interface AccountField {
  readonly name: AccountFieldName;
  readonly label: string;
  /** Makes it a choice. */
  readonly options?: readonly { readonly value: string; readonly label: string }[];
  readonly autocomplete?: string;
  readonly validator?: ValidatorFn;
  /** Shown when the validator refuses the value. */
  readonly errorText?: string;
}

/** Fields of the account that are saved together, by their own button. */
@Component({
  selector: 'kiv-account-fields',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, MatOption, MatSelect, ReactiveFormsModule],
  providers: [AccountFieldsViewModel],
  templateUrl: './account-fields.component.html',
  styleUrl: '../field-form.scss',
})
export class AccountFieldsComponent {
  readonly fields = input.required<readonly AccountField[]>();

  private readonly viewModel = inject(AccountFieldsViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly form = computed(() => {
    const control = ({ validator }: AccountField) => new FormControl('', { nonNullable: true, validators: validator ?? null });
    return new FormRecord(Object.fromEntries(this.fields().map((field) => [field.name, control(field)])));
  });
  /** The account's values that the form has taken over. */
  private known: Partial<AccountValues> = {};

  constructor() {
    effect(() => {
      const { values } = this.view();
      const form = this.form();
      if (values) untracked(() => this.takeOver(form, values));
    });
  }

  protected isChanged(): boolean {
    return Object.entries(this.typed()).some(([name, value]) => value !== (this.known[name as AccountFieldName] ?? ''));
  }

  protected save(): void {
    this.form().markAllAsTouched();
    if (this.form().valid && this.isChanged()) this.viewModel.handle({ type: 'SAVE', values: this.typed() });
  }

  /** Leaves alone what the user has typed. */
  private takeOver(form: FormRecord<FormControl<string>>, values: AccountValues): void {
    for (const [name, value] of Object.entries(this.typed())) {
      const field = name as AccountFieldName;
      if ([this.known[field] ?? '', values[field]].includes(value)) form.controls[name]!.reset(values[field]);
    }
    this.known = values;
  }

  private typed(): Partial<AccountValues> {
    return Object.fromEntries(Object.entries(this.form().getRawValue()).map(([name, value]) => [name, value.trim()]));
  }
}
