import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Holder, Purchaser } from '../checkout/checkout';

export type PersonForm = ReturnType<typeof personForm>;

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
  form.controls.email.addValidators(Validators.email);
  return form;
}

/** What a holder has in common with the purchaser. */
export function holderOf({ email, firstName, lastName, jobTitle, companyName }: Partial<Purchaser>): Holder {
  return {
    email: email ?? '',
    firstName: firstName ?? '',
    lastName: lastName ?? '',
    jobTitle: jobTitle ?? '',
    companyName: companyName ?? '',
  };
}

export function isSameHolder(a: Partial<Holder>, b: Partial<Holder>): boolean {
  return JSON.stringify(holderOf(a)) === JSON.stringify(holderOf(b));
}
