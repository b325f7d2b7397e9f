import { type FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { socialAddressValidator } from '@core/links/social-link';
import { control, fill, groupOf, withStored } from '../../card/stored-values';
import type { PersonFormKind } from './person-form-kind';
import type { PersonFormValue } from './person-form-model';

/** The form of a person. It knows what is stored, and what the user has changed. */
export class PersonForm {
  readonly group;

  /** `stored` is what a new person starts with, until there is a record. */
  constructor(
    private stored: PersonFormValue,
    { isEmailRequired, networks, checksLinks }: PersonFormKind,
  ) {
    this.group = new FormGroup({
      isPublished: control(stored.isPublished),
      basic: groupOf(stored.basic),
      company: groupOf(stored.company),
      bio: groupOf(stored.bio),
      social: groupOf(stored.social),
      sessions: groupOf(stored.sessions),
      internal: groupOf(stored.internal),
    });
    const { basic, social } = this.group.controls;
    const { email, firstName, lastName } = basic.controls;
    const check = (field: FormControl<string>, ...validators: readonly ValidatorFn[]) => {
      field.addValidators([...validators]);
      field.updateValueAndValidity();
    };
    check(email, Validators.email, ...(isEmailRequired ? [Validators.required] : []));
    for (const field of [firstName, lastName]) check(field, hasText);
    if (checksLinks) for (const network of networks) check(social.controls[network], socialAddressValidator(network));
  }

  get value(): PersonFormValue {
    return this.group.getRawValue();
  }

  /** What is stored, as far as the form has been told. */
  get before(): PersonFormValue {
    return this.stored;
  }

  /** Takes over what is stored now. What the user has changed stays. */
  show(next: PersonFormValue): void {
    fill(this.group, withStored(this.value, this.stored, next));
    this.stored = next;
  }

  /** The person now exists. What was entered stays, also where less of it is stored. */
  keep(next: PersonFormValue): void {
    this.stored = next;
  }
}

const hasText: ValidatorFn = ({ value }) => (value.trim() ? null : { required: true });
