/*
 * Builds one form from a list of field descriptions and keeps it in step with the stored account.
 * The view model's view brings the account values, an effect passes them to the form, and save()
 * hands the form back to the view model for the request. The form is computed from the input, so a
 * new list of fields gives a new form, which the effect then fills again.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatOption, MatSelect } from '@angular/material/select';
import { type Field, RecordForm } from '@core/forms/record-form';
import type { AccountChanges } from '@repositories/account/account.api';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { type AccountFieldName, AccountFieldsViewModel, type AccountForm, type AccountValues } from './account-fields.view-model';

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
  /**
   * The view has to emit on subscription, otherwise toSignal throws here.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly form = computed((): AccountForm => {
    const field = ({ name, validator }: AccountField): Field<string, AccountValues, AccountChanges> => ({
      isCode: name === 'country',
      read: (account) => account[name],
      // ' Mayor ' in the job title is sent as { jobTitle: 'Mayor' }, and a blank text as {
      // jobTitle: null }.
      send: (text) => ({ [name]: text.trim() || null }),
      validators: validator && [validator],
    });
    return new RecordForm(Object.fromEntries(this.fields().map((it) => [it.name, field(it)])));
  });

  constructor() {
    effect(() => {
      const { values } = this.view();
      const form = this.form();
      // Untracked, so that signals read inside follow() do not rerun the effect; only a new view
      // or a new form does.
      if (values) untracked(() => form.follow(values));
    });
  }

  protected save(): void {
    const form = this.form();
    // Comes before the check, so that a field the user never visited can show its error too.
    form.group.markAllAsTouched();
    if (form.group.valid && form.group.dirty) this.viewModel.handle({ type: 'SAVE', form });
  }
}
