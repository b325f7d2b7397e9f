import { ChangeDetectorRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroupDirective } from '@angular/forms';
import type { ErrorStateMatcher } from '@angular/material/core';

/** Who leaves a field without having typed has pressed something below it, which an error would move away from under the pointer. */
const matcher: ErrorStateMatcher = {
  isErrorState: (control, form) => !!control?.invalid && ((control.touched && control.dirty) || !!form?.submitted),
};

/** For a field that is a component of its own, which a submit alone would not draw anew. Needs an injection context. */
export function typedErrors(): ErrorStateMatcher {
  const changes = inject(ChangeDetectorRef);
  inject(FormGroupDirective, { optional: true })
    ?.ngSubmit.pipe(takeUntilDestroyed())
    .subscribe(() => changes.markForCheck());
  return matcher;
}
