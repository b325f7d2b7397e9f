import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import type { DeviceContact } from '@core/phone-shell/phone-shell';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { StatusArray } from '@core/store/status-array';
import { LocalContactPermissionStorageService } from '@core/session/local-contact-permission-storage.service';
import { BehaviorSubject, combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import { byPersonSortKey } from '../org-profile/person';
import { type AddressBookEntry, contactEntry, emailEntry } from './address-book-entry';
import { readNames } from './read-contact';
import { ChatPartnersService } from './chat-partners.service';
import { contactApi } from './contact.api';
import { type ContactModel, ContactService } from './contact.service';

/** A contact, or an entry for somebody in the phone's address book. */
export type KnownPerson = ContactModel | AddressBookEntry;

/** The phone's own address book. It is read when the user asks for it, and kept until the page loads anew. */
@Injectable({ providedIn: 'root' })
export class DeviceContactService {
  private readonly native = inject(NativeReadyService);
  private readonly contacts = inject(ContactService);
  private readonly http = inject(HttpApiCallService);
  private readonly permission = inject(LocalContactPermissionStorageService);
  private readonly session = inject(AuthPersistenceService);
  private readonly loaded = new BehaviorSubject<readonly AddressBookEntry[] | undefined>(undefined);

  readonly canLoad: Observable<boolean> = this.loaded.pipe(map((entries) => this.native.isAvailable && !entries));

  /**
   * The user's contacts, together with the people in the phone's address book as soon as that is loaded. They are followed by everybody else
   * whom the app knows, such as those whom the user has met: see `isListed`. While some of these are still to come, the status is PARTIAL.
   */
  readonly people: Observable<StatusArray<KnownPerson>> = combineLatest([
    this.contacts.allContacts(true),
    this.loaded,
    inject(ChatPartnersService).isReading,
  ]).pipe(
    map(([{ array, status }, entries = [], isReading]) => {
      const all = withDevice(array, entries);
      return new StatusArray(all, isReading && status === 'COMPLETE' ? 'PARTIAL' : status);
    }),
  );

  /** Returns whether it worked: the user can forbid it in the phone's settings. */
  async load(): Promise<boolean> {
    try {
      const { contacts } = await this.native.shell();
      const entries = addressBookEntries(await contacts.findAll()).filter(({ email }) => email !== this.session.getEmail());
      if (this.permission.hasUploadPermission()) await this.findAccounts(entries);
      this.loaded.next(entries);
      return true;
    } catch (error) {
      log.warn('no device contacts:', error);
      return false;
    }
  }

  /** Those who have an account become known as contacts, with their pictures. */
  private async findAccounts(entries: readonly AddressBookEntry[]): Promise<void> {
    const reply = await firstValueFrom(this.http.post(contactApi.readEmail, { emailList: entries.map(({ email }) => email) }));
    if (!reply.success) return;
    const found = Object.values(reply.contactById).flatMap((it) => (it.success ? it.model : []));
    this.contacts.put('', found, reply);
  }
}

/** Whoever is in no address book of the user's shows only in a search. */
export function isListed(person: KnownPerson, words: readonly string[] = []): boolean {
  return 'json' in person || person.isOwn || (words.length > 0 && !person.isMyself);
}

/** One entry for each address. Of two people who share one, the first who has a name gets it. */
export function addressBookEntries(contacts: readonly DeviceContact[]): readonly AddressBookEntry[] {
  const byEmail = new Map<string, AddressBookEntry>();
  for (const { name, emails } of contacts) {
    if (!name) continue;
    for (const { value } of emails ?? []) {
      const email = value.trim().toLowerCase();
      const entry = emailEntry({ email, firstName: name.givenName ?? '', lastName: name.familyName ?? '', source: 'PHONE' });
      if (!entry.isInvalid && !byEmail.get(email)?.hasName) byEmail.set(email, entry);
    }
  }
  return [...byEmail.values()];
}

/** Whoever is in both has the phone's names, and the account's picture. */
function withDevice(contacts: readonly ContactModel[], entries: readonly AddressBookEntry[]): readonly KnownPerson[] {
  const byEmail = new Map(entries.map((it) => [it.email, it]));
  const known = contacts.map((contact): KnownPerson => {
    const email = contact.email.toLowerCase();
    const entry = byEmail.get(email);
    byEmail.delete(email);
    if (!entry || contact.isMyself) return contact;
    return { ...contactEntry(contact), ...(entry.hasName && readNames(entry.firstName, entry.lastName, email)) };
  });
  const people = [...known, ...byEmail.values()].sort(byPersonSortKey);
  return [...people.filter((it) => isListed(it)), ...people.filter((it) => !isListed(it))];
}
