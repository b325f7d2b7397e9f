/*
 * Runs each address through the validator twice: pristine, as if stored, and then dirty, as if
 * typed, when its domain also needs a dot.
 */
import { FormControl } from '@angular/forms';
import { emailValidator } from './email-address';

it.each([
  ['', true, true],
  ['mara@night.test', true, true],
  ['mara@mail.night.test', true, true],
  ['mara.lund@night', true, false],
  ['mara', false, false],
])('an email field takes "%s": %s when it is stored, %s when it is typed', (text, isValidStored, isValidTyped) => {
  const control = new FormControl(text, emailValidator);
  expect(control.valid).toBe(isValidStored);
  // Marking the control runs no validator, so its validity has to be computed again.
  control.markAsDirty();
  control.updateValueAndValidity();
  expect(control.valid).toBe(isValidTyped);
});
