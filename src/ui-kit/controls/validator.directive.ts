import { Directive, forwardRef, input } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, type ValidationErrors, type Validator, type ValidatorFn } from '@angular/forms';

/** Gives a field without a form control of its own a validator: `<input [ngModel]="address" [mvValidator]="isWebAddress" />`. */
@Directive({
  selector: '[ngModel][mvValidator]',
  providers: [{ provide: NG_VALIDATORS, useExisting: forwardRef(() => ValidatorDirective), multi: true }],
})
export class ValidatorDirective implements Validator {
  /** Must not change. */
  readonly mvValidator = input.required<ValidatorFn>();

  validate(control: AbstractControl): ValidationErrors | null {
    return this.mvValidator()(control);
  }
}
