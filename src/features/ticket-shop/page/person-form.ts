/*
 * Builds the form for one person's details, prefilled from the given holder, with every field
 * needed.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { emailValidator } from '@core/forms/email-address';
import type { Holder } from '../checkout/checkout';

export type PersonForm = ReturnType<typeof personForm>;

/**
 * Validators.required accepts a value of mere spaces, such as "  "; the pattern demands at least
 * one other character.
 */
const needed = (value: string) =>
  new FormControl(value, { nonNullable: true, validators: [Validators.required, Validators.pattern(/\S/)] });

/** For the holder of a ticket. */
export function personForm({ email, firstName, lastName, jobTitle, companyName }: Holder) {
  const form = new FormGroup({
    email: needed(email),
    firstName: needed(firstName),
    lastName: needed(lastName),
    jobTitle: needed(jobTitle),
    companyName: needed(companyName),
  });
  form.controls.email.addValidators(emailValidator);
  return form;
}
