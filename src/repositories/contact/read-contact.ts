import { inject } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { filingLetter, searchText } from '@core/values/search-text';
import { fullName, personPhoto, personSortKey } from '../org-profile/person';
import { type ContactJson, ContactSource } from './contact.api';

/** What an account and somebody known by e-mail only have in common. */
export function readNames(firstName: string, lastName: string, email: string) {
  const name = fullName(firstName, lastName);
  return {
    firstName,
    lastName,
    email,
    fullName: name,
    hasName: !!name,
    nameOrEmail: name || email,
    /** For lists that show the last name first, with a second line below: the e-mail address stands where there is no name. */
    displayFirstName: firstName,
    displayLastName: name ? lastName : email,
    secondLine: name ? email : '',
    /** The letter under which the address book files the person. */
    label: filingLetter(lastName || firstName || email),
    sortProperty: personSortKey(firstName, lastName, email),
    searchStr: searchText(`${name} ${email}`),
  };
}

/** Like `personPhoto`, with a different placeholder for people who are only in a phone's address book. */
export function contactPhoto(json: Pick<ContactJson, 'photo' | 'isRegistered' | 'source'>, isMyself: boolean): string {
  const isInPhone = json.source === 'PHONE' && !json.photo && !json.isRegistered && !isMyself;
  return isInPhone ? 'people/phone.svg' : personPhoto(json, isMyself);
}

/** Needs an injection context, as an entity's field functions have: it looks up who is logged in. */
export function readContact(json: ContactJson) {
  const { accountId, firstName = '', lastName = '', email = '', photo, isRegistered = false } = json;
  const login = inject(LoginService);
  const isMyself = !!login.jwt && login.accountId() === accountId;
  const names = readNames(firstName, lastName, email);
  return {
    ...names,
    accountId,
    isMyself,
    youOrNameOrEmail: isMyself ? $localize`:@@you:You` : names.nameOrEmail,
    photo: contactPhoto(json, isMyself),
    isDefaultPhoto: !photo,
    isRegistered,
    isBot: json.isBot ?? false,
    source: ContactSource.fromJson(json.source),
    isOwn: json.isOwn ?? false,
    isFavorite: json.isFavorite ?? false,
  };
}
