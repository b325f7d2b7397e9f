import { afterNextRender, type Injector } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';

/** For a form that cannot be sent: every field shows its error, and the user gets to the first one. */
export function leadToErrors(control: AbstractControl, form: HTMLElement, injector: Injector): void {
  showErrors(control);
  afterNextRender({ write: () => focusFirstError(form) }, { injector });
}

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
  const find = (selector: string) => field?.querySelector<HTMLElement>(selector);
  const target = find('[aria-invalid=true]') ?? find('input, textarea, button, [tabindex]') ?? field;
  target?.focus({ preventScroll: true });
  target?.scrollIntoView({ block: 'center' });
}
