import { booleanAttribute, ChangeDetectionStrategy, Component, type ElementRef, input, signal, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { startInField } from '@ui-kit/layout/start-in-field';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { typedErrors } from './typed-errors';

/** For a new password; shown by `<kiv-password-field isNew … />`. */
export function newPasswordControl(): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(5)] });
}

/** `<kiv-password-field [control]="form.controls.password" />`, for a control with the validator `required`. */
@Component({
  selector: 'kiv-password-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatIcon, MatIconButton, ReactiveFormsModule],
  template: `
    <mat-form-field hideRequiredMarker>
      <mat-label i18n="@@login_signin_lib.password_input.placeholder">Password</mat-label>
      <input
        #field
        matInput
        name="password"
        [type]="isVisible() ? 'text' : 'password'"
        [autocomplete]="isNew() ? 'new-password' : 'current-password'"
        [errorStateMatcher]="errors"
        [formControl]="control()"
        (change)="control().setValue(field.value)"
      />
      <button
        matIconButton
        matSuffix
        type="button"
        [attr.aria-pressed]="isVisible()"
        aria-label="Show password"
        i18n-aria-label="@@login_signin_lib.password_input.show"
        (click)="isVisible.set(!isVisible())"
      >
        <mat-icon [svgIcon]="isVisible() ? 'kiv-visibility-off' : 'kiv-visibility'" />
      </button>
      @if (isNew()) {
        <mat-hint i18n="@@login_signin_lib.password_reset.password_requirement">Minimum 5 characters</mat-hint>
      }
      <mat-error>
        @if (control().hasError('minlength')) {
          <ng-container i18n="@@login_signin_lib.password_input.error.minlength">Password is too short</ng-container>
        } @else {
          <ng-container i18n="@@login_signin_lib.password_input.missing">Enter your password</ng-container>
        }
      </mat-error>
    </mat-form-field>
  `,
  styles: 'mat-form-field { width: 100%; }',
})
export class PasswordFieldComponent {
  readonly control = input.required<FormControl<string>>();
  /** The field is for a new password, so the browser offers to generate one. */
  readonly isNew = input(false, { transform: booleanAttribute });

  /** The page begins with it. */
  readonly isFirst = input(false, { transform: booleanAttribute });

  private readonly field = viewChild<ElementRef<HTMLElement>>('field');
  protected readonly errors = typedErrors();
  protected readonly isVisible = signal(false);

  constructor() {
    startInField(() => (this.isFirst() ? this.field()?.nativeElement : undefined));
  }
}
