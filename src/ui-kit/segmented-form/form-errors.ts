import type { AbstractControl, FormGroup } from '@angular/forms';

/** Makes every field show its error. Fields in their own components update only when their control emits a value. */
export function showErrors(control: AbstractControl): void {
  const children = Object.values((control as Partial<FormGroup>).controls ?? {});
  control.markAsTouched({ onlySelf: true });
  if (children.length) children.forEach(showErrors);
  else control.updateValueAndValidity({ onlySelf: true });
}

/** Moves the user to the first field with an error. Call it after the errors have been rendered. */
export function focusFirstError(form: HTMLElement): void {
  const field = [...form.querySelectorAll<HTMLElement>('.ng-invalid')].find((it) => !it.querySelector('.ng-invalid'));
  const target = field?.querySelector<HTMLElement>('input, textarea, button, [tabindex]') ?? field;
  target?.focus({ preventScroll: true });
  target?.scrollIntoView({ block: 'center' });
}
