/*
 * Asks for the first and last name and hands them on trimmed. The form is filled once from the
 * answers in the view and is then on its own until the frame's next event, which either emits a
 * SUBMIT or leaves the user here with the error showing.
 */
import { ChangeDetectionStrategy, Component, input, type OnInit, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/**
 * Skipping depends on the first name in the view's answers, not on what is typed at the moment.
 */
@Component({
  selector: 'kiv-onboard-lib-step-name',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, ReactiveFormsModule, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      [isSkipDisabled]="!view().answers.name.firstName"
      (action)="action.emit($event)"
      (next)="submit()"
    >
      <h1 i18n="@@onboard_lib.step_name.title">What is your name?</h1>
      <p i18n="@@onboard_lib.step_name.text">This is how others find and greet you.</p>
      <ng-container [formGroup]="form">
        <mat-form-field hideRequiredMarker>
          <mat-label i18n="@@first_name">First name</mat-label>
          <input matInput formControlName="firstName" autocomplete="given-name" />
          <mat-error i18n="@@login_signin_lib.email_input.you_must_enter_a_value">You must enter a value</mat-error>
        </mat-form-field>
        <mat-form-field>
          <mat-label i18n="@@last_name">Last name</mat-label>
          <input matInput formControlName="lastName" autocomplete="family-name" />
        </mat-form-field>
      </ng-container>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepNameComponent implements OnInit {
  readonly view = input.required<StepView<'NAME'>>();
  readonly action = output<StepEvent>();

  /**
   * Both validators are needed: required accepts a name of blanks, which the pattern rejects,
   * while the pattern ignores an empty value. The last name may stay empty.
   */
  protected readonly form = new FormGroup({
    firstName: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] }),
    lastName: new FormControl('', { nonNullable: true }),
  });

  ngOnInit(): void {
    this.form.setValue(this.view().answers.name);
  }

  protected submit(): void {
    // An untouched field shows no error, so without this, Next on an empty form would seem to do
    // nothing.
    this.form.markAllAsTouched();
    const { firstName, lastName } = this.form.getRawValue();
    // A valid first name has something left after trimming: ' Nina ' goes out as 'Nina'.
    if (this.form.valid)
      this.action.emit({ type: 'SUBMIT', answers: { name: { firstName: firstName.trim(), lastName: lastName.trim() } } });
  }
}
