/*
 * Holds the form for a new password and shows its strength while the user types. Validation stays
 * in the form; a valid form is handed to the view model as a SUBMIT event, and its changed stream
 * empties the fields again after success.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { type AbstractControl, FormControl, FormGroup, FormGroupDirective, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { forgetUndone } from '@core/forms/forget-undone';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { ChangePasswordViewModel } from './change-password.view-model';
import { passwordStrength, strengthText } from './password-strength';

/**
 * nonNullable makes a reset return to '' instead of null, so the validators and passwordStrength
 * get a string.
 */
const password = (validator = Validators.required) => new FormControl('', { nonNullable: true, validators: [validator] });

@Component({
  selector: 'kiv-settings-lib-change-password',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, ReactiveFormsModule],
  providers: [ChangePasswordViewModel],
  templateUrl: './change-password.component.html',
  styleUrls: ['../settings-page.scss', './change-password.component.scss'],
})
export class ChangePasswordComponent {
  protected readonly viewModel = inject(ChangePasswordViewModel);
  /**
   * requireSync throws unless the view emits during subscription, so its sources must have a value
   * ready.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  private readonly directive = viewChild(FormGroupDirective);

  /**
   * A password such as 'abc1' is refused as weak, and so is an empty one, so newPassword needs no
   * required validator.
   */
  protected readonly form = new FormGroup({
    oldPassword: password(),
    newPassword: password(({ value }) => (passwordStrength(value).isSufficient ? null : { weak: true })),
    repetition: password((control) => (control.value === newPasswordBeside(control) ? null : { mismatch: true })),
  });
  private readonly newPassword = toSignal(this.form.controls.newPassword.valueChanges, { initialValue: '' });
  protected readonly strength = computed(() => {
    const strength = passwordStrength(this.newPassword());
    return { ...strength, text: strengthText(strength) };
  });

  constructor() {
    const { oldPassword, newPassword, repetition } = this.form.controls;
    forgetUndone(newPassword, repetition);
    // Alone, it is nothing to lose. Password managers fill it in unasked.
    oldPassword.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => oldPassword.markAsPristine());
    // Angular does not check a sibling again by itself. If both fields hold 'abcdefg1' and the new
    // one becomes 'abcdefg2', the repetition would stay valid without this.
    newPassword.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => repetition.updateValueAndValidity());
    // Resetting through the directive also clears its submitted state, which a reset of the group
    // alone would leave, so the empty fields do not show errors at once.
    this.viewModel.changed.pipe(takeUntilDestroyed()).subscribe(() => this.directive()?.resetForm());
  }

  protected submit(): void {
    const { oldPassword, newPassword } = this.form.getRawValue();
    if (this.form.valid) this.viewModel.handle({ type: 'SUBMIT', oldPassword, newPassword });
  }
}

/**
 * A control runs its validator on creation, before the group has become its parent, hence the
 * optional steps.
 */
function newPasswordBeside({ parent }: AbstractControl): unknown {
  return parent?.get('newPassword')?.value;
}
