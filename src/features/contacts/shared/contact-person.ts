import type { KnownPerson } from '@repositories/contact/device-contact.service';
import type { PersonView } from '@ui-kit/people/person.component';

/** A contact for `mv-person`: the e-mail address stands in the place of a missing name. */
export function contactPerson({ photo, nameOrEmail, secondLine }: KnownPerson): PersonView {
  return { photo, fullName: nameOrEmail, secondLine };
}
