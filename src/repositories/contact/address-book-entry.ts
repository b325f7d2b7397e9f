import { isEmailAddress } from '@core/forms/email-address';
import { contactPhoto, readNames } from './read-contact';
import type { AddressBookEntryJson } from './contact.api';
import type { ContactModel } from './contact.service';

/** Somebody to add to the address book, to invite or to write to. */
export interface AddressBookEntry extends ReturnType<typeof readNames> {
  readonly uniqueId: string;
  /** Undefined if it is known by an e-mail address only. */
  readonly accountId?: string;
  readonly photo: string;
  /** It is known by an e-mail address only, and that is none. */
  readonly isInvalid: boolean;
  /** The entry as sent in requests. */
  readonly json: AddressBookEntryJson;
}

export function contactEntry({ accountId, firstName, lastName, email, photo }: ContactModel): AddressBookEntry {
  return {
    ...readNames(firstName, lastName, email),
    uniqueId: `contact-${accountId}`,
    accountId,
    photo,
    isInvalid: false,
    json: accountJson(accountId),
  };
}

/** Somebody whose account is known. */
export function accountJson(accountId: string): AddressBookEntryJson {
  return { accountId, firstName: '', lastName: '', email: null, source: 'NONE' };
}

/** The person whose e-mail address was typed, alone or as "Ada Lund <ada@sample.test>". */
export function typedEntry(text: string): AddressBookEntry | undefined {
  const [, name = '', email = ''] = /^(.*?)<?([^\s<>]+)>?$/.exec(text.trim()) ?? [];
  const [last = '', first] = name.replaceAll('"', '').split(',');
  const names = `${first ?? ''} ${last}`.trim().split(/\s+/);
  const lastName = names.length > 1 ? names.pop() : '';
  const entry = emailEntry({ email, firstName: names.join(' '), lastName });
  return entry.isInvalid ? undefined : entry;
}

/** The entry for a person known by e-mail address. */
export function emailEntry(given: Partial<Omit<AddressBookEntryJson, 'accountId'>> & { readonly email: string }): AddressBookEntry {
  const json = { accountId: null, firstName: '', lastName: '', trustName: false, source: 'MIVORA' as const, ...given };
  const { firstName, lastName, email } = json;
  return {
    ...readNames(firstName, lastName, email),
    uniqueId: `email-${email}`,
    photo: contactPhoto(json, false),
    isInvalid: !isEmailAddress(email),
    json,
  };
}
