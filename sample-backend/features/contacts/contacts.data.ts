import type { ContactJson } from '../../../src/repositories/contact/contact.api';
import { listenerOf } from '../../server/channels';
import type { Caller } from '../../server/protocol';

/** Somebody in an address book. */
export interface Contact extends Pick<ContactJson, 'accountId' | 'isFavorite' | 'source'> {
  readonly id: string;
  readonly ownerId: string;
  /** The names as the address book's owner entered them. Contacts who were only invited have no other data. */
  readonly firstName?: string;
  readonly lastName?: string;
  readonly email?: string;
}

/** Whose address book the caller uses: that of the account. Who has come by an edit link begins one of their own. */
export function bookOwnerOf({ claims }: Caller): string {
  return (claims && listenerOf(claims)) ?? '';
}

export function contactId(ownerId: string, accountId: string): string {
  return `${ownerId}-${accountId}`;
}

export function contact(ownerId: string, accountId: string, fields: Partial<Contact> = {}): Contact {
  return { ...fields, id: contactId(ownerId, accountId), ownerId, accountId };
}

export const contacts: readonly Contact[] = [
  contact('anna', 'ben', { isFavorite: true }),
  contact('anna', 'sam'),
  contact('anna', 'person7'),
  contact('anna', 'person12'),
  contact('anna', 'tessa', { firstName: 'Tessa', lastName: 'Lindqvist', email: 'tessa@sample.test' }),
  ...[0, 6, 9, 14, 16, 17, 19, 21, 22, 25, 26, 27, 29, 31, 32].map((it) => contact('anna', `person${it}`)),
  contact('ben', 'anna'),
  contact('ben', 'vera'),
  contact('vera', 'ben', { isFavorite: true }),
  contact('vera', 'olga'),
  contact('vera', 'tessa', { firstName: 'Tessa', lastName: 'Lindqvist', email: 'tessa@sample.test' }),
  contact('olga', 'agnes'),
  ...[3, 7, 12].map((it) => contact('olga', `person${it}`)),
  contact('agnes', 'olga'),
];
