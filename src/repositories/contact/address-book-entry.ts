import { personPhoto } from '../org-profile/person';
import { nameFields } from './contact-fields';
import { AddressBookEntryJson, ContactSource } from './contact.api';
import type { ContactModel } from './contact.service';

/** Somebody to add to the address book, to invite or to write to. */
export interface AddressBookEntry extends ReturnType<typeof nameFields> {
  readonly uniqueId: string;
  readonly photo: string;
  /** What requests say of them. */
  readonly json: AddressBookEntryJson;
}

export function contactEntry({ accountId, firstName, lastName, email, photo }: ContactModel): AddressBookEntry {
  return {
    ...nameFields(firstName, lastName, email),
    uniqueId: `contact-${accountId}`,
    photo,
    json: { accountId, firstName: '', lastName: '', email: null, source: 'NONE' },
  };
}

/** Of a person who is known by their e-mail address. */
export function emailEntry(
  { email, firstName = '', lastName = '', trustName = false, customData }: Partial<AddressBookEntryJson> & { readonly email: string },
  source: ContactSource = ContactSource.MIVORA,
): AddressBookEntry {
  return {
    ...nameFields(firstName, lastName, email),
    uniqueId: `email-${email}`,
    photo: personPhoto({}, false),
    json: { accountId: null, firstName, lastName, trustName, email, customData, source: ContactSource.toJson(source) },
  };
}
