import { FormControl, type ValidatorFn, Validators } from '@angular/forms';

/** Angular also takes an address whose domain has no dot, which is a typing error. */
export function isEmailAddress(text: string): boolean {
  return /@.+\./.test(text) && !Validators.email(new FormControl(text));
}

/** For a field, which may be empty. An address that was stored, not typed there, may lack the dot. Logins take any that may have an account. */
export const emailValidator: ValidatorFn = (control) =>
  control.dirty && control.value && !isEmailAddress(control.value) ? { email: true } : Validators.email(control);
