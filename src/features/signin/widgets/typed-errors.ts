import type { ErrorStateMatcher } from '@angular/material/core';

/** Who leaves a field without having typed has pressed something below it, which an error would move away from under the pointer. */
export const typedErrors: ErrorStateMatcher = {
  isErrorState: (control, form) => !!control?.invalid && ((control.touched && control.dirty) || !!form?.submitted),
};
