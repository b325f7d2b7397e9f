import { StatusArray } from '@core/store/status-array';
import { isSameEmail } from '@core/values/same-email';
import { searchWords } from '@core/values/search-text';
import { type AddressBookEntry, typedEntry } from '@repositories/contact/address-book-entry';
import type { ContactModel, ContactService } from '@repositories/contact/contact.service';
import type { KnownPerson } from '@repositories/contact/device-contact.service';
import { type OptionSource, readOptions, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { map, type Observable } from 'rxjs';

export interface ContactOptions extends OptionSource<string> {
  /** Somebody who was offered without an account, by the e-mail address that is the option's id. */
  newPerson(id: string): AddressBookEntry | undefined;
}

/**
 * Offers people whom the user knows, by account id: what is typed is part of their name or e-mail address, and those whose names begin with it
 * come first. The last option is somebody new, if an address is typed that nobody has.
 */
export function contactOptions(
  contacts: ContactService,
  people: (words: readonly string[]) => Observable<StatusArray<KnownPerson>>,
): ContactOptions {
  const newPeople = new Map<string, AddressBookEntry>();
  const optionOf = (person: KnownPerson): SelectOption<string> => {
    const { accountId, nameOrEmail: label, photo, email } = person;
    if (!accountId && 'json' in person) newPeople.set(email, person);
    return { id: accountId ?? email, label, photo, isPending: !accountId };
  };
  return {
    search: (text) => {
      const typed = typedEntry(text);
      const words = searchWords(typed?.email ?? text);
      return people(words).pipe(
        map(({ array, status }) => {
          const found = array.filter(({ searchStr }) => words.every((word) => searchStr.includes(word)));
          const isNew = typed && !array.some(({ email }) => isSameEmail(email, typed.email));
          const ranked = calledFirst(found, ({ fullName }) => fullName, words);
          return new StatusArray((isNew ? [...ranked, typed] : ranked).map(optionOf), status);
        }),
      );
    },
    more: () => contacts.retryList(''),
    read: (ids) => contacts.contactModelArray(ids, true).pipe(map(readOptions<string, ContactModel>(optionOf))),
    newPerson: (id) => newPeople.get(id),
  };
}

/** First those whose names begin with the words: many others may have these in their e-mail address only. */
export function calledFirst<T>(people: readonly T[], nameOf: (person: T) => string, words: readonly string[]): readonly T[] {
  const isCalled = (person: T) => {
    const names = searchWords(nameOf(person));
    return words.every((word) => names.some((name) => name.startsWith(word)));
  };
  return [...new Set([...people.filter(isCalled), ...people])];
}
